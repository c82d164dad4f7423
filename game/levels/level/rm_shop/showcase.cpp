#include "game/levels/level/rm_shop/showcase.h"

#include "game/presentation/sound.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

namespace game {

namespace {

constexpr char WIN[] = "win_showcase", ZONE[] = "zz_showcase";

struct Part {
    const char* name;
    int poses;
};
constexpr std::array<Part, 10> TABLE = {{{"marchkin_hand_1", 3},
                                         {"marchkin_arm", 5},
                                         {"marchkin_hand_2", 3},
                                         {"balerina_arm_1", 3},
                                         {"balerina_head", 3},
                                         {"balerina_leg", 3},
                                         {"balerina_arm_2", 3},
                                         {"marchkin_head", 3},
                                         {"brassjaw_hand_1", 3},
                                         {"brassjaw_hand_2", 3}}};

std::string sprite(std::size_t part) {
    return "anm_showcase_anim_" + std::to_string(part + 1);
}

std::string function(std::size_t part, int pose) {
    return TABLE[part].name + ("_" + std::to_string(pose));
}

} // namespace

const Showcase::Poses Showcase::START = {0, 4, 0, 0, 0, 0, 0, 0, 0, 0};
const Showcase::Poses Showcase::WON = {2, 4, 2, 2, 2, 2, 2, 2, 1, 1};

/// As the player left it; a part without such a pose is no state of this game.
Showcase::Poses Showcase::kept() const {
    const Value state = progress.get(WIN, "state");
    if (!state.is_array() || state.size() != PARTS) return START;
    Poses poses;
    for (std::size_t part = 0; part < PARTS; ++part) {
        if (!state[part].is_number_integer()) return START;
        poses[part] = state[part];
        if (poses[part] < 0 || poses[part] >= TABLE[part].poses) return START;
    }
    return poses == WON ? START : poses;
}

void Showcase::load() {
    poses_ = kept();
    for (std::size_t part = 0; part < PARTS; ++part) {
        const std::string name = sprite(part), light = name + "_focus";
        scene.set(name, On::mouse_down, [this, part] { click(part); });
        scene.set(name, On::mouse_enter, [this, light] { motion.fade(light, 1, 0.2); });
        scene.set(name, On::mouse_leave, [this, light] { motion.fade(light, 0, 0.2); });
        scene.set(name, input, 1);
    }
    show();
}

void Showcase::show() {
    for (std::size_t part = 0; part < PARTS; ++part)
        motion.pose(sprite(part), function(part, poses_[part]), 0);
}

// -- a move

void Showcase::turn(std::size_t part, Action turned) {
    motion.play(sprite(part), function(part, poses_[part]),
                [this, part, turned = std::move(turned)] {
                    poses_[part] = (poses_[part] + 1) % TABLE[part].poses;
                    motion.pose(sprite(part), function(part, poses_[part]), 0);
                    turned();
                });
}

void Showcase::click(std::size_t part) {
    if (!locks.Lock(1)) return;
    sound.SoundSfx("aud_move_body_" + std::to_string(engine.random.whole(1, 6)));
    turn(part, [this] {
        locks.Lock(0);
        // The last move is not kept: who quits before the box has opened makes it again.
        if (poses_ == WON) return solved_();
        progress.set(WIN, "state", poses_);
    });
}

// -- anew, or over

void Showcase::reset() {
    progress.set(WIN, "state", START);
    turn_all(START, [] {});
}

void Showcase::skip() {
    turn_all(WON, solved_);
}

/// All at once, and never backwards.
void Showcase::turn_all(const Poses& goal, Action end) {
    if (!locks.Lock(1)) return;
    turning_ = 1;
    const Action arrived = [this, end = std::move(end)] {
        if (--turning_ > 0) return;
        locks.Lock(0);
        end();
    };
    for (std::size_t part = 0; part < PARTS; ++part)
        if (poses_[part] != goal[part]) {
            ++turning_;
            turn_to(part, goal, arrived);
        }
    arrived();
}

void Showcase::turn_to(std::size_t part, const Poses& goal, const Action& end) {
    turn(part, [this, part, &goal, end] {
        if (poses_[part] == goal[part])
            end();
        else
            turn_to(part, goal, end);
    });
}

// -- the box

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
