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

    /// Starts the game with its first logo. Throws engine::DataFault if the assets are faulty.
    void start();

    Level& level() { return *level_; }

  private:
    LevelTables tables_;
    std::unique_ptr<Level> level_;
};

} // namespace game
