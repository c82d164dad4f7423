#include "game/interface/int_effects.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/core/room.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_highlight.h"

#include <algorithm>

namespace game {

namespace {
const bool known = Modules::at<IntEffects>("assets/interface/int_effects");
constexpr double SPARKLE_TIME = 3, BEAT = 0.1, FADE = 0.3;

std::string sparkle_on(const std::string& target) {
    return "pfx_int_effects_ho_hint_" + target;
}
} // namespace

IntEffects::IntEffects(const Services& services) : Widget(services, "int_effects") {
    listen(Command_Effect_ShowHoHint, [this](const auto&, const Value& record) {
        for (const Value& entry : record.at("hint"))
            HoHintShowAnim(as_text(entry.at("obj_name")),
                           {as_number(entry.at("pos_x")), as_number(entry.at("pos_y"))},
                           as_flag(entry.value("itempanel", Value())));
    });
}

/// Makes a thing sparkle. If it does already, its time starts again, without a sound.
void IntEffects::HoHintShowAnim(const std::string& target, Vec at, bool itempanel) {
    const std::string sparkle = sparkle_on(target);
    if (!scene.exists(sparkle)) {
        scene.create(sparkle, Kind::particles, look);
        scene.set(sparkle, Words::res, "assets/interface/resources/effects_ho_hint");
        scene.set(sparkle, {{input, 0}, {alp, 0}});
        scene.set(sparkle, pos_xy, at);
        draw_hint_ring(scene, sparkle, 140);
        sound.SoundSfx("aud_use_hint");
    }
    if (itempanel) interface.ItemShowObject(target);
    if (itempanel || target.find("_taskpanel_") != std::string::npos) { // these move
        // On the item panel it goes to the slot: the silhouette in it is dark, and scaled.
        scene.attach(sparkle, itempanel ? scene.parent(target) : target);
        scene.set(sparkle, pos_xy, {0, 0});
    }
    shine(target, SPARKLE_TIME, false);
}

/// Lets a thing sparkle for `seconds`, or until the player finds it, opens it, picks it up or
/// leaves. Things that cannot be reached yet sparkle, too.
void IntEffects::shine(const std::string& target, double seconds, bool was_there) {
    const std::string sparkle = sparkle_on(target);
    const std::string timer = "tmr_int_effects_ho_hint_" + target;
    const bool seen = scene.get(target, visible) != 0 && scene.get(target, alp) > 0;
    const bool there = seen && scene.get(target, input) != 0 && engine.pointer.dragged() != target;
    const bool leaves = scene.get(room.GetCurrent(), input) == 0;
    if (was_there && !there) seconds = std::min(seconds, FADE);
    if (seconds <= 0 || leaves) return scene.remove(sparkle);
    motion.fade(sparkle, seconds > FADE, FADE);
    scene.create(timer, Kind::timer, sparkle);
    motion.start_timer(timer, BEAT,
                       [this, target, seconds, there] { shine(target, seconds - BEAT, there); });
}

} // namespace game
