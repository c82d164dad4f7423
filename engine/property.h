// The properties of scene objects, under the names that the game and its scene data use.
#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

/// Properties that are numbers. Any other name may be kept and animated too: see property().
enum class Property : std::uint16_t {
    // The pointer asks the first eight of many objects in each update: they share a cache line.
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
    blendmode,
    frame,
    playing,
    drag,
    realdrag, // dropped by the release; else a click picks up, and the next one drops
    stays,    // a dropped object remains where it was released
    croprect_init,
    croprect_x,
    croprect_y,
    croprect_w,
    croprect_h,
    disprawtext,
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
    wrap,    // width at which a text breaks into lines, 0 for never
    limit,   // of a text edit: the most characters that it takes, 0 for any number
    marked,  // what is typed next takes the place of the text
    repeats, // two quick presses on it are two; elsewhere they are a double click
    dense_count,

    // Several at once, for animations and places.
    pos_xy = 1000,
    scale_xy,
    color,

    first_named = 2000,
};

/// The property of that name; a name never seen before becomes a new property that starts as 0.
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
    mask      // the object that particles show within
};

enum class On : std::uint8_t {
    mouse_down,
    mouse_up,
    mouse_enter,
    mouse_leave,
    drag_start,
    drag_move,
    drop,
    drag_end, // with a drop or without one; the object is back where it came from
    enter_key,
    count
};

} // namespace engine
