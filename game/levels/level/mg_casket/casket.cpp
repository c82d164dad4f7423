// The puzzle box, which the player carries through the chapter. Seven amulets open seven games in
// it, one after the other, and each win gives a thing that is needed outside.
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/whereabouts.h"
#include "game/levels/level/mg_casket/stage.h"
#include "game/places/minigame.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <memory>

namespace game {

namespace {

struct Drawer {
    std::unique_ptr<casket::Stage> (*game)(const Services&, casket::Stage::Setting);
    const char* reward;
};
constexpr Drawer DRAWERS[] = {
    {casket::berry_swap, "goldenfeather"}, {casket::snowball_gallery, "snowqueen"},
    {casket::tile_shifter, "firtree"},     {casket::star_picture, "hatamulet"},
    {casket::snowflake_rings, "horn"},     {casket::hex_plates, "shell"},
    {casket::paint_flow, "newangel"}};
constexpr int LAST = std::size(DRAWERS); // stages are numbered from 1
constexpr double IN_FRONT = 6; // the depth of a prize, which even the shut box must not hide

class MgCasket : public Minigame {
  public:
    MgCasket(const Services& services, const std::string& name)
        : Minigame(services, name,
                   {.host = "entrypoint", .ambience = "aud_mg_casket_1_env", .counted = false}) {}

    void Init() override;
    void PreOpen() override;
    void Open() override;
    void Close() override;

  private:
    void add_steps(int stage);
    void add_last_reward();

    void look_as_left();
    void wait_for_amulet();
    void take_amulet(Action end);
    void open_for_stage(const Action& end);
    void begin_stage();
    void leave();

    int active_stage() const;
    bool done(const char* step, int stage) const {
        return progress.IsEventDone(step + std::to_string(stage));
    }
    bool in_play() const { return active_stage() && done("use_amuletelf", active_stage()); }

    std::string puzzle() const override;
    void set_up(const Value& kept) override;
    Value state() const override { return board().state(); }
    void reset(Action end) override { board().reset(std::move(end)); }
    void solve(Action end) override;
    void celebrate(Action end) override;
    void end_move();
    casket::Stage& board() const { return *boards_[active_stage() - 1]; }

