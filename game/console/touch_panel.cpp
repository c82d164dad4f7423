// The developers' panel for touch screens: ways to a chapter's parts, the next step, and lists of
// rooms and steps that can be searched.
#include "game/console/step_executer.h"
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/port.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <map>

namespace game {

namespace {

constexpr char BLOCK[] = "wnd_dialog_cheater_button", LIST[] = "obj_dialog_cheater_list";
constexpr char FRAME[] = "obj_dialog_cheater_list_full", KEYBOARD[] = "obj_dialog_cheater_keyboard";
constexpr char SCROLL[] = "obj_dialog_cheater_scroll_full", THUMB[] = "spr_dialog_cheater_scroll";
constexpr char TYPED[] = "txt_dialog_cheater_keyboard",
               FOUND[] = "txt_dialog_cheater_keyboard_info";

constexpr double ROW = 32, ROWS_IN_VIEW = 16, TOP = -233, THUMB_WAY = 474;

class CheaterIos : public Module {
  public:
    explicit CheaterIos(const Services& services) : Module(services, "cheater_ios") {
        offer("Init", &CheaterIos::Init);
        offer("example_function", &CheaterIos::example_function);
        offer("CheIOS_Cheater", &CheaterIos::CheIOS_Cheater);
        offer("CheIOS_clk", &CheaterIos::CheIOS_clk);
        offer("CheIOS_drag", &CheaterIos::CheIOS_drag);
        offer("CheIOS_dragdrop", &CheaterIos::CheIOS_dragdrop);
        offer("CheIOS_ButtonTap", &CheaterIos::CheIOS_ButtonTap);
        offer("CheIOS_BackspaceTap", &CheaterIos::CheIOS_BackspaceTap);
    }

  private:
    void Init() {
        scene.attach("wnd_dialog_cheater", hub::INTERFACE);
        for (const char* part : {BLOCK, FRAME, KEYBOARD}) show(part, false);
        CheIOS_fps();
    }

    void CheIOS_fps() {
        scene.set("txt_dialog_cheater_room", Words::text, whereabouts.GetCurrentRoom());
        motion.start_timer("tmr_dialog_cheater_fps", 0.2, [this] { CheIOS_fps(); });
    }

    void show(const std::string& part, bool shown) {
        scene.set(part, {{alp, shown}, {input, shown}, {active, shown}, {visible, shown}});
    }

    // -- the buttons

    void example_function() {
        // Do not correct the first letter, which is Cyrillic: testers search the log for this text.
        engine.journal.trace("сheater_ios.example_function");
        engine.mobile.call("gameplay", "level_4");
    }

    void CheIOS_Cheater(const std::string& action) {
        static const std::map<std::string, std::string> JUMPS = {
            {"level1", "1"}, {"level2", "2"},   {"level3", "3"},
            {"level4", "4"}, {"levelscr", "5"}, {"levelalt", "6"}};
        port.TapDown(0.1);
        if (action.starts_with("drag"))
            return engine.mobile.call("touch drag", action == "drag1" ? 1 : 0);
        const auto jump = JUMPS.find(action);
        const std::string button = jump == JUMPS.end() ? action : "f" + jump->second;
        motion.animate((action == "visible" ? "spr_dialog_cheater_" : "wnd_dialog_cheater_") +
                           button,
                       alp, {{0, linear, 1}, {0.2, linear, 0.5}, {0.4, linear, 1}});
        if (jump != JUMPS.end()) return jump_to(std::stoi(jump->second));
        if (action == "visible") return toggle();
        if (action == "hint") return interface.ButtonHintReload(0);
        if (action == "finish") return win_chapters();
        if (common.is_inmenunow()) return;
        if (action == "next") CheIOS_ProgressExecute(steps_.ProgressFind());
        if (action == "rooms") CheIOS_room_update();
        if (action == "progress") CheIOS_progress_update();
    }

    void win_chapters() {
        for (const char* track : {"std", "ext"})
            if (Value* records = profile.track(track)) (*records)["common"]["gamewin"] = true;
    }

