// The grammar of the game's names: kind, place and thing, with "_" between them. "rm_hall" is the
// room hall; the gate "gzz_hall_cupboard" leads from the hall to the zone cupboard.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// The puzzle box is a thing of the inventory with a room inside it, to which no gate leads.
inline constexpr char BOX_ITEM[] = "inv_casket", BOX_ROOM[] = "mg_casket",
                      BOX_STEP[] = "win_casket"; // the last step in it

/// Marks what stands in for a place or a step that cannot be used yet: "early_gfx_hall_soup_zone"
/// takes the clicks there, "bbt_early_use_soup" says what is missing.
inline constexpr char EARLY[] = "early_";

/// The part after the first "_": "hall" of "rm_hall"; "" if there is no "_".
std::string short_name(std::string_view name);
/// The part before the first "_": "rm"; "" if there is no "_".
std::string prefix(std::string_view name);

/// All pieces between the "_".
std::vector<std::string> StringDivide(std::string_view text);
/// The piece with that number, from 1; "" if there is none.
std::string piece(std::string_view text, std::size_t number);
std::string last_piece(std::string_view text);

/// The film of the lips that move with a voice: "vid_shop_vid_<x>" for "aud_<x>" in the shop.
std::string lips_of(std::string_view voice, std::string_view place);

/// The name of a thing in the replay copy of its place: "spr_citymgscr_cap" for "spr_citymg_cap" of
/// "citymg".
std::string in_replay(std::string_view name, std::string_view place);
/// The name of a place in the story: "mg_citymg" for its replay copy "mg_citymgscr", too.
std::string original(std::string_view place);

/// The number that a name ends in, of at most ten digits: 7 of "win_casket7".
std::optional<long long> NumberFromString(std::string_view text);
/// The name without that number: "win_casket".
std::string without_number(std::string_view name);

} // namespace game
