// The Lantern Chapel. Things that a lost person loved are laid in the niche under the Great
// Lantern: when Jack's three things lie there, he comes and remembers.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

const Requirements HIS_THINGS = {"use_photoboy", "use_truck", "use_cookiesready"};

class RmChapel : public Steps {
  public:
    explicit RmChapel(const Services& services) : Steps(services, "rm_chapel") {}

    void Init() override {
        step("opn_chapel");
        jack();
        niche();
    }
    void PreOpen() override { sound.SoundEnv("aud_entrypoint_env"); }

  private:
    void jack();
    void niche();
};

void RmChapel::jack() {
    step("dlg_chapel_jack31")
        .acts({close_zone(),
               tell({.video = "vid_chapel_vid_jack_arriving_81",
                     .sound = "aud_jack_arriving_81",
                     .skip_after = 1}),
               talk({.dialog = "jack31",
                     .phrases = {{.voice = "aud_jack_frost_8_voc"},
                                 {.voice = "aud_jack_frost_9_voc"},
                                 {.voice = "aud_jack_frost_10_voc",
                                  .acts = {wait(0.2), // his hand comes first
                                           play("anm_chapel_jack31", "give_diary")}}},
                     .closing = {.acts = {change(hide({"anm_chapel_jack31"}))},
                                 .gives = "get_jackalbum"}}),
               mark(HIS_THINGS), mark({"get_jackalbum"})})
        .then(say("after_dlg_chapel_jack31"));
    step("get_jackalbum").begins(reveal({"spr_chapel_jackalbum"}));
}

void RmChapel::niche() {
    notes.NoteInit("spr_chapelzz_tape_small", "spr_chapelzz_tape",
                   {.remark = "txt_chapelzz_about_boy"});

    in_zone("chapelzz");
    step("get_crystalflower")
        .ends(remove({"spr_chapel_crystalflower_tr"}), enable({"spr_chapelzz_tape_small"}));

    // The things are laid down in any order. The last one counts when Jack has spoken.
    const auto lay_down = [this](const std::string& use, const std::string& thing) {
        Requirements others = HIS_THINGS;
        std::erase(others, use);
        step(use)
            .begins(reveal({"spr_chapel_" + thing + "_tr"}))
            .plays("anm_chapelzz_anm_use_" + thing, "use_" + thing, "aud_" + use + "_chapel")
            .acts({if_done(others, {}, {mark({use})})})
            .opens(when(HIS_THINGS, {show({"gfx_chapel_dlg_chapel_jack31_zone"})}))
            .left_open()
            .then(when(others, {[this] { perform("dlg_chapel_jack31"); }}));
    };
    lay_down("use_photoboy", "photoboy");
    lay_down("use_truck", "truck");
    lay_down("use_cookiesready", "cake");
}

const bool known = Modules::at<RmChapel>("assets/levels/level/rm_chapel/mod_chapel");

} // namespace

} // namespace game
