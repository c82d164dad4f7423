// The outline of a thing that is missing invites a click: wherever one is seen it answers, and
// where the thing has been put none is left.
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/rules/hint_table.h"
#include "tests/house/main_chapter.h"
#include "window/studio.h"

namespace {

using namespace game;

class PlacesOfUse : public ChapterTest, public testing::WithParamInterface<const char*> {
  protected:
    PlacesOfUse() : ChapterTest(GetParam()) {}

    std::filesystem::path outline(const HintRecord& use) {
        const engine::Object* place = scene.find(use.use_place);
        return place ? game.engine.asset(place->properties[engine::Words::res] + ".svg") : "";
    }

    void come_before(const std::string& step, const HintRecord& use) {
        const bool in_close_up = use.zz.starts_with("inv_");
        const std::string room = in_close_up ? level().room.GetCurrent() : use.room;
        come_to(step, room, use.zz.starts_with("zz_") ? use.zz : "");
        if (in_close_up) level().interface.ComplexInvShow(use.zz);
        rest();
    }

    /// The first point of it, if any, at which a click goes astray.
    std::optional<engine::Vec> silent_point(const engine::Object& place,
                                            const std::filesystem::path& outline) {
        constexpr int GRAIN = 6;
        const engine::Rect area = engine::Scene::input_area(place);
        const auto drawn = window::draw({outline, int(area.w / GRAIN), int(area.h / GRAIN)},
                                        game.engine.folders.assets);
        for (int y = 0; y < drawn->h; ++y)
            for (int x = 0; x < drawn->w; ++x) {
                const auto* pixel = static_cast<Uint8*>(drawn->pixels) + y * drawn->pitch + 4 * x;
                const engine::Vec at = engine::Scene::transform(place)(
                    {area.x + (x + 0.5) * GRAIN, area.y + (y + 0.5) * GRAIN});
                if (pixel[3] > 0 && !answers(game.engine.pointer.hit(at))) return at;
            }
        return {};
    }
    static bool answers(const engine::Object* hit) {
        return hit && (hit->is(drag) || hit->properties[On::mouse_down]);
    }
};

TEST_P(PlacesOfUse, answer_where_their_outlines_are_seen) {
    const std::vector<std::string> story = level().tables.progress_names;
    for (const std::string& step : story) {
        const HintRecord* found = level().hint.find(step);
        if (!found || found->type != "use" || !std::filesystem::exists(outline(*found))) continue;
        const HintRecord use = *found;
        come_before(step, use);
        for (const auto& [other, there] : level().hint.all()) {
            if (there.type != "use" || there.zz != use.zz || there.room != use.room) continue;
            const engine::Object* place = scene.find(there.use_place);
            if (!place || !place->is(visible) || !std::filesystem::exists(outline(there))) continue;
            EXPECT_FALSE(done(other)) << there.use_place << " is still drawn";
            const auto silent = silent_point(*place, outline(there));
            EXPECT_FALSE(silent) << there.use_place << " is silent before " << step << " at "
                                 << silent->x << " " << silent->y;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Chapters, PlacesOfUse, testing::Values("level", "levelext"),
                         [](const auto& test) { return std::string(test.param); });

} // namespace
