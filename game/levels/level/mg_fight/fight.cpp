// The end of the story. Berta lets her Grudges loose, and the thanks in the Good Ball melt them.
#include "game/core/events.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/levels/level/mg_fight/foes.h"
#include "game/places/angles.h"
#include "game/places/around_films.h"
#include "game/places/hover.h"
#include "game/places/minigame.h"
#include "game/places/object_pool.h"
#include "game/presentation/port.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <algorithm>
#include <map>
#include <set>

namespace game {

namespace {

using Cell = Grudges::Cell;
using std::to_string;

constexpr char PICTURES[] = "assets/levels/level/mg_fight/";
constexpr char HUM[] = "aud_connection_env"; // of a chain
constexpr double W = 100;                    // from cell to cell
constexpr double FALL_TIME = 0.25, FLIGHT_TIME = 0.15, FOE_TIME = 0.35;
constexpr int FEW_TURNS = 3;
constexpr Color CLR[] = {{0.5, 1, 0.5}, {1, 1, 0.5}, {1, 0.5, 1}, {0.5, 0.5, 1}};
constexpr double FOE_EYE_Y[] = {-10, -5, -15, -10};

Vec place_of(Cell cell) {
    constexpr int MIDDLE = (Grudges::SIDE + 1) / 2;
    return {W / 2 * (cell.column - MIDDLE), W / 2 * (cell.row - MIDDLE)};
}

// The parts of a chip: the chip "obj_fight_block_3" has "anm_fight_block_3_static" and so on.
std::string awake(const std::string& chip) {
    return "anm_" + short_name(chip) + "_static";
}
std::string asleep(const std::string& chip) {
    return "anm_" + short_name(chip) + "_sleep";
}
std::string eyes(const std::string& chip) {
    return "fx_" + short_name(chip) + "_eyes";
}

class MgFight : public MinigameWith<Grudges> {
  public:
    MgFight(const Services& services, const std::string& name);

    void Init() override;
    void PreOpen() override;
    void Open() override;
    void Close() override;

  private:
    void story();
    void add_control(Cell cell);

    // the field
    void show_board() override;
    void build_chip(const std::string& chip);
    std::string new_chip(int color);
    void show_obstacle(Cell at, double seconds);
    void shake(Cell cell);
    void burst(Cell cell);
    void clear_field();
    void drop(Action end, const std::set<std::string>& falling = {});
    void refill();

    // a chain
    void follow_pointer();
    void link(Cell cell);
    void unlink();
    void let_others_sleep(int color, bool sleep);
    void release();

    // a shot
    void shoot(Grudges::Cells left);
    void fly(Cell cell, Action end);
    void hit(Cell chip);
    void show_turns();

    /// The field that was at rest last: who quits while it is cleared goes on from there.
    Value kept_on_reset() const override { return progress.get("win_" + puzzle(), "state"); }
    void reset(Action end) override;
    void solve(Action end) override { end(); }
    void celebrate(Action end) override {
        run(*this, {change(put_inventory_away()), fade(root_, 1, 0, 0.5)}, std::move(end));
    }

    std::string numbered(const char* stem, Cell at) const {
        return own(stem) + "_" + to_string(at.row) + "_" + to_string(at.column);
    }
    void dye(const std::string& object, int color) { scene.set_color(object, CLR[color - 1]); }

    const std::string root_ = own("obj_fight_mg_root"), field_ = own("obj_fight_block_root"),
                      air_ = own("obj_fight_foe_root"); // both have the same origin
    ObjectPool chips_, links_, trails_;
    Foes foes_{*this, own("obj_fight_foe_"), own("anm_fight_anm_berta")};

