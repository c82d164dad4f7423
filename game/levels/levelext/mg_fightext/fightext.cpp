// The end of the bonus chapter. On the balcony Morgana turns into a cat and lets her wool roll; the
// Fairy throws it back from the amulet, three rounds long.
#include "game/core/events.h"
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/levels/levelext/mg_fightext/cat.h"
#include "game/places/angles.h"
#include "game/places/around_films.h"
#include "game/places/each_frame.h"
#include "game/places/minigame.h"
#include "game/places/object_pool.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"
#include "game/rules/puzzles.h"

#include <algorithm>
#include <unordered_map>

namespace game {

namespace {

using std::to_string;
using namespace wool;

constexpr char PICTURES[] = "assets/levels/levelext/mg_fightext/";
constexpr char FAIRY_COMES[] = "use_fairyext_fightext";
constexpr double FADE = 0.5;
constexpr Color TINTS[] = {rgb(46, 141, 20), rgb(255, 255, 20), rgb(37, 98, 209), rgb(186, 0, 13)};

class MgFightext : public MinigameWith<Round> {
  public:
    MgFightext(const Services& services, const std::string& name);

    void Init() override;
    void PreOpen() override;
    void PreClose() override;

  private:
    void story();

    // a round
    void show_board() override;
    void begin_round();
    void show_path();
    void hide_path();
    bool player_reads() const;
    void frame();
    void show_balls();
    void show_energy();
    const std::string& sprite_of(const Ball& ball);
    void put_away(int ball);
    void burst(int ball);
    void fly_to_amulet(Vec from);

    // the amulet
    void aim();
    void show_charged();
    void shoot();
    void fairy_throws(bool throws);

    // the end of a round
    struct Gathering {
        Vec to;
        int spread;
        double interval; // from ball to ball
        std::function<void(int before, int all)> arrives;
    };
    void gather(const Gathering& how, Action end);
    void hit_cat(bool for_good, Action end);
    void next_round();
    Value kept_on_reset() const override { return board; } // starting over keeps the round
    void reset(Action end) override;
    void solve(Action end) override { hit_cat(true, std::move(end)); }
    void celebrate(Action end) override;

    ObjectPool pool(const char* sort, const char* model, const std::string& parent);
    void fade_to(const std::string& object, double to) {
        motion.animate(object, alp, {{FADE, linear, to}});
    }

    const std::string root_ = own("obj_fightext_mmg_root"), field_ = own("obj_fightext_balls_root");
    const std::string amulet_ = own("obj_fightext_amulet_root");
    const std::string trunk_ = own("spr_fightext_amulet_trunk"),
                      line_ = own("spr_fightext_amulet_line"),
                      glow_ = own("obj_fightext_amulet_life");
    const std::string arrow_ = own("spr_fightext_lifebar_arrow"),
                      energy_ = own("spr_fightext_lifebar_energy");
    ObjectPool balls_, bursts_, sparks_;
    Cat cat_{*this, own("anm_fightext_anm"), own("spr_fightext_lifebar_life_")};

