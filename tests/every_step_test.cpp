// Makes every step of the story once, in its order, in whichever room it lies, and hears of every
// name that there never was: a slip in a row, in the scene data or in the texts.
#include "game/levels/common/hint_table.h"
#include "game/levels/common/progress.h"
#include "game/shared/common.h"
#include "game/shared/room.h"
#include "game/tables.h"
#include "tests/house/house.h"

#include <set>

namespace {

class EveryStepTest : public HouseTest, public testing::WithParamInterface<const char*> {
  protected:
    EveryStepTest() : HouseTest(GetParam()) {
        game.engine.journal.on_unknown = [this](std::string_view kind, std::string_view name) {
            if (!may_lack(name) && said_.insert(std::string(kind) + " " + std::string(name)).second)
                ADD_FAILURE() << step_ << ": there is no " << kind << " " << name;
        };
    }

    ~EveryStepTest() override { game.engine.journal.on_unknown = {}; }

    /// Who plays it: the room, the minigame, or whoever knows the close-ups.
    std::string owner(const std::string& step) {
        for (const std::string& room : level().tables.room_names)
            if (game.engine.calls.offers(room, step)) return room;
        return game.engine.calls.offers("level_inv", step) ? "level_inv" : "";
    }

    void make(const std::string& step) {
        step_ = step;
        const std::string place = owner(step);
        if (place.empty() || level().progress.IsEventDone(step)) return;
        if (place != "level_inv" && level().room.GetCurrent() != place) {
            level().common.GotoRoom(place, place == "mg_casket");
            rest();
        }
        const game::HintRecord* record = level().hint.find(step);
        const std::string item = record && record->type == "use" ? record->inv_obj : "";
        if (!level().progress.IsEventDone(step)) game.engine.calls.call(place, step, {item});
        EXPECT_TRUE(player.until([&] {
            for (const char* panel : {"int_dialog_character", "int_dialog_story"})
                if (scene.exists(panel) && scene.get(panel, game::input) != 0)
                    game.engine.calls.call(panel, "ContinueClick");
            if (const char* flower = "spr_fencehole_black";
                scene.exists(flower) && scene.get(flower, game::input) != 0)
                scene.get(flower, engine::On::mouse_down)({}); // seen enough of it
            return level().progress.IsEventDone(step);
        })) << step
            << " never ends";
        rest();
    }

  private:
    /// Numbers stand for themselves; a frame has points, an item a badge and a thing a shadow only
    /// where they serve; the panel counts more tasks than it shows.
    static bool may_lack(std::string_view name) {
        return name.find_first_not_of("0123456789") == name.npos || name.starts_with("pnt_") ||
               name.ends_with("_plus") || name.ends_with("_sh") || name == "fake" ||
               name == "txt_int_taskpanel_task_13";
    }

    std::string step_ = "the start";
    std::set<std::string> said_;
};

TEST_P(EveryStepTest, names_what_there_is) {
    for (const std::string& step : std::vector(level().tables.progress_names)) make(step);
}

INSTANTIATE_TEST_SUITE_P(Levels, EveryStepTest,
                         testing::Values("house", "garden", "attic", "workshop", "village",
                                         "level"),
                         [](const auto& test) { return std::string(test.param); });

} // namespace
