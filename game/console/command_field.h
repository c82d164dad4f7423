// The line in which a developer calls an operation of the game by its name, and the keys on the
// screen that type into it.
#pragma once

#include "game/console/console_part.h"

namespace game {

class CommandField : public ConsolePart {
  public:
    explicit CommandField(const Services& services);

    /// Calls what the line names, as a binding of the scene data would: "rm_hall.get_key(2)". False
    /// if the text has another form, or no module offers the operation.
    bool run();

  private:
    void toggle_keyboard();
    void Update();
    void ConsoleClearDown();
    void InitKeyboard();
    void Down(const std::string& symbol);
    void Backspace();
    void Space() { Down(" "); }
    void ShiftDown();
    void Switch();
    void Execute();
    std::string text() const;

    bool digits_ = false, shift_ = false;
};

} // namespace game
