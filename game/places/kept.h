// The boards of puzzles and minigames as the profile keeps them.
#pragma once

#include "engine/value.h"

namespace game {

/// The board as it was kept, or as it is at first: where nothing was kept, and where no play leads
/// to such a board.
template<class Board>
Board restored(const engine::Value& kept) {
    try {
        if (const Board board = kept.get<Board>(); board.possible()) return board;
    } catch (const engine::Value::exception&) {
    }
    return {};
}

} // namespace game
