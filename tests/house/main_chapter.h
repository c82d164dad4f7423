// The main chapter, taken up somewhere in its story.
#pragma once

#include "game/core/common.h"
#include "game/core/tables.h"
#include "game/rules/progress.h"
#include "tests/house/house.h"

class MainChapterTest : public HouseTest {
  protected:
    MainChapterTest() : HouseTest("level") {}

    /// The story has come to that step, and the player stands there.
    void come_to(const std::string& step, const std::string& room, const std::string& zone = "") {
        bool reached = false;
        for (const std::string& other : level().tables.progress_names) {
            reached |= other == step;
            // He has seen all tips.
            if (!reached || other.starts_with("tutorial_")) level().progress.SetEventDone(other);
        }
        enter(room, zone);
    }
    void enter(const std::string& room, const std::string& zone) {
        reload();
        level().common.GotoRoom(room);
        rest();
        if (zone.empty()) return;
        level().common.GotoSubRoom(zone);
        rest();
    }
};
