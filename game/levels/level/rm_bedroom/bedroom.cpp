// Peter's bedroom, which only the mice use. He keeps his drawings here.
#include "game/core/modules.h"
#include "game/places/steps.h"
#include "game/presentation/sound.h"

namespace game {

namespace {

constexpr char RUNNER[] = "anm_bedroom_anm_mouse";
constexpr Vec LEFT{-240, 622}, RIGHT{1264, 622}; // beyond the widest screen
constexpr double DASH = 3;

class RmBedroom : public Steps {
  public:
    explicit RmBedroom(const Services& services) : Steps(services, "rm_bedroom") {}

    void Init() override {
        step("opn_bedroom");
        mouse_corner();
        beside_the_bed();
        drawings();
    }
    void PreOpen() override {
        sound.SoundEnv("aud_bedroom_env");
        scurry();
    }
    void Close() override {
        scurrying_->skip();
        motion.pose(RUNNER, "mouse1", 0);
        motion.stop(RUNNER, pos_xy);
        scene.set(RUNNER, pos_xy, RIGHT);
    }

  private:
    void mouse_corner();
    void beside_the_bed();
    void drawings();

    void scurry();

    std::shared_ptr<Sequence> scurrying_;
};

/// Now and then a clockwork duck rolls across the floor, and later back.
void RmBedroom::scurry() {
    const auto pause = [this] { return wait(engine.random.whole(5, 10)); };
    scurrying_ = run(*this, {pause(), meanwhile({play(RUNNER, "mouse1", "aud_runing_mouse1")}),
                             glide(RUNNER, LEFT, DASH), pause(),
                             meanwhile({play(RUNNER, "mouse2", "aud_runing_mouse2")}),
                             glide(RUNNER, RIGHT, DASH), pause(), call([this] { scurry(); })});
}

void RmBedroom::mouse_corner() {
    in_zone("mouse");
    const std::string mouse = "anm_mouse_anm";
    step("clk_mouseanim")
        .on_opening()
        .acts({play(mouse, "mouse", "aud_clk_mouseanim"), play(mouse, "mouse1")})
        .ends(swap("spr_bedroom_mouse_start", "spr_bedroom_mouse"), loop(mouse, "mouse_static"))
        .opens(show({"gfx_mouse_skewers_zone"}))
        .then(say("clk_mouseanim"));
    step("get_glue").ends(remove({"spr_bedroom_glue_sh"}));
    step("use_skewers")
        .plays("anm_mouse_anm_p", "p", "aud_use_skewers_mouse")
        .ends(reveal({"spr_bedroom_p"}))
        .opens(show({"gmg_bedroom_mousemg"}))
        .then(enter("gmg_bedroom_mousemg"));
    after("get_mouse", // Pin is with the player now
          remove({mouse, "spr_bedroom_mouse", "obj_bedroom_bbt_pin"}));
}

void RmBedroom::beside_the_bed() {
    in_zone("nearbed");
    step("get_firurepart").ends(remove({"spr_bedroom_f"}));
    step("use_diplom")
        .plays("anm_nearbed_anm", "use_diplom", "aud_use_diplom_nearbed")
        .ends(swap("spr_bedroom_tr1", "spr_bedroom_diplom"),
              remove({"obj_nearbed_bbt_green_cupboard"}))
        .opens(enable({"spr_nearbed_feather", "spr_nearbed_goldenbuttons"}));
    step("get_feather");
    step("get_goldenbuttons");

    step("use_lionpen")
        .plays("anm_nearbed_anm_down", "use_lionpen", "aud_use_lionpen_nearbed")
        .ends(swap("spr_bedroom_drawer", "spr_bedroom_tr2"),
              reveal({"spr_bedroom_oldbook", "spr_bedroom_camisole3"}))
        .opens(enable({"spr_nearbed_oldbook"}));
    step("get_oldbook").opens(enable({"spr_nearbed_camisole3"}));
    step("get_camisole3");
}

void RmBedroom::drawings() {
    in_zone("drawings");
    step("get_panicleofeathers").opens(enable({"gfx_drawings_camisole_zone"}));
    step("use_mitten")
        .plays("anm_drawings_anm_rose", "rose", "aud_use_mitten_drawings")
        .ends(swap("spr_bedroom_rose", "spr_bedroom_rose_aside"))
        .opens(enable({"spr_drawings_lily2"}));
    step("get_lily2");

    // Sheet by sheet the pattern becomes a sketch.
    const std::string sheets = "anm_drawings_anm_draw", rustle = "aud_clk_camisole";
    step("use_camisole")
        .plays(sheets, "sketch_table", "aud_use_camisole_drawings")
        .ends(swap("spr_bedroom_paper4", "spr_bedroom_paper2"))
        .opens(show({"gfx_drawings_clk_camisole_zone"}));
    step("clk_camisole")
        .plays(sheets, "sketch1", rustle)
        .ends(swap("spr_bedroom_paper2", "spr_bedroom_paper3"))
        .opens(show({"gfx_drawings_clk_camisole2_zone"}));
    step("clk_camisole2")
        .plays(sheets, "sketch2", rustle)
        .ends(swap("spr_bedroom_paper3", "spr_bedroom_paper1"))
        .opens(show({"gfx_drawings_clk_camisole3_zone"}));
    step("clk_camisole3")
        .plays(sheets, "sketch3", rustle)
        .ends(remove({sheets}), swap("spr_bedroom_paper1", "spr_bedroom_paper"))
        .opens(show({"spr_drawings_sketch"}));
    step("get_sketch").ends(remove({"spr_bedroom_paper"}), show({"obj_drawings_bbt_board"}));
}

const bool known = Modules::at<RmBedroom>("assets/levels/level/rm_bedroom/mod_bedroom");

} // namespace

} // namespace game
