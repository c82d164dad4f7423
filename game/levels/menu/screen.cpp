#include "game/levels/menu/screen.h"

#include "game/core/common.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"

#include <algorithm>

namespace game {

namespace {
constexpr double ANIM_TIME = Interface::MOUSE_OVER_ANIM_TIME;
}

void Screen::bind_button(const std::string& button, Action click, const ScreenButton& look) {
    const std::string own = short_name(name) + "_button_" + button, caption = "txt_" + own;
    const auto write_in = [this, caption](Color color) {
        if (scene.exists(caption)) scene.set_text_color(caption, color);
    };
    const auto answer = [this, write_in, look](bool over) {
        write_in(over ? ButtonLook::ButtonTextColorEnter : look.caption);
        if (!look.tooltip.empty()) over ? interface.PopupShow(look.tooltip) : interface.PopupHide();
    };
    write_in(look.caption);
    on_click(*this, "spr_" + own, std::move(click),
             {.shape = look.shape, .seconds = ANIM_TIME, .also = answer});
}

void Screen::bind_light(const std::string& object, CursorShape shape) {
    const std::string light = object + "_focus";
    scene.create(light, Kind::picture, scene.parent(object));
    scene.set(light, pos_xy, scene.get_place(object));
    scene.set(light, {{width, 1.6 * scene.get(object, width)},
                      {height, 1.6 * scene.get(object, height)},
                      {input, 0},
                      {alp, 0}});
    on_hover(*this, object, {.shape = shape, .seconds = ANIM_TIME});
}

void Screen::click_sound() {
    sound.SoundSfx("aud_clk_menu");
}

void Screen::present(const std::string& object, bool shown) {
    scene.set(object, {{alp, shown}, {input, shown}});
}

void Screen::fade(const std::string& object, double to, double seconds, Action end) {
    scene.set(name, input, 0);
    motion.animate(object, alp, {{seconds, linear, to}}, [this, end = std::move(end)] {
        scene.set(name, input, 1);
        if (end) end();
    });
}

void Screen::turn_to(Pages& pages, int page) {
    const std::string number = std::to_string(page);
    present(pages.page + std::to_string(pages.shown), false);
    present(pages.page + number, true);
    scene.set(pages.counter, Words::text, number + "/" + std::to_string(pages.count));
    pages.shown = page;
}

void Screen::leaf(Pages& pages, int step) {
    const std::string old_page = pages.page + std::to_string(pages.shown);
    turn_to(pages, (pages.shown - 1 + step + pages.count) % pages.count + 1);
    const std::string new_page = pages.page + std::to_string(pages.shown);
    motion.animate(old_page, alp, {{0, linear, 1}, {ANIM_TIME, linear, 0}});
    scene.set(new_page, alp, 0);
    fade(new_page, 1, ANIM_TIME);
    click_sound();
}

void Screen::give(const std::string& asset, const std::string& file_name) {
    std::optional<std::filesystem::path> file;
    engine.bus.guard([&] {
        if (engine.export_asset) file = engine.export_asset(asset, file_name);
    });
    scene.set("txt_dialog_common", Words::param0, file ? file->filename().string() : "");
    scene.set("txt_dialog_common", Words::param1, engine.folders.output.string());
    dialog.DialogWindowShow("common", file ? "saved" : "not_saved");
}

// -- a collection

void Collection::Init() {
    bind_button("main_menu", [this] { Hide(); }, {.tooltip = back_tooltip_});
}

void Collection::PreOpen() {
    if (!common.is_inmenunow()) show_interface(false);
}

/// Its tune is played as an ambience, so the chapter's music has to make way.
void Collection::Open() {
    sound.SoundTheme("");
    sound.SoundEnv("aud_track11_mus_env");
}

void Collection::Close() {
    if (!common.is_inmenunow()) show_interface(true);
    sound.SoundTheme("");
}

void Collection::show_interface(bool shown) {
    interface.HudSetVisible(shown);
    interface.WidgetSetInput(InterfaceWidget_Dialog_Task, shown);
    interface.WidgetSetVisible(InterfaceWidget_Dialog_Task, shown);
}

void Collection::Hide() {
    whereabouts.GoBack();
    click_sound();
}

Value& Collection::record(const char* field) const {
    return profile.state()["achievements"][field];
}

bool Collection::has(const char* list, int number) const {
    return as_flag(record(list)[static_cast<std::size_t>(number - 1)]);
}

int Collection::count(const char* list) const {
    return static_cast<int>(std::ranges::count_if(record(list), as_flag));
}

void Collection::sparkle_if_new(const std::string& key, const std::string& object,
                                const std::string& sparks) {
    const bool is_new = !as_flag(std::exchange(record("done")[key], true));
    const std::string stars = sparks + "_sparkles"; // plain sparks hardly show on light paper
    scene.create(sparks, Kind::group, object);
    scene.create(stars, Kind::particles, sparks);
    scene.set(stars, Words::mask, object);
    scene.set(sparks, {{active, is_new}, {visible, is_new}, {input, 0}});
}

} // namespace game
