// Four snowflakes around a fifth. Each of the four is a ring of quarters, which its arrow turns.
// The quarters that face the middle can be swapped: the fifth snowflake carries them over.
#include "game/levels/level/mg_casket/rules/snowflakes.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/places/angles.h"

#include <cmath>
#include <optional>

namespace game::casket {

namespace {

constexpr int SIZE = Snowflakes::SIZE;
constexpr double MOVE_TIME = 0.35, QUARTER = TURN / 4;
constexpr Vec WINDOW = {512, 166}; // where the reward can be seen from the start
constexpr double SIZE_IN_WINDOW = 0.58;

class SnowflakeRings : public StageWith<Snowflakes> {
  public:
    using StageWith::StageWith;

    void amulet_comes() override { sound.SoundSfx("aud_use_amuletelf5_jewelryshop"); }
    Acts opening() override;
    void resume() override { make({reveal({reward})}, *this); } // seen, but not to be taken yet
    void reset(Action end) override;
    void solve(Action end) override;
    Acts celebration() override;

  private:
    void build() override;
    void add_arrow(int ring);
    void add_quarter(Quarter quarter);
    void show_board() override;
    void open_facing();
    void glow(int ring, bool on);
    void enable(int ring, bool on);
    void show_quarters(bool on);

    void turn(int ring);
    void click(Quarter quarter);
    void swap(Quarter clicked, Quarter held);
    void fly_to_middle(Quarter quarter, Action end);
    void fly_to_ring(Quarter quarter, Action end);
    void fly(const std::string& object, Vec to, double from, double angle, Action end);
    void turn_middle_to_ring(Quarter quarter, Action end);
    void turn_middle(double angle, double time, Action end);
    void change_to(const Snowflakes& snowflakes, Action end);

    std::string ring_name(int ring) const { return part("obj", "place_", ring + 1); }
    std::string name_of(Quarter q) const { return part("obj", "place_", q.type, "_", q.id); }
    std::string arm_at(int ring) const;
    double direction(const std::string& arm) const { return AngGip({}, scene.get_place(arm)); }

