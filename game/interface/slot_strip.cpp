#include "game/interface/slot_strip.h"

#include "game/core/names.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {
constexpr double MOVE_TIME = 0.3, ZOOM_TIME = 0.15;
constexpr On CHAINED[] = {On::drag_start, On::drag_end, On::mouse_enter, On::mouse_leave};
constexpr std::pair<const char*, int> ARROWS[] = {{"_btn_left", -1}, {"_btn_right", 1}};
} // namespace

SlotStrip::SlotStrip(const Services& services, std::string name, const Slide& slide,
                     const Layout& layout)
    : SlidingPanel(services, std::move(name), slide),
      layout_(layout),
      in_view_(static_cast<std::ptrdiff_t>(engine.configuration.number("inventory_slots", 6))) {
    for (const auto& [arrow, step] : ARROWS) {
        const std::string button = "obj_" + this->name + arrow;
        scene.set(button, On::mouse_down, [this, step = step] { ArrowClick(step); });
        scene.set(button, repeats, 1);
        interface.BindHover(button, "spr_" + this->name + arrow + "_focus");
        engine.pointer.above_drags.insert(button); // the player may scroll while holding a thing
    }
}

// -- what lies there

std::ptrdiff_t SlotStrip::index_of(const std::string& item) const {
    return std::ranges::find(slots_, item, &Slot::item) - slots_.begin();
}

std::ptrdiff_t SlotStrip::position(std::ptrdiff_t index) const {
    return std::clamp<std::ptrdiff_t>(index - left_, -1, in_view_);
}

std::vector<std::string> SlotStrip::items() const {
    std::vector<std::string> names;
    for (const Slot& slot : slots_) names.push_back(slot.item);
    return names;
}

std::string SlotStrip::holder(const char* kind, const std::string& item) const {
    return std::string(kind) + "_" + name + "_" + short_name(item);
}

void SlotStrip::put_in(const std::string& item) {
    Slot slot{item, {}, position(std::ssize(slots_))};
    std::ranges::transform(CHAINED, slot.own.begin(),
                           [&](On event) { return scene.get(item, event); });
    before_own(item, On::drag_start, [this, item] { start_drag(item); });
    before_own(item, On::drag_end, [this, item] { fly_back(item); });
    before_own(item, On::mouse_enter, [this, item] { hover(item, true); });
    before_own(item, On::mouse_leave, [this, item] { hover(item, false); });
    build(slot);
    slots_.push_back(std::move(slot));
}

void SlotStrip::before_own(const std::string& object, On event, Action action) {
    scene.set(object, event,
              [action = std::move(action), own = scene.get(object, event)](const Event& sent) {
                  action();
                  own(sent);
              });
}

void SlotStrip::build(const Slot& slot) {
    const std::string hub = holder("hub", slot.item), inner = holder("sub", slot.item);
    const std::string carrier = holder("itm", slot.item), back = holder("spr", slot.item) + "_back";
    const bool seen = slot.position < in_view_;
    scene.create(hub, Kind::group, "obj_" + name);
    scene.set(hub, {{pos_x, layout_.step * static_cast<double>(slot.position)},
                    {scale_x, seen},
                    {scale_y, seen},
                    {alp, seen}});
    scene.create(inner, Kind::group, hub);
    scene.create(back, Kind::picture, inner);
    scene.set(back, Words::res, "assets/interface/resources/item_back");
    scene.set(back, {{input, 0}, {blendmode, 2}});
    scene.create(carrier, Kind::group, inner);
    scene.set(carrier, {{pos_z, 13}, {scale_x, layout_.scale}, {scale_y, layout_.scale}});
    scene.set(slot.item, {{pos_x, 0}, {pos_y, 0}, {input, 1}, {realdrag, 0}});
    scene.attach(slot.item, carrier);
}

