// The close-ups of the main chapter's items: each can be finished with the mouse, in any order that
// its rules allow, and however often the player quits on the way.
#include "game/core/profile_state.h"
#include "game/interface/interface.h"
#include "game/levels/level/inv_deploy/tangle.h"
#include "game/presentation/port.h"
#include "game/rules/hint_table.h"
#include "game/rules/item_use.h"
#include "game/rules/progress.h"
#include "game/rules/puzzles.h"
#include "tests/house/house.h"

#include <algorithm>
#include <set>

namespace {

using namespace game;

class CloseUpsTest : public HouseTest {
  protected:
    CloseUpsTest() : HouseTest("level") {
        for (const char* step : {"opn_entrypoint", "get_elf"}) mark(step);
        reload();
    }

    void mark(const std::string& step) { level().progress.SetEventDone(step); }

    void forget(const std::string& item) {
        for (const auto& [step, record] : level().hint.all())
            if (record.zz_gate == "inv_" + item)
                (*level().profile.track("std"))[step] = {{"done", 0}, {"start", 0}};
    }

    void open(const std::string& item) {
        level().interface.InventoryItemAdd("inv_" + item);
        rest();
        player.click("inv_" + item);
        rest();
        ASSERT_EQ(level().interface.GetCurrentComplexInv(), "inv_complex_" + item);
    }
    bool is_open() { return !level().interface.GetCurrentComplexInv().empty(); }
    bool carries(const std::string& item) { return scene.exists("hub_int_inventory_" + item); }

    bool he_says(const std::string& remark) {
        const std::string said = scene.get("txt_int_blackbartext", Words::text);
        return said.starts_with("bbt_" + remark);
    }

    /// Makes a use_ step. The player gets the thing for it first.
    void use(const std::string& step) {
        const HintRecord& record = *level().hint.find(step);
        if (record.inv_obj != COMPANION) {
            level().interface.InventoryItemAdd(record.inv_obj);
            rest();
        }
        player.drag(record.inv_obj, record.use_place);
    }
    void close() {
        player.click("btn_int_complex_inv_impl_close");
        rest();
    }

    /// Drags one lamp after the other into a ring.
    void untangle() {
        const std::string there = "obj_there";
        const Tangle ring = Tangle::untangled();
        while (!done("win_garland"))
            for (int lamp = 0; lamp < Tangle::LAMPS && !done("win_garland"); ++lamp) {
                scene.create(there, Kind::group, "obj_garland_root");
                scene.set(there, pos_xy, ring.lamps[lamp]);
                player.drag("spr_garland_lamp_" + std::to_string(lamp + 1), there);
                scene.remove(there);
                rest();
            }
    }
};

class EachCloseUp : public CloseUpsTest, public testing::WithParamInterface<const char*> {
  protected:
    /// The moves that the player can make here with the mouse. use() provides the things for them.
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
                found.push_back([this, step = step] { use(step); });
        }
        for (const char* card : {"spr_gift_postal_11", "spr_gift_postal_22"}) click(card);
        for (int page = 1; page <= 4; ++page)
            for (const std::string& thing :
                 scene.children("obj_piterdiary_list_" + std::to_string(page)))
                click(thing);
        return found;
    }

    /// Adds what can be seen of an object and in it, and whether it takes clicks.
    void describe(const engine::Object& object, std::set<std::string>& seen) const {
        // Sparks come and go, and the postcard is put back when the player leaves.
        if (!object.is(visible) || object.kind == Kind::particles ||
            object.name.starts_with("anm_gift_use_postal"))
            return;
        seen.insert(object.name + " " + object.properties[Words::function] +
                    (object.is(input) ? " open" : ""));
        for (const engine::Object* child : object.children) describe(*child, seen);
    }
    std::set<std::string> look() const {
        std::set<std::string> seen;
        for (const char* kind : {"inv_", "inv_complex_"}) describe(*scene.find(kind + item), seen);
        return seen;
    }

    void quit_and_come_back() {
        const auto played = look();
        reload();
        open(item);
        EXPECT_EQ(look(), played);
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
        SCOPED_TRACE("seed " + std::to_string(way));
        engine::Random chance(static_cast<std::uint64_t>(way));
        forget(item);
        reload();
        open(item);
        for (int turn = 0; !finished(); ++turn) {
            ASSERT_LT(turn, 200) << "the close-up is never finished";
            if (chance.whole(1, 3) == 1) quit_and_come_back();
            const auto possible = choices();
            ASSERT_FALSE(possible.empty())
                << "the player can do nothing, but the close-up is not finished";
            chance.one_of(possible)();
            ASSERT_TRUE(player.until([&] { return scene.get("obj_int_lock", input) == 0; }));
            rest();
        }
        if (item == "gift") continue; // its postcard may keep it open
        EXPECT_FALSE(is_open() || carries(item));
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
    const struct {
        std::string item;
        Requirements made, things;
    } cases[] = {{"paperdove",
                  {"clk_paperdove1", "clk_paperdove2", "clk_paperdove3"},
                  {"snowshoespaper", "goldenwing"}},
                 {"childrenstruck", {"use_nippers_childrenstruck"}, {"stovepart", "truck"}}};
    for (const auto& [item, made, things] : cases) {
        for (const std::string& step : made) mark(step);
        reload();
        open(item);
        close();
        EXPECT_FALSE(is_open() || carries(item)) << item;
        for (const std::string& thing : things) EXPECT_TRUE(carries(thing)) << thing;
    }
}

