#include "game/levels/level/rm_shop/showcase.h"

#include "game/places/hover.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char ZONE[] = "zz_showcase";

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

constexpr std::size_t PARTS = Poses::PARTS;
constexpr Poses START, WON = {{2, 4, 2, 2, 2, 2, 2, 2, 1, 1}};

} // namespace

bool Poses::possible() const {
    for (std::size_t part = 0; part < PARTS; ++part)
        if (of[part] < 0 || of[part] >= TABLE[part].poses) return false;
    return true;
}

bool Poses::solved() const {
    return of == WON.of;
}

void Showcase::build() {
    for (std::size_t part = 0; part < PARTS; ++part)
        on_click(*this, sprite(part), [this, part] { click(part); }, {.seconds = 0.2});
}

void Showcase::show_board() {
    for (std::size_t part = 0; part < PARTS; ++part)
        motion.pose(sprite(part), function(part, board.of[part]), 0);
}

// -- a move

void Showcase::turn(std::size_t part, Action turned) {
    motion.play(sprite(part), function(part, board.of[part]),
                [this, part, turned = std::move(turned)] {
                    board.of[part] = (board.of[part] + 1) % TABLE[part].poses;
                    motion.pose(sprite(part), function(part, board.of[part]), 0);
                    turned();
                });
}

void Showcase::click(std::size_t part) {
    if (!begin_move()) return;
    sound.SoundSfx("aud_move_body_" + std::to_string(engine.random.whole(1, 6)));
    turn(part, [this] { moved(); });
}

// -- anew, or over

void Showcase::reset(Action end) {
    turn_all(START, std::move(end));
}

void Showcase::solve(Action end) {
    turn_all(WON, std::move(end));
}

/// All at once, and never backwards.
void Showcase::turn_all(const Poses& goal, Action end) {
    turning_ = 1;
    const Action arrived = [this, end = std::move(end)] {
        if (--turning_ == 0) end();
    };
    for (std::size_t part = 0; part < PARTS; ++part)
        if (board.of[part] != goal.of[part]) {
            ++turning_;
            turn_to(part, goal, arrived);
        }
    arrived();
}

void Showcase::turn_to(std::size_t part, const Poses& goal, const Action& end) {
    turn(part, [this, part, &goal, end] {
        if (board.of[part] == goal.of[part])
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
