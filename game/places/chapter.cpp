#include "game/places/chapter.h"

#include "game/core/common.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/rules/plus_markers.h"
#include "game/rules/progress.h"

namespace game {

Chapter::Chapter(const Services& services, std::string level, std::string track)
    : Module(services, std::move(level)), track_(std::move(track)) {
    offer("Start", &Chapter::Start);
}

void Chapter::Start(const std::string& jump) {
    interface.AddChapterWidgets();
    tables = {};
    compose();
    engine.calls.call("level_inv", "Init");
    common.LevelLoad(name, track_, tables.room_names.front(), jump);
    if (progress.current.empty()) return; // without a profile the menu comes instead
    plus_markers.ArrInvPlus();
}

} // namespace game
