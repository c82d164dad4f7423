// The steps of the story that a room, a minigame or the inventory's close-ups are made of. A step
// is a row: what is taken or used where, what moves, what it shows and opens. The same row plays
// the step when the player makes it, and rebuilds its result when a level is loaded.
//
//     in_zone("case");
//     step("get_cake");
//     step("use_smallaxe")
//         .plays("anm_entrypoint_brench", "break", "aud_small_axe")
//         .opens(show({"spr_entrypoint_branch"}))
//         .leads_to({"get_branch"});
//
// A name tells the rest:
// - "use_smallaxe" takes the item "inv_smallaxe" on "gfx_<place>_smallaxe_zone"; "use_elf_window"
//   sends the companion.
// - "get_cake" is a click on "spr_<place>_cake". Its shadow goes with it, and so does
//   "spr_<room>_cake", by which the room shows from afar what its zone holds. "get_cone1" brings a
//   piece of "inv_cone".
// - "clk_drawer" is a click on "gfx_<place>_clk_drawer_zone".
// What a step shows or opens is closed until then. A click where something is used tells what kind
// of thing is wanted there: the text "bbt_need_smallaxe". A place that is seen from the start,
// since another step only enables it, tells it as early, and so does a board that waits for a
// piece; a thing to click or to take says "bbt_early_clk_drawer" until then, if there is such a
// text.
#pragma once

#include "game/core/module.h"
#include "game/places/puzzle.h"
#include "game/places/sequence.h"
#include "game/presentation/character_dialog.h"
#include "game/presentation/flashback.h"
#include "game/rules/hint_table.h"

#include <deque>
#include <optional>

namespace game {

class Steps;

class Step {
  public:
    // -- where, when the name does not tell

    Step& item(std::string inv_obj); // what is used, or what is taken into the inventory
    Step& on(std::string use_place);
    Step& from(std::string get_obj); // what is picked up
    Step& hints(Action own_hint);
    /// Nothing tells this place from that of another step, so each takes the other's thing, too,
    /// and it stays there: these groups, in which both lie side by side, are turned round.
    Step& turns_round(Objects groups);

    // -- what happens, in this order

    /// The sprite keeps the last picture, unless `ends` says otherwise.
    Step& plays(std::string sprite, std::string function, std::string sound = "",
                Objects takes_out = {});
    Step& acts(Acts more);
    /// A first entry whose acts begin before the room is seen.
    Step& before_entry();
    /// It makes itself when its zone or its room has opened, once it can be made.
    Step& on_opening();
    /// The companion is away from then on, until he is called back.
    Step& companion_stays();
    /// He has been away, and is back when it is done.
    Step& companion_returns();

    // -- what it changes, at play and at every later load

    /// As it begins. The place that was clicked or used upon goes by itself.
    template<class... C>
    Step& begins(C... changes) {
        return add(begins_, {std::move(changes)...});
    }
    /// The look that stays. The gate of a finished place goes by itself.
    template<class... C>
    Step& ends(C... changes) {
        return add(ends_, {std::move(changes)...});
    }
    /// What the player can do now, wherever he is.
    template<class... C>
    Step& opens(C... changes) {
        return add(opens_, {std::move(changes)...});
    }

    // -- how the story goes on in play

    /// It is not done when its acts are over: the step that it leads to marks both at its own end.
    Step& left_open();
    /// Once it is done, before a finished place closes.
    template<class... C>
    Step& then(C... changes) {
        return add(then_, {std::move(changes)...});
    }
    /// These steps make themselves, where the player has not made them.
    Step& leads_to(std::vector<std::string> steps);

    /// The player is not led out of the place that it finishes.
    Step& stays();
    /// He goes on into that room.
    Step& goes_to(std::string room);

    // -- without the thing that is used

    /// How the place answers a click before the hero tells what it needs.
    Step& refuses(Acts acts);

    // -- things taken

