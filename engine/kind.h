// What an object is, as the start of its name tells: "spr_" a picture, "txt_" a text. This is all
// that the engine knows of the names that the game gives.
#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

enum class Kind : std::uint8_t {
    group,
    picture,
    sprite,
    video,
    text,
    timer,
    particles,
    text_edit,
    grid
};

Kind kind_of_name(std::string_view name);

/// There only to be clicked, such as the gates to rooms and zones: while it is hidden it is closed.
bool is_click_zone(std::string_view name);

/// Some of those show what is missing there, if a picture of it is painted.
bool may_be_outlined(std::string_view name);

} // namespace engine
