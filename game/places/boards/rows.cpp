#include "game/places/boards/rows.h"

namespace game {

std::vector<Push> Push::all(int size) {
    std::vector<Push> pushes;
    for (int number = 0; number < size; ++number)
        for (const bool column : {true, false})
            for (const int way : {-1, 1}) pushes.push_back({column, number, way});
    return pushes;
}

std::string Push::arrow() const {
    const std::string side = column ? (way < 0 ? "up" : "down") : (way < 0 ? "left" : "right");
    return "arrow_" + side + "_" + std::to_string(number + 1);
}

} // namespace game
