// Presents under the fir tree: twelve pairs lie in nine boxes, of which two stay open at a time.
// One more present waits behind the branches.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/places/boards/pairs.h"
#include "game/places/ho_scene.h"
#include "game/places/hover.h"
#include "game/places/sequence.h"
#include "game/presentation/notes.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {

/// The two halves of the pair "aaa" are "aaa1" and "aaa2".
const std::vector<std::vector<std::string>> BOXES = {
    {"ddd1", "ggg2", "kkk2"}, {"aaa2", "eee2"},         {"bbb2", "eee1", "fff2"},
    {"hhh1", "iii1"},         {"fff1", "kkk1", "lll1"}, {"ccc1", "hhh2", "iii2"},
    {"aaa1", "ggg1", "jjj1"}, {"ddd2", "jjj2", "lll2"}, {"bbb1", "ccc2"}};
const std::string LAST = "mmm";
constexpr int PAIRS = 12, NONE = -1;

std::string pair_of(const std::string& half) {
    return half.substr(0, 3);
}

std::string twin_of(const std::string& half) {
    return pair_of(half) + (half.back() == '1' ? "2" : "1");
}

int box_of(const std::string& half) {
    const auto holds = [&](const auto& box) { return std::ranges::find(box, half) != box.end(); };
    return static_cast<int>(std::ranges::find_if(BOXES, holds) - BOXES.begin());
}

