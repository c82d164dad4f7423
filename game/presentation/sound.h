// What is heard: effects, voices, the ambience of places, music. A sound is played by its name:
// assets/sounds/names.txt says what that sounds like. An empty name stops the sounds of that kind.
#pragma once

#include "game/core/module.h"
#include "game/rules/progress.h"

#include <optional>
#include <set>

namespace game {

class Sound : public Module {
  public:
    explicit Sound(const Services& services) : Module(services, "common_impl") {}

    /// Plays an effect. If it is still playing, that goes on, too; with a fade, even of 0 s, the
    /// new one replaces it. Without a fade, a name that ends with "_mus" is played as music.
    void SoundSfx(const std::string& sfx, std::optional<double> fade = {});
    /// Plays an effect only once in an update, however often it is asked for.
    void SoundOnce(const std::string& sfx);
    void PlayGetSound() { SoundOnce("aud_get"); } // for several things taken at once
    /// Plays the sound of a film in place of the music. `vid` is the name of the sound, "aud_<x>",
    /// or of the film, "vid_<x>"; `seconds` is how long the film takes.
    void SoundVid(const std::string& vid, double seconds = 0);
    /// Plays a voice, and stops the one before.
    void SoundVoice(const std::string& voice);
    /// False if there is no recording: the sound is silent, but still has a length.
    bool is_recorded(const std::string& name) const;
    /// True if any voice can be heard in the game.
    bool has_voices() const;

    /// How a sound changes the ambience of a place: it becomes the only one, is added, or is
    /// removed.
    enum class Env { only, add, remove };
    void SoundEnv(const std::string& env, Env how = Env::only, const Requirements& prg_true = {},
                  const Requirements& prg_false = {});
    /// Plays the ambience of another place instead, until this is called with "".
    void SoundEnvSwap(const std::string& env);
    /// To be called in a room's Init: gives a room or zone an ambience once `prg_true` are done,
    /// until `prg_false` are. An open zone silences that of its room.
    void SoundEnvInit(const std::string& env, const std::string& owner,
                      const Requirements& prg_true = {}, const Requirements& prg_false = {});

    /// Plays music in place of what plays now. If it does not loop, the next track follows it.
    void SoundTheme(const std::string& theme, bool loop = true);
    // The music of a hidden-object scene or a minigame, from its beginning to its end.
    void SoundHoTheme(bool play = true) { set_place_theme("aud_ho_mus", play); }
    void SoundMgTheme(bool play = true) { set_place_theme("aud_mg_mus", play); }
    /// Fills a silence with one track after another. None begins during a film or while the
    /// player's clicks are locked.
    void SoundBackTheme();

    /// The engine's name for a sound. `name` contains a folder if only one room has the sound.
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
    std::set<std::string> place_themes_; // not ended yet, though a film may have silenced them
    int last_track_ = 0;
};

} // namespace game
