#include "game/rules/zones.h"

#include "game/presentation/notes.h"
#include "game/rules/hint_table.h"

#include <algorithm>
#include <string_view>

namespace game {

namespace {

template<class Chosen>
Requirements steps_in(const std::string& place, const HintTable& hint, Chosen chosen) {
    Requirements steps;
    for (const auto& [step, record] : hint.all())
        if (record.zz == place && chosen(record)) steps.push_back(step);
    return steps;
}

} // namespace

bool Zones::ZzCompleteCheck(const std::string& step) {
    const HintRecord* record = hint.find(step);
    if (!record || record->zz.empty()) return false;
    const std::string& place = record->zz;
    if (notes.count_in(place) > 0) return false;
    if (!left_.contains(place))
        left_[place] = steps_in(place, hint, [](const HintRecord&) { return true; });
    Requirements& left = left_[place];
    const bool complete = progress.CheckRequirements(left);
    if (complete) left.clear();
    return complete;
}

bool Zones::ZzCompleteCheck(const std::string& place, const std::string& type, bool others) {
    return notes.count_in(place) == 0 &&
           progress.CheckRequirements(steps_in(place, hint, [&](const HintRecord& record) {
               return (record.type == type) != others;
           }));
}

std::string Zones::ObjGetOwnerZzRmMgHo(const std::string& object) const {
    constexpr std::string_view PLACES[] = {"zz_", "rm_", "mg_", "ho_", "inv_complex_"};
    std::string owner = scene.parent(object);
    while (!owner.empty() && std::ranges::none_of(PLACES, [&](std::string_view place) {
        return owner.starts_with(place);
    }))
        owner = scene.parent(owner);
    return owner;
}

} // namespace game
