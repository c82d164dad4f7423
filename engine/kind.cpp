#include "engine/kind.h"

#include <algorithm>
#include <array>
#include <unordered_map>

namespace engine {

Kind kind_of_name(std::string_view name) {
    static const std::unordered_map<std::string_view, Kind> kinds = {
        {"spr", Kind::picture},       {"zz", Kind::picture},    {"anm", Kind::sprite},
        {"anim", Kind::sprite},       {"vid", Kind::video},     {"txt", Kind::text},
        {"tmr", Kind::timer},         {"fx", Kind::particles},  {"pfx", Kind::particles},
        {"partsys", Kind::particles}, {"ted", Kind::text_edit}, {"grd", Kind::grid},
        {"inv", Kind::picture},       {"itm", Kind::picture}};
    if (name.ends_with("_focus")) return Kind::picture;       // the light over a gate or a button
    if (name.starts_with("inv_complex_")) return Kind::group; // what an item looks like close up
    const auto found = kinds.find(name.substr(0, name.find('_')));
    return found == kinds.end() ? Kind::group : found->second;
}

bool is_click_zone(std::string_view name) {
    constexpr std::array<std::string_view, 5> ZONES = {"gfx_", "grm_", "gzz_", "gho_", "gmg_"};
    const bool is_only_light = name.ends_with("_focus");
    return !is_only_light &&
           std::ranges::any_of(ZONES, [&](auto zone) { return name.starts_with(zone); });
}

bool may_be_outlined(std::string_view name) {
    return name.starts_with("gfx_");
}

} // namespace engine
