// The box on the counter of the slipper shop. Its lid opens for whoever beats the fire with frost;
// inside lies a note, and under the note the magic dust.
#include "game/core/modules.h"
#include "game/levels/levelext/mg_onboxext/frost_and_fire.h"
#include "game/places/hover.h"
#include "game/places/minigame.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

using Cell = FrostAndFire::Cell;
using enum FrostAndFire::Piece;

constexpr double FADE = 0.5;

struct Side {
    FrostAndFire::Piece piece;
    const char *color, *other_color, *sparks, *turns;
};
constexpr Side PLAYER = {FROST, "blue", "red", "frost", "aud_freeze"},
               BOX = {FIRE, "red", "blue", "fire", "aud_burn"};

/// The place of a cell, relative to the middle of the lid.
Vec place_of(Cell cell) {
    return {50.0 * (cell.across() - 12), 29.0 * (cell.row - 15)};
}

class MgOnboxext : public MinigameWith<FrostAndFire> {
  public:
    MgOnboxext(const Services& services, const std::string& name)
        : MinigameWith(services, name,
                       {.host = "shopext",
                        .ambience = name == "mg_onboxext" ? "aud_shop_env" : "aud_shopext_env"}) {}

    void Init() override;
    void Open() override;
    void Close() override;

  private:
    void under_the_lid();
    void show_board() override;
    void show_pieces();
    void show_counts();
    void offer_cells(const std::vector<Cell>& targets);
    void hide_markers();

    void next_move(const Side& side);
    void put(Cell cell, const Side& side);
    void turn(const std::vector<Cell>& turned, Cell by, const Side& side);

    void reset(Action end) override;
    void solve(Action end) override { end(); }
    void celebrate(Action end) override;

    /// The picture of that kind, "blue", "red" or "step", in a cell.
    std::string part(const std::string& kind, Cell cell) const {
        return own("spr_onboxext_") + kind + "_" + std::to_string(cell.row) + "_" +
               std::to_string(cell.column);
    }

    const std::string lid_ = own("obj_onboxext_lid"), pieces_ = own("obj_onboxext_pieces");
    const std::string folded_ = own("spr_onboxext_paper_cl"),
                      note_ = own("spr_onboxext_paper_open"),
                      veil_ = own("spr_onboxext_poster_black");
    const std::string unfolds_ = own("gfx_onboxext_clk_note_1_zone"),
                      puts_away_ = own("gfx_onboxext_clk_note_2_zone");
};

void MgOnboxext::Init() {
    under_the_lid();
    for (const Cell cell : FrostAndFire::cells()) {
        for (const std::string kind : {"step", "red", "blue"}) {
            scene.copy(own("spr_onboxext_") + kind, part(kind, cell), own("obj_onboxext_") + kind);
            scene.set(part(kind, cell), pos_xy, place_of(cell));
        }
        on_click(*this, part("blue", cell), [this, cell] {
            if (locks.Lock(1)) put(cell, PLAYER);
        });
    }
}

void MgOnboxext::under_the_lid() {
    const std::string dust = own("spr_onboxext_dustext");
    step(own("win_onboxext"))
        .plays(own("anm_onboxext_anim"), "opencap")
        .acts({fade(folded_, 0, 1, FADE / 2)})
        .ends(hide({lid_}), set(folded_, alp, 1))
        .opens(show({unfolds_}));
    step("clk_note_1")
        .begins(reveal({dust, dust + "_shadow"}))
        .acts({together({fade(folded_, 1, 0, FADE), fade(veil_, 0, 0.5, FADE),
                         fade(note_, 0, 1, FADE, "aud_paperzoom_in")}),
               wait(0.1)})
        .opens(show({puts_away_}))
        .left_open();
    step("clk_note_2")
        .acts({together({animate(note_, pos_x, {{FADE, linear, -800}}),
                         fade(veil_, 0.5, 0, FADE, "aud_paperzoom_out")}),
               mark({"clk_note_1"})})
        .ends(remove({folded_, note_, veil_}))
        .opens(enable({dust}));
    step("get_dustext").then(say("after_get_magicpowderext"));
}

/// A game that the profile has kept may already be at its end.
void MgOnboxext::Open() {
    Minigame::Open();
    if (!won() && board.winner(FROST) && locks.Lock(1)) next_move(PLAYER);
}

