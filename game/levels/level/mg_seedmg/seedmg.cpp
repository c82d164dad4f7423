// Behind the small window of the mansion a diamond hangs among balls of glass. The companion shoots
// it free.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/levels/level/mg_seedmg/aim.h"
#include "game/places/angles.h"
#include "game/places/each_frame.h"
#include "game/places/hover.h"
#include "game/places/minigame.h"
#include "game/places/object_pool.h"
#include "game/presentation/cursor.h"
#include "game/presentation/effects.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <map>

namespace game {

namespace {

constexpr char PICTURES[] = "assets/levels/level/mg_seedmg/";
constexpr double SPEED = 900;      // of a ball, in pixels a second
constexpr double CHANGE = 0.2;     // seconds in which the balls change hands
constexpr double OFF_SCREEN = 800; // the height at which the field is out of sight
constexpr Color TINTS[] = {{1, 1, 1}, {1, 0, 0}, {0, 1, 0}, {0.55, 0.55, 1}, {1, 1, 0}};

class MgSeedmg : public MinigameWith<Bubbles> {
  public:
    MgSeedmg(const Services& services, const std::string& name);

    void Init() override;
    void PreOpen() override;
    void Close() override;

  private:
    using Cell = Bubbles::Cell;

    void bind_field();
    void bind_hands();

    // the field
    void show_board() override;
    std::string new_ball(int content);
    void bring_up(double from);
    void move_field(Action end);
    double sink_field();
    void show_progress();
    double field_height() const { return scene.get(field_, pos_y); }

    // the hands
    void show_sack();
    void tie_to_hands(double seconds = 0);
    void load(Action end);
    void change_hands();
    void drop_all_in_hand();
    void idle();

    // a shot
    void take_aim();
    void show_arrow(bool seen);
    void shoot();
    void fly(const Flight& flight);
    void settle(const Flight& flight);
    void burst(Cell cell);
    void drop(Cell cell);
    void drop(const std::string& ball);
    void lose_ball();
    void end_flight();
    void end_part_of_shot();

    void when_loaded(const Action& act);
    void reset(Action end) override;
    void solve(Action end) override { when_loaded(end); }
    void celebrate(Action end) override;

    ObjectPool sparks(const char* sort, const char* picture, double depth);
    void dye(const std::string& object, int color) { scene.set_color(object, TINTS[color]); }
    /// Gives an object another parent, but leaves it where it is seen now.
    void hand_over(const std::string& object, const std::string& parent) {
        const Vec at = scene.place_in(object, parent);
        scene.attach(object, parent);
        scene.set(object, pos_xy, at);
    }

    const std::string field_ = own("obj_seedmg_block_root"), air_ = own("obj_seedmg_arrow_root");
    const std::string hands_ = own("anm_seedmg_anm_hands"), body_ = own("anm_seedmg_anm_body");
    const std::string hands_move_ = own("mg_seedmg_gun_anims"),
                      field_moves_ = own("mg_seedmg_blocks_root_pos_y_normer");
    ObjectPool balls_, trails_, bursts_;

