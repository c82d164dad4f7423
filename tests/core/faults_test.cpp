// An exception stops only the piece of code that throws it: the player can even leave a level whose
// only room always throws, and whose scene data is wrong, too.
#include "tests/house/house.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/tables.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/rules/locks.h"

#include <stdexcept>

namespace game {
namespace {

class Ruin : public Module {
  public:
    explicit Ruin(const Services& services) : Module(services, "ruin") {
        offer("Start", &Ruin::Start);
    }

  private:
    void Start() {
        interface.AddChapterWidgets();
        tables = {};
        tables.room_names = {"rm_ruin"};
        common.LevelLoad("ruin", "std", "rm_ruin", "");
    }
};

class RmRuin : public Place {
  public:
    explicit RmRuin(const Services& services) : Place(services, "rm_ruin") {}

    void Init() override { throw std::runtime_error("Init"); }
    void Load() override { throw std::runtime_error("Load"); }
    void PreOpen() override { throw std::runtime_error("PreOpen"); }
    void Open() override { throw std::runtime_error("Open"); }
};

const bool known = Modules::at<Ruin>("assets/levels/ruin/mod_ruin") &&
                   Modules::at<RmRuin>("assets/levels/ruin/rm_ruin/mod_ruin");

class FaultsTest : public HouseTest {
  protected:
    FaultsTest() : HouseTest("ruin") {}
};

TEST_F(FaultsTest, the_player_can_leave_a_room_that_always_throws) {
    const auto faults = take_faults();
    ASSERT_EQ(faults.size(), 5u);
    EXPECT_NE(faults[0].find("ruin.xml"), std::string::npos) << faults[0];
    EXPECT_EQ(std::vector(faults.begin() + 1, faults.end()),
              std::vector<std::string>({"Init", "Load", "PreOpen", "Open"}));
    player.click("obj_int_button_menu");
    rest();
    EXPECT_TRUE(player.can_click("dialog_options_button_left"));
}

TEST_F(FaultsTest, a_map_without_a_page_is_reported) {
    take_faults();
    for (const std::string& page : scene.children("obj_map_impl_root")) scene.remove(page);
    player.click("obj_int_button_map");
    rest();
    EXPECT_EQ(take_faults().size(), 1u);
    EXPECT_TRUE(player.can_click("obj_int_button_menu"));
}

TEST_F(FaultsTest, a_lock_that_was_left_on_is_reported_and_taken_off) {
    take_faults();
    level().locks.Lock(1);
    level().locks.LockCustom("clock", 1);
    level().timers.StartTimer(40, [] {}); // something always runs
    player.wait(31);
    EXPECT_EQ(take_faults().size(), 2u);
    EXPECT_FALSE(level().locks.IsAnyCustomNow());
    EXPECT_TRUE(player.can_click("obj_int_button_menu"));
    EXPECT_TRUE(level().locks.Lock(1)); // it is free again
}

} // namespace
} // namespace game
