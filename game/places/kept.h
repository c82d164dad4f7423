// The boards of puzzles and minigames as the profile keeps them.
#pragma once

#include "engine/value.h"

namespace game {

/// The board that was kept, or `at_first` if none was kept or no game can reach it.
template<class Board>
Board restored(const engine::Value& kept, const Board& at_first = {}) {
    try {
        if (Board board = at_first; kept.get_to(board).possible()) return board;
    } catch (const engine::Value::exception&) {
    }
    return at_first;
}

} // namespace game
