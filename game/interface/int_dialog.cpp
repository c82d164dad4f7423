#include "game/interface/int_dialog.h"

#include "game/core/modules.h"
#include "game/interface/interface.h"

namespace game {

namespace {
const bool known = Modules::at<IntDialog>("assets/interface/int_dialog");

constexpr char TEXT[] = "txt_int_dialog";
constexpr GridSide WIDTH{80, 220, 440}, HEIGHT{80, 176, 500};
constexpr GridSide WIDE{70, 220, 900}, LOW{50, 100, 500};
constexpr double ANIM_TIME = 0.3;
} // namespace

IntDialog::IntDialog(const Services& services) : Widget(services, "int_dialog") {
    after_any_press([this] {
        const bool stays = stays_ == engine.clock();
        if (!shown_.empty() && !stays && !motion.animating(name, alp)) Hide();
    });
}

void IntDialog::Show(const std::string& text_id, Vec at) {
    if (text_id == shown_) return Stay();
    frame(text_id, WIDTH, HEIGHT);
    show_at(at);
}

void IntDialog::ShowBelow(const std::string& text_id) {
    if (text_id == shown_) return Stay();
    show_at({512, 768 - frame(text_id, WIDE, LOW) / 2});
}

double IntDialog::frame(const std::string& text_id, const GridSide& across, const GridSide& down) {
    scene.set(TEXT, wrap, across.most - across.border);
    scene.set(TEXT, Words::text, text_id);
    const double w = across.GetParamsForGrid(scene.get(TEXT, width));
    const double h = down.GetParamsForGrid(scene.get(TEXT, height));
    interface.FrameGridSet(name, {w, h, 102, down.least / 2});
    return h;
}

void IntDialog::show_at(Vec at) {
    shown_ = scene.get(TEXT, Words::text);
    scene.set(name, pos_xy, at);
    scene.set(name, {{active, 1}, {visible, 1}, {input, 1}});
    // It cannot be closed at once, or a slow double click on a button would do so.
    motion.animate(name, alp, {{0, ease_out, 0}, {ANIM_TIME, ease_out, 1}, {0.5, ease_out, 1}});
}

void IntDialog::Hide() {
    shown_.clear();
    disappear(alp, {{0, ease_out, 1}, {ANIM_TIME, ease_out, 0}});
}

} // namespace game
