// What is heard: effects, voices, the ambience of places, music. A sound goes by its name, which
// assets/sounds/names.txt looks up; an empty name stops what plays there.
#pragma once

#include "game/core/module.h"

#include "game/rules/progress.h"

#include <optional>
#include <set>

namespace game {

class Sound : public Module {
  public:
    explicit Sound(const Services& services) : Module(services, "common_impl") {}

    /// Sounds over copies of itself that still play; given a fade, even of 0 s, in their stead.
    void SoundSfx(const std::string& sfx, std::optional<double> fade = {});
    /// What happens several times in one update is heard once.
    void SoundOnce(const std::string& sfx);
    void PlayGetSound() { SoundOnce("aud_get"); } // nobody calls it yet
    /// The sound of a film, "aud_<x>" or as its film "vid_<x>", and the seconds that the film
    /// takes. The music makes way for it.
    void SoundVid(const std::string& vid, double seconds = 0);
    /// One voice speaks at a time.
    void SoundVoice(const std::string& voice);
    /// Whether anything is heard of it. A silent sound has a length all the same.
    bool is_recorded(const std::string& name) const;
    /// Whether anybody speaks aloud.
    bool has_voices() const;

    /// The ambience of a place: all of it, one more, or one less.
    enum class Env { only, add, remove };
    void SoundEnv(const std::string& env, Env how = Env::only, const Requirements& prg_true = {},
                  const Requirements& prg_false = {});
    /// Another place is heard instead, until this is called with "".
    void SoundEnvSwap(const std::string& env);
    /// For a room's Init: ambience that comes and goes with a room or zone, once the first steps
    /// are done and until the others are. A zone over its room silences it.
    void SoundEnvInit(const std::string& env, const std::string& owner,
                      const Requirements& prg_true = {}, const Requirements& prg_false = {});

    /// One that does not loop gives way to the next track at its end.
    void SoundTheme(const std::string& theme, bool loop = true);
    // The music of a hidden-object scene or a minigame, from its beginning to its end.
    void SoundHoTheme(bool play = true) { set_place_theme("aud_ho_mus", play); }
    void SoundMgTheme(bool play = true) { set_place_theme("aud_mg_mus", play); }
    /// Fills a silence with one track after another, each after a short rest: the credits or a film
    /// may be about to begin. It never plays into a film.
    void SoundBackTheme();

    /// What the engine knows it by. One that is a single room's own is named with its folder.
    static std::string path(const std::string& name) {
        const bool elsewhere = name.find('/') != std::string::npos;
        return (elsewhere ? "assets/levels/" : "assets/levels/common/audio/") + name;
    }

  private:
    void play(const std::string& name, engine::Channel channel, bool loop = false,
              double fade_in = 0, Action end = {});
    void stop(const std::string& name, double fade_out);
    void set_place_theme(const std::string& theme, bool play);

    std::set<std::string> sfx_;
    std::string voice_;
    std::set<std::string> env_; // of the place shown
    std::string other_env_;     // heard instead
    std::string theme_;
    std::string film_;
    std::set<std::string> place_themes_; // a film may have silenced them
    int last_track_ = 0;
};

} // namespace game
