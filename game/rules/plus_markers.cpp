#include "game/rules/plus_markers.h"

#include "game/core/names.h"
#include "game/core/tables.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"
#include "game/rules/smart_hint.h"

namespace game {

void PlusMarkers::PutOn(const std::string& item) {
    const std::string badge = "spr_" + item + "_plus", sparks = "fx_" + item + "_plus";
    scene.create(badge, Kind::picture, "inv_" + item);
    scene.set(badge, {{width, 24}, {height, 24}, {input, 0}});
    scene.set(badge, Words::res, "assets/interface/resources/plus_na");
    scene.create(sparks, Kind::particles, badge);
    scene.set(sparks, input, 0);
    CheckInvPlusOnOff(item, false); // the item may come before its step is done
}

void PlusMarkers::ArrInvPlus() {
    steps_.clear();
    for (const std::string& step : tables.progress_names)
        if (const HintRecord* record = hint.find(step);
            record && record->room == "inv_complex_inv" && !progress.IsEventDone(step))
            steps_[short_name(record->zz_gate)].push_back(step);
    CheckInvPlus();
}

void PlusMarkers::CheckInvPlus() {
    for (const auto& [item, steps] : steps_) {
        if (!scene.exists("hub_int_inventory_" + item)) continue;
        bool left = false, possible = false;
        for (const std::string& step : steps) {
            if (progress.IsEventDone(step)) continue;
            left = true;
            possible = possible || smart_hint.IsOpen(*hint.find(step));
        }
        if (left) CheckInvPlusOnOff(item, possible);
    }
}

void PlusMarkers::CheckInvPlusOnOff(const std::string& item, bool on) {
    const std::string sparks = "fx_" + item + "_plus";
    scene.set("spr_" + item + "_plus", Words::res,
              on ? "assets/interface/resources/plus" : "assets/interface/resources/plus_na");
    scene.set(sparks, {{active, on}, {playing, on}});
}

} // namespace game
