// A player who does not know how to go on, and follows nothing but the hints.
#include "tests/levels/any_order.h"

namespace {

using namespace game;

class HintsAlone : public AnyOrderTest {
  protected:
    explicit HintsAlone(int seed = 1) : AnyOrderTest(seed) {
        if (seed % 2 == 0) game.engine.platform.application_width = 1024;
    }

    /// Clicks the lantern, and then whatever has a ring round it.
    void follow_hint() {
        if (level().puzzles.Skip()) return;
        if (prefix(here()) == "ho") return level().hidden_objects.DialogHo_Show();
        level().interface.ButtonHintReload(0);
        player.wait(0.2);
        player.click("obj_int_button_hint_button");
        player.wait(1);
        if (player.can_click("obj_int_dialog_hint_teleport")) {
            EXPECT_NE(scene.get("spr_int_dialog_hint", Words::res), "")
                << "the hint should show a picture of the room";
            return player.click("obj_int_dialog_hint_teleport");
        }
        follow_rings();
    }

    void follow_hints_to(const std::string& last) {
        constexpr int PATIENCE = 40; // the diary alone asks for 25 finds
        std::size_t reached = 0;
        for (int idle = 0; !done(last) && !HasFailure(); ++idle) {
            const auto now = level().progress.CountRequirements(level().tables.progress_names);
            if (now > reached) idle = 0;
            reached = std::max(reached, now);
            ASSERT_LT(idle, PATIENCE) << "the hint leads in circles from " << here();
            follow_hint();
            settle();
        }
    }
};

/// The candy hangs on a little tree before a door, and its zone's gate lies behind the open door.
TEST_F(HintsAlone, lead_to_a_thing_beside_an_open_way) {
    const StoryAct& second = ACTS[1];
    start_in(second.level);
    take_up(second);
    overlooked = {"get_candy3"};
    while (make_any_step()) continue;
    follow_hints_to("get_candy3");
}

struct HintsInAnAct : testing::WithParamInterface<ActAndSeed>, HintsAlone {
    HintsInAnAct() : HintsAlone(std::get<1>(GetParam())) {}
};

TEST_P(HintsInAnAct, lead_to_the_end) {
    const auto& [act, seed] = GetParam();
    start_in(act.level);
    take_up(act);
    for (int steps = seed == 1 ? 0 : chance.whole(5, 60); steps > 0 && !done(act.last); --steps)
        if (!make_any_step()) break;
    follow_hints_to(act.last);
}

INSTANTIATE_TEST_SUITE_P(HintsAlone, HintsInAnAct,
                         testing::Combine(testing::ValuesIn(ACTS), testing::Range(1, 4)),
                         act_and_seed);

} // namespace
