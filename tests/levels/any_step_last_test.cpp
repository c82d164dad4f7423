// If two things open a third one, either may come last. So a player overlooks some steps for as
// long as possible, and the story has to go on when they are made in the end.
#include "tests/levels/any_order.h"

namespace {

constexpr int SHARES = 4;

struct AnyStepLast : testing::WithParamInterface<ActAndSeed>, AnyOrderTest {
    AnyStepLast() : AnyOrderTest(std::get<1>(GetParam())) {}

    /// Lets the player think of one overlooked step: the last one before the story's next step. The
    /// earlier ones wait still longer.
    void think_of_one() {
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

TEST_P(AnyStepLast, leads_on) {
    const auto& [act, share] = GetParam();
    start_in(act.level);
    take_up(act);
    const Names& story = level().tables.progress_names;
    for (std::size_t i = static_cast<std::size_t>(share); i < story.size(); i += SHARES)
        overlooked.insert(story[i]);
    constexpr int PATIENCE = 10;
    for (int turn = 0, idle = 0; !done(act.last); ++turn) {
        ASSERT_LT(turn, 1000) << "nobody ever makes "
                              << *std::ranges::find_if_not(
                                     story, [this](const std::string& step) { return done(step); });
        const auto made = make_any_step();
        idle = made && done(made->step) ? 0 : idle + 1;
        if (!made || idle > PATIENCE) think_of_one();
    }
}

INSTANTIATE_TEST_SUITE_P(Story, AnyStepLast,
                         testing::Combine(testing::ValuesIn(ACTS), testing::Range(0, SHARES)),
                         act_and_seed);

} // namespace
