#include "game/presentation/flashback.h"

#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <utility>

namespace game {

void Flashback::FlashbackShow(Memory memory) {
    memory_ = std::move(memory);
    place_ = short_name(room.GetCurrent());
    film_over_ = false;
    interface.ClearView();
    scene.set(memory_.root, pos_z, -1000);
    scene.attach(memory_.root, InterfaceWidget_DialogStory);
    for (const Memory::Picture& picture : memory_.pictures)
        for (const std::string& film : {picture.film, lips_of(picture.voice, place_)})
            scene.set(film, alp, 0);
    show(0);
}

/// Ignores clicks for a moment, so that a slow double click does not skip the next picture.
void Flashback::hold_clicks() {
    locks.LockCustom("flashback", 1);
    timers.StartTimer("tmr_flashback_clicks", 0.75, [this] { locks.LockCustom("flashback", 0); });
}

void Flashback::show(std::size_t number) {
    if (number == memory_.pictures.size()) return FlashbackHide();
    hold_clicks();
    const Memory::Picture picture = memory_.pictures[number];
    sound.SoundTheme("aud_flashback_mus");
    if (number > 0 || !memory_.effects_go_on) sound.SoundSfx("");
    if (!picture.sound.empty()) sound.SoundSfx(picture.sound);
    sound.SoundEnvSwap(picture.env);
    sound.SoundVoice(picture.voice);
    interface.DialogStoryShow(
        "str_" + short_name(picture.film), [this, number] { show(number + 1); },
        [this] { FlashbackHide(); }, 0.5);
    enter(picture, number == 0 ? Memory::Picture() : memory_.pictures[number - 1]);
}

/// A film that is still running is cut; one that has come to rest fades into the next.
void Flashback::enter(const Memory::Picture& picture, const Memory::Picture& before) {
    const double time = std::exchange(film_over_, false) ? 0.5 : 0;
    const std::string film = picture.film, lips = lips_of(picture.voice, place_);
    const auto fade = [&](const std::string& object, double to, Easing easing, Action end = {}) {
        if (scene.exists(object)) motion.animate(object, alp, {{time, easing, to}}, std::move(end));
    };
    motion.stop_video(before.film);
    scene.attach(film, memory_.root); // in front of the one before
    scene.attach(lips, memory_.root);
    fade(film, 1, linear, [this, old = before.film] { scene.detach(old); });
    fade(lips, 1, ease_out);
    fade(lips_of(before.voice, place_), 0, ease_in);
    if (scene.exists(lips)) motion.play_video(lips);
    motion.play_video(film, [this, film] {
        film_over_ = true;
        const double size = scene.get(film, scale_x);
        motion.animate(film, scale_xy, {{1, linear, 1.025 * size, 1.025 * size}},
                       [this, film, size] { drift(film, size); });
    });
}

void Flashback::drift(const std::string& film, double size) {
    const double time = 4 + engine.random.fraction();
    const double grown = size * (1.05 + 0.1 * engine.random.fraction());
    const auto aside = [this] { return engine.random.whole(-25, 25); };
    motion.animate(film, scale_xy, {{time, ease_in_out, grown, grown}});
    motion.animate(film, pos_xy, {{time, ease_in_out, 512.0 + aside(), 384.0 + aside()}},
                   [this, film, size] { drift(film, size); });
}

void Flashback::FlashbackHide() {
    const Memory over = std::exchange(memory_, {});
    interface.DialogStoryHide();
    hold_clicks();
    timers.StartTimer(0.75, [this, root = over.root] { scene.remove(root); });
    sound.SoundVoice("");
    sound.SoundEnvSwap("");
    sound.SoundVid(""); // the effects end, and the music goes on
    if (over.end) over.end();
}

} // namespace game
