// Listens in place of a speaker. It notes names for which there is neither a sound nor a silence,
// and films that are longer than their sound.
#pragma once

#include "engine/engine.h"

#include <algorithm>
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
        if (film && length->second > lasts(path))
            faults.insert(path + " ends before its film of " + std::to_string(length->second) +
                          " s");
        if (!film && (path + "_").find("_mus_") == path.npos) return;
        for (const std::string& other : music_)
            if (other != path && engine_.sounds.playing(other))
                mixed.insert(path + " plays into " + other);
        music_.insert(path);
    }
    void stop(const std::string&, double) override {}
    void stop_all() override {}
    void volume(engine::Channel, double) override {}
    void pause(bool) override {}

    /// The length that its text promises: the rendering fails if the sound is shorter.
    double lasts(const std::string& path) const {
        const std::string sound = engine_.sound_names.sound_of(path), told = "%lasts ";
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(engine_.folders.assets / "sounds")) {
            if (file.path().stem() != sound) continue;
            std::ifstream text(file.path());
            for (std::string line; std::getline(text, line);)
                if (line.starts_with(told)) return std::stod(line.substr(told.size()));
        }
        return 0;
    }

    engine::Engine& engine_;
    std::set<std::string> music_;
};
