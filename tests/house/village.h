// A village with a companion, who opens a window, and a street that leads nowhere.
#pragma once

#include "tests/house/house.h"

class VillageTest : public HouseTest {
  protected:
    VillageTest() : HouseTest("village") {}

    void meet_companion();
};
