#include "game/interface/int_map.h"

#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/places/changes.h"
#include "game/presentation/cursor.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"
#include "game/rules/smart_hint.h"
#include "game/rules/zones.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntMap>("assets/interface/int_map");

constexpr char PAGES[] = "obj_map_impl_root", PLAYER[] = "spr_map_impl_pointer_screen_player";
constexpr double ANIM_TIME = 0.3, REVEAL_TIME = 0.8, NAMED_TIME = 4, DARK = 0.5;
constexpr char NAME_ENDS[] = "tmr_location_name_show_popup";
constexpr char NEXT[] = "tmr_location_name_show_popup_reEnter";
} // namespace

IntMap::IntMap(const Services& services) : Widget(services, "int_map"), glass_(services) {
    for (const std::string& page : scene.children(PAGES))
        for (const std::string& room : rooms_of(page)) make_markers(room);
    for (const std::string way_out : {"close", "exit"}) {
        const std::string button = "obj_map_btn_" + way_out;
        scene.set(button, On::mouse_down, [this] { Close(); });
        scene.set(button, On::mouse_enter, [this, way_out] { hover(way_out); });
        scene.set(button, On::mouse_leave, [this, way_out] {
            interface.ButtonMouseLeaveAnim("spr_map_btn_" + way_out + "_focus");
        });
    }
}

std::vector<std::string> IntMap::rooms_of(const std::string& page) const {
    std::vector<std::string> rooms = scene.children(page);
    for (std::string& room : rooms) room.erase(0, picture("").size());
    return rooms;
}

/// Sets up the room's card, and copies its markers from the templates that all rooms share.
void IntMap::make_markers(const std::string& room) {
    const std::string card = picture(room);
    scene.set(card, {{width, scene.get("spr_map_impl_room", width)},
                     {height, scene.get("spr_map_impl_room", height)},
                     {repeats, 1}}); // a double click names it and leads there
    scene.set(card, On::mouse_down, [this, room] { tap(room); });
    scene.set(card, On::mouse_enter, [this] { engine.cursors.set(CURSOR_HAND); });
    scene.set(card, On::mouse_leave, [this] { engine.cursors.set(CURSOR_DEFAULT); });
    const std::string markers = "obj_map_impl_" + room + "_pointers";
    scene.copy("spr_map_impl_room_focus", card + "_focus", card);
    scene.copy("spr_map_impl_room_block", card + "_block", card);
    scene.copy("spr_map_impl_room_border", card + "_border", card);
    scene.copy("obj_map_impl_room_pointers", markers, card);
    scene.copy("txt_map_impl_room_name", "txt_map_impl_" + room + "_name", markers);
    scene.set("txt_map_impl_" + room + "_name", Words::text, "pop_" + room);
    for (const char* marker : {"action", "place", "puzzle"})
        scene.copy("spr_map_impl_room_pointer_screen_" + std::string(marker),
                   card + "_pointer_screen_" + marker, markers);
}

// -- open and closed

void IntMap::Show() {
    if (is_in_map_) return;
    interface.ComplexInvHide();
    UpdateMap();
    is_in_map_ = true;
    sound.SoundSfx("aud_map_open");
    fade_in(ANIM_TIME, [this] {
        ShowNewLocations();
        make({tip("map2")}, *this);
    });
}

void IntMap::Close() {
    if (!std::exchange(is_in_map_, false)) return;
    timers.StopTimer(NEXT);
    sound.SoundSfx("aud_map_close");
    fade_out(ANIM_TIME, [this] { hide_name(); });
}

bool IntMap::CloseByKey() {
    const bool was_open = is_in_map_;
    Close();
    return was_open;
}

// -- what the map shows

/// In a scene or a minigame, the room that the player came from.
std::string IntMap::players_room() const {
    return short_name(whereabouts.GetMapRoom());
}

std::string IntMap::page() const {
    const std::string found = scene.parent(picture(players_room()));
    const auto pages = scene.children(PAGES);
    if (pages.empty()) throw std::runtime_error("the map has no page");
    return found.empty() ? pages.front() : found;
}

void IntMap::UpdateMap() {
    const std::string shown = page();
    for (const std::string& page : scene.children(PAGES))
        scene.set(page, {{visible, page == shown}, {input, page == shown}});

    const bool tells_tasks =
        profile.GetGameMode() != Mode::hardcore && profile.custom_allows("tasks");
    scene.set("obj_map_legend_tasks", visible, tells_tasks);
    scene.attach(PLAYER, "obj_map_impl_" + players_room() + "_pointers");

    smart_hint.SmartHint_Refresh();
    const std::set<std::string> with_collectibles = rooms_with_collectibles();
    for (const std::string& room : rooms_of(shown)) {
        scene.set(picture(room), Words::res, profile.Miniature("rm_" + room, progress.current));
        uncover(room, Entered(room) || revealed_.contains(room));
        const std::string marker = picture(room) + "_pointer_screen_";
        const bool action = tells_tasks && something_to_do(room);
        scene.set(marker + "action", alp, action);
        scene.set(marker + "place", alp, !action);
        scene.set(marker + "puzzle", alp, tells_tasks && with_collectibles.contains(room));
    }
}

