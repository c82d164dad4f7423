// Fixtures that start a chapter anywhere in its story, and the list of the story's acts.
#pragma once

#include "game/core/whereabouts.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"
#include "tests/house/house.h"

class ChapterTest : public HouseTest {
  protected:
    explicit ChapterTest(const std::string& chapter) : HouseTest(chapter) {}

    /// Continues the story at that step, with the player in that room and zone.
    void come_to(const std::string& step, const std::string& room, const std::string& zone = "") {
        do_steps_before(step);
        enter(room, zone);
    }
    void enter(const std::string& room, const std::string& zone) {
        reload();
        level().whereabouts.GotoRoom(room);
        rest();
        if (zone.empty()) return;
        level().whereabouts.GotoSubRoom(zone);
        rest();
    }
    /// Waits until the player can click again.
    void settle() {
        EXPECT_TRUE(player.until([this] { return scene.get("obj_int_lock", game::input) == 0; }));
        rest();
    }
    /// Checks the puzzle in that zone: the profile keeps moves and resets, and a skip wins it.
    void check_reset_and_skip(const std::string& step, const std::string& room,
                              const std::string& zone, const std::function<void()>& move) {
        SCOPED_TRACE(step);
        const auto kept = [&] { return level().progress.get(step, "state"); };
        come_to(step, room, zone);
        move();
        settle();
        const engine::Value after_one_move = kept();
        level().puzzles.ButtonReset_Click();
        EXPECT_NE(kept(), after_one_move)
            << "a reset should be saved at once, since the player may quit now";
        settle();
        level().puzzles.ButtonReset_Click(); // changes nothing the second time
        settle();
        EXPECT_NE(kept(), after_one_move);
        enter(room, zone);
        move();
        settle();
        EXPECT_EQ(kept(), after_one_move)
            << "after a reload, the same move should lead to the same board as before the reset";
        level().puzzles.Skip();
        settle();
        EXPECT_TRUE(done(step));
    }
};

struct MainChapterTest : ChapterTest {
    MainChapterTest() : ChapterTest("level") {}
};

struct BonusChapterTest : ChapterTest {
    BonusChapterTest() : ChapterTest("levelext") {}
};

/// A part of a chapter, from its first step to its last. Films divide the acts.
struct StoryAct {
    const char *name, *level, *first, *last;
};
inline constexpr StoryAct ACTS[] = {{"first", "level", "opn_entrypoint", "clk_outro1"},
                                    {"second", "level", "opn_workshop", "use_elf_sewingtable"},
                                    {"third", "level", "opn_newyard", "clk_outro3"},
                                    {"bonus", "levelext", "opn_entrypointext", "clk_outroext"}};

/// An act, and a number for one of several ways to play it.
using ActAndSeed = std::tuple<StoryAct, int>;
inline std::string act_and_seed(const testing::TestParamInfo<ActAndSeed>& test) {
    return std::get<0>(test.param).name + ("_" + std::to_string(std::get<1>(test.param)));
}
inline void PrintTo(const StoryAct& act, std::ostream* out) {
    *out << act.name;
}
