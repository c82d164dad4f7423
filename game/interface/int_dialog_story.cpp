#include "game/interface/int_dialog_story.h"

#include "game/core/modules.h"

namespace game {

namespace {
const bool known = Modules::at<IntDialogStory>("assets/interface/int_dialog_story");
}

IntDialogStory::IntDialogStory(const Services& services)
    : StoryPanel(services, "int_dialog_story", "txt_int_dialog_story", 0.3) {}

} // namespace game
