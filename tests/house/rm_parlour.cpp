// The parlour: two people to talk to, a portrait with a story, a desk with a letter, a cat. Its
// trunk leads to a hidden-object scene and its music box to a minigame; both have only their music.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/presentation/video_statics.h"

namespace game {

namespace {

class RmParlour : public Steps {
  public:
    explicit RmParlour(const Services& services) : Steps(services, "rm_parlour") {}

    void Init() override {
        notes.NoteInit("spr_parlour_card", "spr_parlour_card_big", {"txt_parlour_card"});
        notes.NoteInit("spr_desk_letter", "spr_desk_letter_big");
        statics.VidStaticInit({.vid = {"vid_parlour_cat_sleeps", "vid_parlour_cat_stretches"},
                               .owner = "rm_parlour",
                               .root = "obj_parlour_cat",
                               .sfx = {"", "aud_cat"},
                               .delay = {1, 3},
                               .prg_true = {"opn_parlour"}});
        sound.SoundEnvInit("aud_fire_env", "rm_parlour");

        step("opn_parlour").then([this] { statics.VidStaticPlay("vid_parlour_cat_sleeps"); });
        step("dlg_parlour_family")
            .acts({talk({.dialog = "family",
                         .figure = "obj_parlour_family",
                         .phrases = {{.voice = "aud_rose_1_voc", .speaker = "rose"},
                                     {.voice = "aud_tom_1_voc", .speaker = "tom"},
                                     {.voice = "aud_tom_1_voc", .speaker = "tom"},
                                     {.voice = "aud_rose_2_voc",
                                      .speaker = "rose",
                                      .gives = "get_ring"}}}),
                   mark({"get_ring"})})
            .then([this] { remarks.ShowBbt("after_dlg_parlour_family"); });
        step("get_ring").from("spr_parlour_ring");
        step("clk_portrait")
            .acts({remember({.root = "obj_parlour_vid_flashback_root",
                             .pictures = {{.film = "vid_parlour_vid_flashback_1",
                                           .voice = "aud_flashback_1_voc",
                                           .sound = "aud_sea",
                                           .env = "aud_harbour_env"},
                                          {.film = "vid_parlour_vid_flashback_2",
                                           .voice = "aud_flashback_2_voc"}},
                             .effects_go_on = true})});
    }

    void PreOpen() override { sound.SoundEnv("aud_parlour_env"); }
};

class HoTrunk : public Steps {
  public:
    explicit HoTrunk(const Services& services) : Steps(services, "ho_trunk") {}
    void PreOpen() override { sound.SoundHoTheme(); }
    void PreClose() override { sound.SoundHoTheme(false); }
};

class MgMusicbox : public Steps {
  public:
    explicit MgMusicbox(const Services& services) : Steps(services, "mg_musicbox") {}
    void PreOpen() override { sound.SoundMgTheme(); }
    void PreClose() override { sound.SoundMgTheme(false); }
};

const bool known = Modules::at<RmParlour>("assets/levels/house/rm_parlour/mod_parlour") &&
                   Modules::at<HoTrunk>("assets/levels/house/ho_trunk/mod_trunk") &&
                   Modules::at<MgMusicbox>("assets/levels/house/mg_musicbox/mod_musicbox");

} // namespace

} // namespace game
