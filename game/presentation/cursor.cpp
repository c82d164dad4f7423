#include "game/presentation/cursor.h"

#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/rules/progress.h"

namespace game {

namespace {
enum SystemCursor { NONE = 0, ARROW = 2, HAND = 4, ALL_WAYS = 10 };
}

Cursor::Cursor(const Services& services) : Module(services, "common_impl") {
    // In the order of CursorShape.
    const std::pair<const char*, SystemCursor> shapes[] = {
        {"", NONE},
        {"cursor", ARROW},
        {"cursor_loupe", ALL_WAYS},
        {"cursor_get", HAND},
        {"cursor_hand", HAND},
        {"cursor_use", HAND},
        {"cursor_down", ALL_WAYS},
        {"cursor_up", ALL_WAYS},
        {"cursor_left", ALL_WAYS},
        {"cursor_right", ALL_WAYS},
        {"cursor_lock", ARROW},
        {"snow", ARROW},
        {"cursor_simon_use", HAND},
        {"cursor_gs_static", ARROW},
        {"cursor_gs", HAND},
        {"cursor_simon2_use", HAND},
        {"cursor_gs2_static", ARROW},
        {"cursor_gs2", HAND},
        {"cursor_simon3_use", HAND},
        {"cursor_gs3_static", ARROW},
        {"cursor_gs3", HAND},
    };
    for (const auto& [picture, system] : shapes)
        engine.cursors.add(*picture ? std::string("assets/cursors/") + picture : "", system);
}

void Cursor::ShCur(CursorShape cursor) {
    if (!profile.custom_allows("cursor")) return engine.cursors.set(CURSOR_DEFAULT);
    const bool of_companion = cursor >= CURSOR_SIMON_USE && cursor <= CURSOR_SIMON_HOWER;
    engine.cursors.set(of_companion ? cursor + 3 * companion().form : cursor);
}

Companion Cursor::companion() const {
    Companion now{.form = ELF};
    for (const Companion& each : tables.companions)
        if (progress.CheckRequirements({each.start})) now = each;
    return now;
}

} // namespace game
