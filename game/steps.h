// The steps of the story that a room, a minigame or the inventory's close-ups are made of. A step
// is a row: what is taken or used where, what moves, what it shows and opens. The same row plays
// the step when the player makes it, and rebuilds its result when a level is loaded.
//
//     in_zone("case");
//     step("get_cake");
//     step("use_smallaxe")
//         .plays("anm_entrypoint_brench", "break", "aud_small_axe")
//         .ends(pose("anm_entrypoint_brench", "broken"))
//         .opens(show({"spr_entrypoint_branch"}))
//         .then([this] { perform("get_branch"); });
//
// A name tells the rest: "use_smallaxe" takes the item "inv_smallaxe" on
// "gfx_<place>_smallaxe_zone".
#pragma once

#include "game/levels/common/character_dialog.h"
#include "game/levels/common/flashback.h"
#include "game/levels/common/hint_table.h"
#include "game/module.h"
#include "game/sequence.h"

#include <deque>

namespace game {

class Steps;

class Step {
  public:
    // -- where, when the name does not tell

    Step& item(std::string inv_obj); // what is used, or what is taken into the inventory
    Step& on(std::string use_place);
    Step& from(std::string get_obj); // what is picked up
    Step& hints(Action own_hint);

    // -- what happens, in this order

    Step& plays(std::string sprite, std::string function, std::string sound = "") {
        return acts({play(std::move(sprite), std::move(function), std::move(sound))});
    }
    Step& acts(Acts more);

    // -- what it changes, at play and at every later load

    /// As it begins. What was clicked or used upon goes by itself.
    template<class... C>
    Step& begins(C... changes) {
        return add(begins_, {std::move(changes)...});
    }
    /// The look that stays. The gate of a finished zone goes by itself.
    template<class... C>
    Step& ends(C... changes) {
        return add(ends_, {std::move(changes)...});
    }
    /// What the player can do now, wherever he is.
    template<class... C>
    Step& opens(C... changes) {
        return add(opens_, {std::move(changes)...});
    }

    /// Another step, begun by this one, ends both and marks them.
    Step& left_open();
    /// Once it is done, before a finished zone closes.
    Step& then(Action action);

    // -- things taken

    /// What comes with the thing, wherever the player is.
    template<class... C>
    Step& brings(C... changes) {
        return add(brings_, {std::move(changes)...});
    }
    /// Another picture flies than the one that is clicked.
    Step& flies(std::string sprite);
    /// Called when the thing has arrived in the inventory.
    Step& arrives(Action action);
    Step& not_draggable();
    /// The thing comes while the step moves: at its start, or at its end.
    enum class Comes { at_start, at_end };
    Step& comes(Comes moment);

  private:
    friend Steps;
    Step(std::string step, HintRecord* record);
    Step& add(Changes& list, Changes more);
    /// A click, and the thing is in the inventory: nothing moves, nothing needs a lock.
    bool simply_taken() const { return !item_.empty() && acts_.empty(); }

    const std::string name_;
    HintRecord* const record_; // null for the first entry into a room
    std::string item_, flies_; // what is taken, and what flies in its stead
    Acts acts_;
    Changes brings_, begins_, ends_, opens_;
    Action then_, arrives_;
    bool draggable_ = true, left_open_ = false;
    Comes comes_ = Comes::at_end;
};

class Steps : public Place {
  public:
    /// What steps in the inventory's close-ups change is seen wherever the player is.
    enum class Seen { in_room, everywhere };
    Steps(const Services& services, std::string name, Seen seen = Seen::in_room);

    /// The first time, the room's opn_ step happens.
    void Open() override;

  protected:
    // The steps that follow lie there.
    void in_room();
    void in_zone(const std::string& zone);     // "zz_<zone>", behind its gate in this room
    void in_minigame(const std::string& host); // in this minigame, behind its gate in "rm_<host>"
    void in_item(const std::string& item);     // in the close-up of "inv_<item>"

    /// Declares a step; its kind is told by its prefix: get_, use_, clk_, dlg_, win_, opn_.
    Step& step(const std::string& name);

    /// As if the player had made it.
    void perform(const std::string& step, const std::string& item = "");

    /// Nothing is left to do in the zone or minigame that the player is in.
    virtual void leave_place();

  private:
    HintRecord record_of(const std::string& step) const;
    void subscribe(const Step& step);
    void move_item(const Step& step);
    void begin(const Step& step);
    void end(const Step& step);
    void start(const Step& step, const std::string& item);
    void finish(const Step& step, const std::string& item);

    const std::string seen_in_;
    std::string room_, place_, zz_, zz_gate_;
    std::deque<Step> steps_;
};

} // namespace game
