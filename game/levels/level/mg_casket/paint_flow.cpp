// A gingerbread house of buttons and sugar canals, and four buckets of icing. Icing flows through
// the buttons that are pushed in. Each button has to get the colour of its rim.
#include "game/levels/level/mg_casket/rules/paints.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/places/angles.h"

#include <array>

namespace game::casket {

namespace {

constexpr double TIME = 0.25; // from one button to the next
constexpr Vec SIZE = {60, 60};

constexpr std::array<Color, 1 + Paints::BUCKETS> COLORS = {
    rgb(255, 255, 255), rgb(255, 54, 255), rgb(250, 255, 33), rgb(159, 69, 27), rgb(45, 192, 66)};

class PaintFlow : public StageWith<Paints> {
  public:
    using StageWith::StageWith;

    Acts opening() override;
    void reset(Action end) override;
    void finish(Action end) override;
    /// Leaves everything to finish().
    void solve(Action end) override { end(); }
    Acts celebration() override;

  private:
    void build() override;
    void add_rim(int cell, const char* picture, int color);
    void add_channel(int one, int other);
    void show_board() override;

    void click(int cell);
    void press(int cell);
    void pour(int bucket);
    void paint(int cell, double after);
    void burst(int cell, int color);

    std::string paint_on(int cell) const { return part("spr", "color", cell); }
};

// -- the board

void PaintFlow::build() {
    motion.pose(part("anm", "anm"), "first_stop", 0);
    for (int cell = 1; cell <= Paints::CELLS; ++cell) {
        for (const int next : Paints::channels(cell))
            if (cell < next) add_channel(cell, next);
        set_picture(paint_on(cell), "paint", SIZE);
        if (!Paints::is_button(cell)) continue;
        add_rim(cell, "rim", Paints::wanted(cell));
        set_picture(part("spr", "uppush", cell), "button", SIZE);
        add_light(*this, part("spr", "rim", cell));
        on_click(*this, paint_on(cell), [this, cell] { click(cell); },
                 {.light = part("spr", "rim", cell, "_focus")});
        scene.set(paint_on(cell), toggles, 1);
    }
    for (int bucket = 1; bucket <= Paints::BUCKETS; ++bucket) {
        const std::string zone = part("obj", "paint_", bucket);
        add_rim(Paints::outlet(bucket), "spout", bucket);
        add_light(*this, part("anm", "anm_paint_", bucket));
        on_click(*this, zone, [this, bucket] { pour(bucket); },
                 {.light = part("anm", "anm_paint_", bucket, "_focus")});
    }
}

Acts PaintFlow::opening() {
    Objects buckets;
    for (int bucket = 1; bucket <= Paints::BUCKETS; ++bucket)
        buckets.push_back(part("anm", "anm_paint_", bucket));
    return {change(hide(buckets)), play(part("anm", "anm"), "first"),
            change(pose(part("anm", "anm"), "first_stop", 0)), change(reveal(buckets))};
}

/// Adds a rim, which shows the colour that a button has to get, or that of a spout's paint.
void PaintFlow::add_rim(int cell, const char* picture, int color) {
    const std::string rim = part("spr", "rim", cell);
    add_picture(rim, root, picture, SIZE);
    scene.set(rim, pos_xy, scene.get_place(paint_on(cell)));
    scene.set(rim, pos_z, -0.5);
    scene.set_color(rim, COLORS[color]);
}

void PaintFlow::add_channel(int one, int other) {
    const Vec a = scene.get_place(paint_on(one)), b = scene.get_place(paint_on(other));
    const std::string channel = part("spr", "channel", one, "_", other);
    constexpr double LENGTH = 100;
    add_picture(channel, root, "channel", {LENGTH, 10});
    scene.set(channel, pos_xy, (a + b) * 0.5);
    scene.set(channel,
              {{scale_x, engine::distance(a, b) / LENGTH}, {ang, AngGip(a, b)}, {pos_z, -1}});
}

void PaintFlow::show_board() {
    for (int cell = 1; cell <= Paints::CELLS; ++cell) {
        const auto [pushed, color] = board[cell];
        scene.set_color(paint_on(cell), COLORS[color]);
        scene.set(paint_on(cell), alp, color > 0);
        if (Paints::is_button(cell))
            scene.set(part("spr", "uppush", cell), {{alp, !pushed}, {pos_z, 2}});
    }
}

// -- buttons: pressing one does not lock the others

void PaintFlow::click(int cell) {
    press(cell);
    keep();
}

void PaintFlow::press(int cell) {
    sound.SoundOnce("aud_clk_ho");
    board.press(cell);
    motion.animate(paint_on(cell), alp, {{TIME, ease_in, 0}});
    motion.animate(part("spr", "uppush", cell), alp,
                   {{TIME, ease_out, board[cell].pushed ? 0. : 1.}});
}

// -- buckets

void PaintFlow::pour(int bucket) {
    if (!begin_move()) return;
    const int outlet = Paints::outlet(bucket);
    sound.SoundSfx("aud_clk_bucket");
    motion.play(part("anm", "anm_paint_", bucket), "bucket" + std::to_string(bucket));
    burst(outlet, bucket);
    scene.set_color(paint_on(outlet), COLORS[bucket]);
    motion.animate(
        paint_on(outlet), alp,
        {{0, linear, 0}, {TIME, ease_out, 1}, {2 * TIME, ease_in, 1}, {3 * TIME, ease_in, 0}});
    timers.StartTimer(1.5 * TIME, [this, bucket] {
        const Paints::Flow flow = board.pour(bucket);
        for (const auto& [cell, depth] : flow.painted) paint(cell, (depth - 1) * TIME);
        timers.StartTimer((flow.depth - 1) * TIME, [this] { moved(); });
    });
}

/// Waits for `after` seconds, and then fades the cell over to its present colour.
void PaintFlow::paint(int cell, double after) {
    const std::string paint = paint_on(cell);
    const int color = board[cell].color;
    const auto [r, g, b] = COLORS[color];
    const auto now = [&](engine::Property p) { return scene.get(paint, p); };
    motion.animate(paint, alp,
                   {{0, linear, now(alp)}, {after, linear, now(alp)}, {after + TIME, linear, 1}});
    motion.animate(paint, engine::Property::color,
                   {{after, linear, now(color_r), now(color_g), now(color_b)},
                    {after + TIME, linear, r, g, b}});
    timers.StartTimer(after, [this, cell, color] { burst(cell, color); });
}

void PaintFlow::burst(int cell, int color) {
    const std::string paint = paint_on(cell), drops = paint + "_fx";
    sound.SoundOnce("aud_clk_ho_2");
    if (!scene.exists(drops)) {
        scene.create(drops, Kind::particles, root);
        scene.set(drops, Words::res, "assets/interface/resources/effects_ho_fast");
        scene.set(drops, Words::mask, paint);
        scene.set(drops, {{input, 0}, {blendmode, 2}, {pos_z, 50}});
        scene.set(drops, pos_xy, scene.get_place(paint));
    }
    scene.set_color(drops, COLORS[color]);
    motion.splash(drops);
}

// -- reset and skip

void PaintFlow::reset(Action end) {
    double time = 0;
    for (int cell = 1; cell <= Paints::CELLS; ++cell) {
        if (!board[cell].pushed) continue;
        press(cell);
        time = TIME;
    }
    timers.StartTimer(time, std::move(end));
}

/// Pushes all buttons in and shows their right colours once more.
void PaintFlow::finish(Action end) {
    for (int cell = 1; cell <= Paints::CELLS; ++cell) {
        if (!Paints::is_button(cell)) continue;
        if (!board[cell].pushed) press(cell);
        board[cell].color = Paints::wanted(cell);
        paint(cell, 0);
    }
    timers.StartTimer(TIME, std::move(end));
}

/// The buckets go, the house opens, and the box is done with its last game.
Acts PaintFlow::celebration() {
    const std::string house = part("anm", "anm"), buckets = part("obj", "bucket_root"),
                      words = in_box("txt", in_box("txt", "ends"));
    sound.SoundSfx("aud_win_last_casket_mg");
    motion.pose(house, "final", 0);
    return {wait(1),
            fade(buckets, 1, 0, 0.5),
            change(remove({buckets})),
            meanwhile({play(house, "final")}),
            wait(0.6),
            call([=, this] {
                motion.animate(words, alp, {{0, linear, 0}, {2.1, linear, 0}, {2.35, linear, 1}});
            }),
            play(in_box("anm", "anm_cube"), "cube_anim_death")};
}

} // namespace

std::unique_ptr<Stage> paint_flow(const Services& services, Stage::Setting setting) {
    return std::make_unique<PaintFlow>(services, std::move(setting));
}

} // namespace game::casket
