#include "game/interface/interface.h"

#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/interface/widget.h"
#include "game/presentation/cursor.h"
#include "game/rules/locks.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game {

const std::vector<std::string> Interface::HUD = {InterfaceWidget_Inventory, InterfaceWidget_BtnHint,
                                                 InterfaceWidget_BtnGuide,  InterfaceWidget_BtnMenu,
                                                 InterfaceWidget_BtnMap,    InterfaceWidget_Simon};

Interface::Interface(const Services& services) : Module(services, "interface") {
    scene.create(InterfaceWidget_Top_Name, Kind::group, hub::INTERFACE);
    scene.set(InterfaceWidget_Top_Name, pos_z, 665);
    engine.pointer.above_drags = {"int_lock",
                                  "int_window_hub",
                                  InterfaceWidget_Pause,
                                  InterfaceWidget_Dialog,
                                  InterfaceWidget_DialogCharacter,
                                  InterfaceWidget_DialogStory,
                                  InterfaceWidget_DialogVideo};
    offer("ButtonMouseEnterAnim", &Interface::ButtonMouseEnterAnim);
    offer("ButtonMouseLeaveAnim", &Interface::ButtonMouseLeaveAnim);
    offer("SimonEnterZone", &Interface::SimonEnterZone);
    offer("SimonLeaveZone", &Interface::SimonLeaveZone);
    offer("SimonFirstVid", &Interface::SimonFirstVid);
    offer("SimonVidStart", &Interface::SimonVidStart);
    offer("SimonVidEnd", &Interface::SimonVidEnd);
}

// -- the framework

Widget* Interface::WidgetAdd(const std::string& widget, std::optional<double> pos_z) {
    if (const auto there = added_.find(widget); there != added_.end() && there->second)
        return there->second;
    auto* added = dynamic_cast<Widget*>(modules.load("assets/interface/" + widget));
    added_[widget] = added;
    if (!added) return nullptr;
    by_class_[typeid(*added)] = added;
    added->Init(pos_z.value_or(static_cast<double>(added_.size())));
    return added;
}

void Interface::AddChapterWidgets(bool replayed) {
    static const std::set<std::string> OF_A_JOURNEY = {
        InterfaceWidget_FrameSubroom, InterfaceWidget_Inventory, InterfaceWidget_ComplexInv,
        InterfaceWidget_BtnSkip,      InterfaceWidget_BtnMap,    InterfaceWidget_BtnMenu,
        InterfaceWidget_Map,          InterfaceWidget_BtnLock,   InterfaceWidget_Button_Task};
    constexpr std::pair<const char*, double> WIDGETS[] = {
        {InterfaceWidget_FrameSubroom, 8},
        {InterfaceWidget_BtnInfo, 9},
        {InterfaceWidget_BtnReset, 9},
        {InterfaceWidget_Inventory, 9},
        {InterfaceWidget_ComplexInv, 9},
        {InterfaceWidget_TaskPanel, 9},
        {InterfaceWidget_ItemPanel, 9},
        {InterfaceWidget_Effects, 9},
        {InterfaceWidget_PanelNotification, 10},
        {InterfaceWidget_Dialog_Task, 10},
        {InterfaceWidget_BtnHint, 11},
        {InterfaceWidget_BtnSkip, 11},
        {InterfaceWidget_BtnMap, 11},
        {InterfaceWidget_BtnMenu, 13},
        {InterfaceWidget_Popup, 15},
        {InterfaceWidget_Map, 16},
        {InterfaceWidget_Dialog_Hint, 20},
        {InterfaceWidget_DialogHo, 30},
        {InterfaceWidget_Dialog, 30},
        {InterfaceWidget_DialogVideo, 30},
        {InterfaceWidget_DialogStory, 30},
        {InterfaceWidget_DialogCharacter, 30},
        {InterfaceWidget_Tutorial, 30},
        {InterfaceWidget_Window, 1444},
        {InterfaceWidget_BlackBarText, 1500},
        {InterfaceWidget_Pause, 1800},
        // Inside the inventory:
        {InterfaceWidget_BtnLock, 0},
        {InterfaceWidget_Button_Task, 20},
    };
    locks.LockAdd();
    for (const auto& [widget, pos_z] : WIDGETS)
        if (!replayed || !OF_A_JOURNEY.contains(widget)) WidgetAdd(widget, pos_z);
    if (replayed || !engine.configuration.edition.collectors) return;
    WidgetAdd(InterfaceWidget_BtnGuide, 12);
    WidgetAdd(InterfaceWidget_StrategyGuide, 30);
}

bool Interface::WidgetClose(const std::string& widget) {
    const auto found = added_.find(widget);
    return found != added_.end() && found->second && found->second->CloseByKey();
}

