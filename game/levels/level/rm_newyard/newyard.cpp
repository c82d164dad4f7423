// Abigail's yard: she stands locked out before her own house. The third act begins here, and ends
// here when Jack comes home.
#include "game/core/modules.h"
#include "game/places/around_films.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char ABIGAIL[] = "obj_newyard_abigail_root";

class RmNewyard : public Steps {
  public:
    explicit RmNewyard(const Services& services) : Steps(services, "rm_newyard") {}

    void Init() override {
        abigail();
        homecoming();
        house_door();
        fountain();
        lantern();
        angels();
    }
    void PreOpen() override { sound.SoundEnv("aud_river_env"); }

  private:
    void abigail();
    void homecoming();
    void house_door();
    void fountain();
    void lantern();
    void angels();

    Act begin_to_hear(const char* env) {
        return call([this, env] { sound.SoundEnv(env, Sound::Env::add); });
    }
};

void RmNewyard::abigail() {
    const std::string first = "anm_newyard_abigail1", second = "anm_newyard_abigail2";
    step("opn_newyard");
    step("dlg_newyard_abigail31")
        .acts({talk({.dialog = "abigail1",
                     .figure = ABIGAIL,
                     .phrases = {{.voice = "aud_abigail_1_voc"},
                                 {.voice = "aud_abigail_2_voc", .acts = {play(first, "give_key")}}},
                     .closing = {.acts = {play(first, "give_end")}, .gives = "get_housekey"}}),
               mark({"get_housekey"})})
        .ends(show({"obj_newhalldoor_bbt_flap"}))
        .opens(show({"gfx_newyard_fullcasket_zone"}))
        .then(say("after_dlg_newyard_abigail31"));
    step("get_housekey").begins(reveal({"spr_newyard_housekey"}));

    step("use_fullcasket")
        .opens(show({"gfx_newyard_dlg_newyard_abigail32_zone"}))
        .left_open()
        .leads_to({"dlg_newyard_abigail32"});
    step("dlg_newyard_abigail32")
        .acts(
            {talk({.dialog = "abigail2",
                   .figure = ABIGAIL,
                   .phrases = {{.voice = "aud_abigail_3_voc", .acts = {play(second, "give_photo")}},
                               {.voice = "aud_abigail_4_voc",
                                .acts = {play(second, "give_end"), play(second, "give_map")},
                                .gives = "get_oldphoto"},
                               {.voice = "aud_abigail_5_voc",
                                .acts = {play(second, "give_end")},
                                .gives = "get_map"}}}),
             mark({"get_map", "get_oldphoto", "use_fullcasket"})})
        .opens(show({"gfx_newyard_jackalbum_zone"}))
        .then(say("after_dlg_newyard_abigail32"));
    step("get_oldphoto").begins(reveal({"spr_newyard_oldphoto"}));
    step("get_map").begins(reveal({"spr_newyard_map"}));
}

void RmNewyard::homecoming() {
    step("use_jackalbum")
        .opens(show({"gfx_newyard_dlg_newyard_abigail33_zone"}))
        .left_open()
        .leads_to({"dlg_newyard_abigail33"});
    step("dlg_newyard_abigail33")
        .acts({tell({.video = "vid_newyard_jack_abigel",
                     .sound = "aud_jack_abigel",
                     .voice = "aud_jack_abigel_voc",
                     .subtitles = {{"srt_newyard_abigail_1", 3, 3.5},
                                   {"srt_newyard_jack_1", 8.5, 3.5}}}),
               change(hide_hud()), // Berta's film follows at once
               mark({"use_jackalbum"})})
        // Hints need a gate to the battle, which nobody sees.
        .opens(enable({"gmg_newyard_fight"}),
               [this] { engine.calls.call("level_inv", "SetGoodball", {4}); })
        .then(cut_to("mg_fight"));
}

