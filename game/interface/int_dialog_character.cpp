#include "game/interface/int_dialog_character.h"

#include "game/core/modules.h"
#include "game/interface/interface.h"

namespace game {

namespace {
const bool known = Modules::at<IntDialogCharacter>("assets/interface/int_dialog_character");
}

IntDialogCharacter::IntDialogCharacter(const Services& services)
    : StoryPanel(services, "int_dialog_character", "obj_int_dialog_character", 0.8) {}

void IntDialogCharacter::Init(double pos_z) {
    StoryPanel::Init(pos_z);
    interface.FrameGridSet(name, {760, 190, 87, 63, 4, 2});
}

} // namespace game