    const std::string middle_ = part("obj", "place_0");
    const Vec rest_ = scene.get_place(reward);
    std::optional<Quarter> held_; // on the middle snowflake, though `board` still has it in a ring
};

// -- the board

void SnowflakeRings::build() {
    motion.pose(part("anm", "anm"), "open", LAST_FRAME);
    scene.set(reward, pos_xy, WINDOW);
    scene.set(reward, scale_xy, {SIZE_IN_WINDOW, SIZE_IN_WINDOW});
    for (int ring = 0; ring < SIZE; ++ring) add_arrow(ring);
    for (const auto& snowflake : Snowflakes::sorted().rings)
        for (const Quarter quarter : snowflake) add_quarter(quarter);
}

Acts SnowflakeRings::opening() {
    return {change(reveal({reward})), meanwhile({fade(reward, 0, 1, 0.5)}),
            play(part("anm", "anm"), "open")};
}

void SnowflakeRings::add_arrow(int ring) {
    const std::string arrow = part("spr", "arrow_", ring + 1);
    add_light(*this, arrow);
    on_click(*this, arrow, [this, ring] { turn(ring); }, {.strength = 0.5});
}

void SnowflakeRings::add_quarter(Quarter quarter) {
    constexpr double WIDTH = 86.5;
    const std::string object = name_of(quarter), picture = object + "_spr";
    scene.create(object, Kind::group);
    add_picture(picture, object, std::to_string(quarter.type) + "_" + std::to_string(quarter.id),
                {WIDTH, WIDTH});
    add_light(*this, picture);
    scene.set(picture, {{drawoff_x, quarter.id == 2 || quarter.id == 3 ? WIDTH / 2 : -WIDTH / 2},
                        {drawoff_y, quarter.id > 2 ? WIDTH / 2 : -WIDTH / 2},
                        {ang, (quarter.id - 1) * QUARTER}});
    on_click(*this, picture, [this, quarter] { click(quarter); }, {.strength = 0.5});
}

void SnowflakeRings::show_board() {
    for (int ring = 0; ring < SIZE; ++ring)
        for (int i = 0; i < SIZE; ++i) {
            const std::string object = name_of(board.rings[ring][i]);
            scene.attach(object, ring_name(ring));
            scene.set(object, {{pos_x, 0}, {pos_y, 0}, {ang, -i * QUARTER}});
        }
    open_facing();
}

/// Lets the player take only the quarters that face the middle.
void SnowflakeRings::open_facing() {
    for (int ring = 0; ring < SIZE; ++ring) {
        for (const Quarter quarter : board.rings[ring])
            scene.set(name_of(quarter) + "_spr", input, quarter == board.facing_middle(ring));
        glow(ring, board.complete(ring));
    }
}

void SnowflakeRings::glow(int ring, bool on) {
    const std::string light = part("spr", "place_", ring + 1, "_done_light");
    if (on && scene.get(light, alp) < 0.5) sound.SoundOnce("aud_snowflake_shines");
    motion.animate(light, alp, {{0.25, linear, on ? 0.5 : 0}});
}

void SnowflakeRings::enable(int ring, bool on) {
    const std::string arrow = part("spr", "arrow_", ring + 1);
    const double light = on ? 1 : 0.5;
    scene.set(arrow, input, on);
    motion.animate(arrow, color, {{MOVE_TIME, ease_in_out, light, light, light}});
}

void SnowflakeRings::show_quarters(bool on) {
    for (int ring = 0; ring < SIZE; ++ring) {
        for (const Quarter quarter : board.rings[ring])
            motion.fade(name_of(quarter), on, MOVE_TIME);
        motion.fade(part("spr", "place_", ring + 1, "_done_light"), 0, MOVE_TIME);
    }
}

// -- a ring turns

void SnowflakeRings::turn(int ring) {
    if (!begin_move()) return;
    sound.SoundSfx("aud_clk_arrow");
    motion.play(part("anm", "anm_arrow_", ring + 1), "arrow");
    if (board.complete(ring)) glow(ring, false);
    board.turn(ring);
    for (const Quarter quarter : board.rings[ring]) {
        const std::string object = name_of(quarter);
        const double end = scene.get(object, ang) + Snowflakes::way(ring) * QUARTER;
        motion.animate(object, ang, {{MOVE_TIME, ease_in_out, end}});
    }
    timers.StartTimer(MOVE_TIME, [this] {
        open_facing();
        moved();
    });
}

// -- two quarters are swapped

void SnowflakeRings::click(Quarter quarter) {
    if (!begin_move()) return;
    sound.SoundSfx("aud_clk_snowflake");
    const int ring = board.place_of(quarter).ring;
    const std::optional<Quarter> held = held_;
    if (!held) {
        held_ = quarter;
        glow(ring, false);
        fly_to_middle(quarter, [this] { locks.Lock(0); });
    } else if (held == quarter) {
        held_.reset();
        fly_to_ring(quarter, [this] {
            open_facing();
            locks.Lock(0);
        });
    } else {
        if (board.complete(ring)) glow(ring, false);
        swap(quarter, *held);
    }
}

void SnowflakeRings::swap(Quarter clicked, Quarter held) {
    using Way = void (SnowflakeRings::*)(Quarter, Action);
    const auto act = [this](Way way, Quarter quarter) {
        return Act(
            [=, this](const Services&, Action next) { (this->*way)(quarter, std::move(next)); });
    };
    run(*this,
        {act(&SnowflakeRings::fly_to_middle, clicked), call([=, this] {
             sound.SoundSfx("aud_change_snowflakes");
             board.exchange(clicked, held);
         }),
         act(&SnowflakeRings::turn_middle_to_ring, clicked),
         act(&SnowflakeRings::fly_to_ring, clicked),
         act(&SnowflakeRings::turn_middle_to_ring, held), act(&SnowflakeRings::fly_to_ring, held)},
        [this] {
            held_.reset();
            open_facing();
            moved();
        });
}

/// The arm of the snowflake in the middle, one of six, that is nearest to the ring.
std::string SnowflakeRings::arm_at(int ring) const {
    const Vec there = scene.place(ring_name(ring));
    std::string nearest;
    double least = 9999;
    for (int i = 1; i <= 6; ++i) {
        const std::string arm = middle_ + "_" + std::to_string(i);
        const double far = engine::distance(scene.place(arm), there);
        if (far < least) {
            least = far;
            nearest = arm;
        }
    }
    return nearest;
}

void SnowflakeRings::fly_to_middle(Quarter quarter, Action end) {
    const std::string object = name_of(quarter);
    const int ring = board.place_of(quarter).ring;
    const std::string arm = arm_at(ring);
    const double angle = direction(arm) + TURN / 8; // in the arm's own coordinates
    enable(ring, false);                            // it must not turn while a quarter is missing
    scene.attach(object, root);
    scene.set(object, pos_xy, scene.place(ring_name(ring)));
    fly(object, scene.place(arm), scene.get(object, ang), angle + scene.get(middle_, ang),
        [=, this] {
            scene.attach(object, arm);
            scene.set(object, {{pos_x, 0}, {pos_y, 0}, {ang, angle}});
            end();
        });
}

void SnowflakeRings::fly_to_ring(Quarter quarter, Action end) {
    const std::string object = name_of(quarter);
    const Snowflakes::Place home = board.place_of(quarter);
    const Vec start = scene.place(object);
    const double from = scene.get(object, ang) + scene.get(middle_, ang);
    scene.attach(object, root);
    scene.set(object, pos_xy, start);
    // Until the quarter has landed, its ring does not turn, but a press on the arrow is kept.
    scene.set(part("spr", "arrow_", home.ring + 1), input, 1);
    fly(object, scene.place(ring_name(home.ring)), from, -home.position * QUARTER, [=, this] {
        scene.attach(object, ring_name(home.ring));
        scene.set(object, pos_xy, Vec{});
        enable(home.ring, true);
        end();
    });
}

/// Moves a quarter, turning it the short way. It grows a little in between, as if it came nearer.
void SnowflakeRings::fly(const std::string& object, Vec to, double from, double angle, Action end) {
    const double last = AngNorm(angle);
    motion.animate(object, ang,
                   {{0, linear, AngCloser(AngNorm(from), last)}, {MOVE_TIME, ease_in_out, last}});
    motion.animate(
        object, scale_xy,
        {{0, linear, 1, 1}, {MOVE_TIME / 2, ease_out, 1.2, 1.2}, {MOVE_TIME, ease_in, 1, 1}});
    motion.animate(object, pos_xy, {{MOVE_TIME, ease_in_out, to.x, to.y}}, std::move(end));
}

void SnowflakeRings::turn_middle_to_ring(Quarter quarter, Action end) {
    const double by =
        direction(arm_at(board.place_of(quarter).ring)) - direction(scene.parent(name_of(quarter)));
    const double now = AngNorm(scene.get(middle_, ang)), last = AngNorm(now + by);
    turn_middle(last, 0.2 * std::abs(last - AngCloser(now, last)), std::move(end));
}

void SnowflakeRings::turn_middle(double angle, double time, Action end) {
    const Keys turn = {{0, linear, AngCloser(AngNorm(scene.get(middle_, ang)), angle)},
                       {time, ease_in_out, angle}};
    motion.animate(part("spr", "place_0"), ang, turn);
    motion.animate(middle_, ang, turn, std::move(end));
}

// -- reset and skip

void SnowflakeRings::reset(Action end) {
    turn_middle(0, MOVE_TIME, {});
    change_to({}, std::move(end));
}

void SnowflakeRings::solve(Action end) {
    change_to(Snowflakes::sorted(), std::move(end));
}

void SnowflakeRings::change_to(const Snowflakes& snowflakes, Action end) {
    show_quarters(false);
    timers.StartTimer(MOVE_TIME, [=, this] {
        board = snowflakes;
        held_.reset();
        show_board();
        for (int ring = 0; ring < SIZE; ++ring) enable(ring, true);
        show_quarters(true);
        timers.StartTimer(MOVE_TIME, end);
    });
}

/// Lets the reward come out of its window into the middle of the box.
Acts SnowflakeRings::celebration() {
    const auto now = [this](engine::Property part) { return scene.get(reward, part); };
    motion.animate(reward, color,
                   {{1, linear, now(color_r), now(color_g), now(color_b)}, {1.5, linear, 1, 1, 1}});
    motion.animate(reward, pos_xy,
                   {{1, linear, WINDOW.x, WINDOW.y}, {1.5, ease_in_out, rest_.x, rest_.y}});
    motion.animate(reward, scale_xy,
                   {{1, linear, SIZE_IN_WINDOW, SIZE_IN_WINDOW}, {1.5, ease_in_out, 1, 1}});
    return {change(show({reward})), play(part("anm", "anm"), "final", "aud_win_snowflike_casket"),
            fade(root, 1, 0, 0.5)};
}

} // namespace

std::unique_ptr<Stage> snowflake_rings(const Services& services, Stage::Setting setting) {
    return std::make_unique<SnowflakeRings>(services, std::move(setting));
}

} // namespace game::casket
