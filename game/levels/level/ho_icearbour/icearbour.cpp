// The arbour of ice behind Abigail's house, with all that was left there after the last summer.
#include "game/core/modules.h"
#include "game/places/ho_scene.h"
#include "game/presentation/sound.h"

#include <array>

namespace game {

namespace {

class HoIcearbour : public HoScene {
  public:
    HoIcearbour(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "backyard",
                   .ambience = "aud_mansion_env",
                   .reward = "inv_childrenstruck",
                   .panel = Panel::pictures}) {
        offer("tr_anim", &HoIcearbour::tr_anim);
    }

  private:
    /// Plays one of the three things that answer a click just for fun.
    void tr_anim(int prop) {
        static constexpr std::array SOUNDS = {"aud_xx_bear", "aud_sfx_keys", "aud_sfx_grammophone"};
        const std::string function = "tr_" + std::to_string(prop);
        const std::string sprite = "anm_" + ho + "_anm_" + function;
        if (scene.get(sprite, playing) != 0) return;
        motion.play(sprite, function);
        sound.SoundSfx(SOUNDS.at(prop - 1));
    }
};

const bool known =
    Modules::with_replay<HoIcearbour>("assets/levels/level/ho_icearbour/mod_icearbour");

} // namespace

} // namespace game
