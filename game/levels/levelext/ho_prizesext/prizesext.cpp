// The shooting gallery in the prize tent. Six pairs of targets ride on three drums; when all are
// hit, the first drum brings round the prize.
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/interface/interface.h"
#include "game/places/boards/pairs.h"
#include "game/places/each_frame.h"
#include "game/places/ho_scene.h"
#include "game/places/hover.h"
#include "game/places/pulses.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

constexpr int PAIRS = 6, SPARKS = 5;
const std::string PRIZE = "mmm";

/// One of the two faces that a drum can show. Targets are named by their first letter.
struct Face {
    double angle;
    std::string_view targets;
    bool shows(char target) const { return targets.find(target) != std::string_view::npos; }
};
constexpr std::array<std::array<Face, 2>, 3> DRUMS = {{{{{1.35, "bdf"}, {-1.31, "acf"}}},
                                                       {{{0.94, "eh"}, {-0.82, "eg"}}},
                                                       {{{1.31, "il"}, {-0.7, "jk"}}}}};
constexpr double PRIZE_ANGLE = -2.55, FULL_TURN = 6.28;

/// "aaa" goes with "ggg", "bbb" with "hhh"; a pair is named after its first half.
std::string twin_of(const std::string& target) {
    return std::string(3, static_cast<char>('a' + (target[0] - 'a' + PAIRS) % (2 * PAIRS)));
}

int drum_of(const std::string& target) {
    const auto bears = [&](const auto& faces) {
        return faces[0].shows(target[0]) || faces[1].shows(target[0]);
    };
    return static_cast<int>(std::ranges::find_if(DRUMS, bears) - DRUMS.begin()) + 1;
}