TEST_F(CloseUpsTest, things_put_on_the_rackets_too_early_can_be_fastened_later) {
    Requirements order = {"use_branch", "use_sealingtape", "use_thongs"};
    do {
        SCOPED_TRACE(order[0] + " " + order[1]);
        forget("brokenrackets");
        for (const char* step : {"clk_brokenrackets", "use_snowshoespaper"}) mark(step);
        const auto come_back = [this] {
            reload();
            open("brokenrackets");
        };
        come_back();
        for (const std::string& step : order) {
            if (!done("use_branch")) {
                player.click(scene.place("gfx_brokenrackets_branch_zone"));
                rest();
                EXPECT_TRUE(he_says("need_branch")) << "the branch has to come first";
            }
            use(step);
            rest();
            come_back();
        }
        for (const std::string step : {"clk_selingtape", "clk_thongs"}) {
            if (done(step)) continue;
            EXPECT_FALSE(player.can_click("spr_brokenrackets_snowshoes"));
            player.click("gfx_brokenrackets_" + step + "_zone");
            rest();
            come_back();
        }
        EXPECT_TRUE(player.can_click("spr_brokenrackets_snowshoes"));
    } while (std::ranges::next_permutation(order).found);
}

TEST_F(CloseUpsTest, the_hat_stirs_until_it_is_decorated) {
    const auto stirs = [this] {
        player.click(scene.place("spr_hatbase_hat"));
        const bool moves = scene.get("anm_hatbase_anim_idle", playing) != 0;
        rest();
        return moves;
    };
    open("hatbase");
    EXPECT_TRUE(stirs());
    EXPECT_TRUE(he_says("need_ruby"));
    player.click(scene.place("gfx_hatbase_feather_zone"));
    rest();
    EXPECT_TRUE(he_says("need_feather")) << "each outline should ask for its own thing";
    use("use_ruby");
    rest();
    EXPECT_FALSE(stirs());
    use("use_needlthreads");
    rest();
    EXPECT_FALSE(done("use_needlthreads"))
        << "the thread should not be used while there is nothing to sew on";
}

TEST_F(CloseUpsTest, the_inventory_comes_back_if_the_back_key_closes_the_diary_early) {
    open("piterdiary");
    use("use_diarykey");
    level().port.AndroidBackPressed();
    ASSERT_TRUE(player.until([this] { return done("use_diarykey"); }));
    rest();
    EXPECT_TRUE(player.can_click("inv_piterdiary"));
}

