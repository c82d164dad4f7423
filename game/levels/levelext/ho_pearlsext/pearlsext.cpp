// Cinderella's necklace has broken. Behind each of twelve things lies a pearl, which goes back on
// its string.
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/places/ho_scene.h"
#include "game/places/sequence.h"
#include "game/presentation/effects.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

const std::string PLANE = "fff"; // does not fade like the others: it flies off
constexpr int PEARLS = 12;

class HoPearlsext : public HoScene {
  public:
    HoPearlsext(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "shopext",
                   .ambience = "aud_shop_env",
                   .ambience_again = "aud_shopext_env",
                   .reward = "inv_necklaceext",
                   .done_suffix = "_pearl"}) {
        offer("clk_hint", &HoPearlsext::clk_hint);
    }

    void Init() override {
        HoScene::Init();
        for (int number = 1; number <= PEARLS; ++number) {
            scene.set(loose(number), On::mouse_down, [this, number] { pearl_click(number); });
            scene.set(loose(number), {{visible, 0},
                                      {inputrect_init, 1},
                                      {inputrect_x, -25},
                                      {inputrect_y, -25},
                                      {inputrect_w, 50},
                                      {inputrect_h, 50}});
            scene.set(placed(number), Words::res, scene.get(loose(number), Words::res));
            scene.set(placed(number), alp, 0);
        }
    }

  private:
    std::string loose(int number) const { return thing("pearl_" + std::to_string(number)); }
    std::string placed(int number) const { return thing(std::to_string(number)); }

    // -- progress

    Value fresh_state() const override {
        Value fresh;
        for (const std::string& task : tasks) fresh[task] = 0;
        return fresh;
    }
    /// True if the thing is gone, and the pearl behind it has come to light.
    bool is_bare(const std::string& task) const {
        return is_found(task) || as_flag(state().value(task, Value()));
    }
    /// Makes the panel ask for the pearl instead of the thing.
    void ask_for_pearl(int number) {
        scene.set("txt_int_taskpanel_task_" + std::to_string(number), Words::param3,
                  engine.texts[own("tsk_pearlsext_open")]);
    }

    void restore() override {
        for (int number = 1; number <= PEARLS; ++number) {
            const std::string& task = tasks[number - 1];
            if (!is_bare(task)) continue;
            scene.remove(thing(task));
            ask_for_pearl(number);
            scene.set(loose(number), {{visible, 1}, {input, 1}});
            if (!is_found(task)) continue;
            scene.remove(loose(number));
            scene.set(placed(number), alp, 1);
        }
        if (is_bare(PLANE)) scene.remove(plane_);
    }

    // -- first the thing, then the pearl behind it

    void TaskComplete(const std::string& task) override {
        const std::string item = thing(task);
        Act goes;
        if (task == PLANE) {
            scene.set(item, visible, 0);
            scene.set(plane_, visible, 1);
            goes = play(plane_, "anim_fff", replayed() ? "" : "aud_clk_plane");
        } else {
            effects.Sparkle(item);
            goes = fade(item, 1, 0, 0.4, "aud_get_ho");
        }
        run(*this, {lock(), goes}, [this, task, item] {
            ask_for_pearl(number_of(task));
            Value all = state();
            all[task] = 1;
            save(std::move(all));
            // The panel collects the thing later, together with its pearl, and out of sight.
            scene.set(item, {{input, 0}, {visible, 0}, {pos_x, -1111}, {pos_y, -1111}});
            if (task == PLANE) scene.remove(plane_);
            make({bring_to_light({loose(number_of(task))})}, *this);
            locks.Lock(0);
        });
    }

    void pearl_click(int number) {
        const std::string pearl = loose(number), goal = placed(number);
        effects.Sparkle(pearl);
        if (!replayed()) sound.SoundSfx("aud_clk_ho_2");
        const Vec to = scene.get_place(goal);
        scene.set(pearl, pos_z, 50);
        locks.Lock(1);
        motion.animate(goal, alp, {{0, linear, 0}, {0.225, linear, 0}, {0.3, linear, 1}});
        motion.animate(pearl, alp, {{0, linear, 1}, {0.225, linear, 1}, {0.3, linear, 0}});
        motion.animate(pearl, pos_xy, {{0.3, linear, to.x, to.y}}, [this, number, pearl] {
            scene.set(pearl, {{input, 0}, {visible, 0}});
            if (found() + 1 < PEARLS) return complete(number);
            for (int each = 1; each <= PEARLS; ++each)
                motion.animate(placed(each), alp, {{0, linear, 1}, {1, linear, 0}});
            motion.animate(own("spr_pearlsext_necklace"), alp, {{0, linear, 1}, {1, linear, 0}},
                           [this, number] { complete(number); });
        });
    }

    void complete(int number) {
        const std::string& task = tasks[number - 1];
        find(task, thing(task));
        ask_for_pearl(number);
        locks.Lock(0);
    }

    // -- the hint

    void clk_hint() {
        const int start = engine.random.whole(1, PEARLS);
        for (int step = 0; step < PEARLS; ++step) {
            const int number = (start + step - 1) % PEARLS + 1;
            const std::string& task = tasks[number - 1];
            if (is_found(task)) continue;
            return interface.HoHintShow({is_bare(task) ? loose(number) : thing(task)});
        }
    }

    const std::string plane_ = own("anm_pearlsext_anim_fff");
};

const bool known =
    Modules::with_replay<HoPearlsext>("assets/levels/levelext/ho_pearlsext/mod_pearlsext");

} // namespace

} // namespace game