    const std::string box_ = own("anm_casket_anm_cube"), amulet_ = own("spr_casket_amulet"),
                      words_ = own("txt_casket_txt_casket_ends");
    std::array<std::unique_ptr<casket::Stage>, LAST> boards_; // those that the player has seen
    Action opening_;                                          // waits for the end of the box's hum
    bool greeted_ = false;
};

// -- its story

void MgCasket::Init() {
    in_minigame("entrypoint");
    hint.add(own("win_casket"), {.type = "click",
                                 .room = "rm_entrypoint",
                                 .zz = name,
                                 .zz_gate = "fake", // the player has nothing to do for this step
                                 .use_place = "fake"});
    for (int stage = 1; stage <= LAST; ++stage) add_steps(stage);
    add_last_reward();
}

void MgCasket::add_steps(int stage) {
    const std::string number = std::to_string(stage),
                      root = own("obj_casket_mmg" + number + "_root"),
                      reward = DRAWERS[stage - 1].reward, prize = own("spr_casket_" + reward);
    step("use_amuletelf" + number)
        .acts({[this, stage](const Services&, Action next) {
            if (stage != active_stage()) return next(); // the profile says that its game is won
            take_amulet(std::move(next));
        }})
        .opens(show({root}))
        .then(
            [this, stage] {
                if (stage == active_stage()) begin_stage();
            },
            tip("mg"));
    step("win_casket" + number)
        .on(root)
        .ends(remove({root}),
              [this, prize] {
                  scene.set_color(prize, {1, 1, 1}); // out of the shade
              })
        .opens(show({prize}), set(prize, pos_z, IN_FRONT))
        .then([this] { // the next game may be open already, if the profile had lost this win
            lay_out();
            if (in_play()) begin_stage();
        });
    if (stage == LAST) return;
    const std::string next = std::to_string(stage + 1);
    step("get_" + reward)
        .comes(Step::Comes::at_start)
        .plays(box_, "cube_anim_close", "aud_casket_construct")
        .opens(show({own("gfx_casket_amuletelf" + next + "_zone")}))
        .then([this] { leave(); });
}

void MgCasket::add_last_reward() {
    const std::string angel = own("spr_casket_newangel"), seen = own("spr_casket_newangel_fake");
    step("get_newangel")
        .flies(seen)
        .acts({change(hide({angel})), change(show({seen})), change(set(seen, alp, 0)),
               fade(words_, 1, 0, 0.25, "aud_get_golden_plate"), call([=, this] {
                   motion.animate(seen, alp, {{0, linear, 0}, {0.16, linear, 0}, {0.5, linear, 1}});
               }),
               play(box_, "cube_anim_death2")})
        .brings(take(own("inv_casket")))
        .stays() // the box leads back to where it was opened
        .then([this] {
            leave();
            progress.SetEventDone(own("win_casket"));
            remarks.ShowBbt("after_get_newangel");
        });
}

// -- the player comes and goes

int MgCasket::active_stage() const {
    for (int stage = 1; stage <= LAST; ++stage) {
        const std::string win = "win_" + short_name(name) + std::to_string(stage);
        if (!progress.has_record(win)) return 0;
        if (!progress.IsEventDone(win)) return stage;
    }
    return 0;
}

void MgCasket::PreOpen() {
    Minigame::PreOpen();
    look_as_left();
    if (in_play()) begin_stage();
}

/// Shows the box as the player left it. It hums while there is an amulet for it in the inventory,
/// and rests without one. Open, it shows a game or the prize.
void MgCasket::look_as_left() {
    const int stage = active_stage();
    if (done("win_casket", LAST)) {
        motion.pose(box_, "cube_anim_death2", 0);
        scene.set(words_, alp, 1);
    } else if (!stage || in_play()) {
        motion.pose(box_, "", 0);
    } else if (done("get_amuletelf", stage)) {
        wait_for_amulet();
    } else {
        const std::string place = own("gfx_casket_amuletelf" + std::to_string(stage) + "_zone");
        motion.pose(box_, scene.get(place, input) != 0 ? "cube_cikl" : "", 0);
    }
}

void MgCasket::Open() {
    if (!done("use_amuletelf", 1) && !std::exchange(greeted_, true))
        remarks.ShowBbt(own("casket_jack"), {.name = "jack", .voice = "aud_jack_frost_5_voc"});
    make({tip("use"), tip("mg")}, *this);
}

void MgCasket::Close() {
    if (in_play()) board().pause();
    Minigame::Close();
    motion.pose(box_, "cube_cikl", 0); // it hums only while the player is there
}

void MgCasket::leave() {
    whereabouts.GoBack();
}

// -- an amulet

void MgCasket::wait_for_amulet() {
    sound.SoundEnv("aud_mg_casket_env");
    motion.play(box_, "cube_cikl", [this] {
        if (const Action open = std::exchange(opening_, nullptr))
            open();
        else
            wait_for_amulet();
    });
}

/// Lays the amulet into its hollow. The box opens at once, or at the end of its hum if it hums.
void MgCasket::take_amulet(Action end) {
    lay_out(); // a tester can make this step before the box has been opened
    const bool hums = scene.get(box_, playing) != 0;
    scene.set(amulet_, {{visible, 1}, {alp, 1}});
    board().amulet_comes();
    opening_ = [this, end = std::move(end)] { open_for_stage(end); };
    if (!hums) std::exchange(opening_, nullptr)();
}

/// Opens the box. The game appears while it is still opening.
void MgCasket::open_for_stage(const Action& end) {
    const std::string root = own("obj_casket_mmg" + std::to_string(active_stage()) + "_root");
    sound.SoundEnv("aud_mg_casket_1_env");
    motion.fade(amulet_, 0, 0.3); // from now on it is painted in the box
    Acts appear = {wait(2), change(reveal({root})), meanwhile({fade(root, 0, 1, 0.5)})};
    std::ranges::move(board().opening(), std::back_inserter(appear));
    const Act appears = [appear](const Services& s, Action next) {
        run(s, appear, std::move(next));
    };
    run(*this, {together({play(box_, "cube_anim", "aud_casket_amulet"), appears})}, end);
}

// -- a game

std::string MgCasket::puzzle() const {
    const int stage = active_stage();
    return stage ? short_name(name) + std::to_string(stage) : "";
}

void MgCasket::set_up(const Value& kept) {
    const int stage = active_stage();
    if (!stage) return;
    auto& board = boards_[stage - 1];
    board = DRAWERS[stage - 1].game(*this, {.box = name,
                                            .number = stage,
                                            .reward = DRAWERS[stage - 1].reward,
                                            .keep = [this] { save(); },
                                            .moved = [this] { end_move(); }});
    board->set_up(kept);
}

void MgCasket::begin_stage() {
    motion.pose(box_, "", 0);
    begin();
    board().resume();
}

void MgCasket::end_move() {
    if (board().solved()) return board().finish([this] { win(); });
    save();
    locks.Lock(0);
}

void MgCasket::solve(Action end) {
    board().solve([this, end = std::move(end)] { board().finish(end); });
}

void MgCasket::celebrate(Action end) {
    const bool last = active_stage() == LAST;
    run(*this, board().celebration(), [=, this] {
        end();
        if (last) remarks.ShowBbt("after_casket_last_game");
    });
}

const bool known = Modules::with_replay<MgCasket>("assets/levels/level/mg_casket/mod_casket");

} // namespace

} // namespace game
