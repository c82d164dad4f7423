// Sensible ideas of the player that are not the story's: somebody might well drop this thing there.
// Each has an answer of its own, and needs no more than its text. "bbt_idea_cherry_on_burrow_bread"
// answers to the cherry on whatever bears that name or one that begins so,
// "bbt_idea_horn_or_bells_on_piter_or_workshop_bbt_piter" to both things anywhere in the close-up
// of Peter and on him as he is seen from afar.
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
    /// Is it about something in there that can be reached?
    bool is_about_inside(const engine::Object& there) const;
};

std::vector<Idea> ideas(const engine::Texts& texts);

} // namespace game
