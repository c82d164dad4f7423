#include "game/levels/level/inv_deploy/items.h"
#include "game/presentation/notes.h"
#include "game/rules/hint_highlight.h"

namespace game {

// -- from the Post House

void MainItems::balerina() {
    in_item("balerina");
    step("use_rasp_worktable")
        .plays("anm_balerina_anm", "rasp", "aud_file2")
        .ends(remove({"anm_balerina_anm"}))
        .opens(show({"spr_balerina_figurwomen"}));
    step("get_figurwomen");
}

void MainItems::gift() {
    in_item("gift");
    const std::string box = "anm_gift_anm";
    step("use_giftknife_gift")
        .plays(box, "use_giftknife", "aud_gift_knife")
        .ends(remove({"inv_gift_back"}), reveal({"inv_gift_tr_5", "inv_gift_tr_6"}))
        .opens(bring_to_light({"spr_gift_sealingtape"}));
    step("get_sealingtape")
        .ends(remove({"inv_gift_tr_6"}))
        .opens(show({"gfx_gift_clk_giftcover_zone"}));
    step("clk_giftcover")
        .plays(box, "get_sealingtape", "aud_open_gift_box")
        .ends(remove({"inv_gift_tr_5"}))
        .opens(enable({"spr_gift_postal_11", "gfx_gift_clk_giftletter_zone", "spr_gift_bullfinch",
                       "spr_gift_cone2"}));
    postcard();
    step("get_bullfinch").ends(remove({"inv_gift_tr_3"}));
    step("get_cone2").ends(remove({"inv_gift_tr_4"}));
}

/// The first click on the card's front opens it; the next one puts it back as an open card, whose
/// text can be read.
void MainItems::postcard() {
    const std::string front = "spr_gift_postal_11", large_front = "anm_gift_use_postal_clk",
                      open = "spr_gift_postal_22";
    notes.NoteInit(front, large_front);
    notes.NoteInit(open, "anm_gift_use_postal", {.remark = "txt_gift_postal"});
    for (const std::string& card : {front, open}) notes.NoteRelaseLock(card);

    scene.set("gfx_gift_clk_giftletter_zone", On::mouse_down, [=, this] {
        if (scene.get(large_front, frame) > 0) return perform("clk_giftletter");
        run(*this, {lock(), play(large_front, "use_postal", "aud_turn_page"), unlock()});
    });
    step("clk_giftletter")
        .hints([=, this] {
            const bool is_large = scene.get(large_front, alp) == 1;
            hint_highlight.HintShowAnm(is_large ? large_front : front, true);
        })
        .begins(reveal({open}))
        .acts({[=, this](const Services&, Action next) {
            const double seconds = notes.NoteHide();
            motion.animate(front, alp, {{0, linear, 0}, {seconds, linear, 0}});
            motion.animate(open, alp, {{0, linear, 0}, {seconds, linear, 1}}, std::move(next));
        }})
        .ends(remove({front}), swap("inv_gift_tr_2", "inv_gift_tr_7"))
        .opens(enable({open}));
}

void MainItems::paper_dove() {
    in_item("paperdove");
    const std::string dove = "anm_paperdove_anm";
    step("clk_paperdove1")
        .plays(dove, "click_paperdove1", "aud_clk_paperdove_1")
        .ends(swap("inv_paperdove_back", "inv_paperdove_tr_1"))
        .opens(show({"gfx_paperdove_clk_paperdove2_zone"}));
    step("clk_paperdove2")
        .plays(dove, "click_paperdove2", "aud_clk_paperdove_2")
        .ends(swap("inv_paperdove_tr_1", "inv_paperdove_tr_2"))
        .opens(show({"gfx_paperdove_clk_paperdove3_zone"}));
    step("clk_paperdove3")
        .plays(dove, "click_paperdove3", "aud_clk_paperdove_3",
               {"spr_paperdove_snowshoespaper", "spr_paperdove_goldenwing"})
        .ends(remove({dove}), swap("inv_paperdove_tr_2", "inv_paperdove_tr_3"),
              reveal({"inv_paperdove_tr_4"}))
        .opens(show({"spr_paperdove_snowshoespaper", "spr_paperdove_goldenwing"}));
    step("get_snowshoespaper").leads_to({"get_goldenwing"});
    step("get_goldenwing").ends(remove({"inv_paperdove_tr_4"}));
}

/// Branch, tape and straps come in any order. The tape holds only on the branch, and the straps on
/// the tape: what comes too early lies loose, until a click fastens it.
void MainItems::broken_rackets() {
    in_item("brokenrackets");
    const std::string rackets = "anm_brokenrackets_anm", loose_tape = rackets + "_use_sealingtape1",
                      loose_straps = rackets + "_use_thongs2";
    const Change tape_can_hold = when({"use_branch", "use_sealingtape"},
                                      {show({"gfx_brokenrackets_clk_selingtape_zone"})}),
                 straps_can_hold = when({"clk_selingtape", "use_thongs"},
                                        {show({"gfx_brokenrackets_clk_thongs_zone"})});

    step("clk_brokenrackets")
        .plays(rackets, "click_brokenrackets", "aud_clk_broken_rackets")
        .ends(swap("inv_brokenrackets_back", "inv_brokenrackets_tr1"))
        .opens(show({"gfx_brokenrackets_snowshoespaper_zone"}));
    step("use_snowshoespaper")
        .plays(rackets, "use_snowshoespaper", "aud_page_on_snow_shoes")
        .ends(swap("inv_brokenrackets_tr1", "inv_brokenrackets_tr2"))
        .opens(show({"gfx_brokenrackets_branch_zone", "gfx_brokenrackets_sealingtape_zone",
                     "gfx_brokenrackets_thongs_zone"}));
    step("use_branch")
        .plays(rackets, "use_branch", "aud_branches")
        .ends(swap("inv_brokenrackets_tr2", "inv_brokenrackets_tr3"),
              set("gfx_brokenrackets_sealingtape_zone", pos_y, -122),
              set("gfx_brokenrackets_sealingtape_zone", inputrect_y, -143))
        .opens(tape_can_hold);

    step("use_sealingtape")
        .acts({if_done({"use_branch"},
                       {play(rackets, "use_sealingtape", "aud_ribbon"), mark({"clk_selingtape"}),
                        announce("clk_selingtape")},
                       {play(loose_tape, "use_sealingtape1", "aud_ribbon_straps")})})
        .ends(when({"clk_selingtape"}, {},
                   {pose(loose_tape, "use_sealingtape1"), reveal({"inv_brokenrackets_tr6"})}))
        .opens(tape_can_hold);
    step("clk_selingtape")
        .acts({take_along({loose_tape})})
        .plays(rackets, "use_sealingtape", "aud_ribbon")
        .ends(swap("inv_brokenrackets_tr3", "inv_brokenrackets_tr4"),
              remove({loose_tape, "inv_brokenrackets_tr6"}))
        .opens(straps_can_hold);

    step("use_thongs")
        .acts({if_done({"clk_selingtape"},
                       {play(rackets, "use_thongs", "aud_straps"), mark({"clk_thongs"}),
                        announce("clk_thongs")},
                       {play(loose_straps, "use_thongs2", "aud_ribbon_straps")})})
        .ends(when({"clk_thongs"}, {},
                   {pose(loose_straps, "use_thongs2"), reveal({"inv_brokenrackets_tr7"})}))
        .opens(straps_can_hold);
    step("clk_thongs")
        .acts({take_along({loose_straps})})
        .plays(rackets, "use_thongs", "aud_straps")
        .ends(remove({loose_straps, rackets, "inv_brokenrackets_tr7"}),
              swap("inv_brokenrackets_tr4", "inv_brokenrackets_tr5"))
        .opens(show({"spr_brokenrackets_snowshoes"}));
    step("get_snowshoes");
}

// -- from the town

void MainItems::broken_brush() {
    in_item("brokenbrush");
    step("use_insulatingtape")
        .plays("anm_brokenbrush_anm", "use_tape", "aud_insulatingtape")
        .ends(remove({"anm_brokenbrush_anm"}))
        .opens(show({"spr_brokenbrush_brush"}));
    step("get_brush");
}

void MainItems::garland() {
    in_item("garland");
    const std::string lamps = "obj_garland_root", climbing = "vid_garland_goodie_garland_89",
                      climber = "spr_garland_elfclimber";
    puzzle("garland", garland_)
        .on(lamps)
        .ends([this] { garland_.hang_untangled(); }, set(lamps, input, 0))
        .opens(show({"gfx_garland_elf_garland_zone"}));
    step("use_elf_garland")
        .companion_stays()
        .acts({change(attach(climbing, "inv_complex_garland")),
               meanwhile({cross_fade(lamps, climbing, 0.5)}), hear("aud_goodie_garland_89"),
               watch(climbing), cross_fade(climbing, climber, 0.25)})
        .ends(remove({lamps, climbing}))
        .opens(show({climber}));
    step("get_elfclimber");
}

void MainItems::lost_wallet() {
    in_item("lostwallet");
    step("clk_lostwallet")
        .plays("anm_lostwallet_anm", "purse_open", "aud_open_lostwallet")
        .opens(show({"gfx_lostwallet_clk_lostwalletopen_zone"}));
    step("clk_lostwalletopen")
        .plays("anm_lostwallet_anm", "purse_click", "aud_clk_lostwallet")
        .opens(bring_to_light({"spr_lostwallet_amuletpalette", "spr_lostwallet_twocoins"}));
    step("get_amuletpalette");
    step("get_twocoins");
}

void MainItems::shield() {
    in_item("shield");
    step("use_scarf")
        .plays("anm_shield_anm", "use_scarf", "aud_scarf")
        .ends(remove({"anm_shield_anm"}))
        .opens(show({"spr_shield_sled"}));
    step("get_sled");
}

void MainItems::magnet() {
    in_item("magnet");
    step("use_fishingline")
        .plays("anm_magnet_anm", "use_line", "aud_fishing_line")
        .ends(remove({"anm_magnet_anm"}))
        .opens(show({"spr_magnet_linedmagnet"}));
    step("get_linedmagnet");
}

/// The parts are laid beside the brooch. When the iron pattern holds, clicks fasten them one by
/// one, and gold is sprayed over everything.
void MainItems::broken_brooch() {
    in_item("brokenbrooch");
    const auto sprite = [](const std::string& part) {
        return "anm_brokenbrooch_anm_use_" + part + "1";
    };
    const auto place = [](const std::string& part) { return "gfx_brokenbrooch_" + part + "_zone"; };
    const auto lay = [&](const std::string& part) -> Step& {
        return step("use_" + part).plays(sprite(part), "use_" + part + "1", "aud_put_stuff");
    };
    const auto fasten = [&](const std::string& part, const char* sound) -> Step& {
        return step("clk_" + part).plays(sprite(part), "use_" + part, sound);
    };
    const Change flower_can_hold = when({"use_floweronchain", "use_forceps", "clk_ironpattern"},
                                        {show({place("clk_forceps")})}),
                 whole = when({"clk_forceps", "clk_diamond", "clk_emerald", "use_goldsprayer"},
                              {show({place("clk_brokenbrooch")})});

    lay("floweronchain").ends(reveal({"inv_brokenbrooch_tr_6"})).opens(flower_can_hold);
    lay("forceps").ends(reveal({"inv_brokenbrooch_tr_7"})).opens(flower_can_hold);
    lay("diamond").ends(reveal({"inv_brokenbrooch_tr_3"})).opens(show({place("emerald")}));
    lay("emerald").ends(reveal({"inv_brokenbrooch_tr_4"})).opens(show({place("ironpattern")}));
    lay("ironpattern")
        .ends(swap("inv_brokenbrooch_back", "inv_brokenbrooch_tr_1"))
        .opens(show({place("clk_ironpattern")}));
    lay("goldsprayer")
        .begins(reveal({sprite("goldsprayer")}))
        .ends(reveal({"inv_brokenbrooch_tr_8"}))
        .opens(whole);

    fasten("ironpattern", "aud_unite_brooch_parts")
        .ends(swap("inv_brokenbrooch_tr_1", "inv_brokenbrooch_tr_2"))
        .opens(show({place("clk_diamond"), place("clk_emerald")}), flower_can_hold);
    step("clk_forceps")
        .acts({take_along({sprite("floweronchain")})})
        .plays(sprite("forceps"), "use_forceps", "aud_clk_tongs")
        .ends(remove({sprite("floweronchain"), "inv_brokenbrooch_tr_6"}),
              swap("inv_brokenbrooch_tr_7", "inv_brokenbrooch_tr_5"))
        .opens(whole);
    fasten("diamond", "aud_clk_diamond")
        .ends(set("inv_brokenbrooch_tr_3", pos_x, -22))
        .opens(whole);
    fasten("emerald", "aud_clk_diamond")
        .ends(set("inv_brokenbrooch_tr_4", pos_x, -41))
        .opens(whole);

    const std::string mended = "spr_brokenbrooch_chloebrooch", sprayer = sprite("goldsprayer");
    Acts come_to_light = {change(reveal({mended}))};
    Objects parts = {sprayer};
    for (const char* part : {"ironpattern", "diamond", "emerald", "forceps"}) {
        come_to_light.push_back(meanwhile({fade(sprite(part), 1, 0, 0.3)}));
        parts.push_back(sprite(part));
    }
    come_to_light.insert(come_to_light.end(), {fade(mended, 0, 1, 0.3), fade(sprayer, 1, 0, 0.3)});
    step("clk_brokenbrooch")
        .plays(sprayer, "use_goldsprayer", "aud_goldenspray")
        .acts(come_to_light)
        .ends(remove(parts), swap("inv_brokenbrooch_tr_8", "inv_brokenbrooch_tr_9"))
        .opens(show({mended}));
    step("get_chloebrooch");
}

} // namespace game