    /// Only forwards: an open list may show steps that have been done since.
    void CheIOS_ProgressExecute(int last) {
        steps_.enter(whereabouts.GetCurrentRoom());
        if (const int first = steps_.ProgressFind(); first <= last)
            steps_.ProgressExecute(first, last);
    }

    /// Does what the function key of that number does, which needs a profile.
    void jump_to(int number) {
        constexpr int BEFORE_F1 = 111;
        if (engine.profiles.names().empty()) {
            engine.profiles.add("Cheater");
            profile.ProfileSet("Cheater", true);
        }
        engine.bus.send(message::CHEAT_KEY, {{"key", BEFORE_F1 + number}});
    }

    void toggle() {
        const bool shown = scene.get(BLOCK, alp) != 1;
        scene.set("txt_dialog_cheater_fps", Words::text, shown ? "Hide" : "Show");
        show(BLOCK, shown);
        if (!shown) return CheIOS_clk();
        const double light = common.is_inmenunow() ? 0.5 : 1;
        for (const std::string button : {"hint", "next", "rooms", "progress"}) {
            scene.set("wnd_dialog_cheater_" + button, input, light == 1);
            scene.set_color("wnd_dialog_cheater_" + button, {light, light, light});
        }
    }

    // -- the lists

    struct Row {
        std::string id, name;
        Action tap;
    };

    static bool is(const std::string& name, std::string_view kind) {
        return name.find(kind) != std::string::npos;
    }

    /// The colour in which a step or a room is written.
    static Color color_of(const std::string& name) {
        constexpr Color RED{1, 0.7, 0.7}, BLUE{0.7, 0.7, 1}, GREEN{0.7, 1, 0.7};
        constexpr std::pair<const char*, Color> KINDS[] = {
            {"win_", RED},   {"opn_", RED}, {"vid_", BLUE}, {"clk_", BLUE},
            {"use_", GREEN}, {"mg_", RED},  {"ho_", BLUE}};
        for (const auto& [kind, color] : KINDS)
            if (is(name, kind)) return color;
        return {1, 1, 1};
    }

    void CheIOS_room_update() {
        std::vector<Row> rows;
        for (const std::string& to : tables.room_names)
            rows.push_back({"room_" + std::to_string(rows.size() + 1), to,
                            [this, to] { whereabouts.GotoRoom(to); }});
        fill(std::move(rows));
        show(KEYBOARD, false);
    }

    void CheIOS_progress_update() {
        std::vector<Row> rows;
        const auto& steps = tables.progress_names;
        for (int position = 0; position < std::ssize(steps); ++position) {
            const std::string& step = steps[position];
            if (progress.IsEventDone(step)) continue;
            rows.push_back({"progress_" + std::to_string(position + 1), step,
                            [this, position] { CheIOS_ProgressExecute(position); }});
        }
        fill(std::move(rows));
        show(KEYBOARD, true);
    }

    void fill(std::vector<Row> rows) {
        rows_ = std::move(rows);
        scene.create(LIST, Kind::group, "obj_dialog_cheater_full");
        for (std::size_t number = 0; number < rows_.size(); ++number) {
            const Row& row = rows_[number];
            const std::string name = "_dialog_cheater_" + row.id;
            scene.create("obj" + name, Kind::group, LIST);
            scene.set("obj" + name, pos_y, ROW * static_cast<double>(number));
            scene.create("spr" + name, Kind::picture, "obj" + name);
            scene.set("spr" + name, Words::res, "assets/levels/common/cheater_ios/back_list");
            scene.set("spr" + name, {{width, 240}, {height, ROW}});
            const double light = number % 2 == 1 ? 0.5 : 1;
            scene.set_color("spr" + name,
                            is(row.name, "win_") ? color_of(row.name) : Color{light, light, light});
            scene.set("spr" + name, On::mouse_down, [this, tap = row.tap] {
                tap();
                CheIOS_clk();
            });
            scene.create("txt" + name, Kind::text, "obj" + name);
            scene.set("txt" + name, Words::font, "assets/levels/common/cheater_ios/font");
            scene.set("txt" + name, Words::text, row.name);
            scene.set("txt" + name, {{input, 0},
                                     {disprawtext, 1},
                                     {font_size, 17},
                                     {align, -1},
                                     {pos_x, -110},
                                     {pos_z, 1}});
            scene.set_text_color("txt" + name, color_of(row.name));
        }
        const double hidden = (static_cast<double>(rows_.size()) - ROWS_IN_VIEW) * ROW;
        ratio_ = std::max(0.0, hidden) / THUMB_WAY;
        scene.set(SCROLL, {{alp, ratio_ > 0}, {input, ratio_ > 0}});
        scroll(0);
        show(FRAME, true);
    }

