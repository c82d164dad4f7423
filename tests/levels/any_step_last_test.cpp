// Where two things open a third one, either may come last: a player who overlooks some steps for as
// long as he can makes them in the end, and the story goes on.
#include "tests/levels/any_order.h"

namespace {

constexpr int SHARES = 4;

struct AnyStepLast : testing::WithParamInterface<ActAndSeed>, AnyOrderTest {
    AnyStepLast() : AnyOrderTest(std::get<1>(GetParam())) {}

    /// The last one before what the story tells next: the earlier ones he leaves still longer.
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
        ASSERT_LT(turn, 1000) << "he never comes to "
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
