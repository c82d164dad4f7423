// Stands in for the loudspeaker. It notes sounds that assets/sounds/names.txt does not know, films
// that are longer than their sound, and music that begins during other music.
#pragma once

#include "engine/engine.h"

#include <fstream>
#include <set>
#include <string>

class Ear : engine::SoundOutput {
  public:
    explicit Ear(engine::Engine& engine) : engine_(engine) { engine_.sounds.connect(this); }
    ~Ear() override { engine_.sounds.connect(nullptr); }

    std::set<std::string> faults;
    std::set<std::string> mixed; // music that began during other music or a film

  private:
    void play(const std::string& path, engine::Channel channel, bool, double, double) override {
        if (!engine_.sound_names.provides_for(path))
            faults.insert(path + " is not in assets/sounds/names.txt");
        const auto length = engine_.sounds.lengths.find(path);
        const bool film = channel == engine::Channel::sfx && length != engine_.sounds.lengths.end();
        if (film && length->second > promised_length(path))
            faults.insert(path + " has to last as long as its film, " +
                          std::to_string(length->second) + " s: see docs/sound.md");
        if (!film && (path + "_").find("_mus_") == path.npos) return;
        for (const std::string& other : music_)
            if (other != path && engine_.sounds.playing(other))
                mixed.insert(path + " begins while " + other + " is playing");
        music_.insert(path);
    }
    void stop(const std::string&, double) override {}
    void stop_all() override {}
    void volume(engine::Channel, double) override {}
    void pause(bool) override {}

    /// The length in seconds that the sound's text promises with "%lasts". Rendering fails if the
    /// sound is shorter.
    double promised_length(const std::string& path) const {
        const std::string sound = engine_.sound_names.sound_of(path), promise = "%lasts ";
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(engine_.folders.assets / "sounds")) {
            if (file.path().stem() != sound) continue;
            std::ifstream text(file.path());
            for (std::string line; std::getline(text, line);)
                if (line.starts_with(promise)) return std::stod(line.substr(promise.size()));
        }
        return 0;
    }

    engine::Engine& engine_;
    std::set<std::string> music_;
};
