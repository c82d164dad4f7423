#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"

#include <algorithm>
#include <unistd.h>

namespace {

std::filesystem::path fresh_folder() {
    static int number = 0;
    const std::string name =
        "lanternfall-house-" + std::to_string(getpid()) + "-" + std::to_string(++number);
    return std::filesystem::temp_directory_path() / name;
}

const std::filesystem::path ROOT = std::filesystem::path(ASSETS).parent_path();

} // namespace

GameTest::GameTest()
    : folder_{fresh_folder()},
      game({.assets = ROOT / "assets",
            .player = folder_.path,
            .output = folder_.path / "given",
            .more_assets = ROOT / "tests/assets",
            .sounds = folder_.path / "sounds"}) {}

void GameTest::TearDown() {
    EXPECT_EQ(take_faults(), std::vector<std::string>())
        << "the game's own code has thrown these exceptions";
    const bool is_test_level =
        !name_.empty() && std::filesystem::exists(ROOT / "tests/assets/levels" / name_);
    if (!is_test_level) {
        EXPECT_EQ(ear.faults, std::set<std::string>());
    }
}

bool GameTest::done(const std::string& step) {
    return level().progress.IsEventDone(step);
}

void GameTest::start_in(const std::string& level_name) {
    name_ = level_name;
    game.start();
    game.engine.profiles.add("Ada");
    level().profile.ProfileSet("Ada", true);
    reload();
    game.engine.profiles.save(); // from now on she has a file
}

void GameTest::reload() {
    level().common.LevelSwitch(name_);
    rest();
}

void GameTest::do_steps_before(const std::string& step) {
    bool reached = false;
    for (const std::string& other : level().tables.progress_names) {
        reached |= other == step;
        if (!reached || other.starts_with("tutorial_")) level().progress.SetEventDone(other);
    }
}

void GameTest::take_up_at(const std::string& step) {
    const game::LevelTables& tables = level().tables;
    for (const std::string& before : tables.progress_names) {
        const std::string room = "rm_" + game::short_name(before);
        if (before.starts_with("opn_") && std::ranges::count(tables.room_names, room) > 0)
            level().profile.track_common()["currentroom"] = room;
        if (before == step) break;
    }
    do_steps_before(step);
    reload();
}

void GameTest::win_at_once() {
    if (level().room.GetCurrent().starts_with("mg_")) {
        ASSERT_TRUE(player.until([this] { return player.can_click("obj_int_button_info"); }));
        level().puzzles.Skip();
        return;
    }
    level().hidden_objects.DialogHo_Show();
    rest();
    player.click("obj_int_dialog_ho_exit");
}
