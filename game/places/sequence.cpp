#include "game/places/sequence.h"

#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/character_dialog.h"
#include "game/presentation/flashback.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <utility>

namespace game {

namespace {

double length_of(const Services& s, const std::string& film) {
    const engine::Object* shown = s.scene.find(film);
    return shown ? shown->clip().frames / 60 : 0;
}

void sound_with(const Services& s, const std::string& sound) {
    if (!sound.empty()) s.sound.SoundSfx(sound);
}

/// Makes the acts from that number on.
void go_on(const Services& services, const std::shared_ptr<const Acts>& acts, std::size_t number,
           Action end) {
    if (number == acts->size()) return end();
    (*acts)[number](services,
                    [&services, acts, number, end] { go_on(services, acts, number + 1, end); });
}

} // namespace

Act play(std::string sprite, std::string function, std::string sound, Objects takes_out) {
    return [=](const Services& s, Action next) {
        sound_with(s, sound);
        s.motion.play(sprite, function, std::move(next));
        const double last_picture = 0.7 * length_of(s, sprite); // most have three pictures
        for (const std::string& thing : takes_out) {
            s.scene.set(thing, visible, 1);
            s.motion.animate(
                thing, alp,
                {{0, linear, 0}, {last_picture - 0.1, linear, 0}, {last_picture, linear, 1}});
        }
    };
}

Act fade(std::string object, double from, double to, double seconds, std::string sound) {
    return [=](const Services& s, Action next) {
        sound_with(s, sound);
        s.motion.animate(object, alp, {{0, linear, from}, {seconds, linear, to}}, std::move(next));
    };
}

Act cross_fade(std::string before, std::string after, double seconds) {
    return [=](const Services& s, Action next) {
        make({reveal({after})}, s);
        s.motion.animate(before, alp, {{0, linear, 1}, {seconds, ease_in, 0}});
        s.motion.animate(after, alp, {{0, linear, 0}, {seconds, ease_out, 1}}, std::move(next));
    };
}

Act animate(std::string object, engine::Property property, Keys keys) {
    return [=](const Services& s, Action next) {
        s.motion.animate(object, property, keys, std::move(next));
    };
}

Act film(std::string under, std::string video, std::string sound, Fading fading) {
    return [=](const Services& s, Action next) {
        if (!sound.empty()) s.sound.SoundVid(sound, length_of(s, video));
        s.scene.attach(video, under);
        if (fading.in > 0) s.motion.animate(video, alp, {{0, linear, 0}, {fading.in, ease_out, 1}});
        const Action go = [&s, video, fading, next = std::move(next)] {
            if (!fading.stays) s.scene.remove(video);
            next();
        };
        s.motion.play_video(video, [&s, video, fading, go] {
            if (fading.out == 0) return go();
            s.motion.animate(video, alp, {{0, linear, 1}, {fading.out, ease_in, 0}}, go);
        });
    };
}

Act fly(std::string object, std::string to) {
    return [=](const Services& s, Action next) {
        s.engine.transporter.scene_to_inventory(object, to, [&s, to, next = std::move(next)] {
            if (to == COMPANIONS_PLACE) s.interface.SimonFlewHome();
            next();
        });
    };
}

Act glide(std::string object, Vec to, double seconds) {
    return [=](const Services& s, Action next) {
        s.motion.animate(object, pos_xy, {{seconds, linear, to.x, to.y}}, std::move(next));
    };
}

Act companion_jumps() {
    return [](const Services& s, Action next) { s.interface.SimonJump(std::move(next)); };
}

Act wait(double seconds) {
    return [=](const Services& s, Action next) { s.timers.StartTimer(seconds, std::move(next)); };
}

Act until_click(std::string object, double seconds) {
    return [=](const Services& s, const Action& next) {
        const Action end = [&s, object, next] {
            s.scene.set(object, input, 0);
            s.motion.stop(object, alp);
            next();
        };
        s.scene.set(object, On::mouse_down, end);
        s.scene.set(object, input, 1);
        const double shown = s.scene.get(object, alp);
        s.motion.animate(object, alp, {{0, linear, shown}, {seconds, linear, shown}}, end);
    };
}

Act hear(std::string sound) {
    return change([=](const Services& s) { s.sound.SoundSfx(sound); });
}

Act meanwhile(Acts acts) {
    return [acts = std::make_shared<const Acts>(std::move(acts))](const Services& s,
                                                                  const Action& next) {
        go_on(s, acts, 0, [] {});
        next();
    };
}

Act hand_over(Objects things) {
    return meanwhile({wait(0.1), change(remove(std::move(things)))});
}

Act take_along(Objects things) {
    Acts fading;
    for (const std::string& thing : things) fading.push_back(fade(thing, 1, 0, 0.25));
    return meanwhile({wait(0.2), together(std::move(fading))});
}

Act together(Acts acts) {
    return [acts = std::move(acts)](const Services& s, const Action& next) {
        const Action one_ended = [left = std::make_shared<std::size_t>(acts.size() + 1), next] {
            if (--*left == 0) next();
        };
        for (const Act& act : acts) act(s, one_ended);
        one_ended();
    };
}

namespace {

/// Unlocks the player's clicks during an act in which they are needed.
Act with_clicks(Act act) {
    return [act = std::move(act)](const Services& s, Action next) {
        s.locks.Lock(0);
        act(s, [&s, next = std::move(next)] {
            s.locks.Lock(1);
            next();
        });
    };
}

constexpr char NEXT_IN_FILM[] = "tmr_film_next"; // begins a film, changes subtitles, ends a skip

/// Shows them one after the other. `now` is the time since the film began.
void show_subtitles(const Services& s, std::vector<StoryFilm::Subtitle> left, double now = 0) {
    if (left.empty()) return;
    const StoryFilm::Subtitle next = left.front();
    left.erase(left.begin());
    s.timers.StartTimer(NEXT_IN_FILM, next.from - now, [&s, next, left] {
        s.interface.DialogVideoSubtitleShow(next.text);
        s.timers.StartTimer(NEXT_IN_FILM, next.seconds, [&s, next, left] {
            s.interface.DialogVideoSubtitleHide();
            show_subtitles(s, left, next.from + next.seconds);
        });
    });
}

/// The film's own subtitles. If it has none and its voice is not recorded, the spoken text is shown
/// all the time.
std::vector<StoryFilm::Subtitle> subtitles_of(const Services& s, const StoryFilm& film) {
    const std::string words = "srt_" + short_name(film.voice);
    const double seconds = length_of(s, film.video);
    if (!film.subtitles.empty() || seconds == 0 || !s.engine.texts.has(words) ||
        s.sound.is_recorded(film.voice))
        return film.subtitles;
    constexpr double REST = 0.5;
    return {{words, REST, seconds - 2 * REST}};
}

} // namespace

Act tell(StoryFilm film) {
    return with_clicks([=](const Services& s, Action next) {
        const auto over = std::make_shared<Action>(std::move(next));
        const auto end = [&s, film, over] {
            const Action go_on = std::exchange(*over, nullptr); // once: skipped, or seen to its end
            if (!go_on) return;
            s.timers.StopTimer(NEXT_IN_FILM);
            s.motion.pause_video(film.video); // it fades out with the picture that is shown now
            if (!film.under.empty())
                s.motion.fade(film.video, 0, 0.3, linear,
                              [&s, film] { s.scene.remove(film.video); });
            s.sound.SoundVid("");
            s.interface.DialogVideoHide();
            s.interface.HudSetVisible(true);
            go_on();
        };
        // The film goes black first: it may show the room, which the end is about to change.
        const auto skip = [&s, film, end] {
            constexpr double SECONDS = 0.25;
            s.sound.SoundTheme(""); // the music comes back only at the end
            s.motion.pause_video(film.video);
            s.interface.DialogVideoSubtitleHide();
            s.motion.animate(film.video, engine::Property::color, {{SECONDS, linear, 0, 0, 0}});
            s.timers.StartTimer(NEXT_IN_FILM, SECONDS, end); // an animation may ignore a pause
        };
        s.interface.HudSetVisible(false);
        s.scene.attach(film.video, film.under);
        s.interface.DialogVideoShow(film.under.empty() ? film.video : "", true, skip,
                                    film.skip_after);
        s.motion.stop_video(film.video);
        const auto begin = [&s, film, end] {
            if (!film.voice.empty()) s.sound.SoundVoice(film.voice);
            if (!film.sound.empty()) s.sound.SoundVid(film.sound, length_of(s, film.video));
            show_subtitles(s, subtitles_of(s, film));
            s.motion.play_video(film.video, end);
        };
        if (film.begins_after == 0) return begin();
        s.timers.StartTimer(NEXT_IN_FILM, film.begins_after, begin);
    });
}

Act talk(Conversation conversation) {
    return with_clicks([=](const Services& s, Action next) {
        Conversation now = conversation;
        now.end = [end = conversation.end, next = std::move(next)] {
            if (end) end();
            next();
        };
        s.character_dialog.Start(std::move(now));
    });
}

Act remember(Memory memory) {
    return with_clicks([=](const Services& s, Action next) {
        Memory now = memory;
        now.end = std::move(next);
        s.flashback.FlashbackShow(std::move(now));
    });
}

Act announce(std::string event) {
    return change([=](const Services& s) { s.events.CallEventHandler(event); });
}

Act mark(Requirements steps) {
    return change([=](const Services& s) {
        for (const std::string& step : steps) s.progress.SetEventDone(step);
        for (const std::string& step : steps) s.events.CallEventHandler(step + "_marked");
    });
}

Act lock() {
    return change([](const Services& s) { s.locks.Lock(1); });
}

Act unlock() {
    return change([](const Services& s) { s.locks.Lock(0); });
}

Act close_zone() {
    return [](const Services& s, Action next) {
        if (!s.whereabouts.IsInSubRoom()) return next();
        s.whereabouts.CloseSubRoom();
        s.timers.StartTimer(0.5, std::move(next));
    };
}

Act change(Change change) {
    return [=](const Services& s, const Action& next) {
        change.make(s);
        next();
    };
}

Act call(Action action) {
    return change([=](const Services&) { action(); });
}

namespace {

template<class Test>
Act if_so(Test test, Acts acts, Acts otherwise = {}) {
    return [=, acts = std::make_shared<const Acts>(std::move(acts)),
            otherwise = std::make_shared<const Acts>(std::move(otherwise))](const Services& s,
                                                                            Action next) {
        go_on(s, test(s) ? acts : otherwise, 0, std::move(next));
    };
}

} // namespace

Act if_done(Requirements steps, Acts acts, Acts otherwise) {
    return if_so([=](const Services& s) { return s.progress.CheckRequirements(steps); },
                 std::move(acts), std::move(otherwise));
}

Act if_last(Requirements steps, Acts acts) {
    return if_so([=](const Services& s) { return s.progress.IsLastActionLeft(steps); },
                 std::move(acts));
}

Act if_untouched(Requirements steps, Acts acts) {
    return if_so([=](const Services& s) { return s.progress.CountRequirements(steps) == 0; },
                 std::move(acts));
}

void Sequence::skip() {
    if (const Action end = std::exchange(end_, nullptr)) end();
}

std::shared_ptr<Sequence> run(const Services& services, Acts acts, Action end) {
    const auto sequence = std::make_shared<Sequence>();
    sequence->end_ = end ? std::move(end) : [] {};
    // After a skip, an act that still runs finds no next one.
    for (Act& act : acts)
        act = [sequence, act = std::move(act)](const Services& s, Action next) {
            if (sequence->end_) act(s, std::move(next));
        };
    go_on(services, std::make_shared<const Acts>(std::move(acts)), 0,
          [sequence] { sequence->skip(); });
    return sequence;
}

} // namespace game
