// The picture puzzle. Three screens hold twelve pieces each, which the player finds in the story.
// When all twelve are there, the player spreads them out, turns them upright and puts them in their
// places. The finished picture can be saved as a file.
#include "game/core/modules.h"
#include "game/dialogs/system_dialogs.h"
#include "game/levels/menu/screen.h"
#include "game/places/angles.h"
#include "game/places/hover.h"
#include "game/places/loose.h"
#include "game/presentation/sound.h"
#include "game/rules/item_use.h"

#include <algorithm>
#include <numbers>
#include <span>

namespace game {

namespace {

constexpr int SCREENS = 3, PIECES = 12; // of a screen
constexpr double QUARTER = std::numbers::pi / 2;
constexpr int LOOSE = 5; // the depth of all pieces that lie about: the last one moved is in front
constexpr char TURN_BACK[] = "spr_screensaver_arrow1", TURN_ON[] = "spr_screensaver_arrow2";

/// Where a piece lies before it is put in its place. This is the same on each screen.
struct Layout {
    Vec pile;
    double pile_angle;
    Vec scattered;
    int quarters; // by which it is turned there
};
constexpr Layout LAYOUTS[PIECES] = {
    {{502.4, 328.2}, 0.3793, {212, 438}, 0},  {{663.0, 352.2}, -0.4894, {515, 164}, 3},
    {{674.2, 480.4}, 0, {853, 550}, 0},       {{419.3, 411.4}, 2.3813, {316, 157}, 2},
    {{254.4, 421.2}, -3.0631, {98, 538}, 3},  {{464.3, 524.1}, 0, {116, 425}, 1},
    {{595.4, 440.9}, -1.0456, {896, 397}, 0}, {{584.1, 225.4}, 0, {889, 294}, 1},
    {{409.4, 315.6}, -0.8321, {140, 319}, 3}, {{506.6, 373.3}, 0, {491, 100}, 3},
    {{457.3, 212.7}, -1.2569, {662, 90}, 1},  {{708.1, 349.4}, 0, {836, 143}, 2}};

struct Piece {
    int number;
    Layout layout;
    std::string object = "spr_screensaver_puzzle" + std::to_string(number);
    std::string place = "obj_screensaver_puzzle" + std::to_string(number) + "_drop";
    std::string outline = object + "_counter";
    int quarters = layout.quarters; // now
};

std::string of(int screen, const std::string& start, const std::string& end = "") {
    return start + std::to_string(screen) + end;
}

class RmScreensaver : public Collection {
  public:
    explicit RmScreensaver(const Services& services) : Collection(services, "rm_screensaver") {
        offer("ShowFind", &RmScreensaver::ShowFind);
        dialog.messages["setscreensaver_walp"] = {Message::asks, [this] { save_picture(); }};
        for (int screen = 1; screen <= SCREENS; ++screen)
            for (const Layout& layout : LAYOUTS)
                pieces_.push_back({static_cast<int>(pieces_.size()) + 1, layout});
    }

    void Init() override {
        Collection::Init();
        bind_button("screensaver_arrow_left", [this] { ScreensaverNext(-1); });
        bind_button("screensaver_arrow_right", [this] { ScreensaverNext(1); });
        for (int screen = 1; screen <= SCREENS; ++screen) {
            bind_button(of(screen, "setscreensaver"), [this] { Setscreensaver(); });
            on_click(*this, of(screen, "obj_screensaver_screen", "_clk_open"),
                     [this] { OpenScreen(); });
            for (Piece& piece : pieces_of(screen)) set_up(piece, screen);
        }
    }

    void PreOpen() override {
        Collection::PreOpen();
        for (int screen = 1; screen <= SCREENS; ++screen) LoadPuzzle(screen);
        show_arrows();
    }

    void Open() override { sound.SoundMgTheme(true); }
    void PreClose() override { sound.SoundMgTheme(false); }

  private:
    std::span<Piece> pieces_of(int screen) {
        return std::span(pieces_).subspan(static_cast<std::size_t>((screen - 1) * PIECES), PIECES);
    }
    int count(const char* list, int screen) {
        return static_cast<int>(std::ranges::count_if(
            pieces_of(screen), [&](const Piece& piece) { return has(list, piece.number); }));
    }
    void mark(const char* list, int number) {
        record(list)[static_cast<std::size_t>(number - 1)] = true;
        engine.profiles.begin_save();
    }

    /// Until a piece is found, an outline lies on the pile: its own picture would tell too much.
    void set_up(Piece& piece, int screen) {
        scene.copy(piece.object, piece.outline, of(screen, "obj_screensaver_missing"));
        scene.set(piece.outline, Words::res, "assets/levels/menu/rm_screensaver/missing");
        scene.set(piece.outline, pos_xy, piece.layout.pile);
        scene.set(piece.outline, ang, piece.layout.pile_angle);
        scene.set(piece.object, {{drag, 1}, {stays, 1}});
        scene.set(piece.object, On::drag_start, [this, &piece] {
            sound.SoundSfx("aud_get_stuff");
            scene.attach(piece.object, scene.parent(piece.object)); // in front of the others
        });
        scene.set(piece.object, On::drop, [this, &piece] { PuzzleDrop(piece); });
        bind_light(piece.object, CURSOR_GET);
        scene.attach(piece.object + "_focus", piece.object);
        scene.set(piece.object + "_focus", pos_xy, {0, 0});
    }

    // -- what a screen shows

