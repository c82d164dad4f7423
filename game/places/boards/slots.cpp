#include "game/places/boards/slots.h"

#include "game/core/timers.h"
#include "game/presentation/sound.h"

#include <algorithm>

namespace game {

bool SlotPuzzle::solved() const {
    return std::ranges::count(placed_, 0) == 0;
}

/// True for a board of an unfinished game.
bool SlotPuzzle::possible(const Value& kept) const {
    const auto is_flag = [](const Value& value) { return value == 0 || value == 1; };
    return kept.is_array() && std::ssize(kept) == count() && std::ranges::all_of(kept, is_flag) &&
           std::ranges::count(kept, Value(0)) > 0;
}

void SlotPuzzle::set_up(const Value& kept) {
    placed_ = possible(kept) ? kept.get<std::vector<int>>() : std::vector<int>(count());
    for (int piece = 0; piece < count(); ++piece) {
        bind(piece);
        build(piece);
        put(piece, placed_[piece]);
    }
    save(); // the profile tells which are in their slots from the first look at them
}

void SlotPuzzle::bind(int piece) {
    const std::string& name = layout.pieces[piece];
    const double reach = layout.reach;
    scene.set(layout.slots[piece], {{inputrect_x, -reach},
                                    {inputrect_y, -reach},
                                    {inputrect_w, 2 * reach},
                                    {inputrect_h, 2 * reach}});
    homes_.push_back(scene.get_place(name));
    scene.set(name, {{drag, 1}, {realdrag, 1}});
    scene.set(name, On::drag_start, [this, piece] {
        sound.SoundSfx(layout.sound_take);
        taken(piece);
    });
    scene.set(name, On::drop, [this, piece] { drop(piece); });
}

// -- moves

void SlotPuzzle::drop(int piece) {
    sound.SoundSfx(layout.sound_put);
    const bool on_slot = lies_on_slot(piece);
    dropped(piece, on_slot);
    if (!on_slot) return;
    put(piece, true);
    moved();
}

void SlotPuzzle::take_out(int piece) {
    if (!begin_move()) return;
    put(piece, false);
    moved();
}

/// An empty slot answers within `reach`, a filled one all over its picture.
void SlotPuzzle::put(int piece, bool on_slot) {
    placed_[piece] = on_slot;
    scene.set(layout.pieces[piece], {{input, !on_slot}, {alp, !on_slot}});
    scene.set(layout.slots[piece], {{alp, on_slot}, {inputrect_init, !on_slot}});
    shown(piece, on_slot);
}

bool SlotPuzzle::lies_on_slot(int piece) const {
    return engine.pointer.dropped_on(layout.pieces[piece], layout.slots[piece]);
}

/// Puts all pieces onto their slots, or takes them off, in a cross-fade. A piece that would still
/// lie on its slot goes home, or it would look as if it counted.
void SlotPuzzle::move_all(bool on_slot, Action end) {
    for (int piece = 0; piece < count(); ++piece) {
        motion.fade(layout.slots[piece], on_slot, layout.seconds);
        motion.fade(layout.pieces[piece], !on_slot, layout.seconds);
        if (!on_slot && lies_on_slot(piece))
            motion.animate(layout.pieces[piece], pos_xy,
                           {{layout.seconds, ease_in_out, homes_[piece].x, homes_[piece].y}});
    }
    timers.StartTimer(layout.seconds, [this, on_slot, end = std::move(end)] {
        for (int piece = 0; piece < count(); ++piece) put(piece, on_slot);
        end();
    });
}

} // namespace game
