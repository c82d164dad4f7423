#include "game/rules/puzzle_overlay.h"

#include "game/core/hooks.h"
#include "game/core/names.h"
#include "game/core/timers.h"
#include "game/presentation/cursor.h"
#include "game/presentation/port.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/item_use.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"

#include <algorithm>

namespace game {

namespace {
constexpr char LOCK[] = "mmgzoom";
constexpr double TIME = 0.5; // to open or close
} // namespace

void PuzzleOverlay::mmgZoomInit(const std::string& step, const std::string& sound_in,
                                const std::string& sound_out, bool with_zone) {
    const HintRecord* record = hint.find(step);
    if (!record || progress.CheckRequirements({step})) return;
    const Overlay overlay{.room = record->room,
                          .object = "obj_" + short_name(record->zz) + "_" + step + "_zoom",
                          .opener = record->use_place,
                          .sound_in = sound_in,
                          .sound_out = sound_out,
                          .with_zone = with_zone};
    overlays_[step] = overlay;
    const auto bind = [&](const std::string& object, CursorShape shape) {
        scene.set(object, On::mouse_enter, [this, shape] { cursor.ShCur(shape); });
        scene.set(object, On::mouse_leave, [this] { cursor.ShCur(CURSOR_DEFAULT); });
        scene.set(object, On::mouse_down, [this, step] { mmgZoomShow(step); });
    };
    bind(overlay.opener, CURSOR_LOUPE);
    bind(overlay.object, CURSOR_DOWN);
    // A click anywhere on the screen closes the puzzle, unless one of its pieces takes it.
    scene.set(overlay.object, {{inputrect_init, 1},
                               {inputrect_x, -1024},
                               {inputrect_y, -1024},
                               {inputrect_w, 2048},
                               {inputrect_h, 2048},
                               {input, 0},
                               {visible, 0},
                               {alp, 0}});
    hooks.ZRMeventAdd("CloseAfter", record->zz, [this, step] { mmgZoomReset(step); });
}

void PuzzleOverlay::mmgZoomShow(const std::string& step) {
    const auto found = overlays_.find(step);
    if (found == overlays_.end()) return;
    const Overlay overlay = found->second;
    locks.LockCustom(LOCK, 1);
    if (scene.get(overlay.object, input) != 0)
        close(step, overlay);
    else
        open(step, overlay);
}

bool PuzzleOverlay::CloseOpen(bool button) {
    const auto open = std::ranges::find_if(overlays_, [this](const auto& entry) {
        return scene.get(entry.second.object, input) != 0;
    });
    if (open == overlays_.end() || (button && open->second.with_zone)) return false;
    mmgZoomShow(std::string(open->first));
    return true;
}

void PuzzleOverlay::open(const std::string& step, const Overlay& overlay) {
    scene.set(overlay.object, {{alp, 1}, {visible, 1}});
    take_clicks(overlay, true);
    if (!overlay.sound_in.empty()) sound.SoundSfx(overlay.sound_in);
    puzzles.MiniGameShow(short_name(step));
    engine.calls.call_if_offered(overlay.room, step + "_preopen");
    port.TapDown(TIME);
    timers.StartTimer(TIME, [this, step, overlay] {
        engine.calls.call_if_offered(overlay.room, step + "_open");
        locks.LockCustom(LOCK, 0);
    });
}

void PuzzleOverlay::close(const std::string& step, const Overlay& overlay) {
    motion.animate(overlay.object, alp,
                   {{0, linear, scene.get(overlay.object, alp)}, {TIME, linear, 0}},
                   [this, step, overlay] {
                       engine.calls.call_if_offered(overlay.room, step + "_close");
                       locks.LockCustom(LOCK, 0);
                       scene.set(overlay.object, visible, 0);
                   });
    take_clicks(overlay, false);
    if (!overlay.sound_out.empty()) sound.SoundSfx(overlay.sound_out);
    puzzles.MiniGameHide(short_name(step));
    engine.calls.call_if_offered(overlay.room, step + "_preclose");
}

/// Hides the overlay after its zone has closed, which has already ended the puzzle.
void PuzzleOverlay::mmgZoomReset(const std::string& step) {
    const Overlay& overlay = overlays_[step];
    if (scene.get(overlay.object, input) == 0) return;
    scene.set(overlay.object, alp, 0);
    take_clicks(overlay, false);
}

void PuzzleOverlay::take_clicks(const Overlay& overlay, bool open) {
    scene.set(overlay.object, input, open);
    scene.set(overlay.opener, input, !open);
    item_use.BlockUse("overlay", open);
}

} // namespace game
