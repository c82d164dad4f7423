// Players keep their saved games for years, and each version has to go on with them.
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "tests/house/house.h"

#include <fstream>

namespace {

TEST_F(GameTest, every_step_that_version_1_has_saved_is_still_known) {
    const auto path =
        std::filesystem::path(ASSETS).parent_path() / "tests/assets/saved_by_version_1.json";
    const engine::Value saved = engine::Value::parse(std::ifstream(path))["state"];
    start_in("level");
    level().profile.state() = saved;
    for (const auto& [chapter, track] : {std::pair{"level", "std"}, {"levelext", "ext"}}) {
        go_on_in(chapter);
        for (const auto& [step, record] : saved["progress"][track].items()) {
            const auto& steps = level().tables.progress_names;
            EXPECT_TRUE(step == "common" || std::ranges::count(steps, step))
                << step << " has another name now. Who has done it would have to do it again.";
        }
    }
}

} // namespace
