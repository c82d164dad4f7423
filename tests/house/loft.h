// A loft to puzzle in: a chest that fills the screen, a mirror in a zone, a shelf full of things
// to find.
#pragma once

#include "tests/house/house.h"

class LoftTest : public HouseTest {
  protected:
    LoftTest() : HouseTest("loft") {}

    /// What the profile keeps of a step.
    game::Value record(const std::string& step);
    bool locked();
};
