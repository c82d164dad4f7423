// Numbered stars. When they are lit in their order, a picture appears.
#include "game/levels/level/mg_casket/rules/stars.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/places/angles.h"

namespace game::casket {

namespace {

class StarPicture : public StageWith<Stars> {
  public:
    using StageWith::StageWith;

    void reset(Action end) override;
    void solve(Action end) override;
    void finish(Action end) override;
    Acts celebration() override { return give_way(1); }

  private:
    void build() override;
    void add_ray(int star);
    void show_board() override;

    void click();
    void light_next(double time);
    void sparkle(int star);
    void grow(int star, double to, double time) {
        motion.animate(number(star), scale_xy, {{time, linear, to, to}});
    }

    std::string star(int i) const { return part("spr", "star_", i); }
    std::string number(int i) const { return part("txt", "star_", i); }
    static constexpr double LARGE = 1.2; // the size of the number that comes next
};

// -- the board

void StarPicture::build() {
    for (int i = 1; i <= Stars::COUNT; ++i) {
        const Vec at = scene.get_place(star(i));
        set_picture(star(i), "star", {50, 50});
        scene.set(star(i), {{blendmode, 2},
                            {inputrect_init, 1},
                            {inputrect_x, -35},
                            {inputrect_y, -35},
                            {inputrect_w, 70},
                            {inputrect_h, 70}});
        on_click(*this, star(i), [this] { click(); });
        if (i > 1) add_ray(i);

        const std::string sparks = part("fx", "star_", i);
        scene.create(sparks, Kind::particles, root);
        scene.set(sparks, Words::res, file("star_fx"));
        scene.set(sparks, {{pos_z, 12}, {active, 0}, {input, 0}});
        scene.set(sparks, pos_xy, at);

        scene.create(number(i), Kind::text, root);
        scene.set(number(i), Words::text, std::to_string(i));
        scene.set(number(i), Words::font, "assets/fonts/arial");
        scene.set(number(i), {{font_size, 24},
                              {display_outline, 1},
                              {outline_size, 2},
                              {text_g, 0.84},
                              {text_b, 0},
                              {input, 0},
                              {pos_z, 9}});
        scene.set(number(i), pos_xy, at + Vec{0, 5});
    }
}

/// Adds a ray from the star before. It lights up together with its star, and so the picture grows.
void StarPicture::add_ray(int i) {
    constexpr double LENGTH = 100;
    const Vec back = scene.get_place(star(i - 1)) - scene.get_place(star(i));
    const std::string ray = star(i) + "_ray";
    add_picture(ray, star(i), "ray", {LENGTH, 10});
    scene.set(ray, pos_xy, back * 0.5);
    scene.set(ray, {{scale_x, engine::distance({}, back) / LENGTH}, {ang, AngGip({}, back)}});
}

void StarPicture::show_board() {
    for (int i = 1; i <= Stars::COUNT; ++i) {
        const double size = i == board.next ? LARGE : 1;
        scene.set(star(i), {{input, i == board.next}, {alp, board.lit(i)}});
        scene.set(number(i), {{alp, !board.lit(i)}, {scale_x, size}, {scale_y, size}});
    }
}

// -- a move

/// Only the next star takes clicks.
void StarPicture::click() {
    if (!begin_move()) return;
    constexpr double TIME = 0.2;
    sound.SoundSfx("aud_clk_star_" + std::to_string(engine.random.whole(1, 5)));
    light_next(TIME);
    timers.StartTimer(TIME, [this] { moved(); });
}

void StarPicture::light_next(double time) {
    const int now = board.next++;
    scene.set(star(now), input, 0);
    motion.fade(star(now), 1, time);
    motion.fade(number(now), 0, time);
    grow(now, 1, time);
    sparkle(now);
    if (solved()) return;
    scene.set(star(board.next), input, 1);
    grow(board.next, LARGE, time);
}

void StarPicture::sparkle(int star) {
    const std::string sparks = part("fx", "star_", star);
    scene.set(sparks, active, 1);
    motion.splash(sparks);
}

// -- reset and skip

void StarPicture::reset(Action end) {
    constexpr double TIME = 0.25;
    board = {};
    for (int i = 1; i <= Stars::COUNT; ++i) {
        motion.fade(star(i), 0, TIME);
        motion.fade(number(i), 1, TIME);
        grow(i, i == board.next ? LARGE : 1, TIME);
    }
    timers.StartTimer(TIME, [this, end = std::move(end)] {
        show_board();
        end();
    });
}

void StarPicture::solve(Action end) {
    constexpr double TIME = 0.25;
    while (!solved()) light_next(TIME);
    timers.StartTimer(TIME, std::move(end));
}

/// Shows the picture. Then the stars go out one after the other.
void StarPicture::finish(Action end) {
    const std::string picture = part("spr", "cat_color");
    motion.animate(picture, alp, {{1, linear, 1}, {1.5, linear, 1}}, [this, end = std::move(end)] {
        constexpr double APART = 0.04, TIME = 0.25;
        sound.SoundSfx("aud_cats_shine");
        for (int i = 1; i <= Stars::COUNT; ++i) {
            const double start = (i - 1) * APART;
            motion.animate(star(i), alp,
                           {{0, linear, 1}, {start, linear, 1}, {start + TIME, linear, 0}});
            timers.StartTimer(start, [this, i] { sparkle(i); });
        }
        timers.StartTimer(Stars::COUNT * APART + TIME, end);
    });
}

} // namespace

std::unique_ptr<Stage> star_picture(const Services& services, Stage::Setting setting) {
    return std::make_unique<StarPicture>(services, std::move(setting));
}

} // namespace game::casket
