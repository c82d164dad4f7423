// All that the engine knows about how the game names its objects: the name of a picture begins with
// "spr_", that of a text with "txt_", and so on.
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

/// True for objects that exist only to be clicked, such as the gates to rooms and zones. They
/// take clicks from the start, unless the scene data hides them.
bool is_click_zone(std::string_view name);

/// True for places that show the outline of the thing that is missing there, if one is painted.
bool may_be_outlined(std::string_view name);

} // namespace engine
