#include "game/places/steps.h"

#include "game/core/events.h"
#include "game/core/hooks.h"
#include "game/core/names.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/places/hover.h"
#include "game/presentation/cursor.h"
#include "game/presentation/remarks.h"
#include "game/rules/item_pieces.h"
#include "game/rules/item_use.h"
#include "game/rules/locks.h"
#include "game/rules/plus_markers.h"
#include "game/rules/smart_hint.h"
#include "game/rules/zones.h"

#include <algorithm>
#include <utility>

namespace game {

// -- declaring steps

Steps::Steps(const Services& services, std::string name, Seen seen)
    : Place(services, std::move(name)),
      seen_in_(seen == Seen::everywhere ? Events::INSTANT : this->name) {
    in_room();
    offer("Bind", [this] { bind_all(); });
    offer("Prepare", [this] { prepare_all(); });
    offer("Load", [this] {
        close_hidden();
        Load();
    });
    offer("PreOpen", [this] {
        PreOpen();
        arrive(true);
    });
    offer("Open", [this] {
        arrive(false);
        Open();
    });
}

void Steps::in_room() {
    room_ = name;
    place_ = short_name(name);
    zz_ = zz_gate_ = "";
}

void Steps::in_zone(const std::string& zone) {
    room_ = name;
    place_ = zone;
    zz_ = "zz_" + zone;
    zz_gate_ = "gzz_" + short_name(name) + "_" + zone;
}

void Steps::in_minigame(const std::string& host) {
    room_ = "rm_" + host;
    place_ = short_name(name);
    zz_ = name;
    zz_gate_ = "gmg_" + host + "_" + place_;
}

void Steps::in_scene(const std::string& host) {
    in_minigame(host);
    zz_gate_ = "gho_" + host + "_" + place_;
}

void Steps::in_item(const std::string& item) {
    room_ = "inv_complex_inv";
    place_ = item;
    zz_ = "inv_complex_" + item;
    zz_gate_ = "inv_" + item;
    plus_markers.PutOn(item);
    scene.set(zz_gate_, On::mouse_down,
              [this, item] { engine.calls.call("common_impl", "ShowComplexItem", {item}); });
    // Removes the item when its close-up is closed and nothing is left to do in it. put_away()
    // takes any step of the close-up.
    hooks.ZRMeventAdd("CloseAfter", zz_, [this, close_up = zz_] {
        for (const Step& step : steps_)
            if (step.record_ && step.record_->zz == close_up) return put_away(step);
    });
}

HintRecord Steps::record_of(const std::string& step) const {
    const std::string kind = prefix(step), rest = short_name(step), here = place_ + "_";
    HintRecord record{.type = "click", .room = room_, .zz = zz_, .zz_gate = zz_gate_};
    if (kind == "get") {
        record.type = "get";
        record.get_obj = "spr_" + here + rest;
    } else if (kind == "use") {
        const std::string used = piece(rest, 1);
        const bool companion = std::ranges::count(tables.companions, used, &Companion::name) > 0;
        record.type = "use";
        record.inv_obj = companion ? COMPANION : "inv_" + used;
        record.use_place = "gfx_" + here + rest + "_zone";
    } else if (zz_ == name && step == "win_" + place_) {
        record.type = "win";
        record.use_place = name;
    } else {
        record.use_place = "gfx_" + here + step + "_zone";
    }
    return record;
}

Step& Steps::step(const std::string& step) {
    HintRecord* record = prefix(step) == "opn" ? nullptr : &hint.add(step, record_of(step));
    Step& added = steps_.emplace_back(Step(step, record));
    if (record && record->type == "get") {
        const std::string whole = pieces.item_of(step);
        added.item_ = whole.empty() ? "inv_" + short_name(step) : whole;
        added.flies_ = record->get_obj;
    }
    subscribe(added);
    engine.calls.add(name, step, [this, &added](const Arguments& given) {
        start(added, given.empty() ? "" : as_text(given[0]));
    });
    return added;
}

After& Steps::after(const std::string& step, Changes changes) {
    After& added = elsewhere_.emplace_back();
    added.ends_ = std::move(changes);
    const auto if_done = [&](const Changes& list) {
        return [this, step, &list] {
            if (progress.IsEventDone(step)) make(list, *this);
        };
    };
    for (const std::string& event : {step, step + "_end"}) {
        events.AddSubscriber(event, if_done(added.ends_), seen_in_);
        events.AddSubscriber(event, if_done(added.opens_));
    }
    return added;
}

// -- before the first step. Each of these passes is made for all places before the next one begins,
// since a step may open something in another room.

void Steps::bind_all() {
    for (const Step& step : steps_) {
        bind(step);
        if (!step.on_opening_) continue;
        const std::string& place = step.record_->zz.empty() ? name : step.record_->zz;
        hooks.ZRMeventAdd("OpenAfter", place, [this, &step] { start_by_itself(step); });
    }
}

void Steps::prepare_all() {
    for (const Step& step : steps_)
        if (!step.turned_.empty()) let_change_places(step);
    for (const Step& step : steps_)
        for (const Changes* changes : {&step.brings_, &step.begins_, &step.ends_, &step.opens_})
            prepare(*changes, *this);
    for (const After& other : elsewhere_)
        for (const Changes* changes : {&other.ends_, &other.opens_}) prepare(*changes, *this);
    for (const Puzzle* puzzle : puzzles_)
        if (!puzzle->setting_.needs.empty()) close_board(*puzzle);
}

/// Makes hidden places take no clicks, which hiding alone does not do. A place that is seen before
/// its turn gets an answer to clicks.
void Steps::close_hidden() {
    for (const Step& step : steps_) {
        const std::string place = clicked(step);
        const std::string remark = EARLY + step.name_;
        if (scene.get(place, visible) == 0)
            scene.set(place, input, 0);
        else if (scene.get(place, input) != 0)
            continue;
        else if (step.is_use())
            add_early(*this, place); // it tells what it needs
        else if (engine.texts.has("bbt_" + remark))
            add_early(*this, place, [this, remark] { remarks.Reply(remark); });
    }
}

/// Closes a puzzle board until the steps that it needs are done. It is seen, and a click on it
/// tells what is missing.
void Steps::close_board(const Puzzle& puzzle) {
    const std::string board = hint.find(puzzle.win_step())->use_place;
    scene.set(board, input, 0);
    add_early(*this, board, [this, &puzzle] { tell_what_it_waits_for(puzzle); });
    scene.set(EARLY + board, toggles, 1); // as in bind()
}

void Steps::tell_what_it_waits_for(const Puzzle& puzzle) {
    const std::string remark = EARLY + puzzle.win_step();
    if (engine.texts.has("bbt_" + remark)) return remarks.Reply(remark);
    const Requirements& needs = puzzle.setting_.needs;
    const auto next = std::ranges::find_if_not(
        needs, [this](const std::string& step) { return progress.IsEventDone(step); });
    const auto carried = std::ranges::find_if(
        needs, [this](const std::string& step) { return smart_hint.IsOpen(*hint.find(step)); });
    const bool carries = carried != needs.end();
    if (next != needs.end()) remarks.ReplyNeed(short_name(carries ? *carried : *next), carries);
}

std::string Steps::clicked(const Step& step) const {
    const HintRecord* record = step.record_;
    if (!record || prefix(step.name_) == "win") return ""; // no click makes these
    return record->type == "get" ? record->get_obj : record->use_place;
}

/// Binds a click that starts the step or tells what it needs, unless the scene data binds one.
void Steps::bind(const Step& step) {
    const std::string place = clicked(step);
    const engine::Object* object = scene.find(place);
    if (!object) return;
    if (!object->properties[On::mouse_enter]) bind_hover(step, place);
    if (object->properties[On::mouse_down]) return;
    if (step.is_use()) {
        scene.set(place, On::mouse_down, [this, &step] { refuse(step); });
        scene.set(place, toggles, 1); // the second answer would replace the first unread
    } else {
        scene.set(place, On::mouse_down, [this, &step] { start(step, ""); });
        if (object->is(visible)) scene.set(place, input, 1);
    }
}

/// See Step::turns_round. The profile keeps which groups are mirrored.
void Steps::let_change_places(const Step& step) {
    const auto is_turned = [this, &step] {
        return progress.get(step.name_, "turned") == Value(true);
    };
    const auto turn = [this, &step] {
        for (const std::string& group : step.turned_)
            scene.set(group, scale_x, -scene.get(group, scale_x));
    };
    if (is_turned()) turn();
    step.record_->change_places = [=, this, &step] {
        turn();
        progress.set(step.name_, "turned", !is_turned());
    };
}

/// Makes the pointer show what can be done at a place, or that a dragged companion can be dropped
/// there.
void Steps::bind_hover(const Step& step, const std::string& place) {
    const bool for_companion = step.record_->inv_obj == COMPANION;
    const CursorShape shape = step.is_use()                 ? CURSOR_USE
                              : step.record_->type == "get" ? CURSOR_GET
                                                            : CURSOR_HAND;
    scene.set(place, On::mouse_enter, [=, this] {
        if (engine.pointer.dragged().empty())
            cursor.ShCur(shape);
        else if (for_companion)
            interface.SimonEnterZone();
    });
    scene.set(place, On::mouse_leave, [=, this] {
        if (engine.pointer.dragged().empty())
            cursor.ShCur(CURSOR_DEFAULT);
        else if (for_companion)
            interface.SimonLeaveZone();
    });
}

// -- the events of a step

/// The event named like the step makes all its changes at once: at a load, and at the end of some
/// steps in play (see finish()). For others, "_inv", "_beg" and "_end" make them one by one.
void Steps::subscribe(const Step& step) {
    using Comes = Step::Comes;
    const auto when = [this](const std::string& event, const Action& action,
                             const std::string& where) {
        events.AddSubscriber(event, action, where);
    };
    const std::string anywhere = Events::INSTANT;
    const std::string& x = step.name_;
    // A load also announces puzzles that were only begun.
    const auto if_won = [this, &x](Action action) -> Action {
        return [this, &x, action = std::move(action)] {
            if (prefix(x) != "win" || progress.IsEventDone(x)) action();
        };
    };
    const auto use = [this, &step] { take_used(step); };
    const auto item = [this, &step] { bring(step); };
    const auto item_at = [this, &step](Comes moment) {
        return [this, &step, moment] {
            if (step.comes_ == moment) bring(step);
        };
    };
    const auto beg = [this, &step] { begin(step); };
    const auto end = [this, &step] { this->end(step); };
    const auto away = [this, &step] { put_away(step); };
    const auto open = [this, &step] { make(step.opens_, *this); };
    // The gate stands in the room that the place belongs to, which may be another one than this.
    const std::string outside = !step.record_ || seen_in_ == anywhere ? seen_in_ : room_;

    when(x, use, anywhere);
    when(x, if_won(item), anywhere);
    when(x, if_won(beg), seen_in_);
    when(x, if_won(end), seen_in_);
    when(x, if_won(away), outside);
    when(x, if_won(open), anywhere);
    when(x + "_inv", use, anywhere);
    when(x + "_beg", item_at(Comes::at_start), anywhere);
    when(x + "_beg", beg, seen_in_);
    when(x + "_end", item_at(Comes::at_end), anywhere);
    when(x + "_end", end, seen_in_);
    when(x + "_end", away, outside);
    when(x + "_end", open, anywhere);
    when(x + "_marked", away, outside);
}

void Steps::take_used(const Step& step) {
    if (step.is_use() && step.record_->inv_obj != COMPANION)
        item_use.ProcessMultiUseAll(short_name(step.record_->inv_obj), short_name(step.name_));
}

void Steps::bring(const Step& step) {
    if (!step.item_.empty()) {
        const bool piece = !pieces.item_of(step.name_).empty();
        const Action count = [this, &step] { pieces.Arrived(step.item_); };
        interface.InventoryItemAdd(step.item_, step.flies_, piece ? count : Action());
        if (piece && !pieces.whole(step.item_)) scene.set(step.item_, drag, 0);
    }
    make(step.brings_, *this);
}

void Steps::begin(const Step& step) {
    if (const HintRecord* record = step.record_) {
        const std::string& place = record->use_place;
        for (const std::string& other :
             {record->get_obj + "_shadow", EARLY + record->get_obj, EARLY + place})
            if (scene.exists(other)) scene.remove(other);
        if (place.starts_with("gfx_")) // a step that is left open may have to be made again
            make({step.left_open_ ? hide({place}) : remove({place})}, *this);
    }
    make(step.begins_, *this);
}

void Steps::end(const Step& step) {
    make(step.played_, *this);
    make(step.ends_, *this);
    if (const HintRecord* record = step.record_; record && !record->zz.empty()) {
        const std::string from_afar =
            "spr_" + short_name(record->room) + "_" + short_name(step.name_);
        if (record->type == "get" && scene.exists(from_afar)) scene.remove(from_afar);
    }
}

/// True if nothing is left to do in the step's place. An open close-up counts as finished only if
/// the step took a thing out of it: otherwise the player may have something to read there.
bool Steps::ends_its_place(const std::string& step) const {
    if (!zones.ZzCompleteCheck(step)) return false;
    const HintRecord& record = *hint.find(step);
    return record.zz != interface.GetCurrentComplexInv() || record.type == "get";
}

/// Hides the gate of a finished place, or removes the item whose close-up it was.
void Steps::put_away(const Step& step) {
    if (!ends_its_place(step.name_)) return;
    const HintRecord& record = *step.record_;
    if (record.room == "inv_complex_inv")
        interface.InventoryItemRemove(record.zz_gate);
    else
        make({hide({record.zz_gate})}, *this);
}

// -- the player makes it

/// Starts the room's opn_ step at the first entry.
void Steps::arrive(bool unseen) {
    for (const Step& step : steps_)
        if (!step.record_ && step.before_entry_ == unseen && !progress.IsEventDone(step.name_))
            return perform(step.name_);
}

void Steps::start_by_itself(const Step& step) {
    if (!progress.IsEventDone(step.name_) && scene.get(clicked(step), input) != 0) start(step, "");
}

void Steps::perform(const std::string& step, const std::string& item) {
    engine.calls.call(name, step, {item});
}

void Steps::start(const Step& step, const std::string& item) {
    if (step.simply_taken()) return finish(step, item);
    locks.Lock(1);
    scene.set(item, visible, 0);
    if (!item.empty()) events.CallEventHandler(step.name_ + "_inv");
    events.CallEventHandler(step.name_ + "_beg");
    const auto act = [this, &step, item] {
        if (step.is_use()) motion.dropped_at = motion.moment();
        run(*this, step.acts_, [this, &step, item] { finish(step, item); });
    };
    if (item == COMPANION)
        interface.SimonJump(act);
    else
        act();
}

void Steps::finish(const Step& step, const std::string& item) {
    scene.set(item, visible, 1);
    if (!step.left_open_) progress.SetEventDone(step.name_);
    const bool fills_screen = prefix(step.name_) == "win" && step.record_->zz == name;
    const bool at_once = step.simply_taken() || !step.record_ || fills_screen;
    events.CallEventHandler(at_once ? step.name_ : step.name_ + "_end");
    if (!step.simply_taken()) locks.Lock(0);
    if (fills_screen && replayed()) return whereabouts.LeaveReplay();
    if (!step.record_) remarks.ShowBbtOpn(name);
    make(step.then_, *this);
    bool goes_on = false;
    for (const std::string& next : step.leads_to_) {
        if (progress.IsEventDone(next)) continue;
        goes_on = true;
        perform(next);
    }
    const bool still_away = item == COMPANION && scene.get(COMPANION, input) == 0;
    if (still_away && !step.companion_stays_) interface.SimonReturn();
    if (goes_on) return;
    if (!step.goes_to_)
        leave_if_finished(step.name_);
    else if (!step.goes_to_->empty())
        whereabouts.GotoRoom(*step.goes_to_);
}

void Steps::leave_if_finished(const std::string& step) {
    if (!ends_its_place(step)) return;
    const HintRecord& record = *hint.find(step);
    if (record.room == "inv_complex_inv")
        interface.ComplexInvHide();
    else if (record.zz.starts_with("zz_"))
        whereabouts.CloseSubRoom();
    else
        whereabouts.GotoRoom(record.room);
}

void Steps::refuse(const Step& step) {
    if (!locks.Lock(1)) return;
    run(*this, step.refuses_, [this, &wanted = wanted_here(step)] {
        locks.Lock(0);
        remarks.ReplyNeed(short_name(wanted.name_), carries_what_fits(wanted));
    });
}

/// The step that a click is meant for. Places may overlap: then it is the one whose middle is
/// nearest to the pointer.
const Step& Steps::wanted_here(const Step& clicked) const {
    const engine::Vec at = engine.pointer.place();
    const auto distance = [&](const Step& step) {
        return engine::distance(scene.place(step.record_->use_place), at);
    };
    const Step* nearest = &clicked;
    for (const Step& step : steps_) {
        if (!step.is_use() || step.record_->zz != clicked.record_->zz) continue;
        const std::string& place = step.record_->use_place;
        const bool answers = scene.get(place, input) != 0 || scene.exists(EARLY + place);
        if (answers && distance(step) < distance(*nearest) &&
            engine::Scene::input_area(*scene.find(place)).holds(scene.to_object(at, place)))
            nearest = &step;
    }
    return *nearest;
}

/// True if the player has the thing that the step needs, and the hero may say so. The companion is
/// not a thing; and where somebody answers the click first, the hero always says what is needed.
bool Steps::carries_what_fits(const Step& step) const {
    return step.refuses_.empty() && step.record_->inv_obj != COMPANION &&
           smart_hint.IsOpen(*step.record_);
}

// -- small games in zones

Step& Steps::puzzle(const std::string& puzzle_name, Puzzle& puzzle, Puzzle::Setting setting) {
    Step& win = step("win_" + puzzle_name);
    puzzle.join(puzzle_name, std::move(setting), [this, &win] { start(win, ""); });
    puzzles_.push_back(&puzzle);
    if (puzzles_.size() == 1) {
        offer("Reset", [this] { press(&Puzzle::Reset); });
        offer("Skip", [this] { press(&Puzzle::Skip); });
    }
    return win;
}

void Steps::press(void (Puzzle::*button)()) {
    for (Puzzle* puzzle : puzzles_)
        if (puzzle->in_front() && puzzle->playable()) return (puzzle->*button)();
}

} // namespace game
