// A game that starts in a small test level, the house unless another is named, with a player in it.
#pragma once

#include "game/game.h"
#include "game/level.h"
#include "tests/player.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

class HouseTest : public testing::Test {
  protected:
    explicit HouseTest(std::string name = "house");
    ~HouseTest() override;

    /// What the level is made of now; another one after each change of level.
    const game::Services& level() { return game.level().services(); }

    /// Quits and starts again: what the profile does not hold is gone.
    void reload();
    /// Lets whatever moves come to rest.
    void rest() { player.wait(2); }

  private:
    const std::string name_;
    const std::filesystem::path folder_;

  protected:
    game::Game game;
    Player player{game.engine};
    engine::Scene& scene = game.engine.scene;
};
