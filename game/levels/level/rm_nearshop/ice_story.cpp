#include "game/levels/level/rm_nearshop/ice_story.h"

#include "game/places/hover.h"
#include "game/places/loose.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

constexpr char GIRL[] = "anm_icecastle_anm_mmg", QUEEN[] = "anm_icecastle_anm_mmg_dead",
               ROSE[] = "anm_icecastle_anm_mmg_2", STRIP[] = "spr_icecastle_backmmg";

/// What the girl waits for, and how she goes on.
struct Stage {
    const char* token; // "" if a click is enough
    const char *move, *sound;
    const char* waits; // how the strip looks until then; with "*" it moves
    int light = 0;     // that shines over her
};
constexpr std::array<Stage, 10> STAGES = {{
    {"boot", "use_boot", "aud_use_shoes", "use_boot"},
    {"", "go1", "aud_gerda_moves", "go1", 1},
    {"acid", "use_acid", "aud_use_acid", "bloom_agro_static*"},
    {"", "go2", "aud_gerda_moves1", "go2", 2},
    {"letter", "give_letter", "aud_give_letter", "guard_static*"},
    {"", "go3", "aud_gerda_moves2", "go3"},
    {"coat", "use_coat", "aud_use_coat", "bandit_static*"},
    {"", "use_coat1", "aud_gerda_moves3", "use_coat1", 3},
    {"rose", "use_rose", "aud_use_rose", "use_rose"},
    {"key", "use_key", "aud_release_kay", "boy_static1*"},
}};
constexpr int ROSE_GIVEN = 10, SOLVED = STAGES.size() + 1;

/// How a place looks from that stage on.
struct Look {
    int from;
    const char* function;
};
constexpr std::array<std::array<Look, 3>, 4> PLACES = {{
    {{{1, "room1"}, {2, ""}, {4, "dead_bloom_static"}}},
    {{{1, "room2"}, {4, ""}, {6, "guard_static2"}}},
    {{{1, "room3"}, {6, ""}, {8, "bandit_static2"}}},
    {{{1, "room4"}, {8, ""}, {8, ""}}},
}};

std::string sprite_of(const std::string& token) {
    return "spr_icecastle_" + token + "_inv";
}

} // namespace

bool Tale::possible() const {
    return stage >= 1 && stage <= SOLVED;
}

bool Tale::solved() const {
    return stage == SOLVED;
}

void IceStory::build() {
    for (const Stage& stage : STAGES) {
        if (!*stage.token) continue;
        const std::string token = stage.token, sprite = sprite_of(token);
        scene.set(sprite, {{drag, 1}, {realdrag, 1}});
        on_hover(*this, sprite, {.shape = CURSOR_GET});
        scene.set(sprite, On::drag_start, [this, sprite] { scene.set(sprite, pos_z, 1); });
        scene.set(sprite, On::drop, [this, token] { give(token); });
    }
    scene.set(STRIP, On::mouse_down, [this] { walk(); });
    scene.set(STRIP, input, 1);
    save(); // the profile tells where the girl is from the first look at the castle
}

void IceStory::show_board() {
    const int stage = board.stage;
    const std::string look = stage == SOLVED ? "end" : STAGES[stage - 1].waits;
    if (look.ends_with('*'))
        motion.play(GIRL, look.substr(0, look.size() - 1));
    else
        motion.pose(GIRL, look, 0);
    if (stage >= ROSE_GIVEN) scene.set(ROSE, visible, 1); // from now on it lies there
    for (std::size_t place = 0; place < PLACES.size(); ++place) {
        const auto now = std::ranges::find_if(PLACES[place].rbegin(), PLACES[place].rend(),
                                              [&](const Look& seen) { return seen.from <= stage; });
        motion.pose("anm_icecastle_anm_mmg_room_" + std::to_string(place + 1), now->function, 0);
    }
    for (int i = 1; i < SOLVED; ++i) {
        const Stage& other = STAGES[i - 1];
        if (*other.token)
            scene.set(sprite_of(other.token), {{visible, i >= stage}, {input, i >= stage}});
        if (other.light)
            scene.set("anm_icecastle_anm_mmg_light_" + std::to_string(other.light),
                      {{visible, i == stage}, {playing, i == stage}, {alp, i == stage}});
    }
}

// -- a move

/// Gives the girl a token if she waits for it. It has to be dropped on the pictures, not just on
/// the strip, where the tokens lie anyway.
void IceStory::give(const std::string& token) {
    const std::string sprite = sprite_of(token);
    if (token != STAGES[board.stage - 1].token || !engine.pointer.dropped_on(sprite, GIRL))
        return fly_home(*this, sprite, scene.get_place(sprite),
                        [this, sprite] { scene.set(sprite, pos_z, 0); });
    scene.set(sprite, {{visible, 0}, {input, 0}, {pos_z, 0}});
    move();
}

void IceStory::walk() {
    const Stage& stage = STAGES[board.stage - 1];
    if (*stage.token) return;
    if (stage.light)
        motion.fade("anm_icecastle_anm_mmg_light_" + std::to_string(stage.light), 0, 0.5);
    move();
}

void IceStory::move() {
    if (!begin_move()) return;
    const Stage& stage = STAGES[board.stage - 1];
    sound.SoundSfx(stage.sound);
    motion.play(GIRL, stage.move, [this] {
        if (++board.stage < SOLVED) show_board();
        moved();
    });
}

// -- the end

void IceStory::solve(Action end) {
    board.stage = SOLVED;
    show_board();
    end();
}

void IceStory::celebrate(Action end) {
    scene.set(QUEEN, visible, 1);
    run(*this, {play(GIRL, "end"), play(QUEEN, "queen_dead")}, std::move(end));
}

} // namespace game
