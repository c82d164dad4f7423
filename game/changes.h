// Small changes of the scene, written as words: what a step of the story opens, shows, takes away.
//
//     .opens(show("spr_entrypoint_branch"), when({"use_snowshoes", "use_photoadress"},
//     show("grm_entrypoint_street")))
//
// Each leaves the same picture when it is made again, since a level is rebuilt from the steps done.
#pragma once

#include "game/levels/common/progress.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

using Change = std::function<void(const Services&)>;
using Changes = std::vector<Change>;

void make(const Changes& changes, const Services& services);

using Objects = std::vector<std::string>;

Change show(Objects objects);   // seen, active, and they take clicks
Change hide(Objects objects);   // neither seen nor clicked
Change reveal(Objects objects); // seen, and nothing else
Change enable(Objects objects); // active, and they take clicks
Change remove(Objects objects);
Change attach(std::string object, std::string parent);
Change set(std::string object, engine::Property property, double value);

inline constexpr double LAST_FRAME = 999;
Change pose(std::string sprite, std::string function, double frame = LAST_FRAME);
Change loop(std::string sprite, std::string function);

Change give(std::string item); // into the inventory, from nowhere
Change take(std::string item);
Change glow(std::string gate); // an open way shows itself

/// Only when all these steps are done, or else the others.
Change when(Requirements steps, Changes changes, Changes otherwise = {});

} // namespace game
