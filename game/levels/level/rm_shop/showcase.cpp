#include "game/levels/level/rm_shop/showcase.h"

#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char ZONE[] = "zz_showcase";

struct Limb {
    const char* name;
    int poses, start, goal;
};
constexpr Limb LIMBS[] = {{"marchkin_hand_1", 3, 0, 2}, {"marchkin_arm", 5, 4, 4},
                          {"marchkin_hand_2", 3, 0, 2}, {"balerina_arm_1", 3, 0, 2},
                          {"balerina_head", 3, 0, 2},   {"balerina_leg", 3, 0, 2},
                          {"balerina_arm_2", 3, 0, 2},  {"marchkin_head", 3, 0, 2},
                          {"brassjaw_hand_1", 3, 0, 1}, {"brassjaw_hand_2", 3, 0, 1}};

std::string sprite(std::size_t part) {
    return "anm_showcase_anim_" + std::to_string(part + 1);
}

std::string function(std::size_t part, int pose) {
    return LIMBS[part].name + ("_" + std::to_string(pose));
}

std::vector<PosePuzzle::Part> parts(const Services& services) {
    constexpr double LIGHT_TIME = 0.2;
    std::vector<PosePuzzle::Part> all;
    for (const Limb& limb : LIMBS)
        all.push_back(
            {sprite(all.size()), limb.poses, limb.start, limb.goal, {.seconds = LIGHT_TIME}});
    // The master's leg lights up with his first arm.
    all[0].hover.also = [&motion = services.motion](bool over) {
        motion.fade(sprite(1) + "_focus", over, LIGHT_TIME);
    };
    return all;
}

} // namespace

Showcase::Showcase(const Services& services)
    : PosePuzzle(services, parts(services), Turn::together_through_each_pose) {}

void Showcase::show_pose(int part, int pose) {
    motion.pose(sprite(part), function(part, pose), 0);
}

/// The function of a pose moves on to the next pose.
void Showcase::turn(int part, int from, int, Action end) {
    motion.play(sprite(part), function(part, from), std::move(end));
}

void Showcase::clicked() {
    sound.SoundSfx("aud_move_body_" + std::to_string(engine.random.whole(1, 6)));
}

// -- the box

void Showcase::lift() {
    motion.play(BOX, "mmg_open");
}

void Showcase::open() {
    scene.attach(BOX, "obj_showcase_win_showcase_zoom_block");
    scene.set(BOX, input, 1); // a click on it does not close the view
    motion.pose(BOX, "mmg_close", 0);
}

void Showcase::close() {
    put_back();
    motion.play(BOX, "mmg_close", [this] { motion.pose(BOX, "mmg_open", 0); });
}

void Showcase::put_back() {
    if (scene.parent(BOX) == ZONE) return;
    scene.attach(BOX, ZONE);
    scene.set(BOX, input, 0);
    motion.pose(BOX, "mmg_open", 0);
}

} // namespace game
