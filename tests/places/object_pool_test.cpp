#include "game/places/object_pool.h"

#include "tests/house/loft.h"

TEST_F(LoftTest, an_object_pool_uses_its_objects_again) {
    int made = 0;
    game::ObjectPool sparks(level(), "partsys_loft_spark", "rm_loft",
                            [&](const std::string&) { ++made; });
    const std::string first = sparks.take(), second = sparks.take(1);
    EXPECT_EQ(first, "partsys_loft_spark_1");
    EXPECT_EQ(second, "partsys_loft_spark_2");
    EXPECT_EQ(scene.parent(second), "rm_loft");

    int gone = 0;
    sparks.put_back(second, 2, [&] { ++gone; }); // "second" was taken for 1 s, but may stay longer
    player.wait(1.5);
    EXPECT_EQ(scene.parent(second), "rm_loft");
    sparks.put_back(first);
    sparks.put_back(first);
    player.wait(1);
    EXPECT_EQ(scene.parent(second), "");
    EXPECT_EQ(gone, 1);

    EXPECT_EQ(sparks.take(), second);
    EXPECT_EQ(sparks.take(), first);
    EXPECT_EQ(made, 2);

    sparks.put_back(first, 1);
    sparks.clear();
    EXPECT_FALSE(scene.exists(first) || scene.exists(second));
    EXPECT_EQ(sparks.take(), first);
    player.wait(1.5);
    EXPECT_EQ(scene.parent(first), "rm_loft");
}