/// Folds the note again if the player leaves while reading it.
void MgOnboxext::Close() {
    Minigame::Close();
    if (!won() || progress.IsEventDone("clk_note_2")) return;
    make({set(folded_, alp, 1), set(note_, alp, 0), set(veil_, alp, 0), show({unfolds_}),
          hide({puts_away_})},
         *this);
}

// -- the board

void MgOnboxext::show_board() {
    show_pieces();
    if (!won()) offer_cells(board.targets(FROST));
}

void MgOnboxext::show_pieces() {
    for (const Cell cell : FrostAndFire::cells())
        for (const Side& side : {PLAYER, BOX})
            scene.set(part(side.color, cell), alp, board[cell] == side.piece);
    show_counts();
}

void MgOnboxext::show_counts() {
    for (const Side& side : {PLAYER, BOX})
        scene.set(own("txt_onboxext_") + side.color, Words::text,
                  std::to_string(board.count(side.piece)));
}

/// Makes these cells pulse and take clicks, and no others.
void MgOnboxext::offer_cells(const std::vector<Cell>& targets) {
    hide_markers();
    for (const Cell cell : FrostAndFire::cells()) scene.set(part("blue", cell), input, 0);
    for (const Cell cell : targets) {
        scene.set(part("blue", cell), input, 1);
        motion.loop(part("step", cell), alp,
                    {{0, linear, 0.1}, {0.4, linear, 1}, {0.8, linear, 0.1}});
    }
}

void MgOnboxext::hide_markers() {
    for (const Cell cell : FrostAndFire::cells()) motion.fade(part("step", cell), 0, 0.3);
}

// -- move by move

/// Goes on with that side's move, or ends the game. The board is saved only when it is the player's
/// turn.
void MgOnboxext::next_move(const Side& side) {
    show_counts();
    const auto winner = board.winner(side.piece);
    if (side.piece == FROST && winner != FIRE) save();
    if (winner) return winner == FROST ? win() : start_over();
    if (side.piece == FIRE) return put(board.fire_choice(engine.random), BOX);
    offer_cells(board.targets(FROST));
    locks.Lock(0);
}

/// The cells still take clicks: one that the player makes meanwhile is kept for their next move.
void MgOnboxext::put(Cell cell, const Side& side) {
    hide_markers();
    const std::vector<Cell> turned = board.put(cell, side.piece);
    run(*this,
        {fade(part(side.color, cell), 0, 1, FADE, "aud_clk_slot"),
         call([=, this] { turn(turned, cell, side); }), wait(turned.empty() ? 0 : 1.05 * FADE)},
        [this, side] { next_move(side.piece == FROST ? BOX : PLAYER); });
}

/// Turns pieces. A spark leaps over to each of them.
void MgOnboxext::turn(const std::vector<Cell>& turned, Cell by, const Side& side) {
    if (!turned.empty()) sound.SoundSfx(side.turns);
    int sparks = 0;
    for (const Cell cell : turned) {
        motion.fade(part(side.color, cell), 1, FADE);
        motion.fade(part(side.other_color, cell), 0, FADE);
        const std::string spark =
            own("fx_onboxext_") + side.sparks + "_" + std::to_string(++sparks);
        const Vec from = place_of(by), to = place_of(cell);
        scene.create(spark, Kind::particles, pieces_);
        motion.animate(spark, pos_xy,
                       {{0, ease_out, from.x, from.y}, {FADE, ease_out, to.x, to.y}});
        motion.stop_emitting(spark);
    }
}

// -- reset and win

void MgOnboxext::reset(Action end) {
    offer_cells({});
    board = {};
    run(*this,
        {fade(pieces_, 1, 0, 0.75), wait(0.25), call([this] { show_pieces(); }),
         fade(pieces_, 0, 1, 1), call([this] { offer_cells(board.targets(FROST)); })},
        std::move(end));
}

void MgOnboxext::celebrate(Action end) {
    offer_cells({});
    run(*this, {fade(lid_, 1, 0, 1, "aud_win_onboxext")}, std::move(end));
}

const bool known =
    Modules::with_replay<MgOnboxext>("assets/levels/levelext/mg_onboxext/mod_onboxext");

} // namespace

} // namespace game
