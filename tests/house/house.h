// A game that starts in the small test house, with a player in it.
#pragma once

#include "game/game.h"
#include "game/level.h"
#include "tests/player.h"

#include <gtest/gtest.h>

#include <filesystem>

class HouseTest : public testing::Test {
  protected:
    HouseTest();
    ~HouseTest() override;

    /// What the level is made of now; another one after each change of level.
    const game::Services& level() { return game.level().services(); }

    /// Quits and starts again: what the profile does not hold is gone.
    void reload();

  private:
    const std::filesystem::path folder_;

  protected:
    game::Game game;
    Player player{game.engine};
    engine::Scene& scene = game.engine.scene;
};
