// Three lists on the screen, for whoever fits sounds to the game: the animations that have ended
// and when, the steps that were done, and where the thing is needed of which the hero spoke last.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class SoundHelper : public Module {
  public:
    explicit SoundHelper(const Services& services);
    ~SoundHelper() override;

    /// The newest comes first, and pushes out the oldest.
    void SoundHelperShow(const std::string& block, const std::string& text);

  private:
    void SoundHelperAdd(const std::string& block, int lines);
    void animation_ended(const engine::Object& sprite);

    std::map<std::string, std::vector<std::string>> lines_; // by block, the texts that show them
    double bottom_ = 20;
};

} // namespace game
