// Which sound is heard for a name. A game plays many more names than it has sounds; a table of
// patterns shares them out.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {

class SoundNames {
  public:
    /// Each line holds a sound, or "-" for silence, and patterns of names as a shell has them. A
    /// line that begins with "#" is a comment. Without the file all is silent.
    explicit SoundNames(const std::filesystem::path& table);

    /// That of the first pattern which fits the last part of the path. Empty for silence.
    std::string sound_of(const std::string& path) const;
    /// Whether somebody has thought of it: a pattern fits, and not only "*".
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
