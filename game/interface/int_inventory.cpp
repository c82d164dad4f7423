#include "game/interface/int_inventory.h"

#include "game/core/app_messages.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/interface/interface.h"
#include "game/presentation/sound.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {
const bool known = Modules::at<IntInventory>("assets/interface/int_inventory");

constexpr char BACK[] = "spr_int_inventory";
constexpr char FAIRIES[] = "obj_int_inventory_fairy";
constexpr char TAKEN_AWAY[] = "int_inventory_items_hub";
constexpr char TIMER[] = "tmr_int_inventory_items_move";
} // namespace

IntInventory::IntInventory(const Services& services)
    : SlotStrip(services, "int_inventory", {793, 0.4, ease_out, ease_in}, {105, 0.85, 0.95}) {
    change_depth_on(Command_Inventory_IncreaseZ, Command_Inventory_DecreaseZ);
    for (const char* object : {BACK, "obj_int_inventory_btn_left", "obj_int_inventory_btn_right"}) {
        before_own(object, On::mouse_enter, [this] { Show(true); });
        before_own(object, On::mouse_leave, [this] { MouseLeave(); });
    }
    // A pinned inventory covers part of the scene, so its upper edge lets clicks through.
    listen(Event_Inventory_Lock_Change, [this](const std::string&, const Value& record) {
        scene.set(BACK, inputrect_init, !as_flag(record.value("changeto", Value())));
    });
}

// -- what comes and goes

void IntInventory::AddObject(const std::string& item, std::string scene_object, Action arrived) {
    scene.set(scene_object, input, 0);
    if (progress.unseen()) {
        scene.remove(scene_object);
        scene_object.clear();
    }
    const bool flies = !scene_object.empty() && picked_up_.insert(scene_object).second;
    bring_into_view(item);
    if (!holds(item)) {
        put_in(item);
        // An item with a close-up is not dragged: a click opens it.
        scene.set(item, drag, !scene.exists("inv_complex_" + short_name(item)));
        scene.set(holder("itm", item), visible, !flies); // its slot is empty until it lands
    }
    if (flies)
        fly_in(item, scene_object, std::exchange(arrived, {}));
    else if (!scene_object.empty())
        return; // a second click on what is in the air already
    Show();
    arrange();
    if (arrived) arrived();
}

void IntInventory::fly_in(const std::string& item, const std::string& scene_object,
                          Action arrived) {
    const std::string flies =
        "fly_int_inventory_" + short_name(item) + "_" + std::to_string(++came_[item]);
    const engine::Vec at = scene.place(scene_object);
    scene.create(flies, Kind::group, InterfaceWidget_Top_Name);
    scene.set(flies, {{pos_x, at.x}, {pos_y, at.y}, {input, 0}});
    // A thing that was large in a close-up shrinks to its size in the strip.
    const auto size = [this](const std::string& object) {
        return std::max(scene.get(object, width), scene.get(object, height)) *
               std::abs(scene.get(object, scale_x));
    };
    const double in_strip = size(item) * scene.get(holder("itm", item), scale_x),
                 shrinks = in_strip / size(scene_object);
    if (shrinks < 1) motion.animate(flies, scale_xy, {{0.5, linear, shrinks, shrinks}});
    scene.set(scene_object, pos_xy, {0, 0});
    scene.attach(scene_object, flies);
    engine.sounds.play("assets/levels/common/audio/aud_get", engine::Channel::sfx);
    if (arrived) ++arriving_[item];
    ++in_the_air_;
    engine.transporter.scene_to_inventory(flies, holder("sub", item), [=, this] {
        scene.remove(flies);
        scene.set(holder("itm", item), visible, 1);
        if (arrived) --arriving_[item];
        if (arrived && holds(item)) arrived();
        --in_the_air_;
        Hide();
    });
}

void IntInventory::DeleteObject(const std::string& item) {
    if (is_dragged(item)) mouse_over_ = false;
    if (!take_out(item)) return;
    scene.attach(item, TAKEN_AWAY);
    Hide();
}

// -- up and down

void IntInventory::Show(bool mouse_over) {
    mouse_over_ = mouse_over;
    if (open_ || (!mouse_over && autohide_ && in_the_air_ == 0)) return;
    open_ = true;
    ShowAnim();
}

void IntInventory::MouseLeave() {
    mouse_over_ = false;
    Hide();
}

void IntInventory::Hide() {
    motion.start_timer(TIMER, 0.1, [this] {
        moving_ = false;
        if (!open_ || !autohide_ || mouse_over_ || in_the_air_ > 0) return;
        open_ = false;
        sound.SoundSfx("aud_inv_slide_close");
        engine.sounds.stop("assets/levels/common/audio/aud_inv_slide_open", 0.5);
        slide_down();
        flutter();
    });
}

void IntInventory::ShowAnim() {
    sound.SoundSfx("aud_inv_slide_open");
    engine.sounds.stop("assets/levels/common/audio/aud_inv_slide_close", 0.5);
    slide_up();
    flutter();
}

/// The fairies at both ends fly as long as the strip slides, and finish their last round.
void IntInventory::flutter() {
    const bool slides = motion.animating(look, pos_y);
    scene.set(FAIRIES, {{active, 1}, {visible, 1}});
    motion.fade(FAIRIES, slides, 0.15, ease_in_out,
                [this, slides] { scene.set(FAIRIES, {{active, slides}, {visible, slides}}); });
    if (!slides) return;
    motion.play("anm_int_inventory_fairy_left", "DoAnim", [this] { flutter(); });
    motion.play("anm_int_inventory_fairy_right", "DoAnim");
}

void IntInventory::SetAutohide(bool flag, bool force) {
    autohide_ = flag;
    if (flag || !force) return;
    open_ = true;
    put_up();
}

void IntInventory::TempLock(bool on) {
    if (on) held_ = true;
    if (!autohide_ || !held_) return;
    held_ = on;
    if (!on) return Hide();
    autohide_ = false;
    Show();
    autohide_ = true;
}

// -- in view

/// The arrows do nothing until everything is in its place. The same timer closes the strip: the
/// last request counts.
void IntInventory::arrange() {
    SlotStrip::arrange();
    moving_ = true;
    motion.start_timer(TIMER, 0.3, [this] { moving_ = false; });
}

void IntInventory::ArrowClick(int step) {
    if (moving_ || !can_scroll(step)) return;
    sound.SoundSfx("aud_inv_next_stuff");
    SlotStrip::ArrowClick(step);
}

} // namespace game
