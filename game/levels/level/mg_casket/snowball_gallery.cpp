// Elves look out of their hiding places, most of them good. A snowball on a bad one lights a lamp
// of the Christmas tree.
#include "game/levels/level/mg_casket/rules/gallery.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/places/angles.h"
#include "game/places/object_pool.h"
#include "game/presentation/cursor.h"

#include <map>
#include <numeric>
#include <utility>

namespace game::casket {

namespace {

constexpr double MOVE_TIME = 0.35, STAY_TIME = 2; // of an elf
constexpr Vec HAND = {512, 768};                  // at the lower edge of the screen

class SnowballGallery : public StageWith<Gallery> {
  public:
    SnowballGallery(const Services& services, Setting setting);

    void resume() override { start_round(); }
    void pause() override;

    void reset(Action end) override;
    void solve(Action end) override;
    Acts celebration() override;

  private:
    void build() override { snowball_over(part("obj", "cur_snow")); }
    void show_board() override;

    void start_round();
    void come_out(int place, bool good);
    double hide_all();
    void hide(const std::string& elf, bool good);

    void snowball_over(const std::string& object);
    void hold_snowball(bool holds);
    void throw_at(const std::string& elf, bool good);
    void land_on(const std::string& elf, bool good);
    void hit(bool good);

    struct Elves {
        ObjectPool elves, snow; // a snowball leaves snow on them
    };
    Elves make_elves(const std::string& sort, const std::string& picture, bool good);
    Elves& of(bool good) { return good ? good_ : bad_; }
    std::string lamp(int number) const { return part("spr", "light", number); }

