#include "game/levels/levelext/rm_corridorext/seasons.h"

#include "game/core/timers.h"
#include "game/places/pulses.h"
#include "game/presentation/sound.h"

namespace game {

void Seasons::build() {
    tiles_ = scene.children("obj_flowerstableext_win_flowerstableext_items");
    swapping_.build(
        {.pieces = tiles_, .sound_take = "aud_drag_note", .sound_put = "aud_drop_note"});
    save(); // the profile tells how they lie from the first look at them
}

/// Fades the tiles out and in again. They change places while they cannot be seen.
void Seasons::blink_to(const SeasonTiles& tiles, Action end) {
    constexpr double TIME = 0.5;
    board = tiles;
    for (const std::string& tile : tiles_)
        motion.animate(tile, alp, {{0, linear, 1}, {TIME / 2, linear, 0}, {TIME, linear, 1}});
    timers.StartTimer(TIME / 2, [this] { show_board(); });
    timers.StartTimer(TIME, std::move(end));
}

/// Makes a light go through the four seasons.
void Seasons::celebrate(Action end) {
    constexpr double TIME = 1.5;
    sound.SoundSfx("aud_win_flowerstableext");
    const std::vector<Keys> pulses = Liquid(TIME, 4, 0.5);
    for (const int tile : board.pieces)
        motion.animate(tiles_[tile - 1] + "_light", alp, pulses[SeasonTiles::kind(tile) - 1]);
    timers.StartTimer(TIME, std::move(end));
}

} // namespace game
