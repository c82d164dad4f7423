// The runaway laces have knotted themselves round the fitting room's mannequin. The Fairy snips
// each knot open once the player has told her what it is made of.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/levels/levelext/mg_laceext/laces.h"
#include "game/places/angles.h"
#include "game/places/hover.h"
#include "game/places/minigame.h"
#include "game/places/pulses.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr char PICTURES[] = "assets/levels/levelext/mg_laceext/";
constexpr double TIME = 0.4;

double angle_of(int quarters) {
    return AngNorm(-quarters * TURN / 4);
}

class MgLaceext : public MinigameWith<Laces> {
  public:
    MgLaceext(const Services& services, const std::string& name)
        : MinigameWith(services, name,
                       {.host = "dressingroomext", .ambience = "aud_dressroom_env"}) {}

    void Init() override;
    void Open() override;
    void Close() override;

  private:
    void show_board() override;
    void show_choice();
    void show_counter();
    void fade_knots(int first_left);
    void turn_to_board(int lace);
    void slide_arrows(bool out);
    Act move_magnifier(bool onto_knot);
    void fill_magnifier();

    void turn(int lace);
    void choose(int lace);
    void blink(const std::string& warning);
    void ask_fairy();
    void refuse();
    void undo_knot();
    Act fairy_plays(const std::string& film);
    Act send_sparks();
    void end_move();

    void reset(Action end) override;
    void solve(Action end) override;
    void celebrate(Action end) override { timers.StartTimer(0.5, std::move(end)); }

    /// part("spr_laceext_mini", 3, "_light") is "spr_laceext_mini3_light".
    std::string part(const char* before, int number, const char* behind = "") const {
        return own(before + std::to_string(number) + behind);
    }
    std::string knot(int number) const { return part("spr_laceext_lace", number); }

    const std::string magnifier_ = own("obj_laceext_magnifier"),
                      waiting_fairy_ = own("vid_laceext_vid_fairy_static_51");
    bool arrows_out_ = false;
};

void MgLaceext::Init() {
    const std::string fairy = own("spr_laceext_fairy");
    Step& win = step(own("win_laceext"))
                    .begins(set(own("obj_laceext_root"), input, 0),
                            remove({own("obj_laceext_counter_root"), magnifier_}))
                    .opens(bring_to_light({own("spr_laceext_dresslaceext")}));
    if (!replayed())
        win.begins(swap(waiting_fairy_, fairy))
            .acts({fly(fairy, COMPANIONS_PLACE)})
            .ends(remove({fairy}))
            .companion_returns();
    step("get_dresslaceext").ends(remove({own("obj_laceext_trash_lace_root")}));

    const auto lit = [](std::string light) {
        return Hover{.light = std::move(light), .seconds = 1 / 3.0, .strength = 0.75};
    };
    for (int lace = 1; lace <= Laces::COUNT; ++lace) {
        const std::string arrow = part("spr_laceext_arrow_", lace);
        const std::string hoop = part("spr_laceext_mini", lace, "_light");
        on_click(*this, arrow, [this, lace] { turn(lace); }, lit(arrow + "_focus"));
        on_click(*this, hoop, [this, lace] { choose(lace); }, lit(hoop));
        scene.set(hoop, toggles, 1);
    }
    on_click(*this, own("obj_laceext_fairy"), [this] { ask_fairy(); }, lit(fairy + "_focus"));
}

void MgLaceext::Open() {
    Minigame::Open();
    if (won()) return;
    slide_arrows(true);
    run(*this, {move_magnifier(true)});
}

void MgLaceext::Close() {
    Minigame::Close();
    scene.set(magnifier_, alp, 0);
}

// -- the board

void MgLaceext::show_board() {
    for (int lace = 1; lace <= Laces::COUNT; ++lace)
        for (const char* turned : {"spr_laceext_arrow_", "spr_laceext_mini"})
            scene.set(part(turned, lace), ang, angle_of(board.quarters[lace - 1]));
    for (int number = 1; number <= Laces::KNOTS; ++number)
        scene.set(knot(number), alp, !won() && number >= board.knot);
    show_choice();
    if (!won()) show_counter();
}

