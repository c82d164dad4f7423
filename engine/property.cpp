#include "engine/property.h"

#include <array>
#include <deque>
#include <string>
#include <unordered_map>

namespace engine {
namespace {

constexpr std::array<std::string_view, static_cast<std::size_t>(Property::dense_count)> DENSE = {
    "visible",       "active",      "input",          "pos_x",
    "pos_y",         "scale_x",     "scale_y",        "ang",
    "width",         "height",      "inputrect_init", "inputrect_x",
    "inputrect_y",   "inputrect_w", "inputrect_h",    "pos_z",
    "alp",           "color_r",     "color_g",        "color_b",
    "drawoff_x",     "drawoff_y",   "blendmode",      "frame",
    "playing",       "drag",        "realdrag",       "stays",
    "croprect_init", "croprect_x",  "croprect_y",     "croprect_w",
    "croprect_h",    "disprawtext", "font_size",      "display_outline",
    "outline_size",  "outline_r",   "outline_g",      "outline_b",
    "text_r",        "text_g",      "text_b",         "align",
    "wrap",          "limit",       "marked",         "repeats",
    "toggles"};

/// All names of properties. They are never removed, and one table serves all engines.
struct Names {
    std::unordered_map<std::string_view, Property> numbers;
    std::deque<std::string> named;

    Names() {
        for (std::size_t i = 0; i < DENSE.size(); ++i) numbers[DENSE[i]] = static_cast<Property>(i);
        numbers["pos_xy"] = Property::pos_xy;
        numbers["scale_xy"] = Property::scale_xy;
        numbers["color"] = Property::color;
    }
};

Names& names() {
    static Names table;
    return table;
}

} // namespace

Property property(std::string_view name) {
    auto& [numbers, named] = names();
    if (const auto found = numbers.find(name); found != numbers.end()) return found->second;
    const auto next = static_cast<std::size_t>(Property::first_named) + named.size();
    named.emplace_back(name);
    return numbers[named.back()] = static_cast<Property>(next);
}

std::string_view property_name(Property property) {
    if (property < Property::dense_count) return DENSE[static_cast<std::size_t>(property)];
    if (property >= Property::first_named)
        return names().named[static_cast<std::size_t>(property) -
                             static_cast<std::size_t>(Property::first_named)];
    return property == Property::pos_xy     ? "pos_xy"
           : property == Property::scale_xy ? "scale_xy"
                                            : "color";
}

} // namespace engine