    std::map<Cell, std::string> hanging_;
    std::vector<std::string> in_hand_; // the next balls, in the order of the shots
    Flight aim_;
    std::string shot_, trail_; // the ball that flies
    int color_ = 0;            // of that ball
    int parts_of_shot_ = 0;    // that still run: the flight, and the hands
    bool follows_ = false;     // true while the arrow follows the pointer
};

MgSeedmg::MgSeedmg(const Services& services, const std::string& name)
    : MinigameWith(services, name, {.host = "mansion", .ambience = "aud_mg_casket_1_env"}),
      balls_(*this, own("obj_seedmg_block"), field_,
             [this](const std::string& ball) {
                 scene.create(ball, Kind::picture); // the pool has made a group, as "obj_" says
                 scene.set(ball, {{width, 36}, {height, 36}, {input, 0}});
             }),
      trails_(sparks("partsys_seedmg_block_fly_fx", "fx_fly", 199)),
      bursts_(sparks("partsys_seedmg_block_blow_fx", "glass_fx2", 99)) {}

ObjectPool MgSeedmg::sparks(const char* sort, const char* picture, double depth) {
    return {*this, own(sort), field_, [=, this](const std::string& one) {
                scene.set(one, Words::res, PICTURES + std::string(picture));
                scene.set(one, {{input, 0}, {pos_z, depth}});
            }};
}

void MgSeedmg::Init() {
    const std::string diamond = own("spr_seedmg_diamond");
    step(own("win_seedmg")).opens(show({diamond}));
    // The companion leaves with it.
    step("get_diamond")
        .comes(Step::Comes::at_start)
        .acts({mark({"get_diamond"}), change(pose(body_, "fool", 0)), change(pose(hands_, "m", 0)),
               meanwhile({fade(hands_, 1, 0, 0.2)}),
               together({game::fly(body_, COMPANIONS_PLACE),
                         call([this] { leave_if_finished("get_diamond"); })})})
        .stays()
        .companion_returns();
    bind_field();
    bind_hands();
}

/// The player pulls the arrow and lets go. In a replay with a mouse, they point and click.
void MgSeedmg::bind_field() {
    const std::string area = own("obj_seedmg_input_root"), pull = own("obj_seedmg_input_drag");
    if (replayed() && !engine.platform.mobile()) {
        scene.set(area, On::mouse_enter, [this] {
            cursor.ShCur(CURSOR_HAND);
            follows_ = true;
            take_aim();
        });
        scene.set(area, On::mouse_leave, [this] {
            cursor.ShCur(CURSOR_DEFAULT);
            follows_ = false;
            show_arrow(false);
        });
        scene.set(area, On::mouse_down, [this] {
            take_aim(); // a finger taps without having pointed there before
            shoot();
        });
        each_frame(*this, name, [this] {
            if (follows_) take_aim();
        });
    } else {
        scene.set(area, On::mouse_down, [this, pull] { engine.pointer.start_drag(pull); });
        scene.set(pull, On::drag_start, [this] { take_aim(); });
        scene.set(pull, On::drag_move, [this] { take_aim(); });
        scene.set(pull, On::drop, [this] { shoot(); });
    }
}

void MgSeedmg::bind_hands() {
    const std::string light = own("spr_seedmg_arrow2_light");
    for (const std::string& zone : {own("obj_seedmg_gun_root"), own("obj_seedmg_gun_root_2")}) {
        scene.set(zone, On::mouse_down, [this] { change_hands(); });
        scene.set(zone, toggles, 1);
        on_hover(*this, zone, {.light = light, .seconds = 0.5, .strength = 0.5});
    }
}

// -- the player comes and goes

void MgSeedmg::PreOpen() {
    const bool first_time = !progress.IsEventStart(own("win_seedmg"));
    if (!replayed()) engine.mobile.call("touch drag", 0);
    Minigame::PreOpen();
    if (first_time) bring_up(0); // the player sees the diamond, and how far it is
}

void MgSeedmg::Close() {
    Minigame::Close();
    if (!replayed()) engine.mobile.call("touch drag", 1);
}

// -- the field

void MgSeedmg::show_board() {
    for (const auto& [cell, ball] : std::exchange(hanging_, {})) balls_.put_back(ball);
    for (const std::string& ball : std::exchange(in_hand_, {})) balls_.put_back(ball);
    for (const Cell cell : board.taken()) {
        const std::string ball = hanging_[cell] = new_ball(board[cell]);
        scene.set(ball, pos_xy, place_of(cell));
    }
    scene.attach(own("fx_seedmg_diamond_fx"), hanging_[board.diamond()]);
    for (const int color : board.hands) in_hand_.push_back(new_ball(color));
    tie_to_hands();
    show_sack();
    scene.set(field_, pos_y, resting_height(board));
    show_progress();
    idle();
}

std::string MgSeedmg::new_ball(int content) {
    const std::string ball = balls_.take();
    scene.set(ball, Words::res, PICTURES + ("block" + std::to_string(content)));
    scene.set(ball, pos_xy, Vec{}); // not where it fell before
    scene.set(
        ball,
        {{pos_z, content == Bubbles::DIAMOND ? 99 : 0}, {ang, 0}, {scale_x, 1}, {scale_y, 1}});
    return ball;
}

/// Lets the field rise into place from that height, where it waits while the hands take their first
/// balls. The player's clicks are locked until it is there.
void MgSeedmg::bring_up(double from) {
    for (const std::string& ball : std::exchange(in_hand_, {})) balls_.put_back(ball);
    show_sack();
    load([this] { save(); });
    locks.LockCustom(field_moves_, 1);
    scene.set(field_, pos_y, from);
    timers.StartTimer(3, [this] {
        sound.SoundSfx("aud_reset_seedmg_rise");
        move_field([this] {
            scene.set(air_, pos_z, 1);
            locks.LockCustom(field_moves_, 0);
        });
    });
}

/// Moves the field to where its lowest balls hang well above the hands.
void MgSeedmg::move_field(Action end) {
    const double from = field_height(), to = resting_height(board);
    show_progress();
    motion.animate(field_, pos_y, {{std::sqrt(std::abs(from - to) / 200), ease_in_out, to}},
                   std::move(end));
}

/// Returns how long it takes.
double MgSeedmg::sink_field() {
    const double time = std::pow((OFF_SCREEN - field_height()) / 400, 0.75);
    scene.set(air_, pos_z, 3);
    motion.animate(field_, pos_y, {{time, ease_in, OFF_SCREEN}});
    return time;
}

/// Lets the bar grow with the rows that are gone.
void MgSeedmg::show_progress() {
    constexpr double LENGTH = 440, FIRST_ROWS = 54, FOR_DIAMOND = 3, TIME = 0.25;
    const double rows = static_cast<double>(board.rows.size()) - FOR_DIAMOND;
    const double left = LENGTH * (1 - std::clamp(rows / FIRST_ROWS, 0.0, 1.0));
    const std::string bar = own("spr_seedmg_path_int_life");
    motion.animate(own("spr_seedmg_path_int_head"), pos_y, {{TIME, ease_in_out, -left}});
    motion.animate(bar, croprect_y, {{TIME, ease_in_out, (LENGTH / 2 - left) / 2}});
    motion.animate(bar, croprect_h, {{TIME, ease_in_out, left / 2}});
}

// -- the hands

/// Shows how many balls the hands have not taken yet.
void MgSeedmg::show_sack() {
    const auto left = board.sack + board.hands.size() - in_hand_.size();
    scene.set(own("txt_seedmg_gun_counter"), Words::text, std::to_string(left));
}

/// Puts each ball into its hand. Given a time, the balls move there from where they are.
void MgSeedmg::tie_to_hands(double seconds) {
    constexpr const char* TAGS[] = {"left", "right"};
    for (std::size_t i = 0; i < in_hand_.size(); ++i) {
        const Vec from = scene.place_in(in_hand_[i], hands_);
        scene.attach_to_tag(in_hand_[i], hands_, TAGS[i]);
        scene.set(in_hand_[i], pos_xy, {0, 0});
        const Vec away = from - scene.place_in(in_hand_[i], hands_);
        if (seconds > 0)
            motion.animate(in_hand_[i], pos_xy,
                           {{0, linear, away.x, away.y}, {seconds, ease_in_out, 0, 0}});
    }
}

/// Moves the remaining ball to the other hand, and takes a new one from the sack.
void MgSeedmg::load(Action end) {
    locks.LockCustom(hands_move_, 1);
    Acts acts;
    if (!in_hand_.empty()) acts.push_back(play(hands_, "change", "aud_clk_menu"));
    tie_to_hands(CHANGE);
    if (in_hand_.size() < board.hands.size()) {
        acts.push_back(call([this] {
            in_hand_.push_back(new_ball(board.hands[in_hand_.size()]));
            timers.StartTimer(0.25, [this] { show_sack(); }); // when it is out of the sack
            scene.attach_to_tag(in_hand_.back(), hands_, "right");
            motion.animate(in_hand_.back(), scale_xy,
                           {{0, linear, 0, 0}, {CHANGE, ease_out, 1, 1}});
        }));
        acts.push_back(play(hands_, "reload"));
    }
    run(*this, std::move(acts), [this, end = std::move(end)] {
        motion.pose(hands_, "shoot", 0);
        if (in_hand_.size() < board.hands.size()) return load(end);
        tie_to_hands();
        locks.LockCustom(hands_move_, 0);
        end();
    });
}

void MgSeedmg::change_hands() {
    if (in_hand_.size() != 2 || !locks.Lock(1)) return;
    std::swap(board.hands[0], board.hands[1]);
    std::swap(in_hand_[0], in_hand_[1]);
    tie_to_hands(CHANGE);
    run(*this, {play(hands_, "change", "aud_clk_menu")}, [this] {
        motion.pose(hands_, "shoot", 0);
        save();
        locks.Lock(0);
    });
}

void MgSeedmg::drop_all_in_hand() {
    for (const std::string& ball : std::exchange(in_hand_, {})) {
        hand_over(ball, field_);
        drop(ball);
    }
}

void MgSeedmg::idle() {
    constexpr const char* WAYS[] = {"static3", "static3", "static3", "static3",
                                    "static1", "static1", "static2"};
    motion.play(body_, WAYS[engine.random.whole(0, std::size(WAYS) - 1)], [this] { idle(); });
}

// -- aiming

void MgSeedmg::take_aim() {
    if (in_hand_.empty()) return;
    const Vec from = scene.place_in(in_hand_.front(), air_);
    aim_ = aim(board, field_height(), from, engine.pointer.place());
    show_arrow(aim_.allowed());
}

/// Shows the arrow along the ball's first straight flight. At a wall it bends as the ball does.
void MgSeedmg::show_arrow(bool seen) {
    constexpr double LENGTH = 36, AFTER_WALL = 25; // of the arrow's parts
    const auto& [from, to, end, ball] = aim_;
    const bool at_wall = end == Flight::at_wall;
    const double way = AngGip(from, to);
    const double next = at_wall ? AngGip(to, {from.x, 2 * to.y - from.y}) : way;
    const auto show = [&](const char* name, bool needed, Vec at, double angle, double length) {
        const std::string part = own("spr_seedmg_input_arrow") + name;
        scene.set(part, pos_xy, at);
        scene.set(part, {{visible, seen && needed}, {ang, angle}, {scale_x, length / LENGTH}});
        dye(part, board.hands.empty() ? 0 : board.hands.front());
    };
    const Vec tip = at_wall ? to + Vec{std::cos(next), -std::sin(next)} * AFTER_WALL : to;
    show("_body", true, from, way, distance(from, to));
    show("_body_midle", at_wall, to, next, LENGTH);
    show("_body_next", at_wall, to, next, AFTER_WALL);
    show("", true, tip, next, LENGTH);
}

// -- a shot: the ball flies while the hands take the next one

void MgSeedmg::shoot() {
    show_arrow(false);
    if (in_hand_.empty() || !aim_.allowed() || !locks.Lock(1)) return;
    run(*this, {play(hands_, "shoot", "aud_ball_shot")}, [this] {
        color_ = board.shoot();
        shot_ = in_hand_.front();
        in_hand_.erase(in_hand_.begin());
        hand_over(shot_, air_);
        trail_ = trails_.take();
        dye(trail_, color_);
        motion.restart_particles(trail_);
        parts_of_shot_ = 2;
        fly(aim_);
        load([this] { end_part_of_shot(); });
    });
}

void MgSeedmg::fly(const Flight& flight) {
    const double time = distance(flight.from, flight.to) / SPEED;
    const auto way = [&](Vec origin) {
        const Vec from = flight.from - origin, to = flight.to - origin;
        return Keys{{0, linear, from.x, from.y}, {time, linear, to.x, to.y}};
    };
    motion.animate(trail_, pos_xy, way({0, field_height()}));
    motion.animate(shot_, pos_xy, way({}), [this, flight] {
        if (flight.end == Flight::at_ball) return settle(flight);
        if (flight.end == Flight::at_floor) return lose_ball();
        sound.SoundSfx("aud_ball_hit_the_wall");
        fly(bounce(board, field_height(), flight));
    });
}

void MgSeedmg::lose_ball() {
    balls_.put_back(shot_);
    end_flight();
}

void MgSeedmg::settle(const Flight& flight) {
    const auto cell = landing(board, field_height(), flight);
    if (!cell) return lose_ball();
    board[*cell] = color_;
    hanging_[*cell] = shot_;
    hand_over(shot_, field_);
    if (board.bursts(*cell)) {
        sound.SoundSfx("aud_ball_crash");
        return burst(*cell);
    }
    sound.SoundSfx("aud_ball_hit_the_wall");
    const Vec to = place_of(*cell);
    const Keys way = {{distance(scene.get_place(shot_), to) / SPEED, linear, to.x, to.y}};
    motion.animate(trail_, pos_xy, way);
    motion.animate(shot_, pos_xy, way, [this] { end_flight(); });
}

void MgSeedmg::burst(Cell cell) {
    for (const Cell one : board.group(cell)) {
        const std::string sparks = bursts_.take(3);
        scene.set(sparks, pos_xy, scene.get_place(hanging_[one]));
        dye(sparks, color_);
        motion.splash(sparks);
        drop(one);
    }
    for (const Cell one : board.loose()) drop(one);
    end_flight();
}

void MgSeedmg::drop(Cell cell) {
    board[cell] = Bubbles::FREE;
    drop(hanging_[cell]);
    hanging_.erase(cell);
}

void MgSeedmg::drop(const std::string& ball) {
    scene.set(ball, pos_z, 3);
    balls_.put_back(ball, effects.Fall(ball, 900 - field_height(), 50));
}

void MgSeedmg::end_flight() {
    motion.stop_emitting(trail_);
    trails_.put_back(trail_, 3);
    board.leave_one_free_row();
    if (std::abs(field_height() - resting_height(board)) > 5) sound.SoundSfx("aud_balls_fall");
    move_field([this] { end_part_of_shot(); });
}

void MgSeedmg::end_part_of_shot() {
    if (--parts_of_shot_ > 0) return;
    if (board.solved()) return win();
    if (board.hands.empty()) return start_over(); // the sack is empty, too
    save();
    locks.Lock(0);
}

// -- reset, skip and win

/// Waits until the hands have taken their ball and the field has come up. The buttons are locked
/// until then, but the bot skips a game without the buttons.
void MgSeedmg::when_loaded(const Action& act) {
    if (!locks.IsAnyCustomNow()) return act();
    timers.StartTimer(0.1, [this, act] { when_loaded(act); });
}

void MgSeedmg::reset(Action end) {
    when_loaded([this, end = std::move(end)] {
        drop_all_in_hand();
        sound.SoundSfx(own("aud_reset_seedmg_fall"));
        timers.StartTimer(sink_field(), [this, end] {
            board = {};
            show_board();
            bring_up(OFF_SCREEN);
            end();
        });
    });
}

/// Lets the field sink, and the diamond come to the hands.
void MgSeedmg::celebrate(Action end) {
    const std::string diamond = hanging_[board.diamond()], prize = own("spr_seedmg_diamond");
    sound.SoundSfx("aud_win_seedmg");
    motion.fade(own("spr_seedmg_arrow2_light"), 0, 0.5);
    const Vec from = scene.place_in(diamond, name);
    scene.attach_to_tag(diamond, hands_, "left");
    scene.set(diamond, pos_xy, {0, 0});
    const Vec to = scene.place_in(diamond, name);
    scene.attach(diamond, name);
    scene.set(diamond, pos_z, 33);
    drop_all_in_hand();

    const double time = std::abs(from.y - to.y) / 500;
    motion.animate(diamond, pos_x, {{0, linear, from.x}, {time, linear, to.x}});
    motion.animate(
        diamond, pos_y,
        {{0, linear, from.y}, {0.1 * time, ease_out, from.y - 25}, {time, ease_in, to.y}});
    timers.StartTimer(std::max(time, sink_field()), [=, this, end = std::move(end)] {
        balls_.put_back(diamond);
        scene.set(prize, pos_xy, to);
        end();
        if (!replayed()) perform("get_diamond");
    });
}

const bool known = Modules::with_replay<MgSeedmg>("assets/levels/level/mg_seedmg/mod_seedmg");

} // namespace

} // namespace game
