// The close-ups of the main chapter's items: each can be finished with the mouse, in any order that
// its rules allow, and however often the player quits on the way.
#include "game/interface/interface.h"
#include "game/levels/common/hint_table.h"
#include "game/levels/common/item_use.h"
#include "game/levels/common/progress.h"
#include "game/levels/common/puzzles.h"
#include "game/levels/level/inv_deploy/tangle.h"
#include "game/shared/profile_state.h"
#include "tests/house/house.h"

#include <map>

namespace {

using namespace game;

class CloseUpsTest : public HouseTest {
  protected:
    CloseUpsTest() : HouseTest("level") {
        mark("opn_entrypoint");
        reload();
    }

    bool done(const std::string& step) { return level().progress.IsEventDone(step); }
    void mark(const std::string& step) { level().progress.SetEventDone(step); }

    void open(const std::string& item) {
        level().interface.InventoryItemAdd("inv_" + item);
        rest();
        player.click("inv_" + item);
        rest();
        ASSERT_EQ(level().interface.GetCurrentComplexInv(), "inv_complex_" + item);
    }
    bool is_open() { return !level().interface.GetCurrentComplexInv().empty(); }
    bool carries(const std::string& item) { return scene.exists("hub_int_inventory_" + item); }

    /// Lamp by lamp into a ring.
    void untangle() {
        const std::string there = "obj_there";
        const Tangle ring = Tangle::undone();
        while (!done("win_garland"))
            for (int lamp = 0; lamp < Tangle::LAMPS && !done("win_garland"); ++lamp) {
                scene.create(there, Kind::group, "obj_garland_root");
                scene.set(there, pos_xy, ring.lamps[lamp]);
                player.drag("spr_garland_lamp_" + std::to_string(lamp + 1), there);
                rest();
            }
    }
};

class EachCloseUp : public CloseUpsTest, public testing::WithParamInterface<const char*> {
  protected:
    /// What the player can do here with the mouse, and whatever he needs for it.
    std::vector<std::function<void()>> choices() {
        std::vector<std::function<void()>> found;
        const auto click = [&](const std::string& name) {
            if (player.can_click(name)) found.push_back([this, name] { player.click(name); });
        };
        for (const auto& [step, record] : level().hint.all()) {
            if (record.zz_gate != "inv_" + item || done(step)) continue;
            if (record.type == "get")
                click(record.get_obj);
            else if (step == "win_garland")
                found.push_back([this] { untangle(); });
            else if (record.type == "click")
                click(record.use_place);
            else if (player.can_click(record.use_place))
                found.push_back([this, step = step, record = record] { use(step, record); });
        }
        for (const char* card : {"spr_gift_postal_11", "spr_gift_postal_22"}) click(card);
        for (int page = 1; page <= 4; ++page)
            for (const std::string& thing :
                 scene.children("obj_piterdiary_list_" + std::to_string(page)))
                click(thing);
        return found;
    }

    void use(const std::string& step, const HintRecord& record) {
        const std::string& tool = record.inv_obj;
        if (tool == COMPANION) return game.engine.calls.call("level_inv", step, {tool});
        level().interface.InventoryItemAdd(tool);
        rest();
        level().interface.InventoryShowObject(tool);
        rest();
        player.drag(tool, record.use_place);
    }

    bool finished() {
        for (const auto& [step, record] : level().hint.all())
            if (record.zz_gate == "inv_" + item && !done(step)) return false;
        return true;
    }

