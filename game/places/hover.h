// What a thing does under the pointer: the pointer takes a shape, and the thing's light comes up.
//
//     on_hover(*this, "spr_pantry_jam", {.shape = CURSOR_GET});
//     on_click(*this, "spr_pantry_bell", [this] { ring(); });
#pragma once

#include "game/presentation/cursor.h"

namespace game {

struct Hover {
    CursorShape shape = CURSOR_HAND;
    std::string light = {}; // "<object>_focus" unless another is named; it need not have one
    double seconds = 0.25;  // for a whole fade
    double strength = 1;
    std::function<void(bool over)> also = {};
};

/// Makes a light over a picture, in the picture's own shape and out at first.
void add_light(const Services& services, const std::string& object,
               const std::string& suffix = "_focus");
/// And the golden ring around what has been chosen: "<object>_choise".
void add_ring(const Services& services, const std::string& object);

/// What is painted before it opens answers all the same: at its place lies "early_<place>", behind
/// all else that can be clicked there. A click does what it will do there later, or else `says`.
void add_early(const Services& services, const std::string& place, Action says = {});

void on_hover(const Services& services, const std::string& object, Hover hover = {});
/// The same for a thing that takes clicks from now on.
void on_click(const Services& services, const std::string& object, Action click, Hover hover = {});

} // namespace game
