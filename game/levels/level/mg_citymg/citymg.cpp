// The model of the town in Mirren's study. The player walks children and Santas through its snow
// until each street has its own; then a lid opens, with a photo under it.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/levels/level/mg_citymg/streets.h"
#include "game/places/minigame.h"
#include "game/presentation/cursor.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr char PICTURES[] = "assets/levels/level/mg_citymg/";

struct Kin {
    const char *name, *moves, *in_focus; // how its functions begin, and its sounds
    const char* was_heard; // the timer that keeps `in_focus` from being heard all the time
};
constexpr Kin CHILD = {"boy", "aud_kid_moves", "aud_kid_in_focus", "tmr_aud_kid_in_focus"},
              SANTA = {"san", "aud_santa_moves", "aud_santa_in_focus", "tmr_aud_santa_in_focuss"};

class MgCitymg : public MinigameWith<Streets> {
  public:
    MgCitymg(const Services& services, const std::string& name)
        : MinigameWith(services, name,
                       {.host = "cabinet", .ambience = "aud_cabinet_env", .music_stays = true}) {}

    void Init() override;
    void Open() override;
    void Close() override;

  private:
    using Cell = Streets::Cell;

    void raise_buttons(bool raised);
    void put_buttons_back();
    void build_streets();
    void bind(const std::string& object, std::function<Cell()> cell);

    void show_board() override;
    void idle(std::size_t figure);
    void show_ways();

    void enter(Cell cell);
    void leave(Cell cell);
    void press(Cell cell);
    void walk(std::size_t figure, std::vector<Cell> way);
    void arrive(std::size_t figure);

    void reset(Action end) override { change_to({}, std::move(end)); }
    void solve(Action end) override { change_to(Streets::sorted(), std::move(end)); }
    void change_to(const Streets& other, Action end);
    void celebrate(Action end) override;
    void dance();

    const Kin& kin(std::size_t figure) const {
        return board.figures[figure].is_santa() ? SANTA : CHILD;
    }
    /// Names a part of the figure with that number: its "anm", for example.
    std::string part(const char* kind, std::size_t figure) const {
        return own(kind + std::string("_citymg_visual_") + std::to_string(figure + 1));
    }
    std::string marker(Cell cell) const {
        return own("spr_citymg_control_" + std::to_string(cell.street) + "_" +
                   std::to_string(cell.place));
    }

    std::optional<std::size_t> chosen_;
    std::optional<Cell> under_pointer_;
    bool walks_ = false;
    std::size_t dancing_ = 0; // how many figures dance, from the first on
};

void MgCitymg::Init() {
    step(own("win_citymg"))
        .ends(set(own("obj_citymg_root"), input, 0), remove({own("spr_citymg_tr5")}),
              pose(own("anm_citymg_anm"), "open_cap"))
        .opens(bring_to_light({own("spr_citymg_photo2")}));
    step("get_photo2").opens(bring_to_light({own("spr_citymg_santasrendeer")}));
    step("get_santasrendeer");
    build_streets();
}

void MgCitymg::build_streets() {
    for (const Cell cell : Streets::cells()) {
        const std::string place = marker(cell), light = place + "_choice";
        scene.set(place, {{alp, 0}, {blendmode, 2}, {input, 1}});
        scene.set(place, Words::res, PICTURES + std::string("choice"));
        bind(place, [cell] { return cell; });
        scene.create(light, Kind::picture, own("obj_citymg_control_root"));
        scene.set(light, Words::res, PICTURES + std::string("light"));
        scene.set(light, pos_xy, scene.get_place(place));
        scene.set(light, {{width, 130}, {height, 130}});
        scene.set(light, {{alp, 0}, {blendmode, 2}, {pos_z, -33}, {input, 0}});
    }
    for (int tree = 1; tree <= 5; ++tree) { // figures walk in front of them and behind them
        const std::string name = own("spr_citymg_tr" + std::to_string(tree));
        scene.set(name, pos_z, scene.get(name, pos_y) + scene.get(name, height) / 2);
    }
}

