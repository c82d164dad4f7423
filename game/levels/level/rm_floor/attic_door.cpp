#include "game/levels/level/rm_floor/attic_door.h"

#include "game/places/hover.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr const char* ORDER[] = {"monkey", "griffin", "fox", "lion", "wolf"};

std::string button(int head) {
    return "obj_atticdoor_mmg_" + std::to_string(head);
}

std::string sprite(int head) {
    return "anm_atticdoor_anim_" + std::to_string(head);
}

std::string going(const std::string& way, int head) {
    return way + "_" + ORDER[head - 1];
}

} // namespace

void AtticDoor::build() {
    for (int head = 1; head <= board.buttons(); ++head)
        on_click(*this, button(head), [this, head] { press(head); });
}

void AtticDoor::show_board() {
    if (!playable()) return; // the griffin's place is still empty
    for (int head = 1; head <= board.buttons(); ++head) {
        const bool out = board.is_down(head);
        motion.pose(sprite(head), going(out ? "in" : "out", head), 0);
        scene.set(button(head), input, !out);
    }
}

void AtticDoor::press(int head) {
    if (!begin_move()) return;
    bring_out({head}, [this] {
        if (board.wrong())
            reset([this] { moved(); });
        else
            moved();
    });
}

void AtticDoor::bring_out(const std::vector<int>& heads, Action end) {
    Acts coming;
    for (const int head : heads) {
        board.press(head);
        coming.push_back(play(sprite(head), going("out", head), "aud_dagger_show"));
    }
    run(*this, {together(coming), call([this] { show_board(); })}, std::move(end));
}

void AtticDoor::reset(Action end) {
    Acts leaving;
    for (const int head : board.pressed()) leaving.push_back(play(sprite(head), going("in", head)));
    if (!leaving.empty()) sound.SoundSfx("aud_dagger_hide");
    board.release_all();
    run(*this, {together(leaving), call([this] { show_board(); })}, std::move(end));
}

void AtticDoor::solve(Action end) {
    bring_out(board.missing(), std::move(end));
}

} // namespace game
