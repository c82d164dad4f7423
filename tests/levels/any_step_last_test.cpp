// If two steps open a third one, either may come last. Here the player overlooks some steps for as
// long as possible, and the story has to go on when they are made at last.
#include "tests/levels/any_order.h"

namespace {

constexpr int SHARES = 4;

struct AnyStepLast : testing::WithParamInterface<ActAndSeed>, AnyOrderTest {
    AnyStepLast() : AnyOrderTest(std::get<1>(GetParam())) {}

    /// Lets the player notice one overlooked step: the last one before the next step that they know
    /// of. The earlier ones wait even longer.
    void notice_one() {
        std::string last;
        for (const std::string& step : level().tables.progress_names) {
            if (done(step)) continue;
            if (overlooked.contains(step))
                last = step;
            else if (!last.empty())
                break;
        }
        overlooked.erase(last);
    }
};

TEST_P(AnyStepLast, the_story_goes_on) {
    const auto& [act, share] = GetParam();
    start_in(act.level);
    take_up(act);
    const Names& story = level().tables.progress_names;
    for (std::size_t i = static_cast<std::size_t>(share); i < story.size(); i += SHARES)
        overlooked.insert(story[i]);
    constexpr int PATIENCE = 10;
    for (int turn = 0, idle = 0; !done(act.last); ++turn) {
        ASSERT_LT(turn, 1000) << "the story is stuck; its first open step is "
                              << *std::ranges::find_if_not(
                                     story, [this](const std::string& step) { return done(step); });
        const auto made = make_any_step();
        idle = made && done(made->step) ? 0 : idle + 1;
        if (!made || idle > PATIENCE) notice_one();
    }
}

INSTANTIATE_TEST_SUITE_P(Story, AnyStepLast,
                         testing::Combine(testing::ValuesIn(ACTS), testing::Range(0, SHARES)),
                         act_and_seed);

} // namespace