void MgLaceext::show_choice() {
    for (int lace = 1; lace <= Laces::COUNT; ++lace)
        motion.fade(part("spr_laceext_controller_", lace, "_choise"), board.is_chosen(lace),
                    TIME / 2);
}

/// Shows how many laces are still to choose. The magnifier glows if the Fairy can undo the knot.
void MgLaceext::show_counter() {
    const auto show = [this](const std::string& object, bool on) {
        motion.fade(object, on, TIME / 2, on ? ease_out : ease_in);
    };
    for (int digit = 0; digit <= std::ssize(board.wanted()); ++digit)
        show(part("txt_laceext_n", digit), digit == board.still_to_choose());
    show(own("anm_laceext_mgnifer_anm"), board.match());
}

void MgLaceext::fade_knots(int first_left) {
    for (int number = 1; number <= Laces::KNOTS; ++number)
        motion.fade(knot(number), number >= first_left, TIME);
}

void MgLaceext::turn_to_board(int lace) {
    const double to = angle_of(board.quarters[lace - 1]);
    for (const char* turned : {"spr_laceext_arrow_", "spr_laceext_mini"}) {
        const std::string object = part(turned, lace);
        motion.animate(
            object, ang,
            {{0, ease_in_out, AngCloser(scene.get(object, ang), to)}, {TIME, ease_in_out, to}});
    }
}

/// Slides the arrows out from behind their hoops, or back, the lowest first.
void MgLaceext::slide_arrows(bool out) {
    if (std::exchange(arrows_out_, out) == out) return;
    sound.SoundSfx("aud_win_mannequinn");
    constexpr int ROWS = Laces::COUNT / 2;
    const double from_middle = out ? 212 : 300;
    for (int lace = 1; lace <= Laces::COUNT; ++lace) {
        const std::string holder = part("obj_laceext_arrowback_", lace);
        const double delay = 0.08 * ((Laces::COUNT - lace) % ROWS);
        const double to = lace <= ROWS ? 512 - from_middle : 512 + from_middle;
        motion.animate(
            holder, pos_x,
            {{delay, linear, scene.get(holder, pos_x)}, {delay + TIME, ease_in_out, to}});
    }
}

/// Moves the magnifier onto the knot to undo now, or off it, a little differently each time.
Act MgLaceext::move_magnifier(bool onto_knot) {
    return [this, onto_knot](const Services&, Action next) {
        const auto some_way = [this] {
            const double far = engine.random.whole(30, 40);
            return engine.random.whole(0, 1) ? far : -far;
        };
        const auto move = [&](const std::string& object, Vec on, Vec aside) {
            const Vec from = onto_knot ? on + aside : on, to = onto_knot ? on : on + aside;
            motion.animate(object, pos_xy,
                           {{0, ease_out, from.x, from.y}, {TIME, ease_out, to.x, to.y}});
        };
        if (onto_knot) fill_magnifier();
        move(magnifier_, scene.get_place(onto_knot ? knot(board.knot) : magnifier_),
             {some_way(), some_way()});
        move(own("spr_laceext_magnifier_back_light"), {}, {25, 25});
        motion.fade(magnifier_, onto_knot, TIME, ease_out, std::move(next));
    };
}

void MgLaceext::fill_magnifier() {
    const std::string glass = own("spr_laceext_magnifier_back");
    for (const std::string& before : scene.children(glass)) scene.remove(before);
    for (const auto [lace, quarters] : board.wanted()) {
        const std::string picture = part("spr_laceext_magnifier_win_", lace);
        scene.create(picture, Kind::picture, glass);
        scene.set(picture, Words::res, PICTURES + std::to_string(lace));
        scene.set(picture, {{width, 176}, {height, 176}, {ang, angle_of(quarters)}, {input, 0}});
    }
}

// -- the player's moves

void MgLaceext::turn(int lace) {
    if (!locks.Lock(1)) return;
    sound.SoundSfx("aud_twist_loop");
    board.turn(lace);
    turn_to_board(lace);
    show_counter();
    timers.StartTimer(TIME, [this] { end_move(); });
}

void MgLaceext::choose(int lace) {
    if (!board.choose(lace)) {
        sound.SoundSfx("aud_clk_wrong1");
        blink(own("spr_laceext_counter_wrong"));
        return blink(part("spr_laceext_controller_", lace, "_wrong"));
    }
    sound.SoundSfx("aud_clk_loop");
    show_choice();
    show_counter();
    save();
}

