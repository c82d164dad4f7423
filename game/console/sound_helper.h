// Three lists on the screen, for matching sounds to the game: the animations that have ended, with
// their lengths; the steps that were done; and the step for which the hero last said what he needs.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class SoundHelper : public Module {
  public:
    explicit SoundHelper(const Services& services);
    ~SoundHelper() override;

    /// Adds a line on top of a list; the oldest one drops out.
    void SoundHelperShow(const std::string& block, const std::string& text);

  private:
    void SoundHelperAdd(const std::string& block, int lines);
    void animation_ended(const engine::Object& sprite);

    std::map<std::string, std::vector<std::string>> lines_; // by block, the texts that show them
    double bottom_ = 20;
};

} // namespace game
