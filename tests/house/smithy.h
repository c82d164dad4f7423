// A smithy full of things to carry: more than the inventory shows at once, a lantern of several
// parts, a bench on which everything has its place, a drawer to rummage in.
#pragma once

#include "tests/house/house.h"

class SmithyTest : public HouseTest {
  protected:
    SmithyTest() : HouseTest("smithy") {}
};
