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
// The names tell the rest:
// - "use_smallaxe" uses the item "inv_smallaxe" on "gfx_<place>_smallaxe_zone"; "use_elf_window"
//   sends the companion to "gfx_<place>_elf_window_zone".
// - "get_cake" is a click on "spr_<place>_cake". Its shadow disappears with it, and so does
//   "spr_<room>_cake", the small picture with which the room shows what lies in its zone.
//   "get_cone1" brings a piece of "inv_cone".
// - "clk_drawer" is a click on "gfx_<place>_clk_drawer_zone".
//
// Whatever a step shows or opens is closed until that step is made. A click on a place of use tells
// what kind of thing is wanted there: the text "bbt_need_smallaxe". A place that can be seen before
// its turn (another step only enables it) already tells this, and so does a puzzle board that lacks
// a piece. A thing to click or to take says "bbt_early_clk_drawer" until its turn, if there is such
// a text.
#pragma once

#include "game/core/module.h"
#include "game/places/puzzle.h"
#include "game/places/step.h"
#include "game/presentation/character_dialog.h"
#include "game/presentation/flashback.h"

#include <deque>

namespace game {

/// What a step of another place changes in this one, as soon as the player is here.
class After {
  public:
    /// What the player can do from now on. It is made at once, since hints look at the gates of
    /// other rooms too.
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
    /// Where the steps' changes can be seen: everywhere if they lie in the inventory's close-ups.
    enum class Seen { in_room, everywhere };
    Steps(const Services& services, std::string name, Seen seen = Seen::in_room);

  protected:
    // Each of these sets the place of the steps that are declared after it.
    void in_room();
    void in_zone(const std::string& zone);     // "zz_<zone>", behind its gate in this room
    void in_minigame(const std::string& host); // in this minigame, behind its gate in "rm_<host>"
    void in_scene(const std::string& host);    // in this hidden-object scene, behind its gate there
    void in_item(const std::string& item);     // in the close-up of "inv_<item>"

    /// Declares a step. Its prefix tells its kind: get_, use_, clk_, dlg_, win_ or opn_.
    Step& step(const std::string& name);

    template<class... C>
    After& after(const std::string& step, C... changes) {
        return after(step, Changes{std::move(changes)...});
    }

    /// Declares a puzzle in the zone. Returns its win_ step, which says what a win changes.
    Step& puzzle(const std::string& name, Puzzle& puzzle, Puzzle::Setting setting = {});

    /// Starts a step as if the player had made it.
    void perform(const std::string& step, const std::string& item = "");

    /// Leaves the step's zone, minigame or close-up if there is nothing left to do in it.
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
    void start_by_itself(const Step& step);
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
