// Shows any place or picture of the game without playing up to it. ./look explains how.
#include "window/painter.h"
#include "window/studio.h"

#include "game/core/common.h"
#include "game/core/game.h"
#include "game/core/level.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <cstdlib>
#include <exception>
#include <functional>
#include <iostream>
#include <set>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

namespace {

using window::Owned;

Owned<SDL_Surface> blank(int width, int height) {
    return Owned<SDL_Surface>(
        SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
}

// -- a place of the game

class Visit {
  public:
    Visit(const std::filesystem::path& folder, int width)
        : game_({ASSETS, folder / "player", folder / "given"}),
          screen_(blank(width, 768)),
          renderer_(SDL_CreateSoftwareRenderer(screen_.get())),
          painter_(*renderer_, game_.engine) {
        game_.engine.texts.line_width = std::bind_front(&window::Painter::line_width, &painter_);
        game_.engine.journal.on_unknown = [this](std::string_view kind, std::string_view name) {
            if (!looked_at_.empty() && name.find(looked_at_) != name.npos)
                report("there is no " + std::string(kind) + " " + std::string(name));
        };
        game_.engine.set_width(width);
        game_.start();
        game_.engine.profiles.add("Guest");
        level().profile.ProfileSet("Guest", true);
    }
    ~Visit() {
        game_.engine.texts.line_width = nullptr;
        game_.engine.journal.on_unknown = nullptr;
    }

    void go(const std::string& place, const std::string& step) {
        looked_at_ = game::short_name(place);
        start("menu", "game");
        if (level().scene.exists("wnd_dialog_" + place))
            level().dialog.DialogWindowShow(place, step);
        else if (level().scene.exists(place))
            go_in_menu(place, step == "all");
        else if (!open_panel(place, step))
            go_in_story(place, step);
        wait();
    }

    /// "click:a", "hover:a", "drag:a:b" or "wait:1.5". A place is an object, or "x,y".
    void play(const std::string& move) {
        const std::size_t first = move.find(':'), second = move.find(':', first + 1);
        const std::string kind = move.substr(0, first),
                          what = move.substr(first + 1, second - first - 1);
        engine::Engine& engine = game_.engine;
        if (kind == "wait") return engine.advance(std::stod(what));
        if (what.starts_with("inv_")) {
            level().interface.InventoryShowObject(what);
            level().interface.InventoryOpen();
            engine.advance(1.5);
        }
        if (level().scene.exists(what) && !engine.pointer.reach(what))
            report(what + " is out of reach");
        engine::Vec at = point(what);
        engine.mouse_move(at);
        if (kind != "hover") engine.mouse_down(at);
        engine.advance(0.2);
        if (kind == "drag") engine.mouse_move(at = point(move.substr(second + 1)));
        if (kind != "hover") engine.mouse_up(at);
        engine.advance(0.3);
    }

    Owned<SDL_Surface> picture() {
        do {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            painter_.paint();
        } while (!painter_.complete());
        SDL_RenderClear(renderer_.get());
        painter_.paint();
        SDL_RenderFlush(renderer_.get());
        return Owned<SDL_Surface>(SDL_DuplicateSurface(screen_.get()));
    }

  private:
    const game::Services& level() { return game_.level().services(); }
    void wait() { game_.engine.advance(3); }

    /// Reports each error of a place once, however often its level is started.
    void report(const std::string& fault) {
        if (reported_.insert(fault).second) std::cerr << fault << '\n';
    }

    engine::Vec point(const std::string& place) {
        if (const std::size_t comma = place.find(','); comma != place.npos)
            return {std::stod(place), std::stod(place.substr(comma + 1))};
        if (!level().scene.exists(place)) throw std::runtime_error("there is no " + place);
        return game_.engine.pointer.reach(place).value_or(level().scene.place(place));
    }

    void start(const std::string& name, const std::string& param = "") {
        level().common.LevelSwitch(name, param);
        wait();
    }

    void go_in_menu(const std::string& screen, bool has_all) {
        engine::Value& record = level().profile.state()["achievements"];
        for (const char* field : {"flag", "counter", "puzzle", "miniature"})
            for (engine::Value& entry : record[field]) entry = has_all ? 10 : 0;
        level().whereabouts.GotoRoom(screen);
    }

    bool open_panel(const std::string& panel, const std::string& page) {
        if (panel == "guide") {
            level().profile.state()["strategy_guide_page"] = std::atoi(page.c_str());
            level().interface.StrategyGuideShow();
            return true;
        }
        if (panel != "map" && panel != "hint" && panel != "tip" && panel != "task") return false;
        go_in_story(page.empty() ? "rm_street" : page, "");
        if (panel == "map") level().interface.MapShow();
        if (panel == "hint") level().interface.DialogHintShow("rm_hall");
        if (panel == "tip")
            level().interface.TutorialShow("str_tutorial_question", true, {512, 250},
                                           {{0, 160, 3.14}});
        if (panel == "task") level().interface.SetTask("leveltask_1");
        return true;
    }

    void go_in_story(const std::string& place, std::string step) {
        const auto [chapter, room] = find(place);
        if (step.empty()) step = last_step_done_in(place, room);
        const auto& steps = level().tables.progress_names;
        if (!step.empty() && std::ranges::find(steps, step) == steps.end())
            throw std::runtime_error("there is no step " + step);
        for (const std::string& done : step.empty() ? std::vector<std::string>() : steps) {
            (*level().profile.track(level().progress.current))[done] = {{"done", 1}, {"start", 1}};
            if (done == step) break;
        }
        level().profile.track_common()["currentroom"] = room;
        game_.engine.calls.call_if_offered("level", "TutorialDisable"); // tips would cover it
        start(chapter, chapter == "levelscr" ? room : "");
        if (place.starts_with("inv_"))
            level().interface.ComplexInvShow("inv_complex_" + game::short_name(place));
        else if (place != room)
            level().whereabouts.GotoSubRoom(place);
        wait();
    }

    /// Starts the level of the place, and returns level and room. Items can be opened in any room.
    std::pair<std::string, std::string> find(const std::string& place) {
        const std::string name = game::short_name(place);
        for (const std::string chapter : {"level", "levelext", "levelscr"}) {
            start(chapter, chapter == "levelscr" ? "rm_masterscr" : "");
            for (const std::string& room : level().tables.room_names) {
                const std::string way = place.starts_with("inv_")
                                            ? "inv_complex_" + name
                                            : "gzz_" + game::short_name(room) + "_" + name;
                const bool opens_there = place.starts_with("inv_") || place.starts_with("zz_");
                if (opens_there ? level().scene.exists(way) : room == place) return {chapter, room};
            }
        }
        throw std::runtime_error("no level has a way to " + place);
    }

    /// The last step that is done when the place is shown: a room has been entered, but a minigame
    /// or a close-up has not been begun.
    std::string last_step_done_in(const std::string& place, const std::string& room) {
        if (level().progress.is_replay()) return "";
        const auto& steps = level().tables.progress_names;
        const std::string entry = "opn_" + game::short_name(room);
        const bool item = place.starts_with("inv_");
        if (!item && std::ranges::count(steps, entry) > 0) return entry;
        const auto first = std::ranges::find_if(steps, [&](const std::string& step) {
            const game::HintRecord* record = level().hint.find(step);
            return record && (item ? record->zz_gate : record->zz) == place;
        });
        return first == steps.begin() || first == steps.end() ? "" : *std::prev(first);
    }

    game::Game game_;
    std::string looked_at_; // without its kind
    std::set<std::string> reported_;
    const engine::Subscription faults_ = game_.engine.bus.subscribe(
        engine::message::SCRIPT_ERROR,
        [this](const auto&, const auto& record) { report(engine::as_text(record["error"])); });
    Owned<SDL_Surface> screen_;
    Owned<SDL_Renderer> renderer_;
    window::Painter painter_;
};

// -- single pictures

/// Shows each picture large, a single one very large, and below it as small as in a scene.
Owned<SDL_Surface> sheet(const std::vector<std::string>& files) {
    constexpr int SMALL = 60, IN_ROW = 6;
    const int large = files.size() == 1 ? 700 : 200;
    const int count = static_cast<int>(files.size()), rows = (count + IN_ROW - 1) / IN_ROW;
    Owned<SDL_Surface> sheet = blank(std::min(count, IN_ROW) * large, rows * (large + SMALL));
    SDL_FillRect(sheet.get(), nullptr, SDL_MapRGB(sheet->format, 128, 146, 192));
    for (int i = 0; i < count; ++i) {
        const int left = i % IN_ROW * large, top = i / IN_ROW * (large + SMALL);
        for (const auto& [size, at] : {std::pair{large - 10, SDL_Point{left + 5, top}},
                                       std::pair{SMALL, SDL_Point{left + 70, top + large}}}) {
            const auto picture = window::draw({files[i], size, size}, ASSETS);
            if (!picture) throw std::runtime_error(files[i] + " cannot be drawn");
            SDL_Rect there{at.x, at.y, 0, 0};
            SDL_BlitSurface(picture.get(), nullptr, sheet.get(), &there);
        }
    }
    return sheet;
}

} // namespace

int main(int count, char** words) try {
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear"); // as in the player's window
    std::vector<std::string> wanted(words + 2, words + count);
    const std::filesystem::path result = words[1];
    int width = 1366;
    if (wanted.size() > 1 && wanted.back() == "1024") {
        width = 1024;
        wanted.pop_back();
    }
    Owned<SDL_Surface> picture;
    if (wanted.at(0).ends_with(".svg")) {
        picture = sheet(wanted);
    } else {
        const std::filesystem::path folder = result.string() + ".player";
        std::filesystem::remove_all(folder);
        {
            Visit visit(folder, width);
            const auto is_move = [](const std::string& word) {
                return word.find(':') != word.npos;
            };
            visit.go(wanted[0], wanted.size() > 1 && !is_move(wanted[1]) ? wanted[1] : "");
            for (const std::string& word : wanted)
                if (is_move(word)) visit.play(word);
            picture = visit.picture();
        } // ends the game, which could still be saving into the folder
        std::filesystem::remove_all(folder);
    }
    if (IMG_SavePNG(picture.get(), result.c_str()) != 0) throw std::runtime_error(SDL_GetError());
    return 0;
} catch (const std::exception& fault) {
    std::cerr << fault.what() << '\n';
    return 1;
}