void MgCitymg::bind(const std::string& object, std::function<Cell()> cell) {
    scene.set(object, On::mouse_enter, [=, this] { enter(cell()); });
    scene.set(object, On::mouse_leave, [=, this] { leave(cell()); });
    scene.set(object, On::mouse_down, [=, this] { press(cell()); });
}

// -- the player comes and goes

void MgCitymg::Open() {
    if (!won()) raise_buttons(true);
    MinigameWith::Open();
}

void MgCitymg::Close() {
    put_buttons_back();
    MinigameWith::Close();
}

/// Keeps two buttons away from the streets. In a replay they stay where they are.
void MgCitymg::raise_buttons(bool raised) {
    if (replayed()) return;
    scene.set(InterfaceWidget_BtnInfo, pos_y, raised ? -497 : 0);
    scene.set(InterfaceWidget_BtnReset, pos_y, raised ? -458 : 0);
}

/// Waits until they have slid off the screen: otherwise the player would see them jump.
void MgCitymg::put_buttons_back() {
    timers.StartTimer(0.5, [this] { raise_buttons(false); });
}

// -- the board

double lean(Vec at) {
    return (375 - at.x) / 2000;
}

void MgCitymg::show_board() {
    const std::string town = own("obj_citymg_pole_root");
    for (std::size_t i = 0; i < board.figures.size(); ++i) {
        const auto& figure = board.figures[i];
        const std::string group = part("obj", i), sprite = part("anm", i), snow = part("pfx", i);
        const Vec at = scene.get_place(marker(figure.at));
        scene.create(group, Kind::group, town);
        scene.set(group, pos_xy, at);
        scene.set(group, {{pos_z, at.y}, {ang, lean(at)}});
        scene.copy(own("anm_citymg_") + kin(i).name + std::to_string(figure.color()), sprite,
                   group);
        scene.set(sprite, input, 1);
        bind(sprite, [this, i] { return board.figures[i].at; });
        scene.create(snow, Kind::particles, town);
        scene.set(snow, Words::res, PICTURES + std::string("fx_snow"));
        scene.set(snow, {{playing, 0}, {pos_z, -999}});
        idle(i);
    }
    if (won()) dance();
}

/// Keeps a figure moving: it stands about, or waves under the pointer and in the dance.
void MgCitymg::idle(std::size_t figure) {
    const bool waves = under_pointer_ == board.figures[figure].at || figure < dancing_;
    const char* function = waves ? "1_light" : engine.random.whole(0, 1) ? "1_static" : "1_static2";
    motion.play(part("anm", figure), kin(figure).name + std::string(function),
                [this, figure] { idle(figure); });
}

/// Marks the cells to which the figure under the pointer can walk, or else the chosen figure.
void MgCitymg::show_ways() {
    const auto pointed = under_pointer_ ? board.standing_on(*under_pointer_) : std::nullopt;
    const auto walker = pointed ? pointed : chosen_;
    std::map<Cell, Cell> ways;
    if (walker && !walks_) ways = board.reach(board.figures[*walker].at);
    for (const Cell cell : Streets::cells()) {
        const bool open = ways.contains(cell);
        const bool lit = (chosen_ && board.figures[*chosen_].at == cell) ||
                         (under_pointer_ == cell && (open || (pointed && !chosen_)));
        motion.fade(marker(cell), open, 0.25, open ? ease_in : ease_out);
        motion.fade(marker(cell) + "_choice", lit, 0.25);
    }
}

// -- the pointer

void MgCitymg::enter(Cell cell) {
    under_pointer_ = cell;
    show_ways();
    const auto figure = board.standing_on(cell);
    if (!figure) {
        if (chosen_ && !board.way(board.figures[*chosen_].at, cell).empty())
            cursor.ShCur(CURSOR_HAND);
        return;
    }
    idle(*figure);
    if (figure != chosen_) cursor.ShCur(CURSOR_HAND);
    const Kin& kin = this->kin(*figure);
    if (timers.IsRunning(kin.was_heard)) return;
    sound.SoundSfx(kin.in_focus);
    timers.StartTimer(kin.was_heard, 1, {});
}

