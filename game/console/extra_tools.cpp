#include "game/console/extra_tools.h"

#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/timers.h"
#include "game/rules/smart_hint.h"

#include <algorithm>
#include <set>

namespace game {

namespace {

constexpr char BUTTON[] = "spr_cheater_but";

template<class Visit>
void walk(engine::Object& object, const Visit& visit) {
    visit(object);
    for (engine::Object* child : object.children) walk(*child, visit);
}

} // namespace

ExtraTools::ExtraTools(const Services& services) : ConsolePart(services) {
    scene.set(BUTTON, {{input, 1}, {pos_z, 999}});
    scene.set(BUTTON, On::mouse_down, [this] { TresselListShow(); });
    bind_hand(BUTTON, {}, {});

    // Testers know the tools by these texts: do not change them.
    TresselListAdd("FPS_lower", "вкл/выкл жесточайшие тормоза)", [this] { FPS_lower(); });
    TresselListAdd("TimeWarp", "ускоритель времени", [this] { TimeWarp(); });
    TresselListAdd("ChangeFontForScreenObjs", "Меняет все тексты на экране на имя шрифта",
                   [this] { ChangeFontForScreenObjs(); });
    TresselListAdd("DisableFX_ALL", "выключает visible всех fx,pfx,gfx.grm.gho,gmg,gzz",
                   [this] { DisableFX_ALL(false); });
    TresselListAdd("DisableFX_GFX_ONLY", "выключает visible gfx,grm,gho,gmg,gzz",
                   [this] { DisableFX_ALL(true); });
    TresselListAdd("Show_count_ho_without_hint", "показать счетчик",
                   [this] { Show_count("ho wh", "ho_without_hint"); });
    TresselListAdd("Show_count_mg_without_skip", "показать счетчик",
                   [this] { Show_count("mg ws", "mg_without_skip"); });
    TresselListAdd("Show_Global_Vars", "вывод переменных из массиве _G",
                   [this] { Show_Global_Vars(); });
    TresselListAdd("Show_SmartHint", "вывод переменных связанных с смартхинт",
                   [this] { Show_SmartHint(); });
    TresselListAdd("Get_all_puzzles", "взять все пазлы", [this] { Get_all_puzzles(); });
}

// -- the menu

void ExtraTools::run(int number) const {
    if (number >= 1 && number <= std::ssize(TresselFuncs_)) TresselFuncs_[number - 1].run();
}

/// Adds a tool to the menu, below the one before it and as high as the button.
void ExtraTools::TresselListAdd(const std::string& tool, const std::string& description,
                                Action run) {
    const std::string entry = "spr_cheater_but_tressel_" + tool, text = "txt_" + entry;
    TresselFuncs_.push_back({entry, run});
    const double number = static_cast<double>(TresselFuncs_.size());
    const double w = scene.get(BUTTON, width) * scene.get(BUTTON, scale_x);
    const double h = scene.get(BUTTON, height) * scene.get(BUTTON, scale_y);
    scene.create(entry, Kind::group);
    scene.set(entry, {{visible, 0},
                      {input, 0},
                      {inputrect_init, 1},
                      {inputrect_x, 0},
                      {inputrect_y, -h / 2},
                      {inputrect_w, 350 * scene.get(BUTTON, scale_x)},
                      {inputrect_h, h},
                      {pos_x, -w / 2},
                      {pos_y, h * number}});
    scene.attach_place(entry, BUTTON);
    scene.set(entry, On::mouse_down, std::move(run));
    const auto color_text = [this, text](double green) {
        return [this, text, green] { scene.set_text_color(text, {1, green, 1}); };
    };
    bind_hand(entry, color_text(0), color_text(1));

    scene.create(text, Kind::text, entry);
    scene.set(text, Words::font, "assets/shared/cheater/arial");
    scene.set(text, {{input, 0}, {align, -1}, {font_size, 13}, {disprawtext, 1}});
    scene.set(text, Words::text,
              std::to_string(TresselFuncs_.size()) + ") " + tool + " >> " + description);
    const std::string back = "spr_back_" + entry;
    scene.create(back, Kind::picture, entry);
    scene.set(back, Words::res, "assets/shared/cheater/editor_back");
    scene.set_color(back, {0, 0, 0});
    scene.set(back, {{input, 0},
                     {pos_z, -1},
                     {width, 2},
                     {height, 2},
                     {pos_x, scene.get(text, width) / 2},
                     {scale_x, scene.get(text, width) / 2},
                     {scale_y, scene.get(text, height) * 0.32}});
}

void ExtraTools::TresselListShow() {
    for (const Tool& tool : TresselFuncs_) {
        const bool shown = scene.get(tool.entry, visible) == 0;
        scene.set(tool.entry, {{visible, shown}, {input, shown}});
    }
}

// -- slow and fast

void ExtraTools::FPS_lower() {
    FPS_lower_on_ = !FPS_lower_on_;
    waste_time();
}

/// Wastes as much time as a weak machine would need for a frame.
void ExtraTools::waste_time() {
    constexpr char TIMER[] = "tmr_FPS_lower";
    if (!FPS_lower_on_ || timers.IsRunning(TIMER)) return;
    volatile double sum = 0;
    for (int round = 0; round < 4'999'999; ++round) sum = sum + round;
    timers.StartTimer(TIMER, 0, [this] { waste_time(); });
}

void ExtraTools::TimeWarp() {
    TimeWarp_count = !TimeWarp_count;
    engine.set_time_scale(TimeWarp_count ? std::optional(2.5) : std::nullopt);
}

// -- what is on the screen

/// Replaces each text with the name of its font. A font without a path lies in FONTS; texts with a
/// font from elsewhere are left alone.
void ExtraTools::ChangeFontForScreenObjs() {
    constexpr std::string_view FONTS = "assets/fonts/";
    walk(*scene.find(hub::LEVEL), [&](const engine::Object& object) {
        std::string font = object.properties[Words::font];
        if (font.starts_with(FONTS)) font.erase(0, FONTS.size());
        if (object.kind != Kind::text || font.starts_with("assets/")) return;
        if (font.empty()) font = "default";
        std::ranges::transform(font, font.begin(), [](unsigned char c) { return std::toupper(c); });
        scene.set(object.name, Words::text, "[" + font + "]");
        scene.set(object.name, disprawtext, 1);
    });
}

void ExtraTools::DisableFX_ALL(bool gfx_only) {
    std::set<std::string> kinds = {"gfx", "grm", "gmg", "gho", "gzz"};
    if (!gfx_only) kinds.insert({"fx", "pfx"});
    walk(*scene.find(hub::LEVEL), [&](const engine::Object& object) {
        if (kinds.contains(prefix(object.name))) scene.set(object.name, visible, 0);
    });
}

// -- what the game remembers

void ExtraTools::Show_count(const std::string& caption, const std::string& achievement) {
    constexpr char LINE[] = "txt_cheater_text_for_copy";
    const Value record = profile.state().value("achievements", Value::object());
    const auto count = [&](const char* list) {
        return as_text(record.value(list, Value::object()).value(achievement, Value(0)));
    };
    const Value run = record.value("data", Value::object()).value(achievement, Value::object());
    scene.set(LINE, Words::text,
              caption + ":all " + count("counter") + "." +
                  (run.contains("counter") ? as_text(run["counter"]) : "nil") + ",std " +
                  count("counter_std") + ",ext " + count("counter_ext"));
    scene.set(LINE, visible, 1);
    motion.animate(LINE, alp, {{0, linear, 0}, {0.2, ease_in, 1}, {3, linear, 1}, {4, linear, 0}});
}

void ExtraTools::Show_Global_Vars() {
    for (const std::string& module : engine.calls.modules()) engine.journal.trace(module);
}

void ExtraTools::Show_SmartHint() {
    const auto tell = [this](const std::string& title, const auto& lists) {
        engine.journal.trace(title);
        for (const auto& [place, names] : lists) {
            std::string line = "  " + place + ":";
            for (const std::string& listed : names) line += " " + listed;
            engine.journal.trace(line);
        }
    };
    tell("common_impl.smart_hint", smart_hint.steps_left());
    tell("common_impl.smart_hint_connections", smart_hint.connections());
}

void ExtraTools::Get_all_puzzles() {
    if (!profile.state().contains("achievements")) return; // there is no player yet
    for (Value& taken : profile.state()["achievements"]["puzzle"]) taken = true;
}

} // namespace game
