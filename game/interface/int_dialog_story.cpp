#include "game/interface/int_dialog_story.h"

#include "game/core/modules.h"

namespace game {

namespace {
const bool known = Modules::at<IntDialogStory>("assets/interface/int_dialog_story");

constexpr char CONTINUE[] = "txt_int_dialog_story_continue";
} // namespace

IntDialogStory::IntDialogStory(const Services& services)
    : StoryPanel(services, "int_dialog_story", "txt_int_dialog_story", 0.3),
      continue_x_(scene.get(CONTINUE, pos_x)) {}

void IntDialogStory::WideScreenUpdate() {
    StoryPanel::WideScreenUpdate();
    scene.set(CONTINUE, pos_x, continue_x_ + wider());
}

} // namespace game
