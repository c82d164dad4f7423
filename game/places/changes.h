// Small changes to the scene: what a step of the story opens, shows or takes away.
//
//     .opens(show({"spr_entrypoint_branch"}),
//            when({"use_snowshoes", "use_photoadress"}, {show({"grm_entrypoint_street"})}))
//
// Making a change twice has the same result as making it once, since a level is rebuilt from the
// steps done. Whatever a change shows or opens is hidden or closed until then; the scene data need
// not say so.
#pragma once

#include "game/rules/progress.h"

#include <functional>
#include <string>
#include <type_traits>
#include <vector>

namespace game {

class Change {
  public:
    using Work = std::function<void(const Services&)>;

    template<class W>
        requires std::is_invocable_v<W, const Services&>
    Change(W work, Work before = {}) : work_(std::move(work)), before_(std::move(before)) {}
    template<class W>
        requires std::is_invocable_v<W>
    Change(W work) : work_([work = std::move(work)](const Services&) { work(); }) {}

    void make(const Services& s) const { work_(s); }
    /// Sets things as they are at the start of a level, before the first step.
    void prepare(const Services& s) const {
        if (before_) before_(s);
    }

  private:
    Work work_, before_;
};
using Changes = std::vector<Change>;

void make(const Changes& changes, const Services& services);
void prepare(const Changes& changes, const Services& services);

using Objects = std::vector<std::string>;
Objects numbered(const std::string& stem, int count); // "<stem>1" to "<stem><count>"

Change show(Objects objects);   // visible, active, and taking clicks
Change hide(Objects objects);   // invisible, and taking no clicks
Change reveal(Objects objects); // visible, and nothing else
Change enable(Objects objects); // active, and taking clicks
/// Like show(), for ways that are painted long before they open: until then the remark `not_yet`
/// answers a click on them.
Change open_ways(Objects gates, std::string not_yet);
/// Like show(), for things that lay hidden in what has just been opened: they fade in.
Change bring_to_light(Objects things);
/// Like reveal(), for things that are there at first, disappear and come back: they are not hidden
/// at the start of the level.
Change reveal_again(Objects objects);
Change remove(Objects objects);
Change swap(std::string before, std::string after); // the second picture replaces the first
Change attach(std::string object, std::string parent);
Change set(std::string object, engine::Property property, double value);

inline constexpr double LAST_FRAME = 999; // no function has as many, so pose() takes the last one
Change pose(std::string sprite, std::string function, double frame = LAST_FRAME);
Change loop(std::string sprite, std::string function);

Change give(std::string item); // puts it into the inventory, without a flight
Change take(std::string item);
Change glow(std::string gate);   // its light pulses from now on
Change enter(std::string gate);  // as if the player had clicked it
Change cut_to(std::string room); // after a film: the room that the player leaves is black at once
Change say(std::string remark);
Change tip(std::string topic); // a tip for new players, if the level has one on that topic

/// Makes `changes` if all these steps are done, and `otherwise` if not.
Change when(Requirements steps, Changes changes, Changes otherwise = {});

} // namespace game
