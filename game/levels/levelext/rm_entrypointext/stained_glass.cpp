#include "game/levels/levelext/rm_entrypointext/stained_glass.h"

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/places/loose.h"
#include "game/presentation/sound.h"

#include <algorithm>

namespace game {

namespace {

constexpr const char* COLORS[] = {"orange", "blue", "green", "dark_green"};
constexpr int PANES = std::size(COLORS);
constexpr double AT_REST = 1, IN_HAND = 15; // depths

Objects panes(const std::string& ending) {
    Objects all = numbered("spr_mirrorext_glass", PANES);
    for (std::string& pane : all) pane += ending;
    return all;
}

Objects from_afar(int pane, bool in_lid) {
    return {std::string("spr_mirrorext_anim_glass_mmg_") + COLORS[pane] + (in_lid ? "_2" : ""),
            "spr_entrypointext_glass_" + std::to_string(pane + 1) + (in_lid ? "" : "_floor")};
}

} // namespace

StainedGlass::StainedGlass(const Services& services)
    : SlotPuzzle(services, {.pieces = panes("_mmg"),
                            .slots = panes("_mmg_end"),
                            .reach = 10,
                            .seconds = 0.5,
                            .sound_take = "aud_drag_brush",
                            .sound_put = "aud_glass_placing"}) {}

Objects StainedGlass::seen_from_afar(bool in_lid) {
    Objects all;
    for (int pane = 0; pane < PANES; ++pane)
        std::ranges::move(from_afar(pane, in_lid), std::back_inserter(all));
    return all;
}

void StainedGlass::build(int piece) {
    on_hover(*this, layout.pieces[piece], {.shape = CURSOR_GET});
    on_click(*this, layout.slots[piece], [this, piece] { take_out(piece); });
}

void StainedGlass::taken(int piece) {
    scene.set(layout.pieces[piece], pos_z, IN_HAND);
    cursor.ShCur(CURSOR_NULL);
}

void StainedGlass::dropped(int piece, bool) {
    const std::string& pane = layout.pieces[piece];
    put_down(*this, pane, home(piece));
    scene.set(pane, pos_z, AT_REST);
    cursor.ShCur(CURSOR_DEFAULT);
}

void StainedGlass::shown(int piece, bool on_slot) {
    scene.set(layout.slots[piece], input, on_slot);
    if (!playable()) return; // the panes are still to be found
    for (const bool in_lid : {false, true})
        for (const std::string& view : from_afar(piece, in_lid))
            scene.set(view, visible, in_lid == on_slot);
}

void StainedGlass::celebrate(Action end) {
    sound.SoundSfx("aud_win_mirrorext");
    timers.StartTimer(0.5, std::move(end));
}

} // namespace game
