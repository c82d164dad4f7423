// What the seven games of the puzzle box share: their boards lie in it, one at a time, and all are
// played, begun anew and won in the same way.
#pragma once

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/places/kept.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <functional>
#include <memory>
#include <sstream>
#include <string>

namespace game::casket {

class Stage : protected Services {
  public:
    struct Setting {
        std::string box;    // the room
        int number;         // 4 of "spr_casket_mmg4_star_1"
        std::string reward; // "horn" where "spr_casket_horn" comes to light in the end
        Action keep;        // in the player's profile
        Action moved;       // the player's clicks were locked for a move, and it is over
    };
    Stage(const Services& services, Setting setting);
    virtual ~Stage() = default;

    /// The board as it was kept, or as it is at first.
    void set_up(const Value& kept);
    virtual Value state() const = 0;
    virtual bool solved() const = 0;

    /// It has been put into the box, which is still shut.
    virtual void amulet_comes() {}
    /// What moves as the board comes to light.
    virtual Acts opening() { return {}; }
    // The player comes to the board, and goes away from it.
    virtual void resume() {}
    virtual void pause() {}

    virtual void reset(Action end) = 0;
    virtual void solve(Action end) = 0;
    /// What the solved board does by itself.
    virtual void finish(Action end) { end(); }
    /// How it gives way to its reward.
    virtual Acts celebration() = 0;

  protected:
    virtual void restore(const Value& kept) = 0;
    virtual void build() = 0;      // handlers, and the things that come by the dozen
    virtual void show_board() = 0; // as it is, without moving

    /// False while another move runs.
    bool begin_move() { return locks.Lock(1); }
    void moved() const { setting_.moved(); }
    void keep() const { setting_.keep(); }
    /// The board fades, and in its stead comes the reward.
    Acts give_way(double seconds) const;

    // -- its objects

    /// part("spr", "star_", 4) is "spr_casket_mmg4_star_4".
    template<class... Pieces>
    std::string part(const char* kind, const Pieces&... pieces) const {
        std::ostringstream name;
        name << kind << "_" << place_ << "_";
        (name << ... << pieces);
        return name.str();
    }
    /// And what lies beside the board: in_box("anm", "anm_cube") is the box itself.
    std::string in_box(const char* kind, const std::string& thing) const;
    /// In the stage's own folder.
    std::string file(const std::string& name) const;
    /// A picture that takes no clicks.
    void add_picture(const std::string& object, const std::string& parent, const std::string& name,
                     Vec size = {64, 64});
    void set_picture(const std::string& object, const std::string& name, Vec size) const;

  private:
    const Setting setting_;
    const std::string place_;

  protected:
    const std::string root, reward;
};

template<class Board>
class StageWith : public Stage {
  public:
    using Stage::Stage;

    Value state() const override { return board; }
    bool solved() const override { return board.solved(); }

  protected:
    Board board;

  private:
    void restore(const Value& kept) override { board = restored<Board>(kept); }
};

using MakeStage = std::unique_ptr<Stage>(const Services& services, Stage::Setting setting);
MakeStage berry_swap, snowball_gallery, tile_shifter, star_picture, snowflake_rings, hex_plates,
    paint_flow;

} // namespace game::casket
