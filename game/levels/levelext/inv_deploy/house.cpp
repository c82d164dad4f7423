#include "game/levels/levelext/inv_deploy/items.h"

namespace game {

void BonusItems::toy_snowman() {
    in_item("snowmanpyramidext");
    const std::string snowman = "anm_snowmanpyramidext_anm",
                      stacked = "aud_use_snowmanbodyext_snowmanpyramidext";
    step("use_snowmanbodyext")
        .plays(snowman, "use_parta", stacked)
        .ends(swap("inv_snowmanpyramidext_back", "inv_snowmanpyramidext_st_2"))
        .opens(show({"gfx_snowmanpyramidext_snowmanheadext_zone"}));
    step("use_snowmanheadext")
        .plays(snowman, "use_partb", stacked)
        .ends(remove({snowman}), swap("inv_snowmanpyramidext_st_2", "inv_snowmanpyramidext_st_3"))
        .opens(show({"spr_snowmanpyramidext_snowmanext"}));
    step("get_snowmanext");
}

void BonusItems::candle() {
    in_item("candleext");
    step("use_matchesext")
        .plays("anm_candleext_anm", "use_matches", "aud_use_matchesext_candleext")
        .ends(swap("anm_candleext_anm", "anm_candleext_anm_light"),
              swap("inv_candleext_back", "inv_candleext_st_2"))
        .opens(show({"spr_candleext_firedcandleext"}));
    step("get_firedcandleext").ends(remove({"anm_candleext_anm_light"}));
}

/// The Fairy takes the mended scissors, and stays with them until there is something to cut.
void BonusItems::broken_scissors() {
    in_item("brokenscissorsext");
    const std::string scissors = "anm_brokenscissorsext_anm";
    step("use_scissorspartext")
        .plays(scissors, "use_scissors", "aud_use_scissorspartext_brokenscissorsext")
        .ends(swap("inv_brokenscissorsext_back", "inv_brokenscissorsext_tr_2"))
        .opens(show({"gfx_brokenscissorsext_boltext_zone"}));
    step("use_boltext")
        .plays(scissors, "use_screw", "aud_use_boltext_brokenscissorsext")
        .opens(show({"gfx_brokenscissorsext_screwdriverext_brokenscissorsext_zone"}));
    step("use_screwdriverext_brokenscissorsext")
        .plays(scissors, "use_screwdriver", "aud_use_screwdriverext_brokenscissorsext")
        .ends(swap("inv_brokenscissorsext_tr_2", "inv_brokenscissorsext_tr_3"))
        .opens(show({"gfx_brokenscissorsext_fairyext_brokenscissorsext_zone"}));
    step("use_fairyext_brokenscissorsext")
        .companion_stays()
        .acts(
            {together({fade(scissors, 1, 0, 0.35, "aud_fairy_get_scissors_81"),
                       film("inv_complex_brokenscissorsext",
                            "vid_brokenscissorsext_vid_fairy_get_scissors_81", "", {.in = 0.35})})})
        .ends(remove({scissors}))
        .opens(show({"spr_brokenscissorsext_fairywithscissorsext"}))
        .leads_to({"get_fairywithscissorsext"});
    step("get_fairywithscissorsext");
}

/// The popgun goes in and the bow on, in either order.
void BonusItems::sock() {
    in_item("sockext");
    const std::string sock = "anm_sockext_anm", gun_sound = "aud_use_giftgunext_sockext",
                      bow_sound = "aud_use_bowext_sockext";
    const Requirements both = {"use_giftgunext", "use_bowext"};
    const Change filled = when(both, {show({"spr_sockext_giftsockext"})});
    step("use_giftgunext")
        .acts({if_done({"use_bowext"}, {play(sock, "use_pistol1_bow", gun_sound)},
                       {play(sock, "use_pistol", gun_sound)})})
        .ends(when(both, {remove({sock})}, {pose(sock, "use_pistol")}),
              reveal({"inv_sockext_tr_2"}))
        .opens(filled);
    step("use_bowext")
        .acts({if_done({"use_giftgunext"}, {play(sock, "use_bow", bow_sound)},
                       {play(sock, "use_bow_withoutpistol", bow_sound)})})
        .ends(when(both, {remove({sock})}, {pose(sock, "use_bow_withoutpistol")}),
              reveal({"inv_sockext_tr_3"}))
        .opens(filled);
    step("get_giftsockext");
}

void BonusItems::oven_cloth() {
    in_item("potholderext");
    step("use_needleandcottonext")
        .plays("anm_potholderext_anim", "use_needle", "aud_use_needleandcottonext_potholderext")
        .ends(remove({"anm_potholderext_anim"}),
              swap("inv_potholderext_back", "inv_potholderext_tr"))
        .opens(show({"spr_potholderext_christmasspotholderext"}));
    step("get_christmasspotholderext");
}

/// When the tower has its roof, it opens its door and gives up one thing after the other.
void BonusItems::glass_tower() {
    in_item("towerext");
    const std::string tower = "anm_towerext_anm";
    step("use_towerroofext")
        .plays(tower, "use_roof", "aud_use_towerroofext_towerext")
        .ends(swap("inv_towerext_back", "inv_towerext_st_2"),
              reveal({"inv_towerext_st_3", "inv_towerext_st_4"}))
        .opens(bring_to_light({"spr_towerext_acornext3"}));
    step("get_acornext3")
        .ends(remove({"inv_towerext_st_3"}))
        .opens(bring_to_light({"spr_towerext_bunnyext"}));
    step("get_bunnyext")
        .ends(remove({"inv_towerext_st_4"}))
        .opens(enable({"spr_towerext_glasstowerext"}));
    step("get_glasstowerext").flies(tower);
}

/// Necklace, shoes and tiara are put on in any order; the last one completes the outfit.
void BonusItems::gown() {
    in_item("cinderellastaffext");
    const std::string gown = "anm_cinderellastaffext_anm_idle_dress";
    const Requirements all = {"use_necklaceext", "use_crystalshoesext", "use_tiaraext"};
    const Objects functions = {"use_necklace", "use_shoes", "use_diadem"},
                  layers = numbered("inv_cinderellastaffext_tr", 3);
    Objects finery;
    for (const std::string& function : functions)
        finery.push_back("anm_cinderellastaffext_anm_" + function);
    for (std::size_t i = 0; i < all.size(); ++i)
        step(all[i])
            .plays(finery[i], functions[i], "aud_use_necklaceext_cinderellastaffext")
            .acts(
                {if_last(all, {hand_over(finery), play(gown, "cinderellasetext", "aud_xx_magic")})})
            .ends(reveal({layers[i]}),
                  when(all, {remove(finery), remove({gown}), remove(layers),
                             swap("inv_cinderellastaffext_back", "inv_cinderellastaffext_tr4")}))
            .opens(when(all, {show({"spr_cinderellastaffext_cinderellasetext"})}));
    step("get_cinderellasetext");
}

} // namespace game
