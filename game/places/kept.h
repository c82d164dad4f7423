// The boards of puzzles and minigames as the profile keeps them.
#pragma once

#include "engine/value.h"

namespace game {

/// The board as it was kept, or as it is at first: where nothing was kept, and where no play leads
/// to such a board.
template<class Board>
Board restored(const engine::Value& kept, const Board& at_first = {}) {
    try {
        if (Board board = at_first; kept.get_to(board).possible()) return board;
    } catch (const engine::Value::exception&) {
    }
    return at_first;
}

} // namespace game
