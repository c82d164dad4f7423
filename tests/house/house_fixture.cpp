#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/profile_state.h"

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
    : folder_(fresh_folder()),
      game({.assets = ROOT / "assets",
            .player = folder_,
            .output = folder_ / "given",
            .more_assets = ROOT / "tests/assets"}) {}

GameTest::~GameTest() {
    std::filesystem::remove_all(folder_);
}

void GameTest::start_in(const std::string& level_name) {
    name_ = level_name;
    game.start();
    game.engine.profiles.add("Ada");
    level().profile.ProfileSet("Ada", true);
    reload();
}

void GameTest::reload() {
    level().common.LevelSwitch(name_);
    rest();
}
