#include "game/level.h"

#include "game/interface/interface.h"
#include "game/levels/common/achievement_record.h"
#include "game/levels/common/button_look.h"
#include "game/levels/common/character_dialog.h"
#include "game/levels/common/cursor.h"
#include "game/levels/common/effects.h"
#include "game/levels/common/flashback.h"
#include "game/levels/common/gates.h"
#include "game/levels/common/hidden_objects.h"
#include "game/levels/common/hint_button.h"
#include "game/levels/common/hint_highlight.h"
#include "game/levels/common/hint_table.h"
#include "game/levels/common/hooks.h"
#include "game/levels/common/hud_clicks.h"
#include "game/levels/common/item_pieces.h"
#include "game/levels/common/item_use.h"
#include "game/levels/common/locks.h"
#include "game/levels/common/notes.h"
#include "game/levels/common/plus_markers.h"
#include "game/levels/common/port.h"
#include "game/levels/common/progress.h"
#include "game/levels/common/puzzle_overlay.h"
#include "game/levels/common/puzzles.h"
#include "game/levels/common/remarks.h"
#include "game/levels/common/smart_hint.h"
#include "game/levels/common/sound.h"
#include "game/levels/common/timers.h"
#include "game/levels/common/typewriter.h"
#include "game/levels/common/video_statics.h"
#include "game/levels/common/zones.h"
#include "game/shared/app_events.h"
#include "game/shared/common.h"
#include "game/shared/events.h"
#include "game/shared/profile_state.h"
#include "game/shared/room.h"
#include "game/shared/subroom.h"
#include "game/shared/system_dialogs.h"

namespace game {

/// The services know each other by `services`, which is there before any of them.
struct Level::Parts {
    Parts(engine::Engine& engine, LevelTables& tables)
        : services{engine,
                   engine.scene,
                   engine.motion,
                   tables,
                   modules,
                   common,
                   events,
                   profile,
                   room,
                   subroom,
                   dialog,
                   interface,
                   progress,
                   hint,
                   item_use,
                   pieces,
                   gates,
                   zones,
                   locks,
                   timers,
                   hint_highlight,
                   hint_button,
                   smart_hint,
                   plus_markers,
                   hud_clicks,
                   puzzles,
                   overlay,
                   hidden_objects,
                   achievements,
                   character_dialog,
                   button_look,
                   sound,
                   effects,
                   remarks,
                   cursor,
                   hooks,
                   notes,
                   statics,
                   flashback,
                   typewriter,
                   port} {}

    const Services services;
    Hooks hooks{services};
    Events events{services};
    ProfileState profile{services};
    Room room{services};
    Subroom subroom{services};
    Interface interface { services };
    SystemDialogs dialog{services};
    Common common{services};
    AppEvents app_events{services};

    Timers timers{services};
    Locks locks{services};
    Progress progress{services};
    HintTable hint{services};
    ItemUse item_use{services};
    ItemPieces pieces{services};
    Gates gates{services};
    Zones zones{services};
    HintHighlight hint_highlight{services};
    HintButton hint_button{services};
    SmartHint smart_hint{services};
    PlusMarkers plus_markers{services};
    HudClicks hud_clicks{services};
    Puzzles puzzles{services};
    PuzzleOverlay overlay{services};
    HiddenObjects hidden_objects{services};
    AchievementRecord achievements{services};

    CharacterDialog character_dialog{services};
    ButtonLook button_look{services};
    Sound sound{services};
    Effects effects{services};
    Remarks remarks{services};
    Cursor cursor{services};
    Notes notes{services};
    VideoStatics statics{services};
    Flashback flashback{services};
    Typewriter typewriter{services};
    Port port{services};

    Modules modules{services}; // rooms and widgets: the first to go
};

Level::Level(engine::Engine& engine, LevelTables& tables) {
    load_scenes(engine, "assets/shared");
    load_scenes(engine, "assets/levels/common");
    parts_ = std::make_unique<Parts>(engine, tables);
}

Level::~Level() = default;

void Level::start(const engine::LevelStart& start) {
    parts_->common.Start(start.level, start.param);
}

const Services& Level::services() const {
    return parts_->services;
}

} // namespace game