    void CheIOS_clk() {
        scene.set(TYPED, Words::text, "");
        tell("", true);
        show(FRAME, false);
        show(KEYBOARD, false);
        scene.set(THUMB, pos_y, 0);
        ratio_ = 0;
    }

    void CheIOS_drag() { scroll(engine.pointer.place().y - 20); }

    void CheIOS_dragdrop() { scroll(engine.pointer.place().y - 20 - port.finger()); }

    void scroll(double to) {
        const double y = std::clamp(to, 0.0, THUMB_WAY);
        scene.set(THUMB, pos_y, y);
        scene.set(LIST, pos_y, TOP - y * ratio_);
        // The frame hides the rows beyond it, but would let a tap through to them.
        for (const std::string& row : scene.children(LIST)) {
            const double line = (scene.get(row, pos_y) - y * ratio_) / ROW;
            scene.set(row, input, line > -1 && line < ROWS_IN_VIEW);
        }
    }

    // -- the search

    void CheIOS_ButtonTap(const std::string& letter) {
        constexpr std::size_t LONGEST = 15;
        key_ = letter;
        CheIOS_ButtonFadeOn();
        const std::string typed = scene.get(TYPED, Words::text);
        if (engine::characters(typed) < LONGEST) search(typed + letter);
    }

    void CheIOS_BackspaceTap() {
        CheIOS_ButtonFadeOn();
        const std::string typed = scene.get(TYPED, Words::text);
        const std::size_t letters = std::max<std::size_t>(engine::characters(typed), 1);
        search(std::string(engine::first_characters(typed, letters - 1)));
    }

    void CheIOS_ButtonFadeOn() {
        engine.sounds.play("assets/levels/common/keyboard/aud_enter_name", engine::Channel::sfx);
        if (key_.empty()) return;
        motion.animate(
            "wnd_cheater_ios_keyboard_" + key_, color,
            {{0, linear, 1, 1, 1}, {0.15, linear, 0.6, 0.6, 0.6}, {0.3, linear, 1, 1, 1}});
    }

    /// Dims the rows that do not match, unless no row matches.
    void search(const std::string& typed) {
        scene.set(TYPED, Words::text, typed);
        const auto found =
            std::ranges::count_if(rows_, [&](const Row& row) { return is(row.name, typed); });
        for (const Row& row : rows_) {
            const double light = found == 0 || is(row.name, typed) ? 1 : 0.3;
            scene.set_color("obj_dialog_cheater_" + row.id, {light, light, light});
        }
        tell(typed.empty() ? ""
             : found == 0  ? "Not Found"
                           : "Found: " + std::to_string(found),
             found > 0);
    }

    void tell(const std::string& result, bool good) {
        scene.set(FOUND, Words::text, result);
        scene.set_color(FOUND, {1, good ? 1.0 : 0.0, 0});
    }

    std::vector<Row> rows_; // of the list shown
    double ratio_ = 0;      // how far the list moves for each pixel of the thumb
    std::string key_;       // typed last
    StepExecuter steps_{*this};
};

const bool known = Modules::at<CheaterIos>("assets/levels/common/cheater_ios/mod_cheater_ios");

} // namespace

} // namespace game