void RmNewyard::house_door() {
    constexpr char DOOR[] = "anm_newhalldoor_anim_use_key", OPEN[] = "spr_newyard_open_door",
                   KEY[] = "spr_newyard_key_in_lock", ICE[] = "spr_newyard_iced_lock";
    in_zone("newhalldoor");
    step("use_housekey")
        .plays(DOOR, "use_key", "aud_use_housekey_newyard")
        .ends(reveal({KEY, ICE}))
        .opens(open_ways({"gzz_newyard_angels", "gzz_newyard_fountain", "gzz_newyard_lantern"},
                         "newyard_first_door"),
               show({"gfx_newhalldoor_firedsplinter_zone"}));
    step("use_firedsplinter")
        .plays(DOOR, "use_splinter", "aud_use_firedsplinter_newyard")
        .ends(remove({ICE}))
        .opens(show({"gfx_newhalldoor_clk_newhalldoor1_zone"}));
    step("clk_newhalldoor1")
        .plays(DOOR, "click_key", "aud_clk_newhalldoor1_newyard")
        .opens(show({"gfx_newhalldoor_clk_newhalldoor2_zone"}));
    step("clk_newhalldoor2")
        .plays(DOOR, "open_door", "aud_clk_newhalldoor2_newyard")
        .acts({meanwhile({close_zone()}), change(reveal({OPEN})), fade(OPEN, 0, 1, 0.5)})
        .ends(reveal({OPEN}), remove({KEY}))
        .opens(show({"grm_newyard_newhall"}), glow("grm_newyard_newhall"));
}

void RmNewyard::fountain() {
    constexpr char ZONE[] = "zz_fountain", WATER[] = "vid_fountain_waterfall_loop_57",
                   GOODY[] = "spr_fountain_elf";
    sound.SoundEnvInit("aud_fountain_env", name, {"use_shell"});
    sound.SoundEnvInit("aud_zz_fountain_env", ZONE, {"use_shell"});

    in_zone("fountain");
    step("use_shell")
        .begins(remove({"obj_fountain_bbt_ice"}))
        .plays("anm_fountain_anim_fountain_2", "use_key", "aud_use_shell_newyard")
        .acts({begin_to_hear("aud_zz_fountain_env"), change(attach(WATER, ZONE)),
               fade(WATER, 0, 1, 0.5), announce("get_sharpteeth"), announce("get_mosaicbow")})
        .plays("anm_fountain_anim_fountain", "broken_ice")
        .acts({mark({"get_sharpteeth", "get_mosaicbow"})})
        .ends(attach(WATER, ZONE), attach("vid_newyard_vid_fountain_loop_57", name),
              remove({"spr_newyard_bow_sharpteeth"}), swap("spr_newyard_ice", "spr_newyard_shell"))
        .opens(show({"gfx_fountain_elfumbrella_zone"}));
    step("get_mosaicbow").begins(reveal({"spr_fountain_mosaicbow"}));
    step("get_sharpteeth").begins(reveal({"spr_fountain_sharpteeth"}));

    const Change fetched =
        remove({"spr_fountain_anim_fountain_pipebillet", "spr_fountain_anim_fountain_smallwheel",
                "spr_newyard_pipebillet", "spr_newyard_smallwheel"});
    step("use_elfumbrella")
        .acts({meanwhile({fade(WATER, 1, 0, 0.5), change(fetched)}),
               film(ZONE, "vid_fountain_goody_through_water_156", "aud_goody_through_water_156",
                    {.in = 0.5}),
               change(set(WATER, alp, 1)), change(reveal({GOODY})), announce("get_pipebillet"),
               announce("get_smallwheel"), fly(GOODY, COMPANIONS_PLACE),
               mark({"get_pipebillet", "get_smallwheel"})})
        .ends(fetched, remove({GOODY}))
        .companion_returns();
    step("get_pipebillet").begins(reveal({"spr_fountain_pipebillet"}));
    step("get_smallwheel").begins(reveal({"spr_fountain_smallwheel"}));
}

