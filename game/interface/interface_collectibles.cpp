// What lies hidden in the scenes for collectors: pieces of three pictures, and mice who ask to come
// in from the cold. Each is taken once, however often its chapter is played.
#include "game/core/profile_state.h"
#include "game/core/whereabouts.h"
#include "game/interface/int_panel_notification.h"
#include "game/interface/interface.h"
#include "game/places/hover.h"
#include "game/presentation/effects.h"
#include "game/rules/achievement_record.h"
#include "game/rules/hint_table.h"
#include "game/rules/zones.h"

#include <algorithm>

namespace game {

namespace {

constexpr char PIECE[] = "spr_puzzle_", MINIATURE[] = "anm_morphcollect_";

Value& taken_of(const Services& s, const char* set) {
    return s.profile.state()["achievements"][set];
}

/// Removes the collectibles of this level that are taken, and returns the numbers of the others. In
/// an edition without collectibles all of them count as taken.
std::vector<int> remove_taken(const Services& s, const char* set, const char* thing) {
    const auto& edition = s.engine.configuration.edition;
    std::vector<int> left;
    for (int number = 1; Value & taken : taken_of(s, set)) {
        const std::string object = thing + std::to_string(number);
        if (!edition.collectors && !edition.survey) taken = true;
        if (s.scene.exists(object))
            as_flag(taken) ? s.scene.remove(object) : left.push_back(number);
        ++number;
    }
    return left;
}

/// Marks a collectible as taken, and announces it with how many the player has now. The last of its
/// set earns an achievement.
void take(const Services& s, const char* set, int number, const char* news, const char* all) {
    Value& taken = taken_of(s, set);
    taken[static_cast<std::size_t>(number - 1)] = true;
    const auto count = std::ranges::count_if(taken, as_flag);
    const bool was_last = count == std::ssize(taken);
    s.achievements.tracker.AchShow({news, static_cast<int>(count), number});
    if (was_last) s.achievements.tracker.GetAchievement(all);
}

} // namespace

void Interface::ArrPuzzles() {
    for (std::size_t number = 1; number <= taken_of(*this, "puzzle").size(); ++number) {
        const std::string zone = zones.ObjGetOwnerZzRmMgHo(PIECE + std::to_string(number));
        const auto there = std::ranges::find_if(
            hint.all(), [&](const auto& entry) { return entry.second.zz == zone; });
        if (zone.empty() || there == hint.all().end()) continue;
        const HintRecord& step = there->second;
        hint.add("puzzle" + std::to_string(number),
                 {.room = step.room, .zz = zone, .zz_gate = step.zz_gate});
    }
}

void Interface::CheckPuzzles() {
    for (const int number : remove_taken(*this, "puzzle", PIECE)) {
        const std::string piece = PIECE + std::to_string(number);
        scene.set(piece, Words::res, badge_picture("puzzle"));
        on_click(*this, piece, [this, number] { GetPuzzle(number); }, {CURSOR_GET});
    }
}

void Interface::CheckMorphing() {
    for (const int number : remove_taken(*this, "miniature", MINIATURE)) {
        const std::string mouse = MINIATURE + std::to_string(number);
        scene.set(mouse, Words::res, mouse_picture(number));
        motion.play(mouse, "shiver");
        on_click(*this, mouse, [this, number] { GetMorphing(number); }, {CURSOR_GET});
    }
}

void Interface::GetPuzzle(int number) {
    const std::string piece = "puzzle" + std::to_string(number);
    take(*this, "puzzle", number, "puzzle", "morph_all");
    effects.FxAnmObj(PIECE + std::to_string(number));
    if (!zones.ZzCompleteCheck(piece)) return;
    const std::string& gate = hint.find(piece)->zz_gate;
    scene.set(gate, {{visible, 0}, {input, 0}});
    whereabouts.CloseSubRoom();
    engine.journal.trace(gate);
}

void Interface::GetMorphing(int number) {
    const std::string mouse = MINIATURE + std::to_string(number);
    take(*this, "miniature", number, "morphing", "coll_all");
    effects.FxAnmObj(mouse, [this, mouse] { scene.remove(mouse); });
}

} // namespace game
