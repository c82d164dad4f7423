// Finds the sound file for a name. The game plays far more names than there are sounds, so a table
// of patterns assigns a sound to each name.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {

class SoundNames {
  public:
    /// Each line of the table has a sound, or "-" for silence, and the patterns of names that it is
    /// for, written as in a shell. Lines that begin with "#" are comments. Without the file
    /// everything is silent.
    explicit SoundNames(const std::filesystem::path& table);

    /// The sound of the first pattern that matches the last part of the path; empty for silence.
    std::string sound_of(const std::string& path) const;
    /// True if a pattern other than "*" matches: the sound, or the silence, was chosen on purpose.
    bool provides_for(const std::string& path) const;

    struct Rule {
        std::string pattern, sound;
    };
    const std::vector<Rule>& rules() const { return rules_; }

  private:
    const Rule* rule_for(const std::string& path) const;

    std::vector<Rule> rules_;
};

} // namespace engine