void RmNewyard::lantern() {
    const std::string lantern = "anm_lantern_anim_lantern", splinter = lantern + "_splinter",
                      second_door = lantern + "_door";
    sound.SoundEnvInit("aud_candle_env", "zz_lantern", {"use_mosaicbow"});

    in_zone("lantern");
    step("get_toyhouse").ends(remove({"spr_lantern_toyhouse_trash", "spr_newyard_house_trash"}));
    step("use_mosaicbow")
        .plays(lantern, "use_bow", "aud_use_mosaicbow_newyard")
        .acts({begin_to_hear("aud_candle_env")})
        .ends(swap("spr_newyard_door_1", "spr_newyard_open_door_1"), reveal({"fx_lantern_candle"}))
        .opens(show({"gfx_lantern_splinter_zone"}));
    step("use_splinter")
        .plays(splinter, "use_splinter", "aud_use_splinter_newyard")
        .ends(remove({splinter}))
        .opens(show({"spr_lantern_firedsplinter"}))
        .leads_to({"get_firedsplinter"});
    step("get_firedsplinter");

    const Requirements both = {"use_mosaicmoon", "use_mosaicsun"};
    const Change glass_goes = remove({lantern + "_moon", lantern + "_sun"});
    for (const std::string glass : {"moon", "sun"})
        step("use_mosaic" + glass)
            .plays(lantern + "_" + glass, "use_" + glass, "aud_use_mosaicmoon_newyard")
            .acts({if_last(
                both, {change(glass_goes), play(second_door, "open_door_2", "aud_open_lantern")})})
            .ends(when(both,
                       {glass_goes, pose(second_door, "open_door_2"),
                        remove({"spr_newyard_moon", "spr_newyard_sun"}),
                        swap("spr_newyard_door_2", "spr_newyard_open_door_2")},
                       {reveal({"spr_newyard_" + glass})}))
            .opens(when(both, {enable({"spr_lantern_mousekey", "spr_lantern_ball2"})}));
    step("get_mousekey").ends(remove({"spr_newyard_key"}));
    step("get_ball2").ends(remove({"spr_newyard_ball"}));
}

void RmNewyard::angels() {
    const std::string crook = "anm_angels_anim_angels_teeth", hands = "anm_angels_anim_angels_nimb";
    in_zone("angels");
    step("get_amuletelf6").ends(remove({"spr_newyard_elfamulet"}));
    step("use_sharpteeth_angels")
        .plays(crook, "use_teeth", "aud_use_sharpteeth_angels")
        .ends(pose(crook, "use_teeth_end"))
        .opens(show({"spr_angels_splinter"}))
        .leads_to({"get_splinter"});
    step("get_splinter");

    step("use_nimbus")
        .plays(hands, "use_nimb", "aud_use_nimbus_newyard")
        .ends(pose(hands, "use_nimb_end"), reveal({"spr_newyard_nimbus"}),
              swap("spr_newyard_angel_shuthand", "spr_newyard_angel_openhand"),
              remove({"obj_angels_bbt_starfish"}))
        .opens(show({"spr_angels_balconyhandle", "spr_angels_seastar1"}))
        .leads_to({"get_seastar1", "get_balconyhandle"});
    step("get_balconyhandle");
    step("get_seastar1");

    step("use_newangel")
        .plays("anm_angels_anim_angels_angel", "use_angel", "aud_use_newangel_newyard")
        .ends(swap("spr_newyard_cover", "spr_newyard_angel"), remove({"obj_angels_bbt_heart"}))
        .opens(enable({"spr_angels_oldbook2", "spr_angels_boytoy"}));
    step("get_oldbook2");
    step("get_boytoy");
}

const bool known = Modules::at<RmNewyard>("assets/levels/level/rm_newyard/mod_newyard");

} // namespace

} // namespace game
