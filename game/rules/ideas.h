// Sensible uses of a thing that are not part of the story, but that a player might well try. Each
// has a remark of its own. To add an idea, add only the text of its remark:
// "bbt_idea_cherry_on_burrow_bread" is the answer if the cherry is dropped on "burrow_bread", or on
// anything whose name begins with that; "bbt_idea_horn_or_bells_on_piter_or_workshop_bbt_piter" if
// either thing is dropped anywhere in the zone with Peter, or on Peter as he is seen from afar.
#pragma once

#include "engine/object.h"
#include "engine/texts.h"

#include <string>
#include <vector>

namespace game {

struct Idea {
    std::string remark;
    std::vector<std::string> things, places; // a companion has the name that steps use

    bool is_about(const std::string& object) const;
    /// True if it is about something inside `there` that takes clicks.
    bool is_about_inside(const engine::Object& there) const;
};

std::vector<Idea> ideas(const engine::Texts& texts);

} // namespace game
