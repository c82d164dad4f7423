// The tailor's landing: two locked doors, shelves of keepsakes and a telephone table.
#include "game/core/modules.h"
#include "game/core/subroom.h"
#include "game/levels/level/rm_secondfloor/angels.h"
#include "game/levels/level/rm_secondfloor/figurines.h"
#include "game/levels/level/rm_secondfloor/sliding_tiles.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

class RmSecondfloor : public Steps {
  public:
    explicit RmSecondfloor(const Services& services) : Steps(services, "rm_secondfloor") {}

    void Init() override {
        cat();
        bedroom_door();
        candle();
        figurines();
        dressing_room_door();
        telephone_table();
    }
    void PreOpen() override { sound.SoundEnv("aud_secondfloor_env"); }

  private:
    void cat();
    void bedroom_door();
    void candle();
    void figurines();
    void dressing_room_door();
    void telephone_table();

    void follow_sparkler();

    Angels angels_{*this};
    Figurines figurines_{*this};
    SlidingTiles tiles_{*this};
};

/// The cat slips into the bedroom. The door falls shut, and her bell stays outside.
void RmSecondfloor::cat() {
    step("opn_secondfloor")
        .acts({call([this] { sound.SoundVid("aud_leaving_cat"); }),
               play("anm_secondfloor_anim_cat", "default")})
        .ends(remove({"anm_secondfloor_anim_cat"}),
              reveal({"spr_secondfloor_bell", "spr_secondfloor_door_bedroom_close"}));
}

void RmSecondfloor::bedroom_door() {
    in_zone("doortobedroom");
    const std::string picture = "anm_doortobedroom_anm_use_angel",
                      pieces = "obj_doortobedroom_mmg_root",
                      door = "anm_secondfloor_anim_secondfloor_open_doorbed",
                      jumble = "spr_secondfloor_mmg_bedroom_trash";
    step("get_bell1").ends(remove({"spr_secondfloor_bell"}));
    step("use_angel")
        .begins(reveal({pieces}))
        .plays(picture, "use_angel", "aud_use_angel_doortobedroom")
        .ends(swap("spr_secondfloor_door_bedroom_close", door), reveal({jumble}))
        // The player carries them in front of the angel and the door handle.
        .opens(show({pieces}), set(pieces, pos_z, 1));
    puzzle("angels", angels_, {.needs = {"use_angel"}})
        .on(pieces)
        .begins(set(pieces, pos_z, 0)) // behind the finished picture
        .plays(picture, "mmg_win", "aud_win_doortobedroom")
        .ends(remove({pieces, jumble}))
        .opens(show({"gfx_doortobedroom_clk_doortobedroom_zone"}));
    step("clk_doortobedroom")
        .acts({play("anm_doortobedroom_anm_handle_idle", "handle_open", "aud_open_doortobedroom"),
               meanwhile({close_zone()})})
        .plays(door, "open_doorbed")
        .opens(show({"grm_secondfloor_bedroom"}), glow("grm_secondfloor_bedroom"));
}

/// An angel and a sweet are stuck in the candle's wax.
void RmSecondfloor::candle() {
    in_zone("floorshelfs");
    const std::string candle = "anm_floorshelfs_anm_shelf_use_sparkle";
    step("get_tweezers");
    step("use_aflamesparkler")
        .acts({call([this] { follow_sparkler(); })})
        .plays(candle, "use_sparkle", "aud_use_aflamesparkler_floorshelfs")
        .ends(swap("spr_secondfloor_candle", "spr_secondfloor_candle_lit"),
              pose("spr_secondfloor_candle_lit", "use_sparkle"))
        .opens(show({"gfx_floorshelfs_tweezers_floorshelfs1_zone"}));
    step("use_tweezers_floorshelfs1")
        .plays(candle, "collect_angel", "aud_use_tweezers_floorshelfs", {"spr_floorshelfs_angel"})
        .ends(pose("spr_secondfloor_candle_lit", "collect_angel"))
        .opens(show({"spr_floorshelfs_angel"}))
        .leads_to({"get_angel"});
    step("get_angel").opens(show({"gfx_floorshelfs_tweezers_floorshelfs2_zone"}));
    step("use_tweezers_floorshelfs2")
        .plays(candle, "collect_candy", "aud_use_tweezers_floorshelfs", {"spr_floorshelfs_candy2"})
        .ends(pose("spr_secondfloor_candle_lit", "collect_candy"))
        .opens(show({"spr_floorshelfs_candy2"}))
        .leads_to({"get_candy2"});
    step("get_candy2");
}