void MgLaceext::blink(const std::string& warning) {
    motion.animate(warning, alp,
                   {{0.1, ease_out, 1}, {0.2, ease_in, 0}, {0.3, ease_out, 1}, {0.4, ease_in, 0}});
}

void MgLaceext::end_move() {
    save();
    locks.Lock(0);
}

// -- the Fairy

void MgLaceext::ask_fairy() {
    if (!locks.Lock(1)) return;
    if (board.match())
        undo_knot();
    else
        refuse();
}

/// The Fairy does not tell which of the three laces is wrong.
void MgLaceext::refuse() {
    if (board.still_to_choose() > 0) {
        blink(own("spr_laceext_counter_wrong"));
    } else {
        const auto pulses = engine.random.shuffled(Liquid(1.75 * TIME, Laces::COUNT, 0.95));
        for (int lace = 1; lace <= Laces::COUNT; ++lace)
            motion.animate(part("spr_laceext_controller_", lace, "_wrong"), alp, pulses[lace - 1]);
    }
    run(*this,
        {hear("aud_clk_wrong1"), fairy_plays(own("vid_laceext_vid_fairy_wrong_31")), unlock()});
}

void MgLaceext::undo_knot() {
    board.chosen.clear();
    show_choice();
    const auto go_on = [this] {
        if (board.knot == Laces::KNOTS) return solve([this] { win(); });
        fade_knots(++board.knot);
        run(*this, {move_magnifier(false), call([this] { show_counter(); }), move_magnifier(true)},
            [this] { end_move(); });
    };
    run(*this,
        {hear("aud_clk_wright_combination"),
         meanwhile({fairy_plays(own("vid_laceext_vid_fairy_action_61"))}), wait(2), send_sparks(),
         wait(1)},
        go_on);
}

Act MgLaceext::fairy_plays(const std::string& film) {
    return [this, film](const Services&, Action next) {
        const auto show_film = [this, film](bool on) {
            scene.set(film, visible, on);
            scene.set(waiting_fairy_, visible, !on);
        };
        show_film(true);
        motion.stop_video(film);
        motion.play_video(film, [show_film, next = std::move(next)] {
            show_film(false);
            next();
        });
    };
}

/// Sends sparks from the Fairy's scissors to the knot, on a different curve each time.
Act MgLaceext::send_sparks() {
    return [this](const Services&, Action next) {
        const std::string flying = own("fx_laceext_fx_fly"), burst = own("fx_laceext_fx");
        const auto light = [this](const std::string& sparks, Vec at) {
            scene.set(sparks, pos_xy, at);
            scene.set(sparks, active, 1);
            motion.restart_particles(sparks);
        };
        const Vec to = scene.get_place(knot(board.knot));
        const double seconds = engine.random.whole(60, 80) / 100.0;
        const auto near = [&](double goal) -> Keys {
            return {{seconds, engine.random.one_of(EASINGS), goal + engine.random.whole(-15, 15)}};
        };
        light(flying, {590, 90});
        motion.animate(flying, pos_x, near(to.x));
        motion.animate(flying, pos_y, near(to.y), [=, this] {
            motion.stop_particles(flying);
            light(burst, to);
            motion.stop_emitting(burst);
            next();
        });
    };
}

// -- reset, skip and win

void MgLaceext::reset(Action end) {
    board = {};
    show_choice();
    fade_knots(1);
    for (int lace = 1; lace <= Laces::COUNT; ++lace) turn_to_board(lace);
    run(*this, {move_magnifier(false), call([this] { show_counter(); }), move_magnifier(true)},
        std::move(end));
}

void MgLaceext::solve(Action end) {
    board.knot = Laces::KNOTS;
    board.chosen.clear();
    save();
    show_choice();
    motion.fade(own("obj_laceext_counter_root"), 0, TIME / 2, ease_in);
    fade_knots(Laces::KNOTS + 1);
    slide_arrows(false);
    run(*this, {move_magnifier(false)}, std::move(end));
}

const bool known = Modules::with_replay<MgLaceext>("assets/levels/levelext/mg_laceext/mod_laceext");

} // namespace

} // namespace game
