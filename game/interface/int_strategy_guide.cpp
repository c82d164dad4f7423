#include "game/interface/int_strategy_guide.h"

#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/interface/guide_book.h"
#include "game/interface/interface.h"
#include "game/presentation/button_look.h"
#include "game/presentation/cursor.h"
#include "game/presentation/port.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntStrategyGuide>("assets/interface/int_strategy_guide");

constexpr char BOOK[] = "assets/guide/book_", SCREENS[] = "assets/guide/screens/";
constexpr char TITLE[] = "txt_int_strategy_guide_title", TEXT[] = "txt_int_strategy_guide_page";
constexpr char TOC[] = "obj_int_strategy_guide_toc", PAGE[] = "obj_int_strategy_guide_page";
constexpr char LINE[] = "int_strategy_guide_toc_chapter"; // of the contents
constexpr char SLOT[] = "int_strategy_guide_page_image_";
constexpr char WINDOW[] = "wnd_int_strategy_guide_image";
constexpr std::size_t SLOTS = 6;
constexpr double LARGEST_FONT = 20, SMALLEST_FONT = 17, TEXT_HEIGHT = 535;
constexpr double ANIM_TIME = 0.6, PAGE_CHANGE_ANIM_TIME = 0.2;
} // namespace

IntStrategyGuide::IntStrategyGuide(const Services& services)
    : Widget(services, "int_strategy_guide"), sheet_(TOC) {
    interface.FrameGridSet(name);
    const auto pages = [this] { return static_cast<int>(pages_.size()); };
    const std::pair<const char*, Action> buttons[] = {
        {"close", [this] { Hide(); }},
        {"toc", [this] { turn_to(CONTENTS); }},
        {"gtips", [this] { turn_to(1); }},
        {"next", [this] { turn_to(page_ == CONTENTS ? 1 : page_ + 1); }},
        {"prev", [=, this] { turn_to(page_ == CONTENTS ? pages() : page_ - 1); }}};
    for (const auto& [word, action] : buttons) {
        const std::string button = "int_strategy_guide_button_" + std::string(word);
        scene.set("obj_" + button, On::mouse_down, action);
        button_look.BindHover(button);
        if (const std::string caption = "txt_" + button; scene.exists(caption))
            button_look.SetButtonTextColor({caption});
    }
    for (std::size_t slot = 1; slot <= SLOTS; ++slot) {
        const std::string image = SLOT + std::to_string(slot);
        scene.set("obj_" + image, On::mouse_down, [this, slot] { ImageShow(slot); });
        interface.BindHover("obj_" + image, "spr_" + image + "_focus");
    }
    scene.set(WINDOW, On::mouse_down, [this] { interface.WindowHide(WINDOW); });
    scene.set(WINDOW, On::mouse_enter, [this] { engine.cursors.set(CURSOR_DOWN); });
    scene.set(WINDOW, On::mouse_leave, [this] { engine.cursors.set(CURSOR_DEFAULT); });
}

void IntStrategyGuide::Show() {
    if (std::exchange(active_, true)) return;
    if (pages_.empty()) read();
    scene.set(sheet_, alp, 0); // from the last time: it would go and come again
    fade_in(ANIM_TIME);
    interface.WidgetSetVisible(InterfaceWidget_BlackBarText, false); // remarks wait
    const double left_at = as_number(profile.state().value("strategy_guide_page", Value()));
    const bool exists = left_at >= 1 && left_at <= static_cast<double>(pages_.size());
    turn_to(exists ? static_cast<int>(left_at) : CONTENTS);
}

void IntStrategyGuide::Hide() {
    if (!std::exchange(active_, false)) return;
    fade_out(ANIM_TIME);
    interface.WidgetSetVisible(InterfaceWidget_BlackBarText, true);
}

bool IntStrategyGuide::CloseByKey() {
    const bool was_open = active_;
    Hide();
    return was_open;
}

/// Reads the book and makes its contents, in which each chapter leads to its first page.
void IntStrategyGuide::read() {
    const auto in = [this](const std::string& language) {
        return read_guide_book(engine.asset(BOOK + language + ".xml"));
    };
    auto book = in(port.ios_lang());
    if (book.chapters.empty()) book = in("en"); // it has not been translated
    header_ = book.header;
    for (const auto& chapter : book.chapters) {
        add_to_contents(chapter.header, static_cast<int>(pages_.size()) + 1);
        for (const auto& page : chapter.pages) {
            std::string text;
            for (const std::string& step : page.to_do)
                text += (text.empty() ? "- " : "\n- ") + step;
            pages_.push_back({chapter.header, page.place, text, page.images});
        }
    }
}

