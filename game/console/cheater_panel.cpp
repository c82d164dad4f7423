#include "game/console/cheater_panel.h"

#include "game/core/common.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <cstdio>

namespace game {

namespace {

constexpr const char* LISTS[] = {"room", "progress", "execute"};

} // namespace

CheaterPanel::CheaterPanel(const Services& services, StepExecuter& steps)
    : ConsolePart(services), steps_(steps) {
    offer("UpdateRoom", &CheaterPanel::UpdateRoom);
    offer("StartUpdateSubroom", &CheaterPanel::StartUpdateSubroom);
    listen(message::PANEL_KEY, [this](const auto&, const auto&) { HandleAltF1(); });
    scene.set("cheater", {{pos_z, 13}, {visible, 0}, {active, 0}, {input, 0}});
    scene.attach("cheater", hub::TOP);
    InitButtons();
    HeightChange();
    ButDown();
    UpdateRoom(room.GetCurrent());
}

void CheaterPanel::HandleAltF1() {
    shown_ = !shown_;
    scene.set("cheater", {{visible, shown_}, {active, shown_}, {input, shown_}});
}

// -- the buttons

void CheaterPanel::InitButtons() {
    constexpr double RED = 0.9; // of most buttons
    scene.set("cheater_close", On::mouse_down, [this] { Close(); });
    bind_button("spr_cheater_sound_back", [this] { SoundOnOff(); }, RED);
    bind_button("spr_cheater_skip_back", [this] { SkipVideo(); }, RED);
    bind_button("spr_cheater_mode_back", [this] { ChangeMode(); }, RED);
    for (const std::string list : LISTS)
        bind_button("spr_cheater_" + list + "_back", [this, list] { ButtonDown(list); }, RED);
    bind_button("spr_cheater_progress_step", [this] { steps_.ProgressStep(); });
    bind_button("spr_cheater_progress_check_back", [this] { ProgressCheckDown(); }, RED);
}

/// Shows version and frame rate; in the menu there are no rooms and steps to choose from.
void CheaterPanel::ButDown() {
    const std::string version = engine.configuration.text("version");
    scene.set("txt_cheater_current_version", Words::text,
              "ver: " + engine.platform.version + " / " + (version.empty() ? "unknown" : version));
    ShowFPS();
    for (const char* group : {"cheater_room", "cheater_progress"})
        scene.set(group, {{visible, !common.is_inmenunow()}, {input, !common.is_inmenunow()}});
}

void CheaterPanel::ChangeMode() {
    is_ipad_ = !is_ipad_;
    HeightChange();
}

/// Buttons for a finger are three times as high.
void CheaterPanel::HeightChange() {
    const double h = is_ipad_ ? 30 : 10;
    for (const std::string list : LISTS) {
        scene.set("spr_cheater_" + list + "_back", scale_y, h);
        scene.set("cheater_" + list + "_back", pos_y, h);
        scene.set("cheater_" + list + "_list", pos_y, h + 10);
    }
    for (const std::string small : {"progress_check", "console_clear", "console_keyboard"}) {
        scene.set("spr_cheater_" + small, scale_y, h);
        scene.set("cheater_" + small, pos_y, -h - 10);
    }
    scene.set("spr_cheater_but", {{scale_y, h}, {pos_y, h}});
    scene.set("cheater_buttons", pos_y, h - 10);
}

void CheaterPanel::SkipVideo() {
    if (scene.get("int_dialog_video", input) != 0)
        engine.calls.call("int_dialog_video", "SkipClick");
}

void CheaterPanel::SoundOnOff() {
    sound_on_ = !sound_on_;
    using engine::Setting;
    for (const Setting channel : {Setting::sfx, Setting::env, Setting::soundtrack, Setting::voice})
        engine.settings.set_for_now(channel, sound_on_ ? 0.7 : 0);
}

// -- the lists: at most one is open

void CheaterPanel::ButtonDown(const std::string& list) {
    for (const std::string other : LISTS) {
        const std::string name = "cheater_" + other + "_list";
        const bool open = other == list && scene.get(name, visible) == 0;
        if (other == list) scene.set("cheater_close", input, open);
        if (open && list == "room") ShowRooms();
        if (open && list == "progress") ShowProgress();
        scene.set(name, {{visible, open}, {input, open}});
        scene.set("spr_cheater_" + other + "_back", color_b, !open);
    }
}

void CheaterPanel::Close() {
    for (const std::string list : LISTS)
        if (scene.get("cheater_" + list + "_list", visible) != 0) return ButtonDown(list);
}

void CheaterPanel::ShowRooms() {
    std::vector<RecordList::Record> records;
    for (const std::string& to : tables.room_names) {
        const double green = prefix(to) == "ho" ? 1 : 0.85, blue = prefix(to) == "mg" ? 1 : 0.85;
        records.push_back({.text = to,
                           .text_color = {0, 0, 0},
                           .color = {1, green, blue},
                           .lit = {0, green, blue},
                           .click = [this, to] {
                               whereabouts.GotoRoom(to);
                               ButtonDown("room");
                           }});
    }
    rooms_.Show(std::move(records));
}

void CheaterPanel::ShowProgress() {
    std::vector<RecordList::Record> records;
    for (int position = 0; position < std::ssize(tables.progress_names); ++position)
        if (shows_done_ || !progress.IsEventDone(tables.progress_names[position]))
            records.push_back(step_record(position));
    progress_.Show(std::move(records));
}

void CheaterPanel::ProgressCheckDown() {
    shows_done_ = !shows_done_;
    scene.set("txt_cheater_progress_check", Words::text, shows_done_ ? "hide done" : "show done");
    ShowProgress();
}

/// The entry of a step. Its colour shows what kind of step it is, and whether it is done.
RecordList::Record CheaterPanel::step_record(int position) {
    static const std::map<std::string, Color> KINDS = {
        {"use", {1, 0.8, 0.8}},   {"get", {0.8, 1, 0.8}},   {"opn", {0, 0, 0}},
        {"win", {0.9, 0.3, 0.9}}, {"mmg", {1, 0.65, 0.65}}, {"dlg", {0, 0.8, 0.8}}};
    const auto darker = [](Color color, double by) {
        for (double* part : {&color.r, &color.g, &color.b})
            if (*part > by) *part -= by;
        return color;
    };
    const std::string& step = tables.progress_names[position];
    const auto kind = KINDS.find(prefix(step));
    Color color = kind == KINDS.end() ? Color{1, 1, 1} : kind->second;
    if (progress.IsEventDone(step)) color = darker(color, 0.4);
    const double letters = prefix(step) == "opn";
    RecordList::Record record{.text = step,
                              .text_color = {letters, letters, letters},
                              .color = color,
                              .lit = darker(color, 0.2),
                              .click = [this, position] {
                                  steps_.ProgressExecute(steps_.ProgressFind(), position);
                                  ButtonDown("progress");
                              }};
    mark(record);
    return record;
}

/// Marks a step. M: its item has several uses or parts. D: it is made in an item's close-up. A
/// frame: its item has a close-up.
void CheaterPanel::mark(RecordList::Record& record) const {
    const std::string step = record.text;
    const auto pieces = StringDivide(step);
    record.framed =
        pieces.size() == 2 && pieces[0] == "get" && scene.exists("inv_complex_" + pieces[1]);
    const HintRecord* found = hint.find(step);
    if (!found) return;
    const bool in_close_up = found->room == "inv_complex_inv";
    const bool several = found->inv_obj.empty() ? is_part(step) : has_more_uses(found->inv_obj);
    record.marks = several + in_close_up;
    record.text = std::string(in_close_up ? "D" : "") + (several ? "M" : "") + step;
}

bool CheaterPanel::has_more_uses(const std::string& item) const {
    return std::ranges::count_if(
               hint.all(), [&](const auto& other) { return other.second.inv_obj == item; }) > 1;
}

/// True for "get_cone1" if there is a "get_cone2", and cones are used together.
bool CheaterPanel::is_part(const std::string& step) const {
    const std::string whole = without_number(step), item = "inv_" + short_name(whole);
    if (prefix(step) != "get" || whole == step) return false;
    const auto uses_it = [&](const auto& other) {
        return other.second.inv_obj == item || other.second.zz_gate == item;
    };
    const auto is_alike = [&](const auto& other) {
        return other.first != whole && without_number(other.first) == whole;
    };
    return std::ranges::any_of(hint.all(), uses_it) &&
           std::ranges::count_if(hint.all(), is_alike) > 1;
}

// -- what it shows about the game

void CheaterPanel::ShowFPS() {
    char line[64];
    std::snprintf(line, sizeof line, "fps: %.1f; draws: %d;", engine.platform.frame_rate,
                  engine.platform.draw_calls);
    scene.set("txt_cheater_current_fps", Words::text, line);
    motion.start_timer("tmr_cheater_fps", 0.2, [this] { ShowFPS(); });
}

void CheaterPanel::UpdateRoom(const std::string& to) {
    steps_.enter(to);
    scene.set("txt_cheater_current_room", Words::text, to);
    scene.set("txt_cheater_current_subroom", Words::text, "");
}

void CheaterPanel::StartUpdateSubroom(const std::string& zone) {
    motion.start_timer("tmr_cheater_subroom", 0.625, [this, zone] {
        scene.set("txt_cheater_current_subroom", Words::text, zone);
    });
}

} // namespace game
