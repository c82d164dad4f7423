// Fixtures: GameTest has a game of its own with a simulated player, and HouseTest starts in a small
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

    /// Starts in that level, with a new player called Ada.
    void start_in(const std::string& level);
    /// Goes on in another level, with the same player.
    void go_on_in(const std::string& level) {
        name_ = level;
        reload();
    }
    /// Starts the level anew: whatever the profile does not hold is gone.
    void reload();
    /// Marks all steps before that one as done, and all tips as seen. The rooms show it after a
    /// reload().
    void do_steps_before(const std::string& step);
    /// The same, and reloads with the player in the room that the story has opened last.
    void take_up_at(const std::string& step);
    /// Wins the scene or minigame that is shown, without pressing the hint or skip button, which
    /// would count as help.
    void win_at_once();
    /// Lets whatever moves come to rest.
    void rest() { player.wait(2); }
    /// The faults in the game's own code so far. A test fails at its end if there are any that it
    /// has not taken.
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
    const engine::Subscription told_of_faults_ = game.engine.bus.subscribe(
        engine::message::SCRIPT_ERROR,
        [this](const auto&, const auto& record) { faults_.push_back(record["error"]); });
};

class HouseTest : public GameTest {
  protected:
    explicit HouseTest(const std::string& name = "house") { start_in(name); }
};