/// Moves the sparks with the sparkler, to the wick and away.
void RmSecondfloor::follow_sparkler() {
    constexpr char SPARKS[] = "fx_floorshelfs_sparkle_fx";
    scene.set(SPARKS, active, 1);
    motion.restart_particles(SPARKS);
    motion.animate(SPARKS, alp,
                   {{0, linear, 0}, {0.32, linear, 1}, {1.58, linear, 1}, {1.8, linear, 0}});
    motion.animate(SPARKS, pos_xy,
                   {{0, linear, 67, -165},
                    {0.32, linear, 25, -186},
                    {0.88, linear, -77, -231},
                    {1.13, linear, -91, -199},
                    {1.45, linear, -90, -198},
                    {1.58, linear, -67, -223},
                    {1.8, linear, -16, -258}});
}

void RmSecondfloor::figurines() {
    const std::string tailor = "anm_floorshelfs_anm_shelf_use_ded",
                      sample = "anm_floorshelfs_anm_shelf_mmg_sample_start",
                      handles = "obj_floorshelfs_win_figures_root";
    step("use_figure")
        .acts({meanwhile({play(sample, "mmg_sample_start")}),
               play(tailor, "use_ded", "aud_use_figure_floorshelfs")})
        .ends(swap(tailor, "anm_floorshelfs_anm_shelf_mmg_1"), pose(sample, "mmg_sample_start"),
              pose("spr_secondfloor_sample", "mmg_sample_start"),
              reveal({"spr_secondfloor_ded_moroz"}))
        .opens(show({handles}));
    puzzle("figures", figurines_, {.needs = {"use_figure"}})
        .on(handles)
        .begins(remove({handles}))
        .acts({meanwhile({play(sample, "mmg_sample_end")})})
        .plays("anm_floorshelfs_anm_shelf_click_box", "open_box", "aud_open_santas_box")
        .ends(pose(sample, "mmg_sample_end"), pose("spr_secondfloor_sample", "mmg_sample_end"),
              swap("spr_secondfloor_shelf_box_close", "spr_secondfloor_shelf_box_open"),
              reveal({"spr_secondfloor_bulb", "spr_secondfloor_apron"}),
              show({"obj_floorshelfs_bbt_figures"}))
        .opens(enable({"spr_floorshelfs_bulb", "spr_floorshelfs_apron"}),
               show({"gfx_floorshelfs_hoof_zone"}));
    step("get_bulb");
    step("get_apron");

    step("use_hoof")
        .plays("anm_floorshelfs_anm_shelf_use_hoof", "use_hoof", "aud_use_hoof_floorshelfs",
               {"spr_floorshelfs_loupe"})
        .ends(swap("spr_secondfloor_hand", "spr_secondfloor_hand_open"),
              remove({"obj_floorshelfs_bbt_hand"}), show({"obj_floorshelfs_bbt_reindeer"}))
        .opens(show({"spr_floorshelfs_loupe"}));
    step("get_loupe").ends(show({"obj_floorshelfs_bbt_open_hand"}));
}

