#include "game/interface/map_glass.h"

#include <cmath>
#include <numbers>

namespace game {

namespace {
constexpr char GLASS[] = "spr_map_magnifier", ROOM[] = "spr_map_magnifier_room";
constexpr char LETTER[] = "txt_map_magnifier_letter"; // the template for all others
constexpr char LEGEND[] = "obj_map_legend";           // lies under the glass
} // namespace

void MapGlass::Show(const std::string& picture, const std::string& text_id) {
    text_id_ = text_id;
    scene.set(ROOM, Words::res, picture);
    motion.fade(LEGEND, 0, 0.35, ease_in_out);
    grow(1);
    LocationNameShow(true);
}

void MapGlass::Hide() {
    motion.fade(LEGEND, 1, 0.35, ease_in_out);
    grow(0);
    LocationNameShow(false);
}

/// Grows or shrinks the glass, always at the same pace, even if it starts half-way.
void MapGlass::grow(double to) {
    const double left = std::abs(to - scene.get(GLASS, scale_x));
    motion.animate(GLASS, scale_xy, {{0.4 * left, ease_out, to, to}});
}

void MapGlass::LocationNameShow(bool show) {
    constexpr double TIME = 0.25, BETWEEN = 0.025;
    double start = 0;
    for (const std::string& letter : letters()) {
        const double opacity = scene.get(letter, alp), size = scene.get(letter, scale_x);
        const double peak = show ? 0.75 * TIME : 0.25 * TIME, width = show ? 1.5 : 1.75;
        motion.animate(letter, alp,
                       {{start, linear, opacity},
                        {start + TIME, show ? ease_in : ease_out, show ? 1.0 : 0.0}});
        motion.animate(
            letter, scale_xy,
            {{start, linear, size, size},
             {start + peak, show ? ease_out : ease_in, width, 1.15},
             {start + TIME, show ? ease_in : ease_out, show ? 1.0 : 0.0, show ? 1.0 : 0.0}});
        start += BETWEEN;
    }
}

/// The letters of the name, an object each, made when the name is shown for the first time.
std::vector<std::string> MapGlass::letters() const {
    constexpr double RADIUS = 134, FIRST_ANGLE = 0.73 * std::numbers::pi, APART = 2;
    const std::string text = engine.texts[text_id_];
    std::vector<std::string> made;
    double angle = FIRST_ANGLE, width_before = 0;
    for (std::string_view rest = text; !rest.empty();) {
        const std::string letter(engine::first_characters(rest, 1));
        rest.remove_prefix(letter.size());
        const std::string name = LETTER + ("_" + text_id_) + "_" + std::to_string(made.size() + 1);
        made.push_back(name);
        if (scene.exists(name)) continue;
        scene.copy(LETTER, name);
        scene.attach(name, GLASS);
        scene.set(name, Words::text, letter);
        const double width = scene.get(name, engine::Property::width);
        if (width_before > 0) angle -= ((width_before + width) / 2 + APART) / RADIUS;
        width_before = width;
        scene.set(name, pos_xy, {RADIUS * std::cos(angle), -RADIUS * std::sin(angle)});
        scene.set(name, ang, angle - std::numbers::pi / 2);
    }
    return made;
}

} // namespace game