    const std::string round_ = part("tmr", "round"), snowball_ = part("spr", "snow_trow"),
                      counter_ = part("txt", "counter");
    Elves good_, bad_;
    ObjectPool bursts_;
    std::map<std::string, bool> out_; // the elves that can be hit; true for a good one
    bool hiding_ = false;
};

SnowballGallery::SnowballGallery(const Services& services, Setting setting)
    : StageWith(services, std::move(setting)),
      good_(make_elves("spr_seedmg_goody", "g1", true)),
      bad_(make_elves("spr_seedmg_baady", "g2", false)),
      bursts_(*this, "partsys_seedmg_snow_fx", root, [this](const std::string& burst) {
          scene.set(burst, Words::res, file("snow_fx"));
          scene.set(burst, {{input, 0}, {pos_z, 99}});
      }) {}

SnowballGallery::Elves SnowballGallery::make_elves(const std::string& sort,
                                                   const std::string& picture, bool good) {
    const auto dress = [=, this](const std::string& elf) {
        set_picture(elf, picture, {70, 90});
        scene.set(elf, On::mouse_down, [=, this] { throw_at(elf, good); });
        snowball_over(elf);
    };
    const auto cover = [=, this](const std::string& snow) {
        set_picture(snow, picture + "_snow", {70, 90});
    };
    return {ObjectPool(*this, sort, "", dress), ObjectPool(*this, sort + "_snow", "", cover)};
}

// -- the board

void SnowballGallery::show_board() {
    scene.set(counter_, Words::text, std::to_string(board.dark));
    for (int i = 1; i <= Gallery::LAMPS; ++i) scene.set(lamp(i), alp, i > board.dark);
}

void SnowballGallery::pause() {
    timers.StopTimer(round_);
    for (const auto& [elf, good] : std::exchange(out_, {})) of(good).elves.put_back(elf);
}

// -- the elves

void SnowballGallery::start_round() {
    hiding_ = false;
    std::vector<int> places(Gallery::PLACES);
    std::iota(places.begin(), places.end(), 1);
    places = engine.random.shuffled(std::move(places));
    const bool bad_one = engine.random.fraction() > 0.4;
    for (int i = 0; i < board.figures(); ++i) come_out(places[i], i > 0 || !bad_one);
    timers.StartTimer(round_, MOVE_TIME + STAY_TIME,
                      [this] { timers.StartTimer(round_, hide_all(), [this] { start_round(); }); });
}

/// Lets an elf come out: a little further than his place, and back to it.
void SnowballGallery::come_out(int place, bool good) {
    sound.SoundOnce("aud_elf_show");
    const std::string elf = of(good).elves.take(), here = part("obj", "place_", place);
    out_[elf] = good;
    scene.attach(elf, here);
    const Vec up = scene.get_place(here + "_finish");
    const double down = AngGip(up, {});
    scene.set(elf, {{input, 0}, {drawoff_y, scene.get(elf, height) / 8}, {ang, down + TURN / 4}});
    motion.animate(
        elf, pos_xy,
        {{0, linear, 0, 0},
         {0.75 * MOVE_TIME, ease_out, up.x - 15 * std::cos(down), up.y + 15 * std::sin(down)},
         {MOVE_TIME, ease_in_out, up.x, up.y}},
        [this, elf] { scene.set(elf, input, 1); });
}

/// Returns how long it takes.
double SnowballGallery::hide_all() {
    hiding_ = true;
    const auto hiding = std::exchange(out_, {});
    for (const auto& [elf, good] : hiding) hide(elf, good);
    return hiding.empty() ? 0 : MOVE_TIME;
}

void SnowballGallery::hide(const std::string& elf, bool good) {
    sound.SoundOnce("aud_elf_hide");
    const Vec at = scene.get_place(elf);
    const double down = scene.get(elf, ang) - TURN / 4;
    motion.animate(
        elf, pos_xy,
        {{0.2 * MOVE_TIME, ease_out, at.x - 20 * std::cos(down), at.y + 20 * std::sin(down)},
         {MOVE_TIME, ease_in, 0, 0}},
        [this, elf, good] {
            scene.set(elf, input, 0);
            of(good).elves.put_back(elf, 0.25);
        });
}

// -- the snowball

void SnowballGallery::snowball_over(const std::string& object) {
    scene.set(object, On::mouse_enter, [this] { hold_snowball(true); });
    scene.set(object, On::mouse_leave, [this] { hold_snowball(false); });
}

void SnowballGallery::hold_snowball(bool holds) {
    cursor.ShCur(holds ? CURSOR_SNOW : CURSOR_DEFAULT);
    scene.set(snowball_, pos_xy, holds ? HAND : Vec{-999, -999});
    scene.set(snowball_, {{visible, 1}, {alp, 1}});
}

void SnowballGallery::throw_at(const std::string& elf, bool good) {
    hold_snowball(false);
    if (!begin_move()) return;
    timers.StopTimer(round_); // the elves stay until the snowball lands
    sound.SoundSfx("aud_throw_snowball");
    const Vec from = scene.get_place(part("spr", "snow")), to = scene.place_in(elf, root);
    const double top = to.y - 0.1 * (from.y - to.y);
    const double time = engine::distance(from, {(from.x + 2 * to.x) / 3, top}) / 1000;
    motion.animate(snowball_, pos_x, {{0, linear, from.x}, {time, linear, to.x}});
    motion.animate(snowball_, pos_y,
                   {{0, linear, from.y}, {0.75 * time, ease_out, top}, {time, ease_in, to.y}});
    motion.animate(snowball_, scale_xy,
                   {{0, linear, 1, 1}, {time, linear, 1 - 0.2 * time, 1 - 0.2 * time}},
                   [=, this] { land_on(elf, good); });
}

void SnowballGallery::land_on(const std::string& elf, bool good) {
    if (out_.contains(elf)) hit(good); // unless the elf has hidden in the meantime
    scene.set(snowball_, alp, 0);
    const std::string burst = bursts_.take(3);
    scene.set(burst, pos_xy, scene.get_place(snowball_));
    motion.splash(burst);
    if (!hiding_) {
        const std::string snow = of(good).snow.take(0.25 + MOVE_TIME);
        scene.set(snow, drawoff_y, scene.get(elf, drawoff_y));
        scene.attach(snow, elf);
    }
    run(*this,
        {wait(0.25),
         [this](const Services&, Action next) { timers.StartTimer(hide_all(), std::move(next)); }},
        [this] {
            moved();
            if (!solved()) start_round();
        });
}

void SnowballGallery::hit(bool good) {
    sound.SoundSfx(good ? "aud_goody_shot" : "aud_garland_shines");
    board.hit(good);
    scene.set(counter_, Words::text, std::to_string(board.dark));
    motion.fade(lamp(good ? board.dark : board.dark + 1), !good, 0.25, ease_out);
}

// -- reset and skip

void SnowballGallery::reset(Action end) {
    board = {};
    scene.set(counter_, Words::text, std::to_string(board.dark));
    for (int i = 1; i <= Gallery::LAMPS; ++i) motion.fade(lamp(i), 0, 0.25, ease_out);
    end();
}

void SnowballGallery::solve(Action end) {
    timers.StopTimer(round_);
    hide_all();
    end();
}

Acts SnowballGallery::celebration() {
    const Keys blinking = {{0.1, ease_out, 1},    {0.2, ease_in_out, 0}, {0.3, ease_out, 1},
                           {0.4, ease_in_out, 0}, {0.5, ease_out, 1},    {0.6, ease_in_out, 0}};
    for (int i = 1; i <= Gallery::LAMPS; ++i) motion.animate(lamp(i), alp, blinking);
    motion.animate(counter_, alp, blinking);
    sound.SoundSfx("aud_win_mg_caasket2");
    const std::string tree = part("anm", "anm_tree5");
    return {wait(0.6),
            change(set(root, input, 0)),
            play(tree, "tree_final"),
            change(pose(tree, "tree_final_end", 0)),
            change(show({reward})),
            fade(root, 1, 0, 0.5),
            call([this] {
                for (ObjectPool* pool :
                     {&good_.elves, &good_.snow, &bad_.elves, &bad_.snow, &bursts_})
                    pool->clear();
            })};
}

} // namespace

std::unique_ptr<Stage> snowball_gallery(const Services& services, Stage::Setting setting) {
    return std::make_unique<SnowballGallery>(services, std::move(setting));
}

} // namespace game::casket
