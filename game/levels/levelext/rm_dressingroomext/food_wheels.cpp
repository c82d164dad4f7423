#include "game/levels/levelext/rm_dressingroomext/food_wheels.h"

#include "game/places/angles.h"
#include "game/places/hover.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"

#include <cmath>
#include <utility>

namespace game {

namespace {

constexpr char SMALL[] = "spr_wardrobeext_small_wheel", BIG[] = "spr_wardrobeext_big_wheel",
               BLOCK[] = "obj_wardrobeext_win_wardrobeext2_zoom_block";
constexpr char TURNS[] = "aud_wheel_turn", CHIME[] = "aud_clk_kid_or_santa";
constexpr int FOODS = Feeding::FOODS;
constexpr double STEP = TURN / FOODS, TIME = 0.5;

// The holders of a wheel, counted from 0: on the small one from the top, on the big one from the
// bottom.
Vec on_small(int holder) {
    return Vec{-std::sin(holder * STEP), -std::cos(holder * STEP)} * 52;
}
Vec on_big(int holder) {
    return Vec{-std::sin(holder * STEP), std::cos(holder * STEP)} * 108;
}

} // namespace

void FoodWheels::build() {
    foods_ = scene.children("obj_wardrobeext_win_wardrobeext2_food");
    lights_ = scene.children("obj_wardrobeext_win_wardrobeext2_lights");
    on_click(*this, SMALL, [this] { turn_small(); });
    on_click(*this, BIG, [this] { serve(); });
    save(); // the profile tells how they stand from the first look at them
}

void FoodWheels::show_board() {
    scene.set(SMALL, ang, board.small * STEP);
    scene.set(BIG, ang, board.big() * STEP);
    place_foods();
    light_up();
}

void FoodWheels::place_foods() {
    const auto put = [this](const std::string& food, const char* wheel, Vec at) {
        scene.attach(food, wheel);
        scene.set(food, {{pos_x, at.x}, {pos_y, at.y}, {ang, -scene.get(wheel, ang)}});
    };
    for (int holder = 0; holder < FOODS; ++holder) put(foods_[holder], SMALL, on_small(holder));
    for (int holder = 0; const int food : board.served.pressed())
        put(foods_[food - 1], BIG, on_big(holder++));
}

/// Lights the lamps of all animals that are pleased. True if one has just come on.
bool FoodWheels::light_up() {
    bool more = false;
    for (int animal = 1; const std::string& light : lights_) {
        const bool pleased = board.pleased(animal++);
        more |= pleased && scene.get(light, alp) < 1;
        scene.set(light, alp, pleased);
    }
    return more;
}

// -- moves

/// Turns a wheel by one holder. The foods on it stay upright.
void FoodWheels::turn(const std::string& wheel, Action end) {
    sound.SoundSfx(TURNS);
    const double to = scene.get(wheel, ang) + STEP;
    for (const std::string& food : scene.children(wheel))
        motion.animate(food, ang, {{TIME, ease_in_out, -to}});
    motion.animate(wheel, ang, {{TIME, ease_in_out, to}}, std::move(end));
}

void FoodWheels::turn_small() {
    if (!begin_move()) return;
    board.small = (board.small + 1) % FOODS;
    turn(SMALL, [this] { end_move(); });
}

void FoodWheels::serve() {
    const int number = board.offered();
    if (board.served.is_down(number) || !begin_move()) return;
    sound.SoundSfx("aud_replace_element");
    const std::string food = foods_[number - 1];
    const Vec from = scene.place_in(food, BLOCK), to = scene.get_place(BIG) + on_big(0);
    scene.attach(food, BLOCK);
    scene.set(food, {{pos_x, from.x}, {pos_y, from.y}, {ang, 0}});
    motion.animate(food, scale_xy, {{TIME / 2, ease_out, 1.2, 1.2}, {TIME, ease_in, 1, 1}});
    motion.animate(food, pos_xy, {{TIME, ease_in_out, to.x, to.y}}, [this, number, food] {
        const int holder = board.on_big_wheel();
        scene.attach(food, BIG);
        scene.set(food, pos_xy, on_big(holder));
        scene.set(food, ang, -scene.get(BIG, ang));
        board.served.press(number);
        if (holder == FOODS - 1) return end_move();
        turn(BIG, [this] { end_move(); });
    });
}

void FoodWheels::end_move() {
    place_foods();
    if (light_up()) sound.SoundSfx(CHIME);
    if (board.served.wrong())
        reset([this] { moved(); });
    else
        moved();
}

// -- reset, skip and win

/// Fades the foods out, turns the wheels to where the board has them, and fades the foods in again.
/// A wheel takes the short way, but unwinds if it has been turned round more than once.
void FoodWheels::rearrange(Action end) {
    const auto fade_foods = [this](double to) {
        return call([this, to] {
            for (const std::string& food : foods_) motion.animate(food, alp, {{TIME, linear, to}});
        });
    };
    const auto wind = [this](const char* wheel, int turns) {
        return call([this, wheel, to = turns * STEP] {
            motion.animate(
                wheel, ang,
                {{0, linear, AngCloser(scene.get(wheel, ang), to)}, {TIME, ease_in_out, to}});
        });
    };
    run(*this,
        {fade_foods(0), wait(TIME), hear(TURNS), wind(SMALL, board.small), wind(BIG, board.big()),
         wait(TIME), call([this] {
             place_foods();
             if (!board.solved()) light_up();
         }),
         fade_foods(1), wait(TIME)},
        std::move(end));
}

void FoodWheels::reset(Action end) {
    board = {};
    save();
    rearrange(std::move(end));
}

void FoodWheels::solve(Action end) {
    board = {};
    board.served.solve();
    rearrange([this, end = std::move(end)] {
        for (const std::string& light : lights_) motion.animate(light, alp, {{TIME, linear, 1}});
        run(*this, {hear(CHIME), wait(TIME)}, end);
    });
}

void FoodWheels::celebrate(Action end) {
    constexpr double BLINK = 1.0 / 3;
    for (const std::string& light : lights_)
        motion.animate(
            light, alp,
            {{0, linear, 1}, {BLINK, linear, 0}, {2 * BLINK, linear, 1}, {3 * BLINK, linear, 0}});
    run(*this, {wait(BLINK), hear(CHIME), wait(2 * BLINK)}, std::move(end));
}

} // namespace game