class HoUnderfirtreeho : public HoScene {
  public:
    HoUnderfirtreeho(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "hall",
                   .ambience = "aud_hall_env",
                   .reward = "inv_gift",
                   .panel = Panel::own,
                   .own_music = false,
                   .things = PAIRS + 1}) {
        offer("clk_hint", &HoUnderfirtreeho::clk_hint);
    }

    void Init() override {
        HoScene::Init();
        scene.set(thing(LAST), {{visible, 0}, {input, 0}});
        for (int box = 0; box < std::ssize(BOXES); ++box) {
            add_light(*this, lid(box));
            on_click(*this, lid(box), [this, box] { box_click(box); });
            for (const std::string& half : BOXES[box]) {
                add_light(*this, thing(half));
                add_ring(*this, thing(half));
                on_click(*this, thing(half), [this, half] { item_click(half); });
                scene.set(thing(half), {{visible, 0}, {input, 0}, {toggles, 1}});
                scene.set(thing(half), Words::text, "tsk_underfirtreeho_" + pair_of(half));
            }
        }
        for (const std::string card : {"card", "card2"})
            notes.NoteInit(thing(card + "_small"), thing(card + "_big"),
                           {.remark = "txt_underfirtreeho_gift" + card});
    }

    void Open() override { make({tip("newho1")}, *this); }

  private:
    HoTask task(const std::string& name) const override {
        if (name == LAST) return HoScene::task(name);
        return {.name = name, .count = 2, .hint = {{thing(name + "1")}, {thing(name + "2")}}};
    }

    bool comes_now(const std::string& task) const override { return task != LAST; }

    std::string ring(const std::string& half) const { return thing(half) + "_choise"; }

    void shine(const std::string& half, bool on) {
        if (!half.empty()) scene.set(ring(half), alp, on);
    }

    // -- the boxes

    std::string lid(int box) const { return thing("box_" + std::to_string(box + 1) + "_cover"); }

    void move_lid(int box, const char* how, Objects takes_out, Action end) {
        const std::string number = "box" + std::to_string(box + 1);
        run(*this, {play("anm_" + ho + "_anim_" + number, number + how, "", std::move(takes_out))},
            std::move(end));
    }

    bool in_play(const std::string& half) const { return scene.parent(thing(half)) == name; }
    Objects contents(int box) const {
        Objects things;
        for (const std::string& half : BOXES[box])
            if (in_play(half)) things.push_back(thing(half));
        return things;
    }
    bool is_empty(int box) const { return contents(box).empty(); }

    void show_contents(int box) {
        for (const std::string& half : contents(box)) scene.set(half, {{visible, 1}, {input, 1}});
    }

    /// The things stay in sight until the lid is on.
    void cover_contents(int box) {
        for (const std::string& half : contents(box)) {
            scene.set(half, input, 0);
            motion.fade(half, 0, 0.25, linear,
                        [this, half] { scene.set(half, {{visible, 0}, {alp, 1}}); });
        }
    }

    void stand_open(int box) {
        const std::string number = "box" + std::to_string(box + 1);
        motion.pose("anm_" + ho + "_anim_" + number, number + "_close", 0);
        scene.set(lid(box), {{visible, 0}, {input, 0}});
        show_contents(box);
    }

    void box_click(int box) {
        Value open = state();
        if (before_ != NONE) {
            bool closes = false;
            for (const int other : {last_, before_}) {
                open[other] = false;
                if (is_empty(other)) continue; // it stays open
                scene.set(lid(other), input, 1);
                move_lid(other, "_close", {}, [this, other] {
                    scene.set(lid(other), visible, scene.get(lid(other), input));
                });
                cover_contents(other);
                closes = true;
            }
            if (closes) sound.SoundSfx("aud_close_gift_box", 0);
            shine(pairs_.let_go(), false);
            last_ = NONE;
        }
        before_ = std::exchange(last_, box);
        open[box] = true;
        save(std::move(open));
        locks.Lock(1);
        sound.SoundSfx("aud_open_gift_box");
        scene.set(lid(box), {{visible, 0}, {input, 0}});
        show_contents(box);
        move_lid(box, "_open", contents(box), [this] { locks.Lock(0); });
    }

    // -- the pairs

    void item_click(const std::string& half) {
        sound.SoundSfx("aud_clk_ho");
        const auto [is, earlier] = pairs_.pick(half);
        if (is == Pairs::stranger) return refuse(half, earlier);
        shine(earlier, false);
        if (is == Pairs::first) shine(half, true);
        if (is == Pairs::twin) take_pair(pair_of(half));
    }

    void take_pair(const std::string& pair) {
        locks.Lock(1);
        timers.StartTimer(1, [this] { locks.Lock(0); });
        for (const char* number : {"1", "2"}) find(pair, thing(pair + number));
        show_count(pairs());
        if (pairs() < PAIRS) return;
        run(*this, {play(branches(), "branches_open", "aud_weeds_rise", {thing(LAST)})},
            [this] { uncover_last(); });
    }

    /// Makes both rings blink in red and both things wobble.
    void refuse(const std::string& second, const std::string& first) {
        constexpr double TIME = 0.55, BEAT = TIME / 4;
        sound.SoundSfx("aud_wrong_1");
        locks.Lock(1);
        const std::string a = ring(second), b = ring(first);
        const engine::Keys blink = {{0, linear, 1},        {BEAT, linear, 0},
                                    {2 * BEAT, linear, 1}, {3 * BEAT, linear, 0},
                                    {4 * BEAT, linear, 1}, {5 * BEAT, linear, 0}};
        motion.animate(a, color_g, {{0, linear, 0}, {TIME, ease_out, 1}});
        scene.set(b, color_g, 0);
        motion.animate(b, color_b, {{0, linear, 0}, {TIME, ease_out, 1}});
        for (const auto& [half, way] : {std::pair(second, -0.1), {first, 0.1}})
            motion.animate(thing(half), ang,
                           {{0, linear, 0},
                            {BEAT, linear, way},
                            {2 * BEAT, linear, 0},
                            {3 * BEAT, linear, -way},
                            {TIME, linear, 0}});
        motion.animate(a, alp, blink);
        motion.animate(b, alp, blink, [this, a, b] {
            for (const std::string& ring : {a, b}) scene.set_color(ring, {1, 1, 1});
            locks.Lock(0);
        });
    }

    // -- progress

    int pairs() const { return found() / 2; }
    std::string branches() const { return "anm_" + ho + "_anim_branches_open"; }

    void uncover_last() {
        scene.set(thing(LAST), {{visible, 1}, {input, 1}});
        ask_for_last("tsk_underfirtreeho_task_2");
    }

    Value fresh_state() const override { return Value(BOXES.size(), Value(false)); }

    void restore() override {
        show_count(pairs());
        if (pairs() == PAIRS) {
            motion.pose(branches(), "branches_open", LAST_FRAME);
            uncover_last();
        }
        const Value open = state();
        last_ = before_ = NONE;
        for (int box = 0; box < std::ssize(BOXES); ++box) {
            const bool opened = as_flag(open[box]);
            if (opened) (last_ == NONE ? last_ : before_) = box;
            if (opened || is_empty(box)) stand_open(box);
        }
    }

    // -- the hint

    void clk_hint() {
        if (pairs() == PAIRS) return interface.HoHintShow({thing(LAST)});
        if (last_ == NONE) {
            const std::string half = first_in_play();
            return interface.HoHintShow({lid(box_of(half)), lid(box_of(twin_of(half)))});
        }
        const std::string half = best_half();
        interface.HoHintShow({thing(half), thing(twin_of(half))});
    }

    std::string first_in_play() const {
        const auto pair =
            std::ranges::find_if(tasks, [this](const auto& t) { return in_play(t + "1"); });
        return *pair + "1";
    }

    /// A half that lies open, if possible one whose twin lies open too.
    std::string best_half() const {
        std::string open;
        for (const int box : {last_, before_}) {
            if (box == NONE) continue;
            for (const std::string& half : BOXES[box]) {
                if (!in_play(half)) continue;
                if (before_ != NONE && box_of(twin_of(half)) == before_) return half;
                if (open.empty()) open = half;
            }
        }
        return open.empty() ? first_in_play() : open;
    }

    int last_ = NONE, before_ = NONE; // the boxes that were opened last
    Pairs pairs_{twin_of};
};

const bool known = Modules::with_replay<HoUnderfirtreeho>(
    "assets/levels/level/ho_underfirtreeho/mod_underfirtreeho");

} // namespace

} // namespace game
