#include "game/presentation/video_statics.h"

#include "game/core/hooks.h"
#include "game/core/timers.h"
#include "game/presentation/sound.h"

#include <utility>

namespace game {

namespace {
std::string pause_of(const std::string& vid) {
    return "tmr_static_" + vid;
}
} // namespace

void VideoStatics::VidStaticInit(Static figure) {
    const std::string vid = figure.vid.front(), owner = figure.owner, root = figure.root;
    figures_[vid] = {std::move(figure)};
    const auto when = [&](const std::string& kind, Action action) {
        hooks.ZRMeventAdd(kind, owner, [this, root, action = std::move(action)] {
            if (scene.exists(root)) action(); // else the figure is gone for good
        });
    };
    when("PreOpenBefore", [this, vid] {
        const Figure& stands = figures_.at(vid);
        if (!stands.begun && wanted(stands)) scene.attach(vid, stands.root);
    });
    for (const char* kind : {"OpenBefore", "ZoneClose"})
        when(kind, [this, vid] { play(vid, true); });
    for (const char* kind : {"PreCloseBefore", "ZonePreOpen"})
        when(kind, [this, vid] { pause(vid); });
    for (const char* kind : {"CloseBefore", "ZoneOpen"}) when(kind, [this, vid] { stop(vid); });
}

bool VideoStatics::wanted(const Figure& figure) const {
    return progress.CheckRequirements(figure.prg_true) &&
           (figure.prg_false.empty() || !progress.CheckRequirements(figure.prg_false));
}

void VideoStatics::play(const std::string& vid, bool by_steps, bool keep) {
    Figure& figure = figures_.at(vid);
    if (by_steps && !wanted(figure)) return;
    stop(vid);
    const std::string before = figure.film();
    if (figure.begun && !keep)
        figure.now = engine.random.whole(0, static_cast<int>(figure.vid.size()) - 1);
    figure.begun = true;
    if (figure.film() != before) scene.detach(before);
    scene.attach(figure.film(), figure.root);
    if (figure.now < figure.sfx.size()) figure.heard.push_back(figure.sfx[figure.now]);
    if (!figure.sfx_rnd.empty()) figure.heard.push_back(engine.random.one_of(figure.sfx_rnd));
    std::erase(figure.heard, "");
    for (const std::string& heard : figure.heard)
        engine.sounds.play(Sound::path(heard), engine::Channel::sfx);
    motion.play_video(figure.film(), [this, vid, by_steps] {
        const auto [least, most] = figures_.at(vid).delay;
        timers.StartTimer(pause_of(vid), least + (most - least) * engine.random.fraction(),
                          [this, vid, by_steps] { play(vid, by_steps); });
    });
}

void VideoStatics::pause(const std::string& vid) {
    Figure& figure = figures_.at(vid);
    timers.StopTimer(pause_of(vid));
    motion.pause_video(figure.film());
    for (const std::string& heard : std::exchange(figure.heard, {}))
        engine.sounds.stop(Sound::path(heard), 0.25);
}

void VideoStatics::stop(const std::string& vid) {
    pause(vid);
    motion.stop_video(figures_.at(vid).film());
}

void VideoStatics::VidStaticDetach(const std::string& vid) {
    stop(vid);
    scene.detach(figures_.at(vid).film());
}

void VideoStatics::VidStaticShow(const std::string& vid, double t) {
    play(vid, false, true);
    motion.animate(figures_.at(vid).film(), alp, {{t, ease_out, 1}});
}

void VideoStatics::VidStaticHide(const std::string& vid, double t) {
    pause(vid);
    motion.animate(figures_.at(vid).film(), alp, {{t, ease_in, 0}});
}

} // namespace game
