// A game of its own with a player in it, and one that starts in a small test level, the house
// unless another is named.
#pragma once

#include "game/core/game.h"
#include "game/core/level.h"
#include "tests/house/ear.h"
#include "tests/player.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

class GameTest : public testing::Test {
  protected:
    GameTest();

    /// What the level is made of now; another one after each change of level.
    const game::Services& level() { return game.level().services(); }

    bool done(const std::string& step);

    /// As if Ada had played up to that level.
    void start_in(const std::string& level);
    /// The same player, in another one.
    void go_on_in(const std::string& level) {
        name_ = level;
        reload();
    }
    /// Quits and starts again: what the profile does not hold is gone.
    void reload();
    /// As if they had been done, and all tips had been seen. It shows after a reload.
    void do_steps_before(const std::string& step);
    /// The same, and he goes on in the room that the story has opened last.
    void take_up_at(const std::string& step);
    /// The scene or minigame that is shown, without the buttons that help the player.
    void win_at_once();
    /// Lets whatever moves come to rest.
    void rest() { player.wait(2); }
    /// What has gone wrong in the game's own code. A test that expects something takes it.
    std::vector<std::string> take_faults() { return std::exchange(faults_, {}); }
    void TearDown() override;

  private:
    struct Folder {
        std::filesystem::path path;
        ~Folder() { std::filesystem::remove_all(path); }
    };
    const Folder folder_; // goes last: the game may still be writing there
    std::string name_;

  protected:
    game::Game game;
    Player player{game.engine};
    engine::Scene& scene = game.engine.scene;
    Ear ear{game.engine};

  private:
    std::vector<std::string> faults_;
    const engine::Subscription told_of_faults_ = game.engine.bus.subscribe(
        engine::message::SCRIPT_ERROR,
        [this](const auto&, const auto& record) { faults_.push_back(record["error"]); });
};

class HouseTest : public GameTest {
  protected:
    explicit HouseTest(const std::string& name = "house") { start_in(name); }
};
