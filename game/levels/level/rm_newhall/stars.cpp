#include "game/levels/level/rm_newhall/stars.h"

#include "game/core/timers.h"
#include "game/places/angles.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr int RAYS = 5;
constexpr double STEP = 1.2; // a little short of a ray: the fifth turn makes up for it
constexpr double TIME = 0.2;
const std::string GEM = "assets/levels/level/rm_newhall/gem_half";

constexpr Color RED = rgb(255, 0, 72), YELLOW = rgb(255, 185, 0), BLUE = rgb(0, 173, 255),
                GREEN = rgb(0, 255, 71);

struct Half {
    const char* sprite;
    int ray; // that points at it before the first turn, from 1
};
struct Star {
    const char* sprite;
    int goal;
    Color rays[RAYS];
    Half halves[2];
    Color color_at(const Half& half, int turn) const { return rays[(half.ray - 1 + turn) % RAYS]; }
};
constexpr Star STARS[] = {{"spr_newfireplace_1",
                           4,
                           {GREEN, BLUE, GREEN, RED, YELLOW},
                           {{"spr_newfireplace_1_2a", 3}, {"spr_newfireplace_3_3b", 4}}},
                          {"spr_newfireplace_2",
                           4,
                           {YELLOW, GREEN, BLUE, RED, BLUE},
                           {{"spr_newfireplace_1_2b", 1}, {"spr_newfireplace_2_3b", 5}}},
                          {"spr_newfireplace_3",
                           2,
                           {GREEN, YELLOW, GREEN, RED, BLUE},
                           {{"spr_newfireplace_3_3a", 1}, {"spr_newfireplace_2_3a", 2}}}};

std::vector<PosePuzzle::Part> parts() {
    std::vector<PosePuzzle::Part> all;
    for (const Star& star : STARS)
        all.push_back({.handle = star.sprite, .poses = RAYS, .start = 0, .goal = star.goal});
    return all;
}

} // namespace

LidOfStars::LidOfStars(const Services& services) : PosePuzzle(services, parts()) {}

void LidOfStars::set_up(const Value& kept) {
    PosePuzzle::set_up(kept);
    save(); // the profile tells how they lie from the first look at them
}

/// The gems change their colour when the star has come to rest. Green has bands, as on the stars,
/// since many people cannot tell it from yellow.
void LidOfStars::show_pose(int star, int turn) {
    scene.set(STARS[star].sprite, ang, STEP * turn);
    for (const Half& half : STARS[star].halves) {
        const Color now = STARS[star].color_at(half, turn);
        motion.animate(half.sprite, color, {{TIME, linear, now.r, now.g, now.b}});
        scene.set(half.sprite, Words::res, now == GREEN ? GEM + "_banded" : GEM);
    }
}

void LidOfStars::turn(int star, int from, int to, Action end) {
    motion.animate(STARS[star].sprite, ang,
                   {{0, linear, AngCloser(STEP * from, STEP * to)}, {TIME, linear, STEP * to}},
                   std::move(end));
}

void LidOfStars::clicked() {
    sound.SoundSfx("aud_clk_star");
}

void LidOfStars::celebrate(Action end) {
    timers.StartTimer(2 * TIME, std::move(end));
}

} // namespace game