void IntMap::uncover(const std::string& room, bool known) {
    scene.set(picture(room), {{input, known}, {alp, known ? 1 : DARK}});
    scene.set(picture(room) + "_block", alp, !known);
    scene.set("obj_map_impl_" + room + "_pointers", alp, known);
}

/// Lights up the rooms that have come into reach since the map was last open.
void IntMap::ShowNewLocations() {
    for (const std::string& room : rooms_of(page())) {
        if (Entered(room) || !can_be_reached(room) || !revealed_.insert(room).second) continue;
        scene.set(picture(room), input, 1);
        motion.animate(picture(room), alp, {{REVEAL_TIME, ease_in_out, 1}});
        motion.animate(picture(room) + "_block", alp, {{REVEAL_TIME, ease_in_out, 0}});
        motion.animate("obj_map_impl_" + room + "_pointers", alp, {{REVEAL_TIME, ease_in_out, 1}});
    }
}

bool IntMap::Entered(const std::string& room) const {
    return progress.CheckRequirements({"opn_" + room});
}

bool IntMap::can_be_reached(const std::string& room) const {
    return std::ranges::any_of(rooms_of(page()), [&](const std::string& from) {
        const std::string gate = "grm_" + from + "_" + room;
        return Entered(from) && scene.exists(gate) && scene.get(gate, input) != 0;
    });
}

/// Steps in the puzzle box do not count, since the player carries it everywhere.
bool IntMap::something_to_do(const std::string& room) const {
    const std::string step = smart_hint.SmartHint_GetNearestPrg_InRoom("rm_" + room);
    return !step.empty() && step != BOX_STEP && hint.find(step)->zz != BOX_ROOM;
}

std::set<std::string> IntMap::rooms_with_collectibles() const {
    std::set<std::string> rooms;
    for (const auto& [piece, record] : hint.all())
        if (record.type.empty() && !progress.CheckRequirements({piece}))
            rooms.insert(short_name(record.room));
    const Value found =
        profile.state().value(Value::json_pointer("/achievements/miniature"), Value::array());
    for (std::size_t i = 0; i < found.size(); ++i)
        if (!as_flag(found[i]))
            rooms.insert(
                short_name(zones.ObjGetOwnerZzRmMgHo("anm_morphcollect_" + std::to_string(i + 1))));
    return rooms;
}

// -- a click names a room, the next one leads there

void IntMap::tap(const std::string& room) {
    if (room == named_) return MapButtonJump(room);
    const Action later = [this, room] {
        if (named_.empty() || named_ == room) tap(room); // unless another room has been named
    };
    if (make_way(later)) return;
    if (std::exchange(tapped_, room) == room) MapButtonJump(room);
    name_room(room);
}

/// The pointer has come to a way out of the map.
void IntMap::hover(const std::string& way_out) {
    const engine::Object* below = engine.pointer.hit(engine.pointer.place());
    if (!below || below->name != "obj_map_btn_" + way_out) return; // gone meanwhile
    tapped_.clear(); // the next click on that room names it again
    if (make_way([this, way_out] { hover(way_out); })) return;
    interface.ButtonMouseEnterAnim("spr_map_btn_" + way_out + "_focus");
    if (way_out == "exit") cursor.ShCur(CURSOR_DOWN);
}

/// Makes the name that is shown disappear. What the player has come to meanwhile is looked at a
/// second later. False if no name is shown.
bool IntMap::make_way(Action next) {
    if (named_.empty()) return false;
    hide_name();
    timers.StartTimer(NEXT, 1, std::move(next));
    return true;
}

void IntMap::name_room(const std::string& room) {
    named_ = room;
    motion.fade(picture(room) + "_focus", 1, 0.35, ease_in_out);
    glass_.Show(scene.get(picture(room), Words::res), "pop_" + room);
    timers.StartTimer(NAME_ENDS, NAMED_TIME, [this] { hide_name(); });
}

void IntMap::hide_name() {
    timers.StopTimer(NAME_ENDS);
    if (named_.empty()) return;
    motion.fade(picture(named_) + "_focus", 0, 0.35, ease_in_out);
    named_.clear();
    glass_.Hide();
}

/// Goes to that room. The map stays open until the present room has gone dark.
void IntMap::MapButtonJump(const std::string& room) {
    timers.StopTimer(NEXT); // it could lead there a second time
    scene.set(look, input, 0);
    whereabouts.GotoRoom("rm_" + room);
    timers.StartTimer(0.5, [this] { Close(); });
}

} // namespace game
