// An attic to puzzle in: a chest that fills the screen, a mirror in a zone, a shelf full of things
// to find.
#pragma once

#include "tests/house/house.h"

class AtticTest : public HouseTest {
  protected:
    AtticTest() : HouseTest("attic") {}

    /// What the profile keeps of a step.
    game::Value record(const std::string& step);
    bool locked();
};
