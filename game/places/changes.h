// Small changes of the scene, written as words: what a step of the story opens, shows, takes away.
//
//     .opens(show({"spr_entrypoint_branch"}),
//            when({"use_snowshoes", "use_photoadress"}, {show({"grm_entrypoint_street"})}))
//
// Each leaves the same picture when it is made again, since a level is rebuilt from the steps done.
// What one of them will show or open is closed until then, without the scene data's help.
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
    /// How things stand at the start of a level, before the first step.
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

Change show(Objects objects);   // seen, active, and they take clicks
Change hide(Objects objects);   // neither seen nor clicked
Change reveal(Objects objects); // seen, and nothing else
Change enable(Objects objects); // active, and they take clicks
/// Like show(), for what is painted long before one can go there: until then a click is answered
/// by that remark.
Change open_ways(Objects gates, std::string not_yet);
/// Like show(), for things that lay hidden in what has just been opened: they come up out of its
/// dark.
Change bring_to_light(Objects things);
/// Like reveal(), for what is there at first, goes and comes back: it is not hidden until then.
Change reveal_again(Objects objects);
Change remove(Objects objects);
Change swap(std::string before, std::string after); // one picture in the other's stead
Change attach(std::string object, std::string parent);
Change set(std::string object, engine::Property property, double value);

inline constexpr double LAST_FRAME = 999;
Change pose(std::string sprite, std::string function, double frame = LAST_FRAME);
Change loop(std::string sprite, std::string function);

Change give(std::string item); // into the inventory, from nowhere
Change take(std::string item);
Change glow(std::string gate);   // an open way shows itself
Change enter(std::string gate);  // as if the player had clicked it
Change cut_to(std::string room); // from the end of a film: the room that is left stays dark
Change say(std::string remark);
Change tip(std::string topic); // what a new player may need to be told

/// Only when all these steps are done, or else the others.
Change when(Requirements steps, Changes changes, Changes otherwise = {});

} // namespace game