    /// What comes with the thing, wherever the player is.
    template<class... C>
    Step& brings(C... changes) {
        return add(brings_, {std::move(changes)...});
    }
    /// Another picture flies than the one that is clicked.
    Step& flies(std::string sprite);
    /// The thing comes while the step moves: at its start, or at its end.
    enum class Comes { at_start, at_end };
    Step& comes(Comes moment);

  private:
    friend Steps;
    Step(std::string step, HintRecord* record);
    Step& add(Changes& list, Changes more);
    /// A click, and the thing is in the inventory: nothing moves, nothing needs a lock.
    bool simply_taken() const { return !item_.empty() && acts_.empty(); }
    bool is_use() const { return record_ && record_->type == "use"; }

    const std::string name_;
    HintRecord* const record_; // null for the first entry into a room
    std::string item_, flies_; // what is taken, and what flies in its stead
    Objects turned_;
    Acts acts_, refuses_;
    Changes brings_, begins_, played_, ends_, opens_, then_;
    std::vector<std::string> leads_to_;
    std::optional<std::string> goes_to_; // "" where he stays
    bool left_open_ = false, companion_stays_ = false;
    bool before_entry_ = false, on_opening_ = false;
    Comes comes_ = Comes::at_end;
};

/// What a step of another place changes here. What is seen waits for the player.
class After {
  public:
    /// What he can do now, wherever he is: hints look at gates from afar.
    template<class... C>
    void opens(C... changes) {
        opens_ = {std::move(changes)...};
    }

  private:
    friend Steps;
    Changes ends_, opens_;
};

class Steps : public Place {
  public:
    /// What steps in the inventory's close-ups change is seen wherever the player is.
    enum class Seen { in_room, everywhere };
    Steps(const Services& services, std::string name, Seen seen = Seen::in_room);

  protected:
    // The steps that follow lie there.
    void in_room();
    void in_zone(const std::string& zone);     // "zz_<zone>", behind its gate in this room
    void in_minigame(const std::string& host); // in this minigame, behind its gate in "rm_<host>"
    void in_scene(const std::string& host);    // in this hidden-object scene, behind its gate there
    void in_item(const std::string& item);     // in the close-up of "inv_<item>"

    /// Declares a step; its kind is told by its prefix: get_, use_, clk_, dlg_, win_, opn_.
    Step& step(const std::string& name);

    template<class... C>
    After& after(const std::string& step, C... changes) {
        return after(step, Changes{std::move(changes)...});
    }

    /// Declares a puzzle in the zone and answers its step, which tells how the win is seen.
    Step& puzzle(const std::string& name, Puzzle& puzzle, Puzzle::Setting setting = {});

    /// As if the player had made it.
    void perform(const std::string& step, const std::string& item = "");

    /// Out of the zone, minigame or close-up in which that was the last thing to do.
    void leave_if_finished(const std::string& step);

  private:
    HintRecord record_of(const std::string& step) const;
    std::string clicked(const Step& step) const;
    void bind(const Step& step);
    void bind_hover(const Step& step, const std::string& place);
    void let_change_places(const Step& step);
    void subscribe(const Step& step);
    After& after(const std::string& step, Changes changes);

    void bind_all();
    void prepare_all();
    void close_hidden();
    void close_board(const Puzzle& puzzle);
    void tell_what_it_waits_for(const Puzzle& puzzle);
    void arrive(bool unseen);
    void make_itself(const Step& step);
    void take_used(const Step& step);
    void bring(const Step& step);
    void begin(const Step& step);
    void end(const Step& step);
    bool ends_its_place(const std::string& step) const;
    void put_away(const Step& step);

    void start(const Step& step, const std::string& item);
    void finish(const Step& step, const std::string& item);
    void refuse(const Step& step);
    const Step& wanted_here(const Step& clicked) const;
    bool carries_what_fits(const Step& step) const;

    void press(void (Puzzle::*button)());

    const std::string seen_in_;
    std::string room_, place_, zz_, zz_gate_;
    std::deque<Step> steps_;
    std::deque<After> elsewhere_;
    std::vector<Puzzle*> puzzles_;
};

} // namespace game