/// Adds a line to the contents, copied from the one in the scene data.
void IntStrategyGuide::add_to_contents(const std::string& chapter, int first_page) {
    const std::string number = "_" + std::to_string(scene.children(TOC).size() + 1);
    const std::string line = LINE + number;
    scene.copy("obj_" + std::string(LINE), "obj_" + line, TOC);
    scene.copy("spr_" + std::string(LINE) + "_focus", "spr_" + line + "_focus", "obj_" + line);
    scene.copy("txt_" + std::string(LINE), "txt_" + line, "obj_" + line);
    const double height = scene.get("obj_" + line, inputrect_h);
    scene.set("obj_" + line, pos_y, height * static_cast<double>(scene.children(TOC).size() - 1));
    scene.set("txt_" + line, Words::text, chapter);
    scene.set("obj_" + line, On::mouse_down, [this, first_page] { turn_to(first_page); });
    interface.BindHover("obj_" + line, "spr_" + line + "_focus");
}

// -- its sheets

/// Fades out the present sheet first. If the player turns more pages meanwhile, the last one
/// appears.
void IntStrategyGuide::turn_to(int page) {
    page_ = page >= 1 && page <= std::ssize(pages_) ? page : CONTENTS;
    profile.state()["strategy_guide_page"] = page_;
    scene.set(sheet_, input, 0);
    motion.fade(sheet_, 0, PAGE_CHANGE_ANIM_TIME, ease_in, [this] {
        scene.set(sheet_, {{active, 0}, {visible, 0}});
        sheet_ = page_ == CONTENTS ? TOC : PAGE;
        if (page_ == CONTENTS)
            head(header_, "");
        else
            write(pages_[static_cast<std::size_t>(page_ - 1)]);
        scene.set(sheet_, {{active, 1}, {visible, 1}});
        motion.fade(sheet_, 1, PAGE_CHANGE_ANIM_TIME, ease_out,
                    [this] { scene.set(sheet_, input, 1); });
    });
}

void IntStrategyGuide::head(const std::string& title, const std::string& number) {
    scene.set(TITLE, Words::text, title);
    scene.set("txt_int_strategy_guide_count", Words::text, number);
}

/// Fills the sheet with a page: its pictures in one column or two, and the text beside them.
void IntStrategyGuide::write(const Page& page) {
    head(page.header, std::to_string(page_ + 1)); // the contents are the first page
    const std::size_t count = std::min(page.images.size(), SLOTS);
    const bool two_columns = count > 3;
    scene.set("txt_int_strategy_guide_place", Words::text, page.place);
    scene.set(TEXT, wrap, two_columns ? 475 : 600);
    scene.set(TEXT, Words::text, page.text);
    for (double size = LARGEST_FONT; size >= SMALLEST_FONT; --size) {
        scene.set(TEXT, font_size, size);
        if (scene.get(TEXT, height) <= TEXT_HEIGHT) break;
    }
    scene.set(TEXT, drawoff_y, scene.get(TEXT, height) / 2);
    for (std::size_t i = 0; i < SLOTS; ++i) {
        const std::string image = SLOT + std::to_string(i + 1);
        const bool used = i < count;
        scene.set("obj_" + image, {{active, used}, {visible, used}, {input, used}});
        if (!used) continue;
        const bool on_the_left = two_columns && i % 2 == 0 && i + 1 < count;
        const double row = static_cast<double>(two_columns ? i / 2 : i);
        scene.set("obj_" + image, pos_xy, {on_the_left ? -85.0 : 95.0, 145 * (row - 1)});
        const std::string file = std::filesystem::path(page.images[i]).stem().string();
        scene.set("spr_" + image, Words::res, SCREENS + file);
    }
}

/// Shows a picture enlarged, growing out of its place on the page.
void IntStrategyGuide::ImageShow(std::size_t slot) {
    const std::string image = SLOT + std::to_string(slot);
    interface.WindowShow(
        WINDOW,
        [=, this] {
            scene.set("spr_int_strategy_guide_image", Words::res,
                      scene.get("spr_" + image, Words::res));
        },
        scene.place("obj_" + image));
}

} // namespace game