    std::unordered_map<int, std::string> sprites_; // of the balls
    bool rolling_ = false;                         // false between rounds
};

MgFightext::MgFightext(const Services& services, const std::string& name)
    : MinigameWith(services, name,
                   {.host = "seconfloorext", .ambience = "aud_street_env", .needs = {FAIRY_COMES}}),
      balls_(pool("spr_fightext_ball", "spr_fightext_wool", field_)),
      bursts_(pool("spr_fightext_destroy_fx", "spr_fightext_fx_hit", name)),
      sparks_(pool("spr_fightext_fly_fx", "spr_fightext_fx_fly", field_)) {}

ObjectPool MgFightext::pool(const char* sort, const char* model, const std::string& parent) {
    return {*this, own(sort), parent,
            [this, model = own(model)](const std::string& one) { scene.copy(model, one); }};
}

void MgFightext::Init() {
    Step& win = step(own("win_fightext")).ends(set(root_, input, 0));
    scene.set(own("obj_fightext_clicker"), On::mouse_down, [this] { shoot(); });
    each_frame(*this, name, [this] { frame(); });
    const std::string way_back = own("grm_fightext_seconfloorext");
    scene.set(way_back, pos_y, 700); // where nobody aims
    if (replayed())
        return remove({own("obj_fightext_charm"), own("txt_fightext_challenge")}).make(*this);

    hide({way_back}).make(*this); // only a replay can be given up
    win.opens(show({"gfx_fightext_clk_outroext_zone"})).stays();
    story();
}

void MgFightext::story() {
    constexpr char CHARM[] = "obj_fightext_charm";
    step(FAIRY_COMES)
        .acts({hear("aud_use_fairyext_fightext"), change(put_inventory_away()),
               change(reveal({amulet_})),
               together({glide(CHARM, Round().amulet(), FADE), fade(CHARM, 1, 0, FADE),
                         fade(amulet_, 0, 1, FADE), cat_.leaps(Round::LAST, 1)}),
               play("anm_fightext_anm", "cat1_cast")})
        .begins(remove({"txt_fightext_challenge"}))
        .ends(remove({CHARM}), reveal({amulet_}))
        .opens(show({root_}))
        .companion_stays()
        .then([this] {
            motion.animate(root_, alp, {{0, linear, 0}, {FADE, linear, 1}});
            cat_.sit_in(1);
        });
    step("clk_outroext")
        .on_opening()
        .acts({call([this] { sound.SoundEnv(""); }),
               tell({.video = "vid_fightext_vid_outroext",
                     .sound = "aud_outroext",
                     .voice = "aud_outroext_voc",
                     .subtitles = {{"srt_fightext_spell", 0.8, 6},
                                   {"srt_fightext_invitation", 7.4, 3.9},
                                   {"srt_outroext_voc", 11.5, 4.2},
                                   {"srt_fightext_dances", 15.9, 7},
                                   {"srt_fightext_morning", 23.7, 3.8}}})})
        .stays()
        .then(credits(name));
}

void MgFightext::PreOpen() {
    Minigame::PreOpen();
    interface.ButtonMapLock(true);
    events.CallRoomEventHandlers("rm_hallext"); // the hall is seen when the guests wake
    // If the game was quit between the last film and the credits, they are still to come.
    if (!replayed() && progress.IsEventDone("clk_outroext")) credits(name).make(*this);
    if (won()) darken(name).make(*this);
}

void MgFightext::PreClose() {
    Minigame::PreClose();
    interface.ButtonMapLock(false);
}

// -- a round

void MgFightext::show_board() {
    board = Round(board.lvl, engine::Random(engine.random.whole(1, 1'000'000)));
    cat_.show_lives(board.lives());
    scene.set(amulet_, pos_xy, board.amulet());
    fairy_throws(false);
    begin_round();
    if (!replayed() && !progress.IsEventDone(FAIRY_COMES)) cat_.sit_in(Round::LAST);
}

void MgFightext::begin_round() {
    show_path();
    show_charged();
    cat_.sit_in(board.lvl);
    rolling_ = true;
}

/// Shows the path. A light runs along it, so that the player sees which way the balls will go.
void MgFightext::show_path() {
    constexpr double SPEED = 600, STRETCH = 18;
    const std::string entry = own("fx_fightext_balls_ball_hide_fx_1"),
                      light = own("spr_fightext_path_light");
    const Path& path = path_of(board.lvl);
    scene.set(entry, pos_xy, path.at(1));
    Keys way;
    for (double place = 0; place < path.length(); place += STRETCH) {
        const Vec at = path.at(place);
        way.push_back({place / SPEED, linear, at.x, at.y});
    }
    motion.loop(light, pos_xy, std::move(way));
    for (const std::string& one : {own("spr_fightext_track_") + to_string(board.lvl), entry, light})
        fade_to(one, 1);
}

void MgFightext::hide_path() {
    for (const std::string& one : scene.children(own("obj_fightext_paths"))) fade_to(one, 0);
}

/// True while the rules or the guide are open: the wool waits until the player has read them.
bool MgFightext::player_reads() const {
    const auto open = [this](const char* page) {
        return scene.exists(page) && scene.get(page, visible) != 0;
    };
    return open(InterfaceWidget_Dialog) || open(InterfaceWidget_StrategyGuide);
}

void MgFightext::frame() {
    show_energy();
    if (!rolling_ || puzzles.current_mg != puzzle() || player_reads()) return;
    aim();
    const Happened happened = board.tick();
    show_balls();
    if (happened.knocks > 0) sound.SoundOnce("aud_hit_the_ball");
    if (!happened.burst.empty()) sound.SoundOnce("aud_balls_exp");
    for (const int ball : happened.burst) {
        fly_to_amulet(scene.get_place(sprites_.at(ball)));
        burst(ball);
    }
    for (const int ball : happened.missed) put_away(ball);

    if (board.won()) {
        save();
        locks.Lock(1);
        hit_cat(false, [this] { board.lvl < Round::LAST ? next_round() : win(); });
    } else if (board.lost()) {
        locks.Lock(1);
        start_over();
    }
}

void MgFightext::show_balls() {
    for (const Ball& ball : board.chain.balls) {
        const auto [x, y] = board.chain.place_of(ball);
        const double seen = std::clamp((ball.pos - 1) / (BALL_R - 1), 0.0, 1.0);
        scene.set(sprite_of(ball),
                  {{pos_x, x}, {pos_y, y}, {alp, seen}, {ang, -ball.pos / BALL_D}});
    }
    for (const Round::Shot& shot : board.shots) scene.set(sprite_of(shot.ball), pos_xy, shot.at);
    scene.set(sprite_of(board.charged), alp, board.charge());
}

/// Moves the arrow smoothly towards the score, and fills the bar up to it.
void MgFightext::show_energy() {
    constexpr double HEIGHT = 158, EASE = 0.08;
    const double y = std::lerp(scene.get(arrow_, pos_y), HEIGHT * (0.5 - board.energy()), EASE);
    scene.set(arrow_, pos_y, y);
    scene.set(energy_, {{croprect_y, y}, {croprect_h, HEIGHT / 2 - y}});
}

const std::string& MgFightext::sprite_of(const Ball& ball) {
    const auto [known, is_new] = sprites_.try_emplace(ball.id);
    if (is_new) {
        known->second = balls_.take();
        scene.set(known->second, Words::res, PICTURES + ("color" + to_string(ball.type)));
    }
    return known->second;
}

void MgFightext::put_away(int ball) {
    balls_.put_back(sprites_.extract(ball).mapped());
}

/// Bursts a ball of wool: its threads fly apart.
void MgFightext::burst(int ball) {
    const std::string sprite = sprites_.at(ball), threads = bursts_.take(FADE);
    scene.set(threads, Words::res, scene.get(sprite, Words::res) + "_fx");
    scene.set(threads, pos_xy, scene.place_in(sprite, name));
    motion.animate(threads, scale_xy, {{0, linear, 0.45, 0.45}, {FADE, ease_out, 1.1, 1.1}});
    motion.animate(threads, alp, {{0, linear, 1}, {FADE, ease_in, 0}});
    put_away(ball);
}

/// Sends a spark to the amulet, each on a curve of its own.
void MgFightext::fly_to_amulet(Vec from) {
    const double time = engine.random.whole(60, 80) / 100.0;
    const std::string spark = sparks_.take(time);
    const auto way = [&](double start, double end) {
        return Keys{{0, linear, start},
                    {time, engine.random.one_of(EASINGS), end + engine.random.whole(-35, 35)}};
    };
    motion.animate(spark, pos_x, way(from.x, board.amulet().x));
    motion.animate(spark, pos_y, way(from.y, board.amulet().y));
}

// -- the amulet

void MgFightext::aim() {
    const Vec pointer = engine.pointer.place(), off = pointer - board.amulet();
    if (std::max(std::abs(off.x), std::abs(off.y)) < BALL_D) return;
    scene.set(trunk_, ang, AngGip(board.amulet(), pointer) - TURN / 4);
}

void MgFightext::show_charged() {
    const std::string& sprite = sprite_of(board.charged);
    scene.attach(sprite, amulet_);
    scene.set(sprite, {{pos_x, 0}, {pos_y, 0}, {alp, 0}});
    const auto [r, g, b] = TINTS[board.charged.type - 1];
    motion.animate(line_, color, {{FADE, linear, r, g, b}});
    fade_to(line_, 1);
}

void MgFightext::shoot() {
    if (!rolling_) return;
    aim(); // a finger taps without having pointed there before
    const Ball thrown = board.charged;
    if (!board.shoot(scene.get(trunk_, ang) + TURN / 4)) return;
    sound.SoundSfx("aud_ball_shot1");
    scene.attach(sprite_of(thrown), field_);
    show_balls();
    show_charged();
    fairy_throws(true);
}

void MgFightext::fairy_throws(bool throws) {
    const std::string hovering = own("vid_fightext_vid_fairy_static_32"),
                      throwing = own("vid_fightext_vid_fairy_fire_25");
    scene.set(hovering, visible, !throws);
    scene.set(throwing, visible, throws);
    if (throws)
        motion.play_video(throwing, [this] { fairy_throws(false); });
    else
        motion.play_video(hovering);
}

// -- the end of a round

/// Stops the wool. Then one ball after the other flies off the path to `how.to`, and bursts there.
/// What has been thrown flies on and hits nothing.
void MgFightext::gather(const Gathering& how, Action end) {
    constexpr double PAUSE = 0.25, FLIGHT = 0.5;
    rolling_ = false;
    scene.set(field_, pos_z, 11); // in front of the cat and the amulet
    fade_to(line_, 0);
    fade_to(glow_, 0);
    scene.set(trunk_, ang, AngCloser(scene.get(trunk_, ang), 0));
    motion.animate(trunk_, ang, {{FADE, linear, 0}});
    for (const Round::Shot& shot : std::exchange(board.shots, {})) {
        const auto [seconds, to] = board.rest_of(shot);
        motion.animate(sprite_of(shot.ball), pos_xy, {{seconds, linear, to.x, to.y}},
                       [this, ball = shot.ball.id] { put_away(ball); });
    }

    std::vector<int> balls;
    for (const Ball& ball : std::exchange(board.chain.balls, {})) balls.push_back(ball.id);
    const int all = static_cast<int>(balls.size());
    const auto off = [&] { return engine.random.whole(-how.spread, how.spread); };
    for (int before = 0; before < all; ++before) {
        const int ball = balls[before];
        const Vec from = scene.get_place(sprites_.at(ball));
        const double start = PAUSE + how.interval * before;
        motion.animate(sprites_.at(ball), pos_xy,
                       {{start, linear, from.x, from.y},
                        {start + FLIGHT, ease_in, how.to.x + off(), how.to.y + off()}},
                       [=, this, arrives = how.arrives] {
                           sound.SoundOnce(before % 2 ? "aud_ball_to_disk1" : "aud_ball_to_disk2");
                           arrives(before, all);
                           burst(ball);
                       });
    }
    timers.StartTimer(PAUSE + how.interval * all + FLIGHT, [this, end = std::move(end)] {
        scene.set(field_, pos_z, 0);
        end();
    });
}

/// Throws all the wool at the cat. That costs her the lives of this round or, if `for_good`, all
/// that she has.
void MgFightext::hit_cat(bool for_good, Action end) {
    const auto arrives = [=, this](int before, int all) {
        board.score = 0;
        cat_.flinch();
        cat_.lose_lives(for_good ? 1 : board.lives() - Round::LIVES_A_ROUND * before / all);
    };
    hide_path();
    burst(board.charged.id);
    gather({Cat::place_in(board.lvl), 75, 0.01, arrives}, std::move(end));
}

void MgFightext::next_round() {
    sound.SoundSfx("aud_win_round" + to_string(board.lvl));
    board = Round(board.lvl + 1, board.chance);
    motion.animate(amulet_, pos_xy, {{1, ease_in_out, board.amulet().x, board.amulet().y}});
    fade_to(glow_, 1);
    run(*this, {cat_.leaps(board.lvl - 1, board.lvl)}, [this] {
        begin_round();
        locks.Lock(0);
    });
}

/// The wool buries the amulet, the bar drains, and the cat laughs.
void MgFightext::reset(Action end) {
    cat_.laugh();
    sound.SoundSfx("aud_reset_fight");
    const auto arrives = [this, score = board.score](int before, int all) {
        board.score = score * (all - before - 1) / all;
    };
    gather({board.amulet(), 50, 0.05, arrives}, [this, end = std::move(end)] {
        board.score = 0;
        rolling_ = true;
        cat_.sit_in(board.lvl);
        fade_to(line_, 1);
        fade_to(glow_, 1);
        end();
    });
}

/// In the story the last film begins while the room fades.
void MgFightext::celebrate(Action end) {
    run(*this, {fade(name, 1, 0, FADE)}, std::move(end));
    if (!replayed()) perform("clk_outroext");
}

const bool known =
    Modules::with_replay<MgFightext>("assets/levels/levelext/mg_fightext/mod_fightext");

} // namespace

} // namespace game
