#include "game/levels/level/inv_deploy/items.h"

#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/item_use.h"
#include "game/rules/locks.h"

namespace game {

namespace {
const bool known = Modules::at<MainItems>("assets/levels/level/inv_deploy/mod_level_inv");
}

MainItems::MainItems(const Services& services) : ItemRules(services) {
    offer("SetGoodball", &MainItems::SetGoodball);
}

void MainItems::Init() {
    add_wrong_uses();
    balerina();
    gift();
    paper_dove();
    broken_rackets();
    broken_brush();
    garland();
    lost_wallet();
    shield();
    magnet();
    broken_brooch();

    peters_diary();
    broken_figurine();
    feather_duster();
    mouse_message();
    dog_collar();
    tin_of_sweets();
    torn_diploma();
    plain_hat();

    umbrella();
    unfinished_pipe();
    casket_of_letters();
    baking_tray();
    clockwork_mouse();
    oval_frame();
    toy_truck();

    name_things();
}

void MainItems::SetGoodball(int act) {
    int number = 0;
    for (const std::string& sight : scene.children("inv_goodball"))
        scene.set(sight, visible, ++number == act);
}

// -- uses that nearly work

void MainItems::add_wrong_uses() {
    item_use.use_add = {
        {COMPANION,
         {{"gfx_tree_elfclimber_zone", [this] { slip_off_the_tree(); }},
          {"gfx_fountain_elfumbrella_zone", "elf_on_elfumbrella_zone"}}},
        {"inv_goldenfeather",
         {{"gfx_mailbox_titmouse_zone", "goldenfeather_on_birds"},
          {"gfx_mailbox_bullfinch_zone", "goldenfeather_on_birds"}}},
        {"inv_giftknife", {{"gfx_entrypoint_smallaxe_zone", "giftknife_on_smallaxe_zone"}}},
        {"inv_bluntscates", {{"gfx_river_scates_zone", "bluntscates_on_scates_zone"}}}};
    // A thing that is dropped on those who sew is meant for their cloth.
    for (const std::string thing :
         {"whitethreads", "clasp", "goldenthreads", "sketch", "goldenbuttons"}) {
        const Action sew_in = [this, thing] {
            engine.calls.call("rm_workshop", "use_" + thing, {"inv_" + thing});
        };
        item_use.use_add["inv_" + thing] = {{"obj_sewingtable_goody_action_zone", sew_in},
                                            {"obj_sewingtable_bbt_hem", sew_in}};
    }
}

void MainItems::slip_off_the_tree() {
    static constexpr char TRIES[] = "vid_tree_vid_goodie_cant_94";
    locks.Lock(1);
    interface.SimonJump([this] {
        scene.attach(TRIES, "zz_tree");
        motion.animate(TRIES, alp, {{0, linear, 0}, {0.5, linear, 1}});
        sound.SoundSfx("aud_goodie_cant_94");
        motion.play_video(TRIES, [this] {
            remarks.ShowBbt("elf_on_elfclimber_zone");
            scene.detach(TRIES);
            interface.SimonReturn();
            locks.Lock(0);
        });
    });
}

} // namespace game
