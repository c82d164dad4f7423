// What happens when the pointer is over a thing: the pointer changes its shape, and the thing's
// light comes up.
//
//     on_hover(*this, "spr_pantry_jam", {.shape = CURSOR_GET});
//     on_click(*this, "spr_pantry_bell", [this] { ring(); });
#pragma once

#include "game/presentation/cursor.h"

namespace game {

struct Hover {
    CursorShape shape = CURSOR_HAND;
    std::string light = {}; // by default "<object>_focus", if there is one
    double seconds = 0.25;  // for a whole fade
    double strength = 1;
    std::function<void(bool over)> also = {};
};

/// Makes a light over a picture, in the picture's own shape. It is off at first.
void add_light(const Services& services, const std::string& object,
               const std::string& suffix = "_focus");
/// Makes "<object>_choise", the golden ring around a chosen thing. It is off at first.
void add_ring(const Services& services, const std::string& object);

/// Makes a place answer clicks before its turn has come: puts the invisible "early_<place>" there,
/// behind all else that can be clicked. A click on it does `says`, or else what a click on the
/// place will do later.
void add_early(const Services& services, const std::string& place, Action says = {});

void on_hover(const Services& services, const std::string& object, Hover hover = {});
/// Binds a click too. The thing takes clicks from now on.
void on_click(const Services& services, const std::string& object, Action click, Hover hover = {});

} // namespace game
