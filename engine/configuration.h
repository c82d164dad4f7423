// The settings of a build: times, numbers, web pages and the edition. They come with the game's
// assets, never from a player's files.
#pragma once

#include "engine/value.h"

#include <filesystem>
#include <string>

namespace engine {

class Configuration {
  public:
    /// Throws DataFault for a file that is not a configuration.
    void load(const std::filesystem::path& file);

    double number(const std::string& key, double absent) const;
    /// "" if it is not set.
    std::string text(const std::string& key) const;
    void set(const std::string& key, Value value) { values_[key] = std::move(value); }

    struct Edition {
        bool collectors = false, survey = false, cheats = false, editor = false;
    } edition;

  private:
    Value values_ = Value::object();
};

} // namespace engine
