#include "tests/house/house.h"

#include "game/shared/common.h"
#include "game/shared/profile_state.h"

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

HouseTest::HouseTest(std::string name)
    : name_(std::move(name)),
      folder_(fresh_folder()),
      game({.assets = ROOT / "assets",
            .player = folder_,
            .output = folder_ / "given",
            .more_assets = ROOT / "tests/assets"}) {
    game.start();
    game.engine.profiles.add("Ada");
    level().profile.ProfileSet("Ada", true);
    reload();
}

HouseTest::~HouseTest() {
    std::filesystem::remove_all(folder_);
}

void HouseTest::reload() {
    level().common.LevelSwitch(name_);
    rest();
}
