// Doors, paths and things to look at can be seen long before the player can go there. Until then, a
// click on them has to be answered with the reason.
#include "game/core/names.h"
#include "tests/house/main_chapter.h"

#include <set>

namespace {

using namespace game;

class Ways : public ChapterTest, public testing::WithParamInterface<const char*> {
  protected:
    Ways() : ChapterTest(GetParam()) {}

    /// These cannot be seen before they open.
    const std::set<std::string> UNSEEN = {"gmg_entrypoint_casket", "gho_river_elfho",
                                          "gmg_newyard_fight", "gho_entrypointext_portalext",
                                          "grm_entrypointext_nearshopext"};

    bool leads_somewhere(const std::string& object) {
        const std::string kind = prefix(object);
        return kind == "gzz" || kind == "grm" || kind == "gmg" || kind == "gho";
    }
};

TEST_P(Ways, answer_before_they_open) {
    const std::vector<std::string> story = level().tables.progress_names;
    for (auto step = story.begin(); std::next(step) != story.end(); ++step) {
        if (!step->starts_with("opn_")) continue;
        const std::string room = "rm_" + short_name(*step);
        if (!scene.exists(room)) continue;
        come_to(*std::next(step), room);
        for (const std::string& way : scene.children(room)) {
            if (!leads_somewhere(way) || UNSEEN.contains(way)) continue;
            const engine::Object* hit = game.engine.pointer.hit(scene.place(way));
            EXPECT_TRUE(hit && hit->properties[On::mouse_down])
                << way << " does not answer a click";
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Chapters, Ways, testing::Values("level", "levelext"),
                         [](const auto& test) { return std::string(test.param); });

} // namespace
