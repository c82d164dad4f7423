// The message box: a text, and one or two buttons to answer it.
#include "game/core/modules.h"
#include "game/dialogs/dialog.h"
#include "game/dialogs/system_dialogs.h"

namespace game {

namespace {

class MessageBox : public Dialog {
  public:
    explicit MessageBox(const Services& services) : Dialog(services, "common") {}

    void Open(const std::string& type) override {
        current_ = type;
        scene.set("txt_dialog_common", Words::text, "str_dialog_common_" + type);
        ButtonsSet(is_question() ? Foot::sides : Foot::center);
    }

    void ButtonMouseDown(const std::string& button, const std::string&) override {
        const Action answered = dialog.messages[current_].answered;
        if (answered && button != "right")
            answered();
        else
            Close(button);
    }

    /// The back key means "ok", or "no" to a question.
    void Back() override { ButtonMouseDown(is_question() ? "right" : "center", ""); }

  private:
    bool is_question() const { return dialog.messages[current_].kind == Message::asks; }

    std::string current_; // the type shown last
};

const bool known = Modules::at<MessageBox>("assets/shared/dialogs/common");

} // namespace

} // namespace game
