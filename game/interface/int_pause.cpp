#include "game/interface/int_pause.h"

#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"

#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntPause>("assets/interface/int_pause");
constexpr char OVERLAY[] = "obj_int_pause_pause";
} // namespace

IntPause::IntPause(const Services& services) : Widget(services, "int_pause") {
    if (engine.configuration.edition.editor) return;
    // Any press ends the pause, even one on the black bars beside the picture.
    listen(message::MOUSE_DOWN, [this](const auto&, const auto&) {
        if (shown_) Hide();
    });
    scene.set(OVERLAY, On::mouse_enter, [this] { cursor.ShCur(CURSOR_DEFAULT); });
    listen(message::PAUSE_SCREEN_HIDE, [this](const auto&, const auto&) { Hide(); });
    for (const char* id : {message::PAUSE_SCREEN_SHOW, message::APPLICATION_PAUSED})
        listen(id, [this](const auto&, const auto&) { Show(); });
    listen(message::ENGINE_PAUSE, [this](const std::string& id, const Value& record) {
        const bool pause = as_flag(record.at("pause"));
        engine.journal.trace("int_pause -> private.Pause msg:" + id +
                             " params.pause:" + (pause ? "1" : "0") +
                             " private.pause_active:" + (pause_active_ ? "true" : "false"));
        if (!pause && pause_active_) Hold();
    });
}

void IntPause::Show() {
    if (!shown_) was_paused_ = motion.level_paused;
    shown_ = pause_active_ = true;
    motion.stop(OVERLAY, alp);
    scene.set(OVERLAY, {{active, 1}, {visible, 1}, {input, 1}, {alp, 1}});
}

/// The engine runs again, but the game stays paused until the player clicks the screen.
void IntPause::Hold() {
    pause_active_ = false;
    engine.sounds.pause();
    if (const auto film = interface.GetDialogVideoActive()) motion.pause_video(*film);
    engine.pause_level(true);
}

void IntPause::Hide() {
    shown_ = pause_active_ = false;
    motion.animate(OVERLAY, alp, {{0, ease_in_out, 1}, {0.3, ease_in_out, 0}},
                   [this] { scene.set(OVERLAY, {{active, 0}, {visible, 0}, {input, 0}}); });
    // If the options are open, the level stays paused, and so does a film with its sound.
    const bool waits = std::exchange(was_paused_, false);
    const auto film = interface.GetDialogVideoActive();
    if (!waits) engine.pause_level(false);
    if (!waits && film) motion.resume_video(*film);
    if (!waits || !film) engine.sounds.resume();
}

} // namespace game
