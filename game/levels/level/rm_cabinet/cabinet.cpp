// Mirren's study: a photo wall that hides an address, a work table, the fire, and a model of the
// town under glass.
#include "game/core/modules.h"
#include "game/levels/level/rm_cabinet/photo_wall.h"
#include "game/places/around_films.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmCabinet : public Steps {
  public:
    explicit RmCabinet(const Services& services) : Steps(services, "rm_cabinet") {}

    void Init() override {
        first_visit();
        photo_wall();
        work_table();
        town_model();
        fireplace();
    }
    void PreOpen() override { sound.SoundEnv("aud_cabinet_env"); }

  private:
    void first_visit();
    void photo_wall();
    void work_table();
    void town_model();
    void fireplace();

    PhotoWall photos_{*this};
};

void RmCabinet::first_visit() {
    step("opn_cabinet")
        .before_entry()
        .acts({tell({.video = "vid_cabinet_vid_goblinspell_berta_458",
                     .sound = "aud_goblinspell_berta_458",
                     .voice = "aud_goblinspell_berta_458_voc",
                     .skip_after = 1.5,
                     .under = name,
                     .begins_after = 0.5}),
               change(hide_hud()),
               film(name, "vid_cabinet_vid_grumpy_esc_70", "aud_grumpy_esc_70",
                    {.in = 0.3, .out = 0.4}),
               change(show_hud())});
}

void RmCabinet::photo_wall() {
    in_zone("photowall");
    const std::string photo = "anm_photowall_anm", address = "spr_photowall_photoadress";
    step("get_silverwing");
    step("use_photo")
        .acts({hear("aud_photo_pieces"), fade("obj_photowall_fake_root", 0, 1, 0.5),
               call([this] { photos_.scatter(0.5); }),
               meanwhile({fade("obj_photowall_fake_root", 1, 0, 0.5)}),
               fade("obj_photowall_take_root", 0, 1, 0.5)})
        .ends(remove({"obj_photowall_fake_root"}), set("obj_photowall_take_root", alp, 1),
              reveal({"obj_cabinet_photo_pieces"}));
    puzzle("photowall", photos_, {.needs = {"use_photo"}})
        .on("obj_photowall_take_root")
        .acts({hear("aud_mmg_photowall"), change(pose(photo, "photo", 0)), fade(photo, 0, 1, 0.4),
               change(remove({"obj_photowall_place_root", "obj_photowall_take_root"})),
               play(photo, "photo")})
        .ends(remove({"obj_photowall_place_root", "obj_photowall_take_root",
                      "obj_cabinet_photo_pieces"}),
              swap("spr_cabinet_tr01", "spr_cabinet_photo"), pose(photo, "get_photoadress", 0),
              set(photo, alp, 1))
        .opens(show({"gfx_photowall_clk_photowall_zone"}));
    step("clk_photowall")
        .plays(photo, "get_photoadress", "aud_turn_arownd_picture")
        .acts({change(reveal({address})),
               together({fade(photo, 1, 0, 0.3), fade(address, 0, 1, 0.3)})})
        .ends(remove({photo}), swap("spr_cabinet_photo", "spr_cabinet_photoadress"))
        .opens(show({address}))
        .then(say("after_clk_photowall"));
    step("get_photoadress");
}

void RmCabinet::work_table() {
    notes.NoteInit("spr_worktable_photo_mirren1", "spr_worktable_photo_mirren",
                   {.remark = "txt_worktable_photo_mirren"});

    in_zone("worktable");
    step("get_coal");
    step("use_catfigurine")
        .plays("anm_worktable_anm_open_cap", "open_cap", "aud_cat_figurine",
               {"spr_worktable_snowflake1", "spr_worktable_photo1", "spr_worktable_butterfly"})
        .ends(swap("spr_cabinet_zz_table_t1", "spr_cabinet_zz_table_t2"),
              reveal({"spr_cabinet_butterfly", "spr_cabinet_photo1", "spr_cabinet_snowflake1",
                      "spr_worktable_butterfly", "spr_worktable_photo1"}),
              pose("anm_worktable_anm_open_cap", "open_cap_0", 0))
        .opens(show({"spr_worktable_snowflake1", "obj_worktable_bbt_in_chest"}));
    // These three lie on top of each other.
    step("get_snowflake1").opens(enable({"spr_worktable_photo1"}));
    step("get_photo1")
        .ends(remove({"obj_worktable_bbt_in_chest"}))
        .opens(enable({"spr_worktable_butterfly"}));
    step("get_butterfly").ends(show({"obj_worktable_bbt_chest"}));
    step("get_balerina")
        .plays("anm_worktable_anm_rasp", "rasp_final", "aud_get_balerine")
        .ends(remove({"spr_cabinet_figurwomen1"}),
              pose("anm_worktable_anm_rasp", "rasp_final_end", 0));
}

void RmCabinet::town_model() {
    in_zone("citymaket");
    const std::string flakes = "anm_citymaket_anm", dome = "spr_citymaket_dome";
    const Requirements both = {"use_snowflake1", "use_snowflake2"};
    const std::string in_room = "spr_cabinet_dome_snowflake";
    const auto snowflake = [&](const std::string& number, const std::string& other,
                               const char* alone, const char* second, const char* idle) {
        step("use_snowflake" + number)
            .turns_round({"obj_citymaket_snowflakes", "obj_cabinet_snowflakes"})
            .acts({hear("aud_glass_snowflake"),
                   if_done({"use_snowflake" + other},
                           {play(flakes, second), meanwhile({fade(dome, 1, 0, 1)}),
                            play(flakes, "end_snowflake3", "aud_showcase_open")},
                           {play(flakes, alone)})})
            .ends(when(both,
                       {remove({flakes, dome, "spr_cabinet_glass"}), remove(numbered(in_room, 2))},
                       {pose(flakes, idle, 0), reveal({in_room + number})}))
            .opens(when(both, {show({"gmg_cabinet_citymg"})}));
    };
    snowflake("1", "2", "use_snowflake", "use_snowflake02", "idle_snowflake");
    snowflake("2", "1", "use_snowflake2", "use_snowflake01", "idle_snowflake2");
    const Change finished =
        when({"get_santasrendeer", "get_photo2"}, {hide({"gmg_cabinet_citymg"})});
    after("get_santasrendeer", finished);
    after("get_photo2", finished);
}

void RmCabinet::fireplace() {
    sound.SoundEnvInit("aud_zz_fairplace_env", "zz_fairplace");

    in_zone("fairplace");
    const std::string embers = "anm_fairplace_anm_static_coalsscoop",
                      scoop = "anm_fairplace_anm_idle_coalsscoop";
    step("use_mittens")
        .acts({meanwhile({fade(embers, 1, 0, 0.4)}), meanwhile({fade(scoop, 0, 1, 0.4)}),
               play(scoop, "use_mittens", "aud_mittens", {"spr_fairplace_coalsscoop"}),
               fade(scoop, 1, 0, 0.3)})
        .ends(remove({embers, scoop}))
        .opens(show({"spr_fairplace_coalsscoop"}));
    step("get_coalsscoop");
    step("use_frozenpitch")
        .plays("anm_fairplace_anm_use_frozenpitch", "use_frozenpitch", "aud_frozentar")
        .ends(remove({"anm_fairplace_anm_use_frozenpitch"}), reveal({"spr_cabinet_stickymass"}))
        .opens(show({"spr_fairplace_stickymass"}));
    step("get_stickymass");
}

const bool known = Modules::at<RmCabinet>("assets/levels/level/rm_cabinet/mod_cabinet");

} // namespace

} // namespace game
