#include "game/core/level.h"

#include "game/core/app_events.h"
#include "game/core/common.h"
#include "game/core/events.h"
#include "game/core/hooks.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/core/subroom.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/dialogs/system_dialogs.h"
#include "game/interface/interface.h"
#include "game/presentation/button_look.h"
#include "game/presentation/character_dialog.h"
#include "game/presentation/cursor.h"
#include "game/presentation/effects.h"
#include "game/presentation/flashback.h"
#include "game/presentation/notes.h"
#include "game/presentation/port.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/presentation/typewriter.h"
#include "game/presentation/video_statics.h"
#include "game/rules/achievement_record.h"
#include "game/rules/gates.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/hint_button.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/hint_table.h"
#include "game/rules/hud_clicks.h"
#include "game/rules/item_pieces.h"
#include "game/rules/item_use.h"
#include "game/rules/locks.h"
#include "game/rules/plus_markers.h"
#include "game/rules/progress.h"
#include "game/rules/puzzle_overlay.h"
#include "game/rules/puzzles.h"
#include "game/rules/smart_hint.h"
#include "game/rules/zones.h"

namespace game {

/// The services reach each other through `services`, which is therefore made before any of them.
struct Level::Parts {
    Parts(engine::Engine& engine, LevelTables& tables)
        : services{
              engine,      engine.scene,   engine.motion,  tables,
              modules,     common,         whereabouts,    events,
              profile,     room,           subroom,        dialog,
              interface,   timers,         hooks,          progress,
              hint,        item_use,       pieces,         gates,
              zones,       locks,          hint_highlight, hint_button,
              smart_hint,  plus_markers,   hud_clicks,     puzzles,
              overlay,     hidden_objects, achievements,   character_dialog,
              button_look, sound,          effects,        remarks,
              cursor,      notes,          statics,        flashback,
              typewriter,  port,
          } {}

    const Services services;
    Hooks hooks{services};
    Events events{services};
    ProfileState profile{services};
    Room room{services};
    Subroom subroom{services};
    Interface interface{services};
    SystemDialogs dialog{services};
    Common common{services};
    Whereabouts whereabouts{services};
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

    /// The rooms and widgets. They call all others, so they are last here and destroyed first.
    Modules modules{services};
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
