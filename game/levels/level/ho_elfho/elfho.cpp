// Snowballs at Grumpy's shield. Whatever the player finds flies at it; after the eleventh Grumpy
// gives in.
#include "game/core/modules.h"
#include "game/places/ho_scene.h"
#include "game/places/sequence.h"
#include "game/presentation/effects.h"
#include "game/presentation/sound.h"
#include "game/presentation/video_statics.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr int SNOWBALLS = 11, BALLS_TO_A_CRACK = 3;
constexpr double BALL_SIZE = 84, SLOT_SIZE = 0.55;
constexpr char SNOWBALL[] = "assets/levels/level/ho_elfho/snowball";
const std::string LAST = "lll"; // behind Grumpy

class HoElfho : public HoScene {
  public:
    HoElfho(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "river",
                   .ambience = "aud_river_env",
                   .reward = "inv_goodbrooch",
                   .panel = Panel::pictures}) {
        offer("stardrag_hhh", &HoElfho::stardrag_hhh);
        offer("idle_jjj", &HoElfho::idle_jjj);
    }

    void Init() override {
        HoScene::Init();
        cover("bbb", {.sprite = own("anm_elfho_anim_box"),
                      .function = "anim_box",
                      .sound = "aud_open_casket",
                      .left = "open"});
        cover("hhh", {own("anm_elfho_anim_chalk"), "anim_chalk", "aud_wright4", chalk_});
        cover("jjj", {lock_, "anim_lock", "aud_lil_key", thing("jjj_part_2")});
        scene.set(thing(LAST), {{visible, 0}, {active, 0}, {input, 0}});
        statics.VidStaticInit({.vid = {idle_ + "1", idle_ + "2", idle_ + "3"},
                               .owner = name,
                               .root = enemy_,
                               .delay = {3, 6}});
        for (int number = 1; number <= SNOWBALLS; ++number) fill_slot(number);
    }

  private:
    // -- the snowballs that are left, and the cracks in the shield

    std::string slot(int number) const { return own("obj_elfho_lock_") + std::to_string(number); }

    /// Puts a snowball into a slot. Each shimmers in a rhythm of its own.
    void fill_slot(int number) {
        const std::string ball = own("spr_elfho_snowball_") + std::to_string(number);
        const std::string light = own("spr_elfho_snowball_light_") + std::to_string(number);
        for (const std::string& picture : {ball, light}) {
            scene.create(picture, Kind::picture, slot(number));
            scene.set(picture, Words::res, SNOWBALL);
            scene.set(picture, {{width, BALL_SIZE}, {height, BALL_SIZE}, {input, 0}});
        }
        scene.set(light, {{pos_z, 1}, {blendmode, 2}});
        scene.set_color(light, {0.16, 0.16, 0.16}); // more would outshine its shape
        motion.loop(light, alp,
                    {{0, linear, 1}, {0.3, linear, 0.2}, {1 + number / 20.0, linear, 1}});
        scene.set(slot(number), {{scale_x, SLOT_SIZE}, {scale_y, SLOT_SIZE}});
    }

    void show_cracks(int balls) {
        for (int crack = 1; crack <= balls / BALLS_TO_A_CRACK; ++crack)
            scene.set(own("spr_elfho_shield_cleft_0") + std::to_string(crack), alp, 1);
    }

    /// Puts the cracks where Grumpy's pictures have his shield, raised or lowered.
    void move_cracks(bool up) {
        const double size = up ? 1.1 : 1;
        scene.set(cracks_, pos_xy, up ? engine::Vec{-4, 112} : engine::Vec{-6, 148});
        scene.set(cracks_, scale_xy, {size, size});
        scene.set(cracks_, ang, up ? 0.1 : 0);
    }

    bool comes_now(const std::string& task) const override { return task != LAST; }

    void restore() override {
        for (int number = 1; number <= SNOWBALLS; ++number)
            if (is_found(tasks[number - 1])) scene.remove(slot(number));
        show_cracks(found());
        if (found() == SNOWBALLS) return show_last();
        sound.SoundEnv("aud_elfho_env", Sound::Env::add);
    }

    // -- a throw

    void TaskComplete(const std::string& task) override {
        if (task == LAST) return HoScene::TaskComplete(task);
        const std::string item = thing(task);
        const Act block = [this](const Services&, Action next) {
            motion.play_video(block_, std::move(next));
        };
        effects.Sparkle(item);
        sound.SoundOnce("aud_clk_stuff_disapier");
        run(*this,
            {lock(), fade(item, 1, 0, 1), call([this] {
                 statics.VidStaticDetach(idle_ + "1");
                 scene.attach(block_, enemy_);
                 move_cracks(true);
             }),
             meanwhile(
                 {play(own("anm_elfho_anim_snowball"), "anim_snowball", "aud_snowball_to_elf")}),
             meanwhile({wait(0.55), call([this, balls = found() + 1] { show_cracks(balls); })}),
             wait(0.2), block},
            [this, task] { hit(task); });
    }

    void hit(const std::string& task) {
        show_hit(task);
        scene.detach(block_);
        move_cracks(false);
        statics.VidStaticPlay(idle_ + "1");
        if (found() == SNOWBALLS) return vanish();
        locks.Lock(0);
    }

    /// Shows the thing as the snowball of its slot, and reports it found.
    void show_hit(const std::string& task) {
        const std::string item = thing(task);
        const int number = number_of(task);
        scene.set(item, Words::res, SNOWBALL);
        scene.set(item, {{width, BALL_SIZE}, {height, BALL_SIZE}, {ang, 0}});
        scene.set(item, pos_xy, scene.get_place(slot(number)));
        scene.set(item, {{visible, 1}, {alp, 1}, {scale_x, SLOT_SIZE}, {scale_y, SLOT_SIZE}});
        find(task, item);
        scene.remove(slot(number));
    }

    void vanish() {
        sound.SoundEnv("aud_elfho_env", Sound::Env::remove);
        run(*this,
            {meanwhile({fade(enemy_, 1, 0, 0.5)}),
             film(name, own("vid_elfho_grumpy_disappeared"), "aud_goblin_disappeared")},
            [this] {
                statics.VidStaticDetach(idle_ + "1");
                show_last();
                locks.Lock(0);
            });
    }

    void show_last() {
        scene.remove(enemy_);
        scene.remove(own("obj_elfho_shieldbbt"));
        scene.set(thing(LAST), {{visible, 1}, {active, 1}, {input, 1}});
    }

    // -- covers

    /// Only the tip of the chalk writes.
    void stardrag_hhh() { hold_chalk({0, -25, 10, 45}); }
    void drop_part(const std::string& task) override {
        HoScene::drop_part(task);
        if (task == "hhh") hold_chalk({-19, -31, 38, 60});
    }
    void hold_chalk(const engine::Rect& at) {
        scene.set(chalk_, {{inputrect_init, 1},
                           {inputrect_x, at.x},
                           {inputrect_y, at.y},
                           {inputrect_w, at.w},
                           {inputrect_h, at.h}});
    }

    /// Makes the lock wobble at a click without its key.
    void idle_jjj() {
        const std::string still = thing("jjj_part_1");
        if (motion.animating(still, ang)) return;
        sound.SoundSfx("aud_xx_lock");
        scene.set(still, visible, 1);
        scene.set(lock_, visible, 0);
        motion.animate(
            still, ang,
            {{0, linear, 0}, {0.1, linear, -0.05}, {0.2, linear, 0.05}, {0.3, linear, 0}},
            [this, still] {
                scene.set(still, visible, 0);
                scene.set(lock_, visible, 1);
            });
    }

    const std::string enemy_ = own("obj_elfho_enemy"), cracks_ = own("obj_elfho_shield_clefts"),
                      block_ = own("vid_elfho_grumpy_block"),
                      idle_ = own("vid_elfho_grumpy_static_0"), chalk_ = thing("hhh_part_1"),
                      lock_ = own("anm_elfho_anim_lock");
};

const bool known = Modules::with_replay<HoElfho>("assets/levels/level/ho_elfho/mod_elfho");

} // namespace

} // namespace game
