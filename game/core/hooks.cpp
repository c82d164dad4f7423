#include "game/core/hooks.h"

#include "game/core/names.h"

namespace game {

void Hooks::ZRMeventRun(const std::string& kind, const std::string& place) {
    const auto& hooks = ZRMevents_[kind];
    const auto found = hooks.find(place);
    if (found == hooks.end()) return;
    const std::vector<Action> actions = found->second; // a copy: an action may add another one
    for (const Action& action : actions) engine.bus.guard(action);
}

void Hooks::Run(const std::string& step, const std::string& place, const std::string& module,
                const std::string& operation) {
    const std::string kind = prefix(place);
    const bool room = kind == "rm" || kind == "ho" || kind == "mg";
    if (room && step == "PreClose") below_.clear();
    ZRMeventRun(step + "Before", place);
    engine.calls.call_if_offered(module, operation);
    ZRMeventRun(step + "After", place);
    if (room && step == "PreOpen") below_ = place;
    if (kind == "zz") ZRMeventRun("Zone" + step, below_);
}

} // namespace game
