#include "game/core/game.h"

#include "game/core/level.h"

namespace game {

Game::Game(const engine::Folders& folders, std::uint64_t seed) : engine(folders, seed) {
    engine.configuration.load(engine.asset("assets/configuration.json"));
    engine.on_start = [this](const engine::LevelStart& start) {
        level_.reset();
        engine.reset();
        level_ = std::make_unique<Level>(engine, tables_);
        level_->start(start);
    };
}

Game::~Game() = default;

void Game::start() {
    engine.start();
}

} // namespace game
