#include "game/places/boards/press_puzzle.h"

#include "game/places/hover.h"
#include "game/rules/hint_highlight.h"

namespace game {

void PressPuzzle::set_up(const Value& kept) {
    board_ = restored(kept, board_);
    for (int button = 1; button <= board_.buttons(); ++button) {
        on_click(*this, handle(button), [this, button] { click(button); });
        scene.set(handle(button), toggles, 1);
    }
    show_board();
    save(); // the profile has the list from the first look at the buttons, even if it is empty
}

void PressPuzzle::show_board() {
    for (int button = 1; button <= board_.buttons(); ++button)
        show_button(button, board_.is_down(button));
}

void PressPuzzle::show_solved() {
    board_.solve();
    show_board();
}

void PressPuzzle::point_at_next() {
    if (const auto up = board_.missing(); !up.empty())
        hint_highlight.HintShowAnm(handle(up.front()));
}

void PressPuzzle::click(int button) {
    if (!begin_move()) return;
    const bool down = !board_.is_down(button);
    move_button(button, down, [this, button, down] {
        if (down)
            board_.press(button);
        else
            board_.release(button);
        show_button(button, down);
        if (!board_.wrong()) return moved();
        // Forgotten now: the player may quit before all have come up.
        progress.set(win_step(), "state", Value::array());
        reset([this] { moved(); });
    });
}

void PressPuzzle::reset(Action end) {
    if (board_.pressed().empty()) return end();
    let_up(board_.pressed(), [this, end = std::move(end)] {
        board_.release_all();
        show_board();
        end();
    });
}

/// Presses all missing buttons together.
void PressPuzzle::solve(Action end) {
    const std::vector<int> up = board_.missing();
    if (up.empty()) return end();
    for (const int button : up)
        move_button(button, true, [this, last = button == up.back(), end] {
            if (!last) return;
            show_solved();
            end();
        });
}

} // namespace game
