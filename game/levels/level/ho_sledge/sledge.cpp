// Everything that has to go to the toy shop by sledge.
#include "game/core/modules.h"
#include "game/places/ho_scene.h"
#include "game/presentation/notes.h"

namespace game {

namespace {

class HoSledge : public HoScene {
  public:
    HoSledge(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "street", .ambience = "aud_street_env", .reward = "inv_bells"}) {}

    void Init() override {
        HoScene::Init();
        cover("aaa", {own("anm_sledge_anim_aaa_anim"), "aaa_anim", "aud_clk_ho"});
        cover("eee", {own("anm_sledge_anim_eee_anim"), "eee_anim", "aud_clk_nestingbox"});
        cover("jjj", {own("anm_sledge_anim_jjj_anim"), "jjj_anim", "aud_put",
                      own("spr_sledge_jjj_part_2")});
        notes.NoteInit(own("spr_sledge_note_small"), own("spr_sledge_note_big"),
                       {.remark = "txt_sledge_note"});
    }
};

const bool known = Modules::with_replay<HoSledge>("assets/levels/level/ho_sledge/mod_sledge");

} // namespace

} // namespace game
