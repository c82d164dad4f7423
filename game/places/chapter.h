// The level module of a chapter of the story.
#pragma once

#include "game/core/module.h"

namespace game {

class Chapter : public Module {
  public:
    /// `track` is where the profile keeps the chapter's progress: "std" or "ext".
    Chapter(const Services& services, std::string level, std::string track);

  protected:
    /// Fills the level's tables and loads the chapter's item rules. The first of the rooms is the
    /// one in which the chapter begins.
    virtual void compose() = 0;

  private:
    void Start(const std::string& jump);

    const std::string track_;
};

} // namespace game
