// The level module of a chapter of the story.
#pragma once

#include "game/core/module.h"

namespace game {

class Chapter : public Module {
  public:
    /// `track` is where the profile keeps its progress.
    Chapter(const Services& services, std::string level, std::string track);

  protected:
    /// Fills the level's tables, the chapter's first room in front, and loads its item rules.
    virtual void compose() = 0;

  private:
    void Start(const std::string& jump);

    const std::string track_;
};

} // namespace game