void MgCitymg::leave(Cell cell) {
    if (under_pointer_ == cell) under_pointer_.reset();
    cursor.ShCur(CURSOR_DEFAULT);
    show_ways();
}

void MgCitymg::press(Cell cell) {
    const auto figure = board.standing_on(cell);
    if (figure == chosen_) return;
    if (figure) {
        if (chosen_) cursor.ShCur(CURSOR_DEFAULT);
        chosen_ = figure;
        sound.SoundSfx("aud_clk_kid_or_santa");
        return show_ways();
    }
    Streets::Figure& walker = board.figures[*chosen_];
    std::vector<Cell> way = board.way(walker.at, cell);
    if (way.empty() || !locks.Lock(1)) return;
    walker.at = cell;
    walks_ = true;
    show_ways();
    sound.SoundSfx(kin(*chosen_).moves);
    motion.restart_particles(part("pfx", *chosen_));
    walk(*chosen_, std::move(way));
}

void MgCitymg::walk(std::size_t figure, std::vector<Cell> way) {
    if (way.empty()) return arrive(figure);
    const std::string group = part("obj", figure), sprite = part("anm", figure);
    const std::string snow = part("pfx", figure);
    const Vec from = scene.get_place(group), to = scene.get_place(marker(way.front()));
    way.erase(way.begin());

    const bool to_the_right = to.x + (to.y - from.y) / 2 > from.x;
    const std::string function = kin(figure).name + std::string(to_the_right ? "1" : "2");
    if (scene.get(sprite, Words::function) != function) motion.play(sprite, function);
    constexpr double SPEED = 300;
    const double time = distance(from, to) / SPEED;
    motion.animate(group, pos_z, {{time, linear, to.y}});
    motion.animate(group, ang, {{time, linear, lean(to)}});
    motion.animate(snow, pos_xy, {{0, linear, from.x, from.y}, {time, linear, to.x, to.y}});
    motion.animate(group, pos_xy, {{time, linear, to.x, to.y}},
                   [this, figure, way = std::move(way)] { walk(figure, way); });
}

void MgCitymg::arrive(std::size_t figure) {
    motion.stop_particles(part("pfx", figure));
    engine.sounds.stop(Sound::path(kin(figure).moves), 0.25);
    walks_ = false;
    idle(figure);
    if (board.solved()) {
        chosen_.reset();
        show_ways();
        return win();
    }
    show_ways();
    save();
    locks.Lock(0);
}

// -- reset, skip and win

void MgCitymg::change_to(const Streets& other, Action end) {
    constexpr double TIME = 0.2;
    chosen_.reset();
    show_ways();
    const auto fade = [this](double to, Easing easing) {
        for (std::size_t i = 0; i < board.figures.size(); ++i)
            motion.animate(part("obj", i), alp, {{0, easing, 1 - to}, {TIME, easing, to}});
    };
    fade(0, ease_out);
    timers.StartTimer(TIME, [=, this] {
        board = other;
        show_board();
        fade(1, ease_in);
        timers.StartTimer(TIME, end);
    });
}

void MgCitymg::celebrate(Action end) {
    put_buttons_back();
    motion.fade(own("spr_citymg_tr5"), 0, 0.3);
    dance();
    sound.SoundSfx("aud_win_citymg");
    motion.play(own("anm_citymg_anm"), "open_cap", [this, end = std::move(end)] {
        save();
        end();
    });
}

/// Makes all figures dance. They join in one after the other.
void MgCitymg::dance() {
    const double pause = 0.1 + 0.1 * engine.random.fraction();
    for (std::size_t i = 0; i < board.figures.size(); ++i)
        timers.StartTimer(pause * static_cast<double>(i + 1), [this, i] {
            dancing_ = i + 1;
            idle(i);
        });
}

const bool known = Modules::with_replay<MgCitymg>("assets/levels/level/mg_citymg/mod_citymg");

} // namespace

} // namespace game