bool SlotStrip::take_out(const std::string& item) {
    const std::ptrdiff_t index = index_of(item);
    if (index == std::ssize(slots_)) return false;
    if (is_dragged(item)) {
        engine.transporter.stop_to_cursor(holder("itm", item));
        engine.cursors.set(CURSOR_DEFAULT);
    }
    const auto slot = slots_.begin() + index;
    for (std::size_t i = 0; i < slot->own.size(); ++i) scene.set(item, CHAINED[i], slot->own[i]);
    slots_.erase(slot);
    // What is in view stays there; a gap is filled from the left.
    if (left_ > 0 && index < left_ + in_view_) --left_;
    close_gap();
    scene.detach(item);
    scene.remove(holder("itm", item));
    scene.remove(holder("hub", item));
    return true;
}

/// Waits until nothing runs: before that, the player may be reaching for a thing beside the gap.
void SlotStrip::close_gap() {
    if (progress.unseen() || locks.IsAtRest()) return arrange();
    motion.wait("", 0, [this] { close_gap(); });
}

bool SlotStrip::bring_into_view(const std::string& item) {
    const std::ptrdiff_t index = index_of(item);
    const auto before = std::exchange(left_, std::clamp(left_, index - in_view_ + 1, index));
    return left_ != before;
}

void SlotStrip::arrange() {
    for (const auto& [arrow, step] : ARROWS) {
        scene.set("obj_" + name + arrow, input, can_scroll(step));
        scene.set("spr_" + name + arrow + "_na", visible, !can_scroll(step));
    }
    const auto in_view = [this](std::ptrdiff_t at) { return at >= 0 && at < in_view_; };
    const double time = progress.unseen() ? 0 : MOVE_TIME;
    for (std::ptrdiff_t index = 0; index < std::ssize(slots_); ++index) {
        const std::string hub = holder("hub", slots_[index].item);
        const std::ptrdiff_t to = position(index), from = std::exchange(slots_[index].position, to);
        motion.animate(hub, pos_x, {{time, ease_in_out, layout_.step * static_cast<double>(to)}});
        if (in_view(from) == in_view(to)) continue;
        const double size = in_view(to);
        const Easing easing = in_view(to) ? ease_in : ease_out;
        motion.animate(hub, scale_xy, {{time, easing, size, size}});
        motion.animate(hub, alp, {{time, easing, size}});
    }
}

void SlotStrip::ShowObject(const std::string& item) {
    if (holds(item) && bring_into_view(item)) arrange();
}

// -- what the player does

bool SlotStrip::can_scroll(int step) const {
    return step < 0 ? left_ > 0 : left_ + in_view_ < std::ssize(slots_);
}

void SlotStrip::ArrowClick(int step) {
    if (!can_scroll(step)) return;
    left_ += step;
    arrange();
}

void SlotStrip::hover(const std::string& item, bool over) {
    const double scale = over ? layout_.focus_scale : layout_.scale;
    motion.animate(holder("itm", item), scale_xy, {{ZOOM_TIME, ease_in_out, scale, scale}});
    hovered(over);
}

void SlotStrip::start_drag(const std::string& item) {
    engine.cursors.set(CURSOR_NULL);
    scene.set(item, input, 0);
    engine.transporter.inventory_to_cursor(holder("itm", item),
                                           [this, item] { scene.set(item, input, 1); });
}

void SlotStrip::put_back() {
    if (holds(engine.pointer.dragged())) engine.pointer.end_drag();
}

/// However the drag ended: an item that was used up has already left the strip.
void SlotStrip::fly_back(const std::string& item) {
    const std::string carrier = holder("itm", item);
    engine.transporter.stop_to_cursor(carrier);
    engine.cursors.set(CURSOR_DEFAULT);
    scene.set(item, input, 0);
    ++in_the_air_;
    engine.transporter.cursor_to_inventory(carrier, holder("sub", item), layout_.scale,
                                           [this, item] {
                                               scene.set(item, input, 1);
                                               --in_the_air_;
                                               landed();
                                           });
}

} // namespace game
