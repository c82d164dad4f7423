#include "game/levels/level/rm_secondfloor/figurines.h"

#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr const char* NAMES[] = {"anim_ded", "anim_santa", "anim_poncho", "anim_china"};
constexpr char NEXT[] = "anm_floorshelfs_anm_shelf_mmg_0"; // shows the pose that is coming

std::string sprite(int part) {
    return "anm_floorshelfs_anm_shelf_mmg_" + std::to_string(part + 1);
}

std::string function(int part, int pose) {
    return NAMES[part] + std::to_string(pose + 1);
}

PosePuzzle::Part figurine(int number, int start) {
    return {.handle = "obj_floorshelfs_mmg_" + std::to_string(number),
            .poses = 3,
            .start = start,
            .goal = 0,
            .hover = {.light = sprite(number - 1) + "_focus", .strength = 0.5}};
}

} // namespace

Figurines::Figurines(const Services& services)
    : PosePuzzle(services, {figurine(1, 2), figurine(2, 1), figurine(3, 2), figurine(4, 1)},
                 Turn::one_after_the_other) {}

void Figurines::show_pose(int part, int pose) {
    motion.pose(sprite(part), function(part, pose), 0);
}

void Figurines::turn(int part, int, int to, Action end) {
    constexpr double TIME = 0.25;
    sound.SoundSfx("aud_figurine_change_pose");
    scene.set(NEXT, pos_xy, scene.get_place(sprite(part)));
    motion.pose(NEXT, function(part, to), 0);
    motion.animate(sprite(part), alp, {{TIME, ease_in, 0}});
    motion.animate(NEXT, alp, {{TIME, ease_out, 1}}, [this, part, end = std::move(end)] {
        scene.set(sprite(part), alp, 1);
        scene.set(NEXT, alp, 0);
        end();
    });
}

} // namespace game
