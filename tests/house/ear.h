// Listens in place of a speaker, and notes the names that nobody has given a sound or a silence.
#pragma once

#include "engine/engine.h"

#include <set>
#include <string>

class Ear : engine::SoundOutput {
  public:
    explicit Ear(engine::Engine& engine) : engine_(engine) { engine_.sounds.connect(this); }
    ~Ear() override { engine_.sounds.connect(nullptr); }

    std::set<std::string> forgotten;

  private:
    void play(const std::string& path, engine::Channel, bool, double) override {
        if (!engine_.sound_names.provides_for(path)) forgotten.insert(path);
    }
    void stop(const std::string&, double) override {}
    void stop_all() override {}
    void volume(engine::Channel, double) override {}
    void pause(bool) override {}

    engine::Engine& engine_;
};
