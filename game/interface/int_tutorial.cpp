#include "game/interface/int_tutorial.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/presentation/button_look.h"
#include "game/rules/hud_clicks.h"

#include <cmath>
#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntTutorial>("assets/interface/int_tutorial");

constexpr char TEXT[] = "txt_int_tutorial";
constexpr char BARRIER[] = "obj_int_tutorial_input"; // between the tip and all that lies below
constexpr char ARROW[] = "spr_int_tutorial_arrow";   // the template for all others
constexpr GridSide HEIGHT{80, 80};
constexpr double WIDTH = 500, ANIM_TIME = 0.2;
} // namespace

IntTutorial::IntTutorial(const Services& services) : Widget(services, "int_tutorial") {
    const std::pair<std::string, const char*> buttons[] = {
        {"left", "yes"}, {"right", "no"}, {"center", "skip"}};
    for (const auto& [side, answer] : buttons) {
        const std::string button = "int_tutorial_buttons_" + side;
        scene.set("obj_" + button, On::mouse_down, [this, answer = answer] { MouseDown(answer); });
        button_look.BindHover(button);
        button_look.SetButtonTextColor({"txt_" + button}, side == "center" ? 18 : 20);
    }
    after_any_press([this] {
        if (!blocks_) MouseDown("empty");
    });
}

void IntTutorial::Show(const std::string& text_id, bool block_input, Vec at,
                       const std::vector<Arrow>& arrows) {
    if (state_ != State::closed) {
        next_ = [=, this] { Show(text_id, block_input, at, arrows); };
        return Hide();
    }
    state_ = State::showing;
    blocks_ = block_input;
    const bool asks = text_id == "str_tutorial_question";
    scene.set(TEXT, Words::text, text_id);
    scene.set("txt_int_tutorial_buttons_left", Words::text,
              asks ? "str_int_tutorial_yes" : "str_int_tutorial_ok");
    const double h = HEIGHT.GetParamsForGrid(scene.get(TEXT, height));
    interface.FrameGridSet(name, {WIDTH, h, 102, 88});
    scene.set(look, pos_xy, at);
    scene.set(BARRIER, input, 1);
    const bool can_skip = hud_clicks.CanSkipTutorial();
    scene.set("obj_int_tutorial_buttons_center", {{visible, can_skip}, {input, can_skip}});
    for (const Arrow& arrow : arrows) ArrowShow(arrow);
    fade_in(ANIM_TIME, [this] {
        state_ = State::shown;
        scene.set(BARRIER, input, blocks_);
        if (next_) Hide();
    });
}

void IntTutorial::Hide() {
    if (state_ != State::shown) return;
    state_ = State::closing;
    for (const std::string& arrow : arrows_)
        motion.animate(arrow, alp, {{ANIM_TIME, ease_out, 0}},
                       [this, arrow] { scene.remove(arrow); });
    arrows_.clear();
    fade_out(ANIM_TIME, [this] {
        state_ = State::closed;
        if (const Action next = std::exchange(next_, nullptr)) next();
    });
}

void IntTutorial::MouseDown(const std::string& button_id) {
    if (state_ == State::shown) engine.bus.send(Event_Tutorial_Click, {{"button_id", button_id}});
}

bool IntTutorial::CloseByKey() {
    const bool was_shown = state_ == State::shown;
    MouseDown("yes");
    return was_shown;
}

/// Shows an arrow that bobs. At an angle of 0 it points up.
void IntTutorial::ArrowShow(const Arrow& arrow) {
    const std::string drawn = ARROW + ("_" + std::to_string(arrows_.size() + 1));
    const Vec at{arrow.pos_x, arrow.pos_y};
    const Vec there = at + Vec{std::sin(arrow.ang), std::cos(arrow.ang)} * 20;
    arrows_.push_back(drawn);
    scene.copy(ARROW, drawn, arrow.target.empty() ? look : arrow.target);
    scene.set(drawn, ang, arrow.ang);
    motion.loop(drawn, pos_xy,
                {{0, ease_in_out, at.x, at.y},
                 {0.7, ease_in_out, there.x, there.y},
                 {1.4, ease_in_out, at.x, at.y}});
    motion.animate(drawn, alp, {{0, ease_in_out, 0}, {0.3, ease_in_out, 1}});
}

} // namespace game