TEST_F(CloseUpsTest, the_diary_continues_where_it_was_closed) {
    const auto task = [this] { return scene.get("txt_piterdiary_task", Words::text); };
    mark("use_diarykey");
    reload();
    open("piterdiary");
    EXPECT_FALSE(player.can_click("inv_piterdiary")) << "the inventory should not cover the diary";
    EXPECT_FALSE(player.can_click("spr_piterdiary_bbb")) << "this thing belongs to a later memory";
    for (const std::string thing : {"aaa", "bbb", "ccc"}) player.click("spr_piterdiary_" + thing);
    EXPECT_TRUE(scene.get("inv_piterdiary_st_2", visible));
    player.wait(3);
    for (const char* part : {"1", "3", "4"})
        player.click("spr_piterdiary_ddd_mull_" + std::string(part));
    close();
    EXPECT_TRUE(player.can_click("inv_piterdiary"));

    reload();
    open("piterdiary");
    EXPECT_EQ(task(), "tsk_piterdiary_ddd");
    EXPECT_FALSE(player.can_click("spr_piterdiary_ddd_mull_1"));
    player.click("spr_piterdiary_ddd_mull_2");
    EXPECT_EQ(task(), "tsk_piterdiary_eee");
}

TEST_F(CloseUpsTest, the_remark_on_a_wrong_click_in_the_diary_goes_with_the_right_one) {
    const auto tells = [this] { return scene.get("int_blackbartext_impl", alp) == 1; };
    mark("use_diarykey");
    reload();
    open("piterdiary");
    player.click("obj_piterdiary_pages");
    EXPECT_TRUE(player.until(tells, 1));
    player.click("spr_piterdiary_aaa");
    player.wait(0.5);
    EXPECT_FALSE(tells());
}

/// The player may still want to read the card.
TEST_F(CloseUpsTest, the_postcard_leaves_its_gift_open) {
    for (const char* step : {"win_underfirtreeho", "use_giftknife_gift", "get_sealingtape",
                             "clk_giftcover", "get_bullfinch", "get_cone2"})
        mark(step);
    reload();
    open("gift");
    player.click("spr_gift_postal_11");
    rest();
    player.click("gfx_gift_clk_giftletter_zone");
    rest();
    EXPECT_FALSE(done("clk_giftletter")) << "opening the card should not be enough";
    player.click("gfx_gift_clk_giftletter_zone");
    rest();
    EXPECT_TRUE(done("clk_giftletter") && is_open() && carries("gift"));
    player.click("spr_gift_postal_22");
    rest();
    EXPECT_TRUE(player.can_click("anm_gift_use_postal"));
    close();
    EXPECT_FALSE(carries("gift"));
    reload();
    EXPECT_FALSE(carries("gift"));
}

// -- the garland

TEST_F(CloseUpsTest, only_a_click_beside_its_picture_closes_a_close_up) {
    open("garland");
    player.click(Vec{440, 400}); // between the lamps
    rest();
    EXPECT_TRUE(is_open());
    player.click(Vec{900, 300});
    rest();
    EXPECT_FALSE(is_open());
}

TEST_F(CloseUpsTest, the_garland_can_be_left_resumed_reset_and_skipped) {
    open("garland");
    EXPECT_EQ(level().puzzles.current_mg, "garland");
    const auto lamp = [this] { return scene.get_place("obj_garland_lamp_1"); };
    const Vec first = lamp();
    scene.create("obj_there", Kind::group, "obj_garland_root");
    scene.set("obj_there", pos_xy, {200, 100});
    player.click("spr_garland_lamp_1", 1); // a click just before a drag
    player.drag("spr_garland_lamp_1", "obj_there");
    EXPECT_EQ(lamp(), (Vec{200, 100}));
    close();
    EXPECT_EQ(level().puzzles.current_mg, "");
    reload();
    open("garland");
    EXPECT_EQ(lamp(), (Vec{200, 100}));

    player.click("obj_int_button_reset");
    rest();
    EXPECT_EQ(lamp(), first);
    player.wait(70); // until the skip is charged
    player.click("obj_int_button_skip_button");
    rest();
    EXPECT_TRUE(done("win_garland") && is_open());
    for (int number = 1; number <= Tangle::LAMPS; ++number)
        EXPECT_EQ(scene.get("spr_garland_light_" + std::to_string(number), alp), 1);

    game.engine.journal.clear();
    reload();
    for (const std::string& sound : game.engine.journal.texts("sound"))
        EXPECT_EQ(sound.find("aud_lamps_light_on"), sound.npos) << "the lamps are already lit";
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
    EXPECT_TRUE(Tangle::untangled().solved() && Tangle::untangled().possible());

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
