#include "game/interface/int_itempanel.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"

#include <algorithm>
#include <iterator>
#include <ranges>
#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntItemPanel>("assets/interface/int_itempanel");
}

IntItemPanel::IntItemPanel(const Services& services)
    : SlotStrip(services, "int_itempanel", {845, 0.5, ease_in_out, ease_in_out},
                {107, 0.68, 0.75}) {
    // For testers: the space bar ends any hidden-object scene.
    listen(message::CHEAT_KEY, [this](const std::string&, const Value& record) {
        if (record.value("key", 0) == ' ' && !engine.pointer.text_edit())
            engine.bus.send(Event_DialogHo_Show);
    });
}

void IntItemPanel::Show(const std::vector<HoItem>& list) {
    hidden_ = false;
    items_hub_ = "obj_" + short_name(room.GetCurrent()) + "_items";
    scene.attach(items_hub_, hub::PARKED_INTERFACE);
    for (const HoItem& item : list) {
        put_in(item.name);
        hints_[item.name] = item.hint;
    }
    arrange();
    sound.SoundSfx("aud_inv_slide_open");
    open();
}

void IntItemPanel::Hide() {
    if (std::exchange(hidden_, true)) return;
    put_back();
    hints_.clear();
    sound.SoundSfx("aud_inv_slide_close");
    close([this] {
        for (const std::string& item : items()) {
            take_out(item);
            scene.attach(item, items_hub_);
        }
    });
}

void IntItemPanel::DeleteObject(const std::string& item) {
    if (!take_out(item)) return;
    hints_.erase(item);
    scene.remove(item);
}

void IntItemPanel::ShowHoHint() {
    const auto can_be_clicked = [this](const std::string& object) {
        return scene.get(object, input) != 0;
    };
    // Only the first two entries of a hint decide whether it is possible: the thing's place, and
    // what has to be clicked before. The others just sparkle with them.
    std::vector<std::string> usable;
    for (const auto& [item, hint] : hints_)
        if (std::any_of(hint.begin(), hint.begin() + std::min<std::ptrdiff_t>(2, std::ssize(hint)),
                        can_be_clicked))
            usable.push_back(item);
    if (usable.empty()) return;
    const std::string item = engine.random.one_of(usable);
    std::vector<std::string> objects;
    std::ranges::copy_if(hints_[item], std::back_inserter(objects), can_be_clicked);
    const bool goes_now =
        can_be_clicked("obj_" + short_name(item)) || can_be_clicked("spr_" + short_name(item));
    interface.HoHintShow(objects, goes_now ? item : "");
}

} // namespace game
