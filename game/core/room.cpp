#include "game/core/room.h"

#include "game/core/hooks.h"
#include "game/core/names.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/gates.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <utility>

namespace game {

namespace {
constexpr char BLACK_NAME[] = "spr_room_black_screen";
}

Room::Room(const Services& services) : Module(services, "room") {}

void Room::SetCurrentRoomActive(bool flag) {
    scene.set(current_, active, flag);
}

void Room::SetCurrentRoomInput(bool flag) {
    scene.set(current_, input, flag);
    if (flag) gates.Sparkle();
}

void Room::Switch(const std::string& newroom) {
    if (switching_) {
        next_ = newroom;
        return;
    }
    switching_ = true;
    scene.attach(BLACK_NAME, hub::LEVEL);
    scene.set(BLACK_NAME, {{active, 1}, {visible, 1}, {alp, 0}});
    if (current_.empty()) return Hidden(newroom);
    hooks.Run("PreClose", current_);
    SetCurrentRoomInput(false);
    SetCurrentRoomActive(false);
    hide_inventory_in_minigame(true);
    darken(0, 1, [this, newroom] { Hidden(newroom); });
    locks.LockRm(1);
}

void Room::Hidden(const std::string& newroom) {
    if (!current_.empty()) {
        hooks.Run("Close", current_);
        scene.attach(current_, hub::ROOM);
        SetCurrentRoomActive(true);
    }
    if (is_autosave_) engine.profiles.begin_save();
    current_ = newroom;
    scene.attach(current_, hub::LEVEL);
    hooks.Run("PreOpen", current_);
    scene.set(current_, {{input, 0}, {active, 0}, {visible, 1}, {alp, 1}});
    scene.set(BLACK_NAME, {{active, 1}, {visible, 1}, {alp, 1}});
    hide_inventory_in_minigame(false);
    const std::string recorded = whereabouts.GetCurrentRoom();
    darken(1, 0, [this, recorded] {
        if (!recorded.empty() && !recorded.starts_with("ho_")) sound.SoundBackTheme();
        Shown();
        locks.LockRm(0);
        if (const auto next = std::exchange(next_, std::nullopt)) Switch(*next);
    });
}

void Room::Shown() {
    hooks.Run("Open", current_);
    SetCurrentRoomInput(true);
    SetCurrentRoomActive(true);
    scene.set(BLACK_NAME, {{active, 0}, {visible, 0}, {alp, 0}});
    scene.attach(BLACK_NAME, hub::ROOM);
    switching_ = false;
}

/// Hides the inventory, which a running minigame does not need. It fades out as the screen darkens;
/// if the level starts in the minigame, the screen is dark already, and the inventory goes at once.
void Room::hide_inventory_in_minigame(bool fade) {
    const std::string place = whereabouts.GetCurrentRoom();
    if (!place.starts_with("mg_") || !scene.exists(place) || (!fade && place == ShowBlackMg_))
        return;
    if (fade) ShowBlackMg_ = place;
    const std::string win = "win_" + short_name(place);
    if (!progress.IsEventStart(win) || progress.IsEventDone(win)) return;
    interface.WidgetSetInput(InterfaceWidget_Inventory, false);
    interface.WidgetSetVisible(InterfaceWidget_Inventory, false, fade);
}

void Room::darken(double from, double to, Action end) {
    // The picture is 64 pixels wide: this covers a wide screen.
    scene.set(BLACK_NAME, {{pos_x, 512}, {pos_y, 384}, {scale_x, 21.3438}, {scale_y, 12}});
    motion.animate(BLACK_NAME, alp, {{0, linear, from}, {FADE_TIME / 2, linear, to}},
                   std::move(end));
}

} // namespace game
