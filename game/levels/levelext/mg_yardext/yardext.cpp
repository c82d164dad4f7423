// The yard behind the castle's gate. The courier steals past two guards to the door of the hall.
#include "game/core/modules.h"
#include "game/levels/levelext/mg_yardext/yard.h"
#include "game/places/hover.h"
#include "game/places/minigame.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr double STEP_TIME = 0.4;

/// The yard is seen at an angle, from above one of its corners.
Vec place_of(Yard::Cell cell) {
    constexpr double STONE = 54.25;
    const int odd = cell.y % 2;
    return {417 + cell.x * STONE + 28 * odd - 44 * cell.y,
            17 + cell.y * STONE * 0.76 + 15 * cell.x + 8 * odd};
}

class MgYardext : public MinigameWith<Yard> {
  public:
    MgYardext(const Services& services, const std::string& name)
        : MinigameWith(services, name, {.host = "nearcastleext", .ambience = "aud_mansion_env"}) {}

    void Init() override;

  private:
    void show_board() override;
    void move_lights();
    void light_stones();
    void step_onto(const std::string& object, Vec there, Action end = {});

    void walk(int way);
    void arrive();

    void reset(Action end) override;
    void solve(Action end) override { end(); }
    void celebrate(Action end) override;

    std::string marker(int way) const {
        return own("spr_yardext_player_step_") + std::to_string(way);
    }
    std::string light(std::size_t guard) const {
        return own("obj_yardext_light_") + std::to_string(guard + 1);
    }

    const std::string root_ = own("obj_yardext_root"), player_ = own("obj_yardext_player"),
                      figure_ = own("spr_yardext_player");
};

void MgYardext::Init() {
    step(own("win_yardext"))
        .plays(own("anm_yardext_anm"), "opengame")
        .ends(hide({root_}))
        .goes_to("rm_hallext");
    for (int way = 1; way <= Yard::WAYS; ++way)
        on_click(*this, marker(way), [this, way] { walk(way); }, {.light = marker(way)});
}

void MgYardext::show_board() {
    scene.set(player_, pos_xy, place_of(board.player));
    scene.set(figure_, pos_xy, Vec{});
    for (int way = 1; way <= Yard::WAYS; ++way) scene.set(marker(way), input, board.is_open(way));
    const auto lights = board.lights();
    for (std::size_t guard = 0; guard < lights.size(); ++guard)
        scene.set(light(guard), pos_xy, place_of(lights[guard]));
    light_stones();
}

/// Shows the lit stones around the lanterns. Beside the paving there are none.
void MgYardext::light_stones() {
    const auto lights = board.lights();
    for (std::size_t guard = 0; guard < lights.size(); ++guard)
        for (int way = 1; way <= Yard::WAYS; ++way)
            scene.set(own("spr_yardext_lit_") + std::to_string(guard + 1) + "_" +
                          std::to_string(way),
                      visible, lights[guard].towards(way).paved());
}

void MgYardext::move_lights() {
    const auto lights = board.lights();
    for (std::size_t guard = 0; guard < lights.size(); ++guard)
        step_onto(light(guard), place_of(lights[guard]));
    light_stones();
}

void MgYardext::step_onto(const std::string& object, Vec there, Action end) {
    motion.animate(object, pos_xy, {{STEP_TIME, ease_in_out, there.x, there.y}}, std::move(end));
}

/// The stone that the player has clicked stays where it is until the figure stands on it.
void MgYardext::walk(int way) {
    if (!board.is_open(way) || !locks.Lock(1)) return;
    sound.SoundSfx("aud_clk_slot");
    board.walk(way);
    move_lights();
    step_onto(figure_, place_of(board.player) - scene.get_place(player_), [this] { arrive(); });
}

void MgYardext::arrive() {
    show_board();
    if (board.caught()) return start_over();
    if (board.solved()) return win();
    save();
    locks.Lock(0);
}

void MgYardext::reset(Action end) {
    if (std::exchange(board, {}) == Yard()) return end();
    const std::string puff = own("fx_yardext_anm_chip");
    scene.set(puff, active, 1);
    motion.splash(puff);
    run(*this,
        {fade(figure_, 1, 0, STEP_TIME / 2, "aud_cat_reset"), wait(STEP_TIME / 2),
         call([this] { move_lights(); }), wait(STEP_TIME), call([this] { show_board(); }),
         fade(figure_, 0, 1, STEP_TIME)},
        std::move(end));
}

void MgYardext::celebrate(Action end) {
    if (!replayed()) sound.SoundSfx("aud_win_yardext");
    motion.fade(root_, 0, STEP_TIME);
    end();
}

const bool known = Modules::with_replay<MgYardext>("assets/levels/levelext/mg_yardext/mod_yardext");

} // namespace

} // namespace game
