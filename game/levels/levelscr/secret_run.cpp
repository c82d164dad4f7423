#include "game/levels/levelscr/secret_run.h"

#include <algorithm>

namespace game {

bool SecretRun::is_under_way() const {
    return profile_.begun("scr") && std::ranges::count(MORPH_ROOMS, room()) > 0 &&
           !(*this)["cur_quest"].is_null();
}

std::vector<std::string> SecretRun::achievements() const {
    std::vector<std::string> earned;
    if (!profile_.track("scr")) return earned;
    for (const Value& name : (*this)["show_achievement"]) earned.push_back(as_text(name));
    return earned;
}

void SecretRun::begin() {
    (*this)["gamestart"] = true;
    (*this)["cur_room"] = MORPH_ROOMS.front();
    (*this)["cur_quest"] = "mouse";
    (*this)["time"] = 0;
    for (const Goal& goal : GOALS) failed(goal) = false;
}

void SecretRun::win() {
    (*this)["gamewin"] = true;
    (*this)["gamestart"] = false;
    Value earned = Value::array({"scr_complete_simple"});
    for (const Goal& goal : GOALS)
        if (!has_failed(goal)) earned.push_back(goal.achievement);
    (*this)["show_achievement"] = earned;
}

void SecretRun::forget() {
    (*this)["gamewin"] = false;
    (*this)["gamestart"] = false;
    for (auto& [step, record] : profile_.track("scr")->items())
        if (step.starts_with("get_")) record["done"] = 0;
}

} // namespace game
