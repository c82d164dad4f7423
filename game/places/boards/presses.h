// Buttons, numbered from 1. The player has to press the right ones. A pressed button stays down.
//
//     struct Keys : Presses {
//         Keys() : Presses({.buttons = 3, .right = {2, 1, 3}}) {}
//     };
//
// After each press a puzzle asks whether the board is solved() or wrong(). If it is wrong, all
// buttons come up.
#pragma once

#include "engine/value.h"

#include <vector>

namespace game {

class Presses {
  public:
    enum class Order {
        any,
        judged_at_the_end, // a mistake counts only when as many are down as the code has
        judged_at_once
    };
    struct Code {
        int buttons;
        std::vector<int> right;
        Order order = Order::judged_at_the_end;
        friend bool operator==(const Code&, const Code&) = default;
    };
    explicit Presses(Code code) : code_(std::move(code)) {}

    void press(int button);
    void release(int button) { std::erase(pressed_, button); }
    void release_all() { pressed_.clear(); }
    void solve() { pressed_ = code_.right; }

    int buttons() const { return code_.buttons; }
    const std::vector<int>& pressed() const { return pressed_; } // in the order of the presses
    bool is_down(int button) const;
    /// The right ones that are still up, in their order.
    std::vector<int> missing() const;

    bool solved() const;
    bool wrong() const;
    /// True if an unfinished game can have this board between two presses.
    bool possible() const;

    friend bool operator==(const Presses&, const Presses&) = default;
    friend void to_json(engine::Value& kept, const Presses& board) { kept = board.pressed_; }
    friend void from_json(const engine::Value& kept, Presses& board) {
        kept.get_to(board.pressed_);
    }

  private:
    bool full() const { return pressed_.size() >= code_.right.size(); }
    bool right_so_far() const;

    Code code_;
    std::vector<int> pressed_;
};

} // namespace game
