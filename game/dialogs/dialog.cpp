#include "game/dialogs/dialog.h"

#include "game/interface/interface.h"

namespace game {

Dialog::Dialog(const Services& services, const std::string& dialog_name)
    : Module(services, "dialog_" + dialog_name) {
    interface.FrameGridSet(name);
}

void Dialog::ButtonMouseDown(const std::string& button, const std::string&) {
    Close(button);
}

void Dialog::Close(const std::string&) {
    interface.WindowHide("wnd_" + name);
}

void Dialog::ButtonsSet(Foot foot) {
    for (const std::string side : {"left", "center", "right"}) {
        const bool on = (side == "center") == (foot == Foot::center);
        scene.set(name + "_button_" + side, {{active, on}, {visible, on}, {input, on}});
    }
}

} // namespace game