void Interface::WidgetSetInput(const std::string& widget, bool flag) {
    scene.set(widget, input, flag);
}

void Interface::WidgetSetVisible(const std::string& widget, bool shown, bool fade) {
    if (scene.exists(widget)) set_visible(widget, shown, fade ? 0.5 : 0);
}

void Interface::SetWidgetsVisible(const std::vector<std::string>& list, bool shown, bool fast) {
    for (const std::string& widget : list) WidgetSetVisible(widget, shown, !fast);
}

void Interface::HudSetVisible(bool shown, double seconds) {
    for (const std::string& widget : HUD) {
        if (!scene.exists(widget)) continue;
        WidgetSetInput(widget, shown);
        set_visible(widget, shown, seconds);
    }
}

void Interface::InterfaceSetVisible(bool shown, bool fade) {
    set_visible(std::string(hub::INTERFACE), shown, fade ? 0.6 : 0);
}

void Interface::set_visible(const std::string& root, bool shown, double fade_time) {
    motion.stop(root, alp);
    if (fade_time == 0) {
        scene.set(root, {{visible, shown}, {alp, shown}});
        return;
    }
    scene.set(root, visible, 1);
    motion.animate(root, alp,
                   {{0, linear, scene.get(root, alp)}, {fade_time, linear, shown ? 1.0 : 0.0}},
                   [this, root, shown] { scene.set(root, visible, shown); });
}

void Interface::InterfaceSetInput(bool flag) {
    scene.set(hub::INTERFACE, input, flag);
    // The pause screen takes clicks whatever the rest does, and keeps its size.
    const Vec size{scene.get(hub::INTERFACE, scale_x), scene.get(hub::INTERFACE, scale_y)};
    scene.attach(InterfaceWidget_Pause, flag ? hub::INTERFACE : hub::OUTER_INTERFACE);
    scene.set(InterfaceWidget_Pause, scale_xy, flag ? Vec{1, 1} : size);
}

void Interface::FrameGridSet(const std::string& grid, const Grid& size) {
    const double w = std::max(size.grid_w, 2 * size.corner_w + size.mid_w);
    const double h = std::max(size.grid_h, 2 * size.corner_h + size.mid_h);
    const double hw = std::floor(w / 2), hh = std::floor(h / 2);
    const double x[] = {-hw, -hw + size.corner_w, hw - size.corner_w, hw};
    const double y[] = {-hh, -hh + size.corner_h, hh - size.corner_h, hh};
    const std::string frame = "grd_" + grid, point = "pnt_" + grid;
    for (std::size_t i = 0; i < 16; ++i) scene.set_corner(frame, i, {x[i % 4], y[i / 4]});
    scene.set(frame, {{inputrect_init, 1},
                      {inputrect_x, -w / 2},
                      {inputrect_y, -h / 2},
                      {inputrect_w, w},
                      {inputrect_h, h}});
    const std::pair<const char*, Vec> places[] = {
        {"_mid", {0, 0}},      {"_top", {0, -1}},     {"_bot", {0, 1}},
        {"_lft", {-1, 0}},     {"_rgt", {1, 0}},      {"_lft_top", {-1, -1}},
        {"_rgt_top", {1, -1}}, {"_lft_bot", {-1, 1}}, {"_rgt_bot", {1, 1}}};
    for (const auto& [suffix, side] : places)
        if (scene.exists(point + suffix))
            scene.set(point + suffix, pos_xy, {side.x * w / 2, side.y * h / 2});
}

void Interface::FrameGridSet(const std::string& grid) {
    const std::string frame = "grd_" + grid;
    FrameGridSet(grid, {scene.get(frame, width), scene.get(frame, height), 32, 32});
}

double GridSide::GetParamsForGrid(double content) const {
    const double size = std::max(content + border, least);
    return most > 0 ? std::min(size, most) : size;
}

std::string Interface::GetGameModeDesc() const {
    return profile.GetGameMode() <= Mode::advanced ? "casual" : "adv";
}

// -- the light over a button

void Interface::FadeFocus(const std::string& focus, double to, Easing easing) {
    engine.cursors.set(to == 1 ? CURSOR_HAND : CURSOR_DEFAULT);
    motion.fade(focus, to, MOUSE_OVER_ANIM_TIME, easing);
}

void Interface::BindHover(const std::string& button, const std::string& focus,
                          const std::string& caption) {
    scene.set(button, On::mouse_enter, [=, this] {
        ButtonMouseEnterAnim(focus);
        if (!caption.empty()) ButtonMouseEnterAnim(caption);
    });
    scene.set(button, On::mouse_leave, [=, this] {
        ButtonMouseLeaveAnim(focus);
        if (!caption.empty()) ButtonMouseLeaveAnim(caption);
    });
}

} // namespace game
