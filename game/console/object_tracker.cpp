#include "game/console/object_tracker.h"

#include <cstdio>

namespace game {

std::string ObjectTracker::selected() const {
    constexpr const char* TRACKED[] = {"profile",   "options", "quit", "strguide",
                                       "moregames", "play",    "extra"};
    return selections_ == 0
               ? ""
               : std::string("txt_menu_but_") + TRACKED[(selections_ - 1) % std::size(TRACKED)];
}

void ObjectTracker::select_next() {
    ++selections_;
    if (scene.exists(selected()))
        tell(">>");
    else
        engine.journal.trace("Error: no such object <" + selected() + "> press Z again");
}

void ObjectTracker::tell(const std::string& mark) const {
    const std::string object = selected();
    if (!scene.exists(object)) return;
    char angle[32];
    std::snprintf(angle, sizeof angle, "%.2f", scene.get(object, ang));
    engine.journal.trace(mark + object + " @ " + scene.parent(object) +
                         " pos_x:" + as_text(scene.get(object, pos_x)) +
                         " pos_y:" + as_text(scene.get(object, pos_y)) + " ang:" + angle);
}

void ObjectTracker::move(engine::Property property, double by) {
    const std::string object = selected();
    scene.set(object, property, scene.get(object, property) + by * (coarse ? 10 : 1));
}

} // namespace game
