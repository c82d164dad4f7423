// The panel of a conversation.
#pragma once

#include "game/interface/story_panel.h"

namespace game {

class IntDialogCharacter : public StoryPanel {
  public:
    explicit IntDialogCharacter(const Services& services);
    void Init(double pos_z) override;
};

} // namespace game