    std::map<Cell, std::string> lying_;  // the chip on each cell
    Grudges::Cells tale_;                // the chain that the player draws
    std::vector<std::string> lightning_; // between its chips
};

MgFight::MgFight(const Services& services, const std::string& name)
    : MinigameWith(services, name,
                   {.host = "newyard", .ambience = "aud_mg_fight_env", .needs = {"use_goodball"}}),
      chips_(*this, own("obj_fight_block"), field_,
             [this](const std::string& chip) { build_chip(chip); }),
      links_(*this, own("anm_fight_tale"), field_,
             [this](const std::string& link) { scene.copy(own("anm_fight_lightning"), link); }),
      trails_(*this, own("fx_fight_player_shoot_fx"), air_,
              [this](const std::string& trail) { scene.copy(own("fx_fight_fly_fx"), trail); }) {}

void MgFight::Init() {
    Step& win = step(own("win_fight")).ends(hide({root_}));
    for (const Cell cell : Grudges::inside())
        if (!cell.is_slot()) add_control(cell);
    if (replayed()) return;

    hide({"grm_fight_newyard"}).make(*this); // only a replay can be given up
    win.opens(show({"gfx_fight_clk_outro3_zone"})).leads_to({"clk_outro3"});
    story();
    if (port.ios_lang() == "ja") foes_.write_smaller();
}

void MgFight::story() {
    step("clk_vidonopenfight")
        .on_opening()
        .acts({tell({.video = "vid_fight_vid_berta_turn",
                     .sound = "aud_berta_turn",
                     .voice = "aud_berta_turn_voc",
                     .skip_after = 1,
                     .subtitles = {{"srt_berta_turn_voc", 2, 5.5}}}),
               change(light_up(name))})
        .opens(show({"gfx_fight_goodball_zone"}));

    constexpr char STORM[] = "spr_fight_back2";
    const Act fill = [this](const Services&, Action next) { drop(std::move(next)); };
    step("use_goodball")
        .acts({tell({.video = "vid_fight_vid_use_ball", .sound = "vid_use_ball"}),
               change(put_inventory_away()), change(reveal({STORM, root_})),
               hear("aud_use_goodball_newyard"),
               together({fade(STORM, 0, 1, 0.5), fade(root_, 0, 1, 0.5), fill})})
        .ends(reveal({STORM}), show({root_}))
        .then([this] { save(); });

    step("clk_outro3")
        .on_opening()
        .acts({tell({.video = "vid_fight_vid_outro3",
                     .sound = "aud_outro3",
                     .voice = "aud_outro3_voc",
                     .subtitles = {{"srt_fight_courier_1", 1, 3},
                                   {"srt_fight_card", 4.5, 6.5},
                                   {"srt_fight_lantern", 11.5, 5.5},
                                   {"srt_fight_friends", 17.7, 5.8},
                                   {"srt_fight_courier_2", 24.5, 3}}})})
        .stays()
        .then([this] { engine.mobile.call("gameplay", "level_4"); }, credits(name));
}

/// Adds the object that takes the clicks at a cell. It stays there while the chips fall.
void MgFight::add_control(Cell cell) {
    const std::string control = numbered("obj_fight_control", cell);
    scene.copy(own("obj_fight_control"), control, field_);
    scene.set(control, pos_xy, place_of(cell));
    on_click(*this, control, [this, cell] {
        if (board.has_chip(cell) && tale_.empty()) link(cell);
    });
    scene.set(control, On::drag_move, [this] { follow_pointer(); });
    scene.set(control, On::drag_end, [this] { release(); });
}

// -- the player comes and goes

void MgFight::PreOpen() {
    Minigame::PreOpen();
    if (replayed()) {
        motion.animate(root_, alp, {{0, linear, 0}, {0.5, linear, 1}});
        return refill();
    }
    interface.ButtonMapLock(true);
    events.CallRoomEventHandlers("rm_newyard"); // it is seen behind the battle
    // If the game was quit between the last film and the credits, they are still to come.
    if (progress.IsEventDone("clk_outro3")) credits(name).make(*this);
    if (won() || !progress.IsEventDone("clk_vidonopenfight"))
        darken(name).make(*this);
    else if (progress.IsEventDone("use_goodball"))
        refill(); // if no field was saved
}

void MgFight::Open() {
    if (!replayed()) engine.mobile.call("touch drag", 0);
    Minigame::Open();
}

void MgFight::Close() {
    if (!replayed()) engine.mobile.call("touch drag", 1);
    Minigame::Close();
}

// -- the field

void MgFight::show_board() {
    if (board.dealt == 0) board.deal = engine.random.whole(0, Grudges::DEALS - 1);
    for (const Cell at : Grudges::inside()) {
        if (board.has_chip(at))
            scene.set(lying_[at] = new_chip(board[at].type), pos_xy, place_of(at));
        else if (board[at].type != Grudges::FREE)
            show_obstacle(at, 0);
    }
    foes_.show(board, 0);
    show_turns();
}

void MgFight::build_chip(const std::string& chip) {
    scene.set(chip, input, 0);
    scene.copy(own("anm_fight_chip_sleep"), asleep(chip), chip);
    scene.copy(own("anm_fight_chip_static"), awake(chip), chip);
    scene.copy(own("fx_fight_eyes_fx"), eyes(chip), chip);
}

std::string MgFight::new_chip(int color) {
    const std::string chip = chips_.take(), picture = PICTURES + ("chip" + to_string(color));
    scene.set(chip, pos_z, 0);
    scene.set(awake(chip), Words::res, picture);
    scene.set(asleep(chip), Words::res, picture + "_sleep");
    motion.play(awake(chip), "idle");
    scene.set(eyes(chip), pos_y, FOE_EYE_Y[color - 1]);
    dye(eyes(chip), color);
    motion.stop_particles(eyes(chip));
    return chip;
}

/// Shows a wall or a barrier. One that can be broken shrinks with each hit, until it is gone.
void MgFight::show_obstacle(Cell at, double seconds) {
    const auto [type, hp] = board[at];
    const std::string obstacle =
        numbered(at.is_slot() ? "spr_fight_wall" : "spr_fight_barrier", at);
    if (!scene.exists(obstacle)) {
        scene.create(obstacle, Kind::picture, field_);
        scene.set(obstacle, Words::res,
                  PICTURES + ((at.is_slot() ? "wall_" : "barrier_") + to_string(std::abs(type))));
        scene.set(obstacle, pos_xy, place_of(at));
        scene.set(obstacle,
                  {{width, W}, {height, W}, {input, 0}, {ang, at.column % 2 ? 0 : TURN / 4}});
    }
    const double left = type == Grudges::FREE ? 0 : hp > 0 ? 1.0 * hp / Grudges::HITS : 1;
    motion.animate(obstacle, scale_xy, {{seconds, ease_in_out, left, left}});
}

void MgFight::shake(Cell cell) {
    sound.SoundOnce("aud_clk_chip");
    motion.animate(lying_[cell], scale_xy,
                   {{0.08, ease_in, 0.8, 1.2},
                    {0.2, ease_in_out, 1.15, 0.85},
                    {0.3, ease_in_out, 0.9, 1.1},
                    {0.36, ease_in_out, 1.05, 0.95},
                    {0.4, ease_in_out, 1, 1}});
}

/// Bursts the chip of that cell, wherever it is by now.
void MgFight::burst(Cell cell) {
    const std::string chip = lying_.extract(cell).mapped();
    scene.attach(chip, air_);
    scene.set(chip, pos_z, 44);
    motion.play(awake(chip), "crash", [this, chip] { chips_.put_back(chip); });
}

void MgFight::clear_field() {
    sound.SoundSfx("aud_green_chips_exp");
    while (!lying_.empty()) burst(lying_.begin()->first);
    board.clear();
}

/// Lets the chips fall, cell by cell, until the field is at rest and has a move in it.
void MgFight::drop(Action end, const std::set<std::string>& falling) {
    std::set<std::string> moved;
    for (const auto [from, to] : board.drop()) {
        const auto old = lying_.extract(from);
        const std::string chip = lying_[to] = old ? old.mapped() : new_chip(board[to].type);
        scene.set(chip, pos_xy, place_of(from));
        run(*this, {glide(chip, place_of(to), FALL_TIME)});
        moved.insert(chip);
    }
    if (!std::ranges::includes(moved, falling)) sound.SoundOnce("aud_chips_fall");
    scene.set(field_, croprect_init, !moved.empty()); // new chips come out from under the frame
    if (!moved.empty()) return timers.StartTimer(FALL_TIME, [=, this] { drop(end, moved); });
    if (board.has_move()) return end();
    clear_field();
    drop(std::move(end));
}

void MgFight::refill() {
    locks.Lock(1);
    drop([this] {
        save();
        locks.Lock(0);
    });
}

// -- the player draws a chain

void MgFight::follow_pointer() {
    if (tale_.empty()) return;
    const Vec pointer = scene.to_object(engine.pointer.place(), field_);
    const auto touched = [&](Cell cell) { return distance(pointer, place_of(cell)) < W / 2; };
    if (tale_.size() >= 2 && touched(tale_[tale_.size() - 2])) {
        shake(tale_.back());
        return unlink();
    }
    const Grudges::Cells followers = board.followers(tale_);
    if (const auto next = std::ranges::find_if(followers, touched); next != followers.end())
        link(*next);
}

void MgFight::link(Cell cell) {
    const int color = board[cell].type;
    if (tale_.empty()) {
        sound.SoundSfx("aud_darknes");
        let_others_sleep(color, true);
    } else {
        const Vec from = place_of(tale_.back()), to = place_of(cell);
        const std::string& bolt = lightning_.emplace_back(links_.take());
        scene.set(bolt, pos_xy, from);
        scene.set(bolt, {{ang, AngGip(from, to)}, {scale_x, distance(from, to) / W}});
        motion.play(bolt, "flicker");
    }
    tale_.push_back(cell);
    if (tale_.size() == 2) sound.SoundEnv(HUM, Sound::Env::add);
    motion.restart_particles(eyes(lying_[cell]));
    shake(cell);
}

void MgFight::unlink() {
    const Cell cell = tale_.back();
    tale_.pop_back();
    motion.stop_particles(eyes(lying_[cell]));
    if (tale_.empty()) return let_others_sleep(board[cell].type, false);
    links_.put_back(lightning_.back());
    lightning_.pop_back();
    if (tale_.size() == 1) sound.SoundEnv(HUM, Sound::Env::remove);
}

void MgFight::let_others_sleep(int color, bool sleep) {
    const double time = sleep ? 0.25 : 0.35, light = sleep ? 0.4 : 1;
    for (const auto& [cell, chip] : lying_) {
        if (board[cell].type == color) continue;
        motion.animate(chip, engine::Property::color, {{time, ease_in_out, light, light, light}});
        motion.animate(asleep(chip), alp, {{time, sleep ? ease_out : ease_in, sleep ? 1.0 : 0.0}});
        motion.animate(awake(chip), alp, {{time, sleep ? ease_in : ease_out, sleep ? 0.0 : 1.0}});
    }
}

void MgFight::release() {
    if (tale_.empty()) return;
    sound.SoundSfx("aud_release_chip");
    const Grudges::Cells shot = tale_;
    while (!tale_.empty()) unlink();
    if (shot.size() < Grudges::SHORTEST_SHOT || !locks.Lock(1)) return;

    if (--board.hit_counter <= FEW_TURNS)
        run(*this, {play(own("anm_fight_anm_red"), "red", "aud_hits_left_red")});
    show_turns();
    for (const Cell cell : shot) {
        shake(cell);
        for (const Cell damaged : board.damage_around(cell)) show_obstacle(damaged, 0.3);
    }
    shoot(shot);
}

// -- a shot: the chip that was linked last flies first

void MgFight::shoot(Grudges::Cells left) {
    for (; !left.empty(); left.pop_back()) {
        const Cell cell = left.back();
        if (board.can_be_hit(board[cell].type)) {
            left.pop_back();
            return fly(cell, [this, left] { shoot(left); });
        }
        sound.SoundOnce("aud_green_chips_exp");
        board.shoot(cell);
        burst(cell);
    }
    if (board.solved())
        win();
    else if (board.hit_counter > 0)
        refill();
    else
        start_over();
}

void MgFight::fly(Cell cell, Action end) {
    const int color = board[cell].type;
    const std::string chip = lying_[cell], trail = trails_.take(FLIGHT_TIME + 1);
    const Vec from = place_of(cell), to = foes_.place(color);
    const Keys way = {{0, linear, from.x, from.y}, {FLIGHT_TIME, ease_in, to.x, to.y}};
    sound.SoundOnce("aud_chip_flyes_and_exp");
    dye(trail, color);
    motion.restart_particles(trail);
    motion.animate(trail, pos_xy, way, [this, trail] { motion.stop_emitting(trail); });
    scene.attach(chip, air_);
    scene.set(chip, pos_z, 36 + color);
    motion.animate(chip, pos_xy, way, [=, this, end = std::move(end)] {
        hit(cell);
        burst(cell);
        end();
    });
}

void MgFight::hit(Cell chip) {
    const int color = board[chip].type;
    const bool was_locked = board.locked(1);
    board.shoot(chip);
    foes_.flinch(color);
    foes_.show(board, color, 0.4);
    if (board.life(color) > 0) return;
    foes_.berta_plays("berta_aggression");
    if (!was_locked) return;
    sound.SoundSfx("aud_unlock_greens");
    foes_.show(board, 1, FOE_TIME);
}

void MgFight::show_turns() {
    scene.set(own("txt_fight_hit_count"), Words::text, to_string(board.hit_counter));
}

// -- lost, given up, or skipped

void MgFight::reset(Action end) {
    while (!tale_.empty()) unlink();
    clear_field();
    sound.SoundSfx("aud_reset_mg_fight");
    foes_.berta_plays("berta_laughs", [this, end = std::move(end)] {
        board.lives = Grudges().lives;
        board.hit_counter = Grudges::TURNS;
        foes_.show(board, FOE_TIME);
        show_turns();
        drop(end);
    });
}

const bool known = Modules::with_replay<MgFight>("assets/levels/level/mg_fight/mod_fight");

} // namespace

} // namespace game
