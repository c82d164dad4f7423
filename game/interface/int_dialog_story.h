// The panel of a memory: its text lies over the pictures.
#pragma once

#include "game/interface/story_panel.h"

namespace game {

class IntDialogStory : public StoryPanel {
  public:
    explicit IntDialogStory(const Services& services);

  private:
    void WideScreenUpdate() override;

    const double continue_x_; // on a narrow screen
};

} // namespace game