    void LoadPuzzle(int screen) {
        const int found = count("puzzle", screen);
        const bool opened = found == PIECES && has("puzzle_screen", screen);
        const bool ready = found == PIECES && !opened, finished = has("done_puzzle_screen", screen);
        const std::string counter = of(screen, "txt_screensaver_screen");
        scene.set(counter, Words::text, std::to_string(found) + "/" + std::to_string(PIECES));
        scene.set(counter, alp, !opened);
        scene.set(of(screen, "anm_screensaver_screen_", "_anim"), alp, ready);
        present(of(screen, "obj_screensaver_screen", "_clk_open"), ready);
        scene.set(of(screen, "spr_screensaver_frame_"), alp, opened);
        scene.set(of(screen, "spr_screensaver_screen"), alp, finished);
        present(of(screen, "spr_screensaver_button_setscreensaver"), finished);
        for (const Piece& piece : pieces_of(screen)) {
            scene.set(piece.outline, visible, !has("puzzle", piece.number));
            scene.set(piece.object, {{visible, has("puzzle", piece.number) && !finished},
                                     {input, opened},
                                     {pos_z, opened ? LOOSE : piece.number % PIECES + 1}});
            scene.set(piece.place, input, opened);
            if (!opened)
                lay(piece, piece.layout.pile, piece.layout.pile_angle);
            else if (has("puzzle_done", piece.number))
                put_in_place(piece);
            else
                lay(piece, piece.layout.scattered, piece.quarters * QUARTER);
        }
    }

    void lay(const Piece& piece, Vec at, double angle) {
        scene.set(piece.object, pos_xy, at);
        scene.set(piece.object, ang, angle);
    }

    void put_in_place(const Piece& piece) {
        lay(piece, scene.get_place(piece.place), 0);
        scene.set(piece.object, {{input, 0}, {pos_z, 0}});
        scene.set(piece.place, input, 0);
    }

    void show_arrows() {
        const int screen = screens_.shown;
        for (const char* arrow : {TURN_BACK, TURN_ON})
            present(arrow, has("puzzle_screen", screen) && !has("done_puzzle_screen", screen));
    }

    /// Turns to the screen with the piece that the player has just found.
    void ShowFind(int number) {
        if (number >= 1) turn_to(screens_, (number - 1) / PIECES + 1);
        show_arrows();
    }

    // -- what the player does

    void ScreensaverNext(int inc) {
        leaf(screens_, inc);
        show_arrows();
    }

    /// Takes the ribbon off the pile, and lets the pieces slide apart.
    void OpenScreen() {
        const int screen = screens_.shown;
        mark("puzzle_screen", screen);
        show_arrows();
        sound.SoundSfx("aud_puzzle_slide");
        present(of(screen, "obj_screensaver_screen", "_clk_open"), false);
        scene.set(of(screen, "txt_screensaver_screen"), alp, 0); // the arrows take its place
        motion.animate(of(screen, "spr_screensaver_frame_"), alp, {{0.5, linear, 1}});
        constexpr double SLIDE = 1;
        for (const Piece& piece : pieces_of(screen)) {
            const Vec to = piece.layout.scattered;
            const double turned = piece.quarters * QUARTER;
            motion.animate(piece.object, pos_xy, {{SLIDE, ease_in_out, to.x, to.y}});
            motion.animate(piece.object, ang,
                           {{0, linear, AngCloser(AngNorm(piece.layout.pile_angle), turned)},
                            {SLIDE, ease_in_out, turned}});
        }
        const std::string ribbon = of(screen, "anm_screensaver_screen_", "_anim");
        motion.play(ribbon, "anim_puzzl");
        fade(ribbon, 0, SLIDE, [this, screen] { LoadPuzzle(screen); });
    }

    void PuzzleDrop(Piece& piece) {
        const auto lies_on = [&](const std::string& target) {
            return item_use.ApplyCheck(piece.object, target, false);
        };
        if (lies_on(TURN_BACK)) return turn(piece, -1);
        if (lies_on(TURN_ON)) return turn(piece, 1);
        sound.SoundSfx("aud_put_picture_part");
        if (!lies_on(piece.place) || piece.quarters != 0)
            return put_down(*this, piece.object, piece.layout.scattered);
        motion.stop(piece.object, ang);
        put_in_place(piece);
        mark("puzzle_done", piece.number);
        if (count("puzzle_done", screens_.shown) == PIECES) DoneScreen();
    }

    /// Turns a piece, unless one is still turning.
    void turn(Piece& piece, int quarters) {
        const auto turns = [this](const Piece& other) {
            return motion.animating(other.object, ang);
        };
        if (std::ranges::any_of(pieces_, turns)) return;
        sound.SoundSfx("aud_twist");
        piece.quarters = (piece.quarters + quarters + 4) % 4;
        const double to = piece.quarters * QUARTER;
        motion.animate(piece.object, ang,
                       {{0, linear, to - quarters * QUARTER}, {0.35, ease_in_out, to}});
    }

    void DoneScreen() {
        const int screen = screens_.shown;
        sound.SoundSfx("aud_puzzle_complete");
        mark("done_puzzle_screen", screen);
        show_arrows();
        motion.animate(of(screen, "spr_screensaver_button_setscreensaver"), alp,
                       {{0.5, linear, 1}});
        fade(of(screen, "spr_screensaver_screen"), 1, 0.5, [this, screen] { LoadPuzzle(screen); });
    }

    /// Offers the picture as a file. Nothing is installed on the player's machine.
    void Setscreensaver() {
        click_sound();
        dialog.DialogWindowShow("common", "setscreensaver_walp");
    }

    void save_picture() {
        give(of(screens_.shown, "assets/levels/menu/rm_screensaver/content/wallpaperscreensaver_"),
             of(screens_.shown, "picture_"));
    }

    Pages screens_{"obj_screensaver_screen", "txt_screensaver_counter", SCREENS};
    std::vector<Piece> pieces_;
};

const bool known = Modules::at<RmScreensaver>("assets/levels/menu/rm_screensaver/mod_screensaver");

} // namespace

} // namespace game
