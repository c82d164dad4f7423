#include "game/interface/int_cube.h"

#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"
#include "game/rules/plus_markers.h"
#include "game/rules/puzzles.h"
#include "game/rules/smart_hint.h"

namespace game {

namespace {
const bool known = Modules::at<IntCube>("assets/interface/int_cube");

constexpr char BUTTON[] = "anm_int_cube_button", LIGHT[] = "anm_int_cube_button_light";
} // namespace

IntCube::IntCube(const Services& services) : Widget(services, "int_cube") {
    offer("MouseDown", &IntCube::MouseDown);
    offer("MouseEnterAnim", &IntCube::MouseEnterAnim);
}

/// Attaches the button to the box, so that it moves along the inventory with the box.
void IntCube::Init(double) {
    stand_under(BOX_ITEM, 0);
    puzzles.UpdateGameMode();                 // its badge may have to be hidden
    timers.StartTimer(0, [this] { Load(); }); // after all steps that a level load still makes
}

// -- what there is to do

void IntCube::Load() {
    const std::string step = smart_hint.SmartHint_GetNearestPrg_InMgHo(BOX_ROOM);
    const bool nothing = step.empty() || step == BOX_STEP;
    show(nothing                   ? State::passive
         : step.starts_with("use") ? State::active // with something that the player carries
                                   : State::opened);
}

void IntCube::show(State state) {
    if (state == state_) return;
    state_ = state;
    plus_markers.CheckInvPlusOnOff(short_name(BOX_ITEM), enabled());
    if (enabled())
        motion.play(BUTTON, state == State::active ? "cube_active" : "cube_opened");
    else
        motion.pose(BUTTON, "cube_pasive", 0);
}

// -- the way in and out

void IntCube::MouseDown() {
    sound.SoundSfx("aud_clk_menu");
    if (whereabouts.InCube())
        whereabouts.GoBack();
    else
        whereabouts.GotoRoom(BOX_ROOM, true);
}

/// The button stays dark if nothing can be done in the box.
void IntCube::MouseEnterAnim() {
    if (enabled()) interface.ButtonMouseEnterAnim(LIGHT);
}

} // namespace game