    const std::string item = GetParam();
};

TEST_P(EachCloseUp, is_finished_in_any_order) {
    for (int way = 1; way <= 6; ++way) {
        SCOPED_TRACE(way);
        engine::Random chance(static_cast<std::uint64_t>(way));
        for (const auto& [step, record] : level().hint.all())
            if (record.zz_gate == "inv_" + item)
                (*level().profile.track("std"))[step] = {{"done", 0}, {"start", 0}};
        reload();
        for (int turn = 0; !finished(); ++turn) {
            ASSERT_LT(turn, 200);
            if (!is_open()) open(item);
            const auto possible = choices();
            ASSERT_FALSE(possible.empty()) << "nothing left to do";
            possible[static_cast<std::size_t>(
                chance.whole(0, static_cast<int>(possible.size()) - 1))]();
            ASSERT_TRUE(player.until([&] { return scene.get("obj_int_lock", input) == 0; }));
            rest();
            if (chance.whole(1, 3) == 1) reload();
        }
        reload();
        EXPECT_FALSE(carries(item));
    }
}

INSTANTIATE_TEST_SUITE_P(Items, EachCloseUp,
                         testing::Values("balerina", "gift", "paperdove", "brokenrackets",
                                         "brokenbrush", "garland", "lostwallet", "shield", "magnet",
                                         "brokenbrooch", "piterdiary", "choppedfigure",
                                         "panicleofeathers", "mousemessage", "collar", "candyprize",
                                         "torneddiplom", "hatbase", "umbrella", "pipebillet",
                                         "letterscasket", "bakingtray", "clockworkmouse",
                                         "ovalframe", "childrenstruck"),
                         [](const auto& item) { return std::string(item.param); });

TEST_F(CloseUpsTest, closing_one_takes_what_lies_ready) {
    for (const char* step : {"clk_paperdove1", "clk_paperdove2", "clk_paperdove3"}) mark(step);
    reload();
    open("paperdove");
    player.click("btn_int_complex_inv_impl_close");
    rest();
    EXPECT_FALSE(is_open() || carries("paperdove"));
    EXPECT_TRUE(carries("snowshoespaper") && carries("goldenwing"));
}

/// He may still want to read it.
TEST_F(CloseUpsTest, the_postcard_leaves_its_gift_open) {
    for (const char* step :
         {"use_giftknife_gift", "get_sealingtape", "clk_giftcover", "get_bullfinch", "get_cone2"})
        mark(step);
    reload();
    open("gift");
    player.click("spr_gift_postal_11");
    rest();
    player.click("gfx_gift_clk_giftletter_zone");
    rest();
    EXPECT_FALSE(done("clk_giftletter")) << "it was only opened";
    player.click("gfx_gift_clk_giftletter_zone");
    rest();
    EXPECT_TRUE(done("clk_giftletter") && is_open() && carries("gift"));
    player.click("spr_gift_postal_22");
    rest();
    EXPECT_TRUE(player.can_click("anm_gift_use_postal"));
    reload();
    EXPECT_FALSE(carries("gift"));
}

// -- the garland

TEST_F(CloseUpsTest, the_garland_is_left_tangled_begun_anew_and_skipped) {
    open("garland");
    EXPECT_EQ(level().puzzles.current_mg, "garland");
    const auto lamp = [this] { return scene.get_place("obj_garland_lamp_1"); };
    const Vec first = lamp();
    scene.create("obj_there", Kind::group, "obj_garland_root");
    scene.set("obj_there", pos_xy, {200, 100});
    player.drag("spr_garland_lamp_1", "obj_there");
    EXPECT_EQ(lamp(), (Vec{200, 100}));
    player.click("btn_int_complex_inv_impl_close");
    rest();
    EXPECT_EQ(level().puzzles.current_mg, "");
    reload();
    open("garland");
    EXPECT_EQ(lamp(), (Vec{200, 100}));

    player.click("obj_int_button_reset");
    rest();
    EXPECT_EQ(lamp(), first);
    player.wait(70); // until it is charged
    player.click("obj_int_button_skip_button");
    rest();
    EXPECT_TRUE(done("win_garland") && is_open());
    for (int number = 1; number <= Tangle::LAMPS; ++number)
        EXPECT_EQ(scene.get("spr_garland_light_" + std::to_string(number), alp), 1);
}

TEST(TangleRules, wires_cross_where_a_person_sees_it) {
    const auto crossings = [](const Tangle& tangle) {
        std::string found;
        const auto name = [](Tangle::Wire wire) {
            return std::to_string(wire.from + 1) + "-" + std::to_string(wire.to + 1);
        };
        for (std::size_t i = 0; i < Tangle::WIRES.size(); ++i)
            for (std::size_t j = i + 1; j < Tangle::WIRES.size(); ++j)
                if (tangle.crossing(Tangle::WIRES[i], Tangle::WIRES[j]))
                    found += name(Tangle::WIRES[i]) + "x" + name(Tangle::WIRES[j]) + " ";
        return found;
    };
    EXPECT_EQ(crossings({}), "1-9x3-4 1-2x3-4 1-2x4-5 1-2x5-6 2-3x4-5 2-3x5-6 3-4x7-8 3-4x8-9 "
                             "4-5x7-8 ");
    EXPECT_TRUE(Tangle::undone().lit() && Tangle::undone().possible());

    Tangle cross; // an upright wire over a level one
    cross.lamps = {{{300, 100}, {300, 300}, {200, 200}, {400, 200}}};
    EXPECT_TRUE(cross.crossing({0, 1}, {2, 3}));
    cross.lamps[1] = {300, 200}; // a lamp on a wire
    EXPECT_FALSE(cross.crossing({0, 1}, {2, 3}));
}

TEST(TangleRules, lamps_keep_apart_and_on_the_table) {
    Tangle tangle;
    tangle.lamps[0] = {200, 200};
    const struct {
        Vec at;
        bool room;
    } cases[] = {{{240, 200}, false}, {{241, 200}, true}, {{228, 228}, false}, {{229, 229}, true},
                 {{128, 90}, false},  {{129, 90}, true},  {{200, 64}, false},  {{200, 65}, true},
                 {{800, 90}, false},  {{799, 90}, true},  {{200, 600}, false}, {{200, 599}, true}};
    for (const auto& [at, room] : cases)
        EXPECT_EQ(tangle.has_room(1, at), room) << at.x << " " << at.y;
}

} // namespace
