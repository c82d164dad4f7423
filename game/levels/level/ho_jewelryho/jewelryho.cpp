// The jeweller's turning shelves. Twelve pairs lie on their four faces, of which two are seen at a
// time.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/places/boards/pairs.h"
#include "game/places/ho_scene.h"
#include "game/places/hover.h"
#include "game/places/pulses.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr const char *SHELVES[] = {"up", "down"}, *SIDES[] = {"left", "right"};
constexpr double LIT = 0.6;

/// The two halves of the pair "aaa" are "aaa" and "aaa1".
std::string pair_of(const std::string& half) {
    return half.substr(0, 3);
}

std::string twin_of(const std::string& half) {
    return half.ends_with('1') ? pair_of(half) : half + "1";
}

class HoJewelryho : public HoScene {
  public:
    HoJewelryho(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "jewelryshop",
                   .ambience = "aud_jewelryshop_env",
                   .reward = "inv_lionpen",
                   .panel = Panel::own}) {
        offer("clk_hint", &HoJewelryho::clk_hint);
    }

    void Init() override {
        HoScene::Init();
        for (const std::string& pair : tasks)
            for (const std::string& half : {pair, twin_of(pair)}) {
                scene.set(thing(half), toggles, 1);
                scene.set(thing(half), On::mouse_down, [this, half] { half_click(half); });
            }
        for (const std::string shelf : SHELVES)
            for (const char* side : SIDES) {
                const std::string light = arrow(shelf, side) + "_light";
                scene.set(arrow(shelf, side), toggles, 1);
                on_click(*this, arrow(shelf, side), [this, shelf] { turn(shelf); },
                         {.also = [this, light](bool over) {
                             if (arrows_known_) scene.set(light, alp, over);
                         }});
            }
    }

    void Open() override {
        constexpr double TIME = 2;
        for (const char* shelf : SHELVES)
            for (const char* side : SIDES)
                motion.animate(arrow(shelf, side) + "_light", alp, Blinks(TIME, 3));
        timers.StartTimer(TIME, [this] { arrows_known_ = true; });
    }

  private:
    HoTask task(const std::string& name) const override {
        return {.name = name, .hint = {{thing(name), thing(twin_of(name))}}};
    }

    Value fresh_state() const override {
        return {{"up_1", true}, {"up_2", false}, {"down_1", true}, {"down_2", false}};
    }

    void restore() override {
        shine(pairs_.let_go(), 0);
        for (const std::string& pair : tasks)
            if (is_found(pair)) scene.remove(thing(twin_of(pair)));
        show_count(found());
        show_faces();
    }

    // -- the shelves

    std::string arrow(const std::string& shelf, const std::string& side) const {
        return thing("arrow_" + shelf + "_" + side);
    }
    bool shows_front(const std::string& shelf) const {
        return as_flag(state().value(shelf + "_1", Value()));
    }
    bool in_view(const std::string& half) const { return scene.get(thing(half), input) != 0; }

    void turn(const std::string& shelf) {
        const bool front = !shows_front(shelf);
        sound.SoundSfx(front ? "aud_twist_upper_shelf" : "aud_twist_lower_shelf");
        Value faces = state();
        faces[shelf + "_1"] = front;
        faces[shelf + "_2"] = !front;
        save(std::move(faces));
        show_faces();
        const std::string chosen = pairs_.chosen();
        if (!chosen.empty() && !(in_view(chosen) && in_view(twin_of(chosen))))
            shine(pairs_.let_go(), 0);
    }

    void show_faces() {
        for (const std::string shelf : SHELVES) {
            const std::string face = "obj_" + ho + "_" + shelf;
            const bool front = shows_front(shelf);
            scene.set(face + "_1", {{visible, front}, {input, front}});
            scene.set(face + "_2", {{visible, !front}, {input, !front}});
        }
        for (const std::string& pair : tasks) {
            if (is_found(pair)) continue;
            for (const std::string& half : {thing(pair), thing(twin_of(pair))})
                scene.set(half, input, scene.get(scene.parent(half), input));
        }
    }

    // -- the pairs

    void shine(const std::string& half, double strength) {
        if (!half.empty()) scene.set(thing(half) + "_light", alp, strength);
    }

    void half_click(const std::string& half) {
        sound.SoundSfx("aud_clk_ho");
        const auto [is, earlier] = pairs_.pick(half);
        shine(earlier, 0);
        if (is == Pairs::first) shine(half, LIT);
        if (is == Pairs::twin) take_pair(pair_of(half));
        if (is != Pairs::stranger) return;
        const engine::Keys blinks = Blinks(0.5, 2, LIT);
        locks.Lock(1);
        motion.animate(thing(earlier) + "_light", alp, blinks);
        motion.animate(thing(half) + "_light", alp, blinks, [this] { locks.Lock(0); });
    }

    void take_pair(const std::string& pair) {
        locks.Lock(1);
        dissolve(thing(twin_of(pair)), [this] { locks.Lock(0); });
        find(pair, thing(pair));
        show_count(found());
    }

    // -- the hint

    /// What to click for a half: the half itself, or the arrow that brings it round.
    std::string way_to(const std::string& half) const {
        if (in_view(half)) return thing(half);
        const bool below = scene.parent(thing(half)).find("down") != std::string::npos;
        return arrow(below ? "down" : "up", "left");
    }

    void clk_hint() {
        for (const int halves_in_view : {2, 1})
            for (const std::string& pair : tasks)
                if (in_view(pair) + in_view(twin_of(pair)) == halves_in_view)
                    return interface.HoHintShow({way_to(pair), way_to(twin_of(pair))});
        interface.HoHintShow({arrow("up", "left"), arrow("down", "left")});
    }

    Pairs pairs_{twin_of};
    bool arrows_known_ = false; // they have blinked, and light up under the pointer from now on
};

const bool known =
    Modules::with_replay<HoJewelryho>("assets/levels/level/ho_jewelryho/mod_jewelryho");

} // namespace

} // namespace game
