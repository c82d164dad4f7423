// Shows to whoever draws the game what he has drawn, without playing up to it: ./look tells how.
#include "window/painter.h"
#include "window/studio.h"

#include "game/core/common.h"
#include "game/core/game.h"
#include "game/core/level.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"

#include <algorithm>
#include <cstdlib>
#include <exception>
#include <iostream>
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
    explicit Visit(const std::filesystem::path& folder)
        : game_({ASSETS, folder / "player", folder / "given"}) {
        game_.start();
        game_.engine.profiles.add("Guest");
        now().profile.ProfileSet("Guest", true);
    }

    void go(const std::string& place, const std::string& step) {
        start("menu", "game");
        if (now().scene.exists("wnd_dialog_" + place))
            now().dialog.DialogWindowShow(place, step);
        else if (now().scene.exists(place))
            now().common.GotoRoom(place);
        else if (!open_panel(place, step))
            go_in_story(place, step);
        wait();
    }

    Owned<SDL_Surface> picture(int width) {
        game_.engine.set_width(width);
        Owned<SDL_Surface> picture = blank(width, 768);
        const Owned<SDL_Renderer> renderer(SDL_CreateSoftwareRenderer(picture.get()));
        window::Painter painter(*renderer, game_.engine);
        do {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            painter.paint();
        } while (!painter.complete());
        SDL_RenderClear(renderer.get());
        painter.paint();
        SDL_RenderFlush(renderer.get());
        return picture;
    }

  private:
    const game::Services& now() { return game_.level().services(); }
    void wait() { game_.engine.advance(3); }

    void start(const std::string& level, const std::string& param = "") {
        now().common.LevelSwitch(level, param);
        wait();
    }

    bool open_panel(const std::string& panel, const std::string& page) {
        if (panel == "guide") {
            now().profile.state()["strategy_guide_page"] = std::atoi(page.c_str());
            now().interface.StrategyGuideShow();
            return true;
        }
        if (panel != "map" && panel != "hint" && panel != "tip" && panel != "task") return false;
        go_in_story("rm_street", "");
        if (panel == "map") now().interface.MapShow();
        if (panel == "hint") now().interface.DialogHintShow("rm_hall");
        if (panel == "tip")
            now().interface.TutorialShow("str_tutorial_question", true, {512, 250},
                                         {{0, 160, 3.14}});
        if (panel == "task") now().interface.SetTask("leveltask_1");
        return true;
    }

    void go_in_story(const std::string& place, std::string step) {
        start("level");
        const std::string room = room_of(place);
        if (step.empty()) step = "opn_" + game::short_name(room);
        const auto& steps = now().tables.progress_names;
        if (std::ranges::find(steps, step) == steps.end())
            throw std::runtime_error("there is no step " + step);
        for (const std::string& done : steps) {
            (*now().profile.track("std"))[done] = {{"done", 1}, {"start", 1}};
            if (done == step) break;
        }
        now().profile.track_common()["currentroom"] = room;
        game_.engine.calls.call("level", "TutorialDisable"); // no tip lies over the picture
        start("level");
        if (place.starts_with("inv_"))
            now().interface.ComplexInvShow("inv_complex_" + game::short_name(place));
        else if (place != room)
            now().common.GotoSubRoom(place);
        wait();
    }

    /// Where the gate is that leads to a zone; an item opens anywhere.
    std::string room_of(const std::string& place) {
        if (place.starts_with("inv_")) return now().tables.room_names.front();
        if (!place.starts_with("zz_")) return place;
        for (const std::string& room : now().tables.room_names)
            if (now().scene.exists("gzz_" + game::short_name(room) + "_" + game::short_name(place)))
                return room;
        throw std::runtime_error("no room has a way to " + place);
    }

    game::Game game_;
};

// -- single pictures

/// Each large, a single one very large, and below it as small as in a scene.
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
        Visit visit(folder);
        visit.go(wanted[0], wanted.size() > 1 ? wanted[1] : "");
        picture = visit.picture(width);
        std::filesystem::remove_all(folder);
    }
    if (IMG_SavePNG(picture.get(), result.c_str()) != 0) throw std::runtime_error(SDL_GetError());
    return 0;
} catch (const std::exception& fault) {
    std::cerr << fault.what() << '\n';
    return 1;
}
