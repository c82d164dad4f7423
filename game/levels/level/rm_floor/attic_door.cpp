#include "game/levels/level/rm_floor/attic_door.h"

#include "game/places/sequence.h"

namespace game {

namespace {

constexpr const char* ORDER[] = {"monkey", "griffin", "fox", "lion", "wolf"};

std::string sprite(int head) {
    return "anm_atticdoor_anim_" + std::to_string(head);
}

std::string going(int head, bool out) {
    return std::string(out ? "out_" : "in_") + ORDER[head - 1];
}

} // namespace

AtticDoor::AtticDoor(const Services& services)
    : PressPuzzle(
          services, "obj_atticdoor_mmg_",
          {.buttons = 5, .right = {1, 2, 3, 4, 5}, .order = Presses::Order::judged_at_once}) {}

void AtticDoor::show_button(int head, bool out) {
    if (!playable()) return; // the griffin's place is still empty
    motion.pose(sprite(head), going(head, !out), 0);
    scene.set(handle(head), input, !out);
}

void AtticDoor::move_button(int head, bool out, Action end) {
    run(*this, {play(sprite(head), going(head, out), "aud_dagger_show")}, std::move(end));
}

void AtticDoor::let_up(const std::vector<int>& heads, Action end) {
    Acts leaving = {hear("aud_dagger_hide")};
    for (const int head : heads) leaving.push_back(play(sprite(head), going(head, false)));
    run(*this, {together(leaving)}, std::move(end));
}

} // namespace game