class HoPrizesext : public HoScene {
  public:
    HoPrizesext(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "nearcastleext",
                   .ambience = "aud_mansion_env",
                   .reward = "inv_cupidext2",
                   .panel = Panel::own,
                   .things = PAIRS,
                   .last = PRIZE}) {
        offer("clk_hint", &HoPrizesext::clk_hint);
    }

    void Init() override {
        HoScene::Init();
        for (const std::string& target : targets()) {
            scene.set(thing(target), toggles, 1);
            scene.set(thing(target), On::mouse_down, [this, target] { shoot_at(target); });
        }
        for (int drum = 1; drum <= std::ssize(DRUMS); ++drum) {
            scene.set(crank(drum), toggles, 1);
            on_click(*this, crank(drum), [this, drum] { turn(drum); },
                     {.light = crank(drum), .seconds = 0.3, .also = [this](bool) {
                          cursor.ShCur(CURSOR_NULL);
                      }});
        }
        make({hide({thing(PRIZE), thing("st")})}, *this);
        each_frame(*this, name, [this] { aim(); });
    }

    void Close() override {
        HoScene::Close();
        cursor.ShCur(CURSOR_DEFAULT);
    }

  private:
    static std::vector<std::string> targets() {
        std::vector<std::string> all;
        for (char letter = 'a'; letter < 'a' + 2 * PAIRS; ++letter) all.emplace_back(3, letter);
        return all;
    }

    HoTask task(const std::string& name) const override {
        if (name == PRIZE) return HoScene::task(name);
        return {.name = name, .hint = {{thing(name), thing(twin_of(name))}}};
    }

    bool comes_now(const std::string& task) const override { return task != PRIZE; }

    // -- progress

    Value fresh_state() const override { return {1, 2, 1}; }

    void restore() override {
        for (const std::string& target : targets())
            if (is_found(target)) scene.remove(thing(twin_of(target)));
        for (int drum = 1; drum <= std::ssize(DRUMS); ++drum) show_face(drum);
        count();
        cursor.ShCur(CURSOR_NULL);
        if (found() < PAIRS) return;
        scene.set(wheel(1), ang, PRIZE_ANGLE);
        offer_prize();
    }

    void count() {
        if (found() < PAIRS) return show_count(found());
        scene.set(counter(), Words::text, "pop_inv_cupidext2");
        scene.set(own("txt_prizesext_advice"), Words::text, "txt_prizesext_last_shot");
        scene.set_text_color(counter(), TASK_COLOR);
    }

    // -- the drums

    std::string wheel(int drum) const { return thing(std::to_string(drum)); }
    std::string crank(int drum) const { return thing("focus_" + std::to_string(drum)); }
    int face_of(int drum) const { return state()[drum - 1] == 2 ? 2 : 1; }
    bool in_view(const std::string& target) const { return scene.get(thing(target), input) != 0; }

    void show_face(int drum) {
        const Face& face = DRUMS[drum - 1][face_of(drum) - 1];
        scene.set(wheel(drum), ang, face.angle);
        for (const std::string& target : targets())
            if (drum_of(target) == drum) scene.set(thing(target), input, face.shows(target[0]));
    }

    void turn(int drum) {
        const int other = 3 - face_of(drum);
        locks.Lock(1);
        sound.SoundSfx("aud_clk_target");
        motion.animate(wheel(drum), ang, {{0.5, linear, DRUMS[drum - 1][other - 1].angle}},
                       [=, this] {
                           Value faces = state();
                           faces[drum - 1] = other;
                           save(std::move(faces));
                           show_face(drum);
                           if (!pairs_.chosen().empty() && !in_view(pairs_.chosen()))
                               scene.set(light(pairs_.let_go()), alp, 0);
                           locks.Lock(0);
                       });
    }

    /// Turns the first drum until the prize comes up from behind its board.
    void bring_prize() {
        const bool back = face_of(1) == 1;
        const Keys way = back ? Keys{{0.6, linear, PRIZE_ANGLE}}
                              : Keys{{0.3, linear, 0}, {0.6, linear, PRIZE_ANGLE + FULL_TURN}};
        sound.SoundSfx("aud_clk_target");
        run(*this, {wait(back ? 0 : 0.3), change(reveal({thing(PRIZE), thing("st")}))});
        motion.animate(wheel(1), ang, way, [this] {
            offer_prize();
            locks.Lock(0);
        });
    }

    void offer_prize() {
        for (int drum = 1; drum <= std::ssize(DRUMS); ++drum) scene.set(crank(drum), input, 0);
        make({reveal({thing("st")}), show({thing(PRIZE)})}, *this);
    }

    // -- the crossbow

    void aim() {
        if (shooting_) return;
        const Vec at = scene.to_object(engine.pointer.place(), name);
        scene.set(thing("aim"), pos_xy, at);
        scene.set(crossbow_, pos_xy, {at.x, 587 + at.y * 285 / 786});
        show_mark();
    }

    /// Shows the mark instead of the pointer wherever the player can shoot.
    void show_mark() {
        const engine::Object* under = engine.pointer.hit(engine.pointer.place());
        if (!under || under->name.starts_with("obj_int_lock")) return; // locked only for a moment
        const bool on_field = under->name == hub::TOP ||
                              (scene.is_below(under->name, name) && prefix(under->name) != "grm");
        if (on_field && !is_found(PRIZE))
            cursor.ShCur(CURSOR_NULL);
        else if (engine.cursors.current() == CURSOR_NULL)
            cursor.ShCur(CURSOR_DEFAULT);
        scene.set(thing("aim"), visible, engine.cursors.current() == CURSOR_NULL);
    }

    /// Always hits the target. The player's clicks are still locked when `reloaded` is called.
    void shoot(const std::string& target, Action hit, Action reloaded) {
        constexpr double SPEED = 2000;
        aim();
        shooting_ = true;
        const double y = scene.place_in(target, crossbow_).y;
        const Act flies = [this, y](const Services&, Action next) {
            const double seconds = std::abs(scene.get(arrow_, pos_y) - y) / SPEED;
            motion.animate(arrow_, pos_y, {{seconds, linear, y}}, std::move(next));
        };
        run(*this,
            {lock(), meanwhile({play(crossbow_, "anim_arbalet", "aud_shot")}), flies,
             call([this, target] { spark_at(target); }), call(std::move(hit)),
             fade(arrow_, 1, 0, 0.3), call([this] { reload(); }), wait(0.4),
             call([this] { shooting_ = false; })},
            std::move(reloaded));
    }

    void spark_at(const std::string& target) {
        std::string spark;
        for (int number = 1; number <= SPARKS; ++number) {
            spark = "anm_" + ho + "_spark_" + std::to_string(number);
            if (scene.get(spark, playing) == 0) break;
        }
        scene.set(spark, pos_xy, scene.place_in(target, name));
        scene.set(spark, visible, 1);
        motion.play(spark, "anim_part");
    }

    void reload() {
        constexpr double REST = -141;
        scene.set(arrow_, alp, 1);
        motion.animate(arrow_, pos_y, {{0, linear, REST + 300}, {0.2, linear, REST}});
        motion.animate(arrow_, scale_xy,
                       {{0, linear, 1.4, 1.4}, {0.2, linear, 1.5, 1.5}, {0.32, ease_out, 1, 1}});
    }

    // -- what it hits

    std::string light(const std::string& target) const { return thing(target) + "_focus"; }

    void shoot_at(const std::string& target) {
        const Pairs::Pick pick = pairs_.pick(target);
        shoot(
            thing(target), [=, this] { answer(target, pick); },
            [=, this] {
                if (pick.is == Pairs::twin) take_pair(std::min(target, pick.earlier));
                if (found() == PAIRS) return bring_prize();
                locks.Lock(0);
            });
    }

    void answer(const std::string& target, const Pairs::Pick& pick) {
        if (pick.is != Pairs::stranger)
            return scene.set(light(target), alp, pick.is != Pairs::same);
        sound.SoundSfx("aud_wrong_1");
        for (const std::string& each : {target, pick.earlier})
            motion.animate(light(each), alp, Blinks(0.6, 2));
    }

    void take_pair(const std::string& pair) {
        for (const std::string& each : {pair, twin_of(pair)}) motion.fade(light(each), 0, 0.3);
        dissolve(thing(twin_of(pair)));
        take_off_drum(pair);
        count();
    }

    /// Reports a thing on a drum as found. It keeps the angle that it had there.
    void take_off_drum(const std::string& task) {
        const std::string holder = scene.parent(thing(task));
        scene.set(thing(task), ang, scene.get(holder, ang) + scene.get(scene.parent(holder), ang));
        find(task, thing(task));
    }

    /// The last shot, at the prize.
    void TaskComplete(const std::string& prize) override {
        shoot(
            thing(prize), [] {},
            [this, prize] {
                take_off_drum(prize);
                locks.Lock(0);
            });
    }

    // -- the hint

    /// What to click for a target: the target itself, or the crank that brings it round.
    std::string way_to(const std::string& target) const {
        if (in_view(target)) return thing(target);
        return "obj_" + ho + "_" + std::to_string(drum_of(target)) + "_to_hint";
    }

    /// A target that is in view with its twin; if there is none, any in view; or else any.
    std::string best_target() {
        std::vector<std::string> left = targets();
        std::erase_if(left, [this](auto& t) { return is_found(t) || is_found(twin_of(t)); });
        for (const std::string& target : engine.random.shuffled(left))
            if (in_view(target) && in_view(twin_of(target))) return target;
        const auto seen = std::ranges::find_if(left, [this](auto& t) { return in_view(t); });
        return seen == left.end() ? left.front() : *seen;
    }

    void clk_hint() {
        if (found() >= PAIRS) return interface.HoHintShow({thing(PRIZE)});
        const std::string target = best_target();
        interface.HoHintShow({way_to(target), way_to(twin_of(target))});
    }

    const std::string crossbow_ = own("anm_prizesext_cr"), arrow_ = thing("arrow");
    Pairs pairs_{twin_of};
    bool shooting_ = false; // while true, the crossbow does not follow the pointer
};

const bool known =
    Modules::with_replay<HoPrizesext>("assets/levels/levelext/ho_prizesext/mod_prizesext");

} // namespace

} // namespace game
