// The properties of scene objects, named as in the scene data.
#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

/// Properties that are numbers. Any other name may be kept and animated too: see property().
enum class Property : std::uint16_t {
    // The pointer reads the first eight of many objects in each update, so they share a cache line.
    visible,
    active,
    input,
    pos_x,
    pos_y,
    scale_x,
    scale_y,
    ang,
    width,
    height, // the drawn size
    inputrect_init,
    inputrect_x,
    inputrect_y,
    inputrect_w,
    inputrect_h,
    pos_z,
    alp,
    color_r,
    color_g,
    color_b,
    drawoff_x,
    drawoff_y,
    blendmode, // 2 adds the picture to what lies behind it; any other value covers that
    frame,
    playing,
    drag,
    realdrag, // dragged with the button held; else one click picks up, and the next one drops
    stays,    // a dropped object remains where it was released
    croprect_init,
    croprect_x,
    croprect_y,
    croprect_w,
    croprect_h,
    disprawtext, // the text is shown as it is; otherwise it is the key of a text
    font_size,
    display_outline,
    outline_size,
    outline_r,
    outline_g,
    outline_b,
    text_r,
    text_g,
    text_b,
    align,   // of a text: -1 left, 0 centre, 1 right
    wrap,    // width at which a text is broken into lines, or 0
    limit,   // of a text edit: its greatest length in characters, or 0
    marked,  // all of the text is selected: typing replaces it
    repeats, // every quick press counts; elsewhere the second one of a double click is ignored
    toggles, // the next press undoes the last one, so even a slow double click counts once
    dense_count,

    // Several properties at once, for animations and places.
    pos_xy = 1000,
    scale_xy,
    color,

    first_named = 2000,
};

/// The property of that name. An unknown name becomes a new property, which is 0 at first.
Property property(std::string_view name);
std::string_view property_name(Property property);

/// Properties that are texts.
enum class Words : std::uint8_t {
    res,
    text,
    param0,
    param1,
    param2,
    param3,
    param4,
    font,
    function, // of an animated sprite
    mask,     // the object within whose picture particles are shown
    count
};

enum class On : std::uint8_t {
    mouse_down,
    mouse_up,
    mouse_enter,
    mouse_leave,
    drag_start,
    drag_move,
    drop,
    drag_end, // after any drag, dropped or not, when the object has left the pointer
    enter_key,
    count
};

} // namespace engine
