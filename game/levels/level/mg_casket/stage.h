// What the seven games of the puzzle box share. Their boards lie in the box, one at a time, and are
// played, reset and won in the same way.
#pragma once

#include "game/core/timers.h"
#include "game/places/hover.h"
#include "game/places/kept.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <memory>
#include <sstream>
#include <string>

namespace game::casket {

class Stage : protected Services {
  public:
    struct Setting {
        std::string box;    // the room
        int number;         // 4 of "spr_casket_mmg4_star_1"
        std::string reward; // "horn" if "spr_casket_horn" appears at the end
        Action keep;        // saves the board in the profile
        Action moved;       // to be called at the end of a move for which clicks were locked
    };
    Stage(const Services& services, Setting setting);
    virtual ~Stage() = default;

    /// Sets up the board that the profile has kept. `kept` is null for a new one.
    void set_up(const Value& kept);
    virtual Value state() const = 0;
    virtual bool solved() const = 0;

    /// Called when the amulet lies in the box, which is still shut.
    virtual void amulet_comes() {}
    /// What else moves when the board appears.
    virtual Acts opening() { return {}; }
    // Called when the player comes to the board, and when they go away from it.
    virtual void resume() {}
    virtual void pause() {}

    virtual void reset(Action end) = 0;
    virtual void solve(Action end) = 0;
    /// What the solved board does by itself, after the last move or a skip.
    virtual void finish(Action end) { end(); }
    /// Lets the reward replace the board.
    virtual Acts celebration() = 0;

  protected:
    virtual void restore(const Value& kept) = 0;
    virtual void build() = 0;      // binds handlers, creates things that come by the dozen
    virtual void show_board() = 0; // as it is, without animation

    /// False while another move runs.
    bool begin_move() { return locks.Lock(1); }
    void moved() const { setting_.moved(); }
    void keep() const { setting_.keep(); }
    /// Fades the board out and the reward in.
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
    /// The same for things beside the board: in_box("anm", "anm_cube") is the box itself.
    std::string in_box(const char* kind, const std::string& thing) const;
    /// The path of a file in the stage's own folder.
    std::string file(const std::string& name) const;
    /// Adds a picture that takes no clicks.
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

// The seven games, each defined in its own file.
std::unique_ptr<Stage> berry_swap(const Services& services, Stage::Setting setting);
std::unique_ptr<Stage> snowball_gallery(const Services& services, Stage::Setting setting);
std::unique_ptr<Stage> tile_shifter(const Services& services, Stage::Setting setting);
std::unique_ptr<Stage> star_picture(const Services& services, Stage::Setting setting);
std::unique_ptr<Stage> snowflake_rings(const Services& services, Stage::Setting setting);
std::unique_ptr<Stage> hex_plates(const Services& services, Stage::Setting setting);
std::unique_ptr<Stage> paint_flow(const Services& services, Stage::Setting setting);

} // namespace game::casket
