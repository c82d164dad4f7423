// A garden to walk through: a hedge and a nest to look into, a well that is a puzzle, a shed.
#pragma once

#include "tests/house/house.h"

class GardenTest : public HouseTest {
  protected:
    GardenTest() : HouseTest("garden") {}

    void carry(const std::string& item);
};
