// A step of the story: what happens when the player makes it, and what it changes. steps.h explains
// how places declare their steps.
#pragma once

#include "game/places/sequence.h"
#include "game/rules/hint_table.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

class Steps;

class Step {
  public:
    // -- where, if the name does not tell

    Step& item(std::string inv_obj); // the item that is used, or that comes into the inventory
    Step& on(std::string use_place);
    Step& from(std::string get_obj); // the object that is picked up
    Step& hints(Action own_hint);
    /// For two places that look the same, so that players cannot know which thing belongs where:
    /// each place also accepts the other's thing. The thing then stays where it was dropped,
    /// because the groups, in which both places lie side by side, are mirrored.
    Step& turns_round(Objects groups);

    // -- what happens, in this order

    /// Plays a function of the sprite, which keeps the last picture unless `ends` says otherwise.
    Step& plays(std::string sprite, std::string function, std::string sound = "",
                Objects takes_out = {});
    Step& acts(Acts more);
    /// For the first entry into a room: the acts begin before the room is seen.
    Step& before_entry();
    /// Starts the step by itself when its zone or room opens, if it can be made by then.
    Step& on_opening();
    /// The companion stays away after this step, until another one has companion_returns().
    Step& companion_stays();
    /// The companion has been away, and comes back when the step is done.
    Step& companion_returns();

    // -- what it changes, at play and at every later load

    /// As the step begins. The place that was clicked or used upon is removed automatically.
    template<class... C>
    Step& begins(C... changes) {
        return add(begins_, {std::move(changes)...});
    }
    /// The look that stays. The gate of a finished place is hidden automatically.
    template<class... C>
    Step& ends(C... changes) {
        return add(ends_, {std::move(changes)...});
    }
    /// What the player can do from now on. It is made at once, whichever room is shown.
    template<class... C>
    Step& opens(C... changes) {
        return add(opens_, {std::move(changes)...});
    }

    // -- how the story goes on, only in play

    /// Does not mark the step done when its acts are over: a later step does so with mark().
    Step& left_open();
    /// Changes after the step, before a finished place closes.
    template<class... C>
    Step& then(C... changes) {
        return add(then_, {std::move(changes)...});
    }
    /// Starts these steps next, except those that are already done.
    Step& leads_to(std::vector<std::string> steps);

    /// Leaves the player in the place even if this step finishes it.
    Step& stays();
    /// Takes the player to that room.
    Step& goes_to(std::string room);

    // -- a click on a place of use, without the thing

    /// What happens there before the hero says what is needed.
    Step& refuses(Acts acts);

    // -- things taken

    /// Changes as the thing comes into the inventory, whichever room is shown.
    template<class... C>
    Step& brings(C... changes) {
        return add(brings_, {std::move(changes)...});
    }
    /// Lets this sprite fly into the inventory, not the one that is clicked.
    Step& flies(std::string sprite);
    /// Whether the thing comes at the start of the step's acts or at their end.
    enum class Comes { at_start, at_end };
    Step& comes(Comes moment);

  private:
    friend Steps;
    Step(std::string step, HintRecord* record);
    Step& add(Changes& list, Changes more);
    /// True if a click puts the thing into the inventory at once: without acts, nothing is locked.
    bool simply_taken() const { return !item_.empty() && acts_.empty(); }
    bool is_use() const { return record_ && record_->type == "use"; }

    const std::string name_;
    HintRecord* const record_; // null for the first entry into a room
    std::string item_, flies_; // the thing that is taken, and the sprite that flies for it
    Objects turned_;
    Acts acts_, refuses_;
    Changes brings_, begins_, played_, ends_, opens_, then_;
    std::vector<std::string> leads_to_;
    std::optional<std::string> goes_to_; // "" if the player stays
    bool left_open_ = false, companion_stays_ = false;
    bool before_entry_ = false, on_opening_ = false;
    Comes comes_ = Comes::at_end;
};

} // namespace game
