// The game: the engine, and the level that runs on it.
#pragma once

#include "engine/engine.h"
#include "game/core/tables.h"

#include <memory>

namespace game {

class Level;

class Game {
  public:
    explicit Game(const engine::Folders& folders, std::uint64_t seed = 1);
    ~Game();

    engine::Engine engine;

    /// From the first logo on. Throws engine::DataFault where the assets are at fault.
    void start();

    Level& level() { return *level_; }

  private:
    LevelTables tables_;
    std::unique_ptr<Level> level_;
};

} // namespace game
