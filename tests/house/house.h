// Fixtures: GameTest has a game of its own and a simulated player. HouseTest also starts a small
// test level: the house, unless another is named.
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

    /// The services of the running level; new ones after each change of level.
    const game::Services& level() { return game.level().services(); }

    bool done(const std::string& step);

    /// Starts the game in that level, with a new profile called Ada.
    void start_in(const std::string& level);
    /// Goes on in another level, with the same player.
    void go_on_in(const std::string& level) {
        name_ = level;
        reload();
    }
    /// Loads the level again, so that only what the profile keeps is left.
    void reload();
    /// Marks all steps before that one as done, and all tips as seen. The rooms show this only
    /// after a reload().
    void do_steps_before(const std::string& step);
    /// Does the same, and reloads the level with the player in the room that the story has opened
    /// last.
    void take_up_at(const std::string& step);
    /// Wins the scene or minigame that is shown, without pressing the hint or skip button, which
    /// would count as help.
    void win_at_once();
    /// Waits until most animations are over.
    void rest() { player.wait(2); }
    /// Returns the exceptions in the game's own code since the last call. Any that are left at the
    /// end fail the test.
    std::vector<std::string> take_faults() { return std::exchange(faults_, {}); }
    void TearDown() override;

  private:
    struct Folder {
        std::filesystem::path path;
        ~Folder() { std::filesystem::remove_all(path); }
    };
    const Folder folder_; // removed last: the game may still be writing there
    std::string name_;

  protected:
    game::Game game;
    Player player{game.engine};
    engine::Scene& scene = game.engine.scene;
    Ear ear{game.engine};

  private:
    std::vector<std::string> faults_;
    const engine::Subscription notes_faults_ = game.engine.bus.subscribe(
        engine::message::SCRIPT_ERROR,
        [this](const auto&, const auto& record) { faults_.push_back(record["error"]); });
};

class HouseTest : public GameTest {
  protected:
    explicit HouseTest(const std::string& name = "house") { start_in(name); }
};
