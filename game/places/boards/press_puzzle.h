// A puzzle of buttons that are pressed: each stays down, and after a mistake all come up.
//
//     class Keys : public PressPuzzle {
//       public:
//         explicit Keys(const Services& services)
//             : PressPuzzle(services, "spr_safe_key_", {.buttons = 3, .right = {2, 1, 3}}) {}
//       private:
//         void show_button(int button, bool down) override;
//         void move_button(int button, bool down, Action end) override;
//     };
//
// A button that still takes clicks while it is down comes up again at the next click on it.
#pragma once

#include "game/places/boards/presses.h"
#include "game/places/puzzle.h"

namespace game {

class PressPuzzle : public Puzzle {
  public:
    /// "<handles><button>" takes the click.
    PressPuzzle(const Services& services, std::string handles, Presses::Code code)
        : Puzzle(services), handles_(std::move(handles)), board_(std::move(code)) {}

    /// Makes the hint show the first of the right buttons that is still up.
    void point_at_next();

  protected:
    void show_solved();
    virtual void show_button(int button, bool down) = 0; // without animation
    virtual void move_button(int button, bool down, Action end) = 0;
    /// Lets these buttons come up after a mistake or a reset: at once, unless overridden.
    virtual void let_up(const std::vector<int>& /*buttons*/, Action end) { end(); }

    std::string handle(int button) const { return handles_ + std::to_string(button); }

  private:
    void set_up(const Value& kept) override;
    Value state() const override { return board_; }
    bool solved() const override { return board_.solved(); }
    void reset(Action end) override;
    void solve(Action end) override;

    void click(int button);
    void show_board();

    const std::string handles_;
    Presses board_;
};

} // namespace game