void RmSecondfloor::dressing_room_door() {
    in_zone("doortodressroom");
    const std::string flap = "anm_doortodressroom_anim_doortodressroom_use_tweezers_horse",
                      plucking = "aud_use_tweezers_doortodressroom";
    step("use_tweezers_doortodressroom1")
        .plays(flap, "use_tweezers_horse", plucking, {"spr_doortodressroom_woodhorse"})
        .opens(show({"spr_doortodressroom_woodhorse"}))
        .leads_to({"get_woodhorse"});
    step("get_woodhorse")
        .ends(remove({"spr_secondfloor_horse"}))
        .opens(show({"gfx_doortodressroom_tweezers_doortodressroom2_zone"}));
    step("use_tweezers_doortodressroom2")
        .plays(flap, "use_tweezers_candy", plucking, {"spr_doortodressroom_candy1"})
        .opens(show({"spr_doortodressroom_candy1"}))
        .leads_to({"get_candy1"});
    step("get_candy1").ends(remove({"spr_secondfloor_candy"}));

    step("use_key")
        .plays("anm_doortodressroom_anim_doortodressroom_use_key", "use_key",
               "aud_use_key_doortodressroom")
        .acts({meanwhile({close_zone()}), change(remove({"obj_secondfloor_behind_grille"}))})
        .plays("anm_secondfloor_anim_secondfloor_open_doordress", "open_doordress")
        .ends(remove({"obj_secondfloor_behind_grille"}))
        .opens(show({"grm_secondfloor_dressroom"}), glow("grm_secondfloor_dressroom"));
}

void RmSecondfloor::telephone_table() {
    const Action allow_touch_drag = [this] { engine.mobile.call("touch drag", 1); };
    subroom.Define("zz_phonetable", "PreClose", allow_touch_drag);
    for (const char* moment : {"win_tag_preopen", "win_tag_preclose"})
        offer(moment, [this] { engine.mobile.call("touch drag", 0); });

    in_zone("phonetable");
    const std::string box = "anm_phonetable_anm_cap_idle",
                      tiled_case = "anm_phonetable_anm_use_mmg_part";
    const Requirements guards = {"use_bear", "use_wolf"};
    for (const std::string guard : {"bear", "wolf"})
        step("use_" + guard)
            .begins(reveal({"spr_phonetable_" + guard}))
            .acts({play(box, "use_" + guard, "aud_use_" + guard + "_phonetable"),
                   if_last(guards, {play(box, "open_lock", "aud_unlock_phonetable_box")})})
            .ends(reveal({"spr_secondfloor_" + guard}),
                  when(guards, {pose(box, "open_lock"),
                                pose("spr_secondfloor_close_tablebox", "open_lock")}))
            .opens(when(guards, {show({"gfx_phonetable_clk_phonetablecsket_zone"})}));
    step("clk_phonetablecsket")
        .plays(box, "open_cap", "aud_clk_open_phonetable_box")
        .ends(swap("spr_secondfloor_close_tablebox", "spr_secondfloor_open_tablebox_1"),
              reveal({"spr_secondfloor_whitethreads", "spr_secondfloor_amuletelf5"}))
        .opens(bring_to_light({"spr_phonetable_whitethreads", "spr_phonetable_amuletelf5"}));
    step("get_whitethreads");
    step("get_amuletelf5");

    step("use_puzzle")
        .plays(tiled_case, "use_mmg_part", "aud_use_puzzle_phonetable")
        .ends(swap("spr_secondfloor_close_tablecase", "spr_secondfloor_tiled_tablecase"));
    puzzle("tag", tiles_,
           {.needs = {"use_puzzle"}, .opens = Puzzle::Opens::on_click, .won_at_once = true})
        .begins(pose(tiled_case, "solved"))
        .acts({wait(0.5)})
        .plays(tiled_case, "open_box")
        .ends(swap("spr_secondfloor_tiled_tablecase", "spr_secondfloor_open_tablecase"),
              reveal({"spr_secondfloor_pliers", "spr_secondfloor_hatbase"}))
        .opens(bring_to_light({"spr_phonetable_pliers", "spr_phonetable_hatbase"}))
        .then(allow_touch_drag);
    const Change both_taken =
        when({"get_pliers", "get_hatbase"}, {show({"obj_phonetable_bbt_suitcase"})});
    step("get_pliers").ends(both_taken);
    step("get_hatbase").ends(both_taken);
}

const bool known = Modules::at<RmSecondfloor>("assets/levels/level/rm_secondfloor/mod_secondfloor");

} // namespace

} // namespace game
