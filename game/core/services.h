// The parts of a level that every module can use, under one name each. A module inherits these
// names, so its code reads `progress.SetEventDone("get_cake")`.
#pragma once

#include "engine/engine.h"

namespace game {

using engine::Action;
using engine::Arguments;
using engine::as_flag;
using engine::as_number;
using engine::as_text;
using engine::Color;
using engine::Easing;
using engine::EASINGS;
using engine::Event;
using engine::Handler;
using engine::Keys;
using engine::Kind;
using engine::On;
using engine::rgb;
using engine::Value;
using engine::Vec;
using engine::Words;
using enum engine::Easing;
using enum engine::Property;
namespace hub = engine::hub;
namespace message = engine::message;

struct LevelTables;

// The core: levels, rooms, the event registry, the game's own dialogs.
class Modules;
class Common;
class Whereabouts;
class Events;
class ProfileState;
class Room;
class Subroom;
class SystemDialogs;
class Interface;
class Timers;
class Hooks;

// The rules: steps and what they need, hints, puzzles, hidden-object scenes.
class Progress;
class HintTable;
class ItemUse;
class ItemPieces;
class Gates;
class Zones;
class Locks;
class HintHighlight;
class HintButton;
class SmartHint;
class PlusMarkers;
class HudClicks;
class Puzzles;
class PuzzleOverlay;
class HiddenObjects;
class AchievementRecord;

// The presentation: what is said, heard and shown.
class CharacterDialog;
class ButtonLook;
class Sound;
class Effects;
class Remarks;
class Cursor;
class Notes;
class VideoStatics;
class Flashback;
class Typewriter;
class Port;

struct Services {
    engine::Engine& engine;
    engine::Scene& scene;
    engine::Motion& motion;

    LevelTables& tables; // of the last level that had any
    Modules& modules;

    Common& common;
    Whereabouts& whereabouts;
    Events& events;
    ProfileState& profile;
    Room& room;
    Subroom& subroom;
    SystemDialogs& dialog;
    Interface& interface;
    Timers& timers;
    Hooks& hooks;

    Progress& progress;
    HintTable& hint;
    ItemUse& item_use;
    ItemPieces& pieces;
    Gates& gates;
    Zones& zones;
    Locks& locks;
    HintHighlight& hint_highlight;
    HintButton& hint_button;
    SmartHint& smart_hint;
    PlusMarkers& plus_markers;
    HudClicks& hud_clicks;
    Puzzles& puzzles;
    PuzzleOverlay& overlay;
    HiddenObjects& hidden_objects;
    AchievementRecord& achievements;

    CharacterDialog& character_dialog;
    ButtonLook& button_look;
    Sound& sound;
    Effects& effects;
    Remarks& remarks;
    Cursor& cursor;
    Notes& notes;
    VideoStatics& statics;
    Flashback& flashback;
    Typewriter& typewriter;
    Port& port;
};

} // namespace game
