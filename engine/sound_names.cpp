#include "engine/sound_names.h"

#include <algorithm>
#include <fnmatch.h>
#include <fstream>
#include <sstream>

namespace engine {

SoundNames::SoundNames(const std::filesystem::path& table) {
    std::ifstream file(table);
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string sound;
        if (!(words >> sound) || sound.starts_with('#')) continue;
        for (std::string pattern; words >> pattern;)
            rules_.push_back({pattern, sound == "-" ? "" : sound});
    }
}

const SoundNames::Rule* SoundNames::rule_for(const std::string& path) const {
    const std::string name = path.substr(path.rfind('/') + 1);
    const auto found = std::ranges::find_if(rules_, [&](const Rule& rule) {
        return fnmatch(rule.pattern.c_str(), name.c_str(), 0) == 0;
    });
    return found == rules_.end() ? nullptr : &*found;
}

std::string SoundNames::sound_of(const std::string& path) const {
    const Rule* rule = rule_for(path);
    return rule ? rule->sound : "";
}

bool SoundNames::provides_for(const std::string& path) const {
    const Rule* rule = rule_for(path);
    return rule && rule->pattern != "*";
}

} // namespace engine
