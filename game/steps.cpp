#include "game/steps.h"

#include "game/interface/interface.h"
#include "game/levels/common/item_use.h"
#include "game/levels/common/locks.h"
#include "game/levels/common/remarks.h"
#include "game/levels/common/zones.h"
#include "game/names.h"
#include "game/shared/common.h"
#include "game/shared/events.h"

#include <algorithm>
#include <iterator>

namespace game {

// -- a row

Step::Step(std::string step, HintRecord* record) : name_(std::move(step)), record_(record) {
    if (!record_ || record_->type != "get") return;
    item_ = "inv_" + short_name(name_);
    flies_ = record_->get_obj;
}

Step& Step::item(std::string inv_obj) {
    (record_->type == "get" ? item_ : record_->inv_obj) = std::move(inv_obj);
    return *this;
}

Step& Step::on(std::string use_place) {
    record_->use_place = std::move(use_place);
    return *this;
}

Step& Step::from(std::string get_obj) {
    flies_ = record_->get_obj = std::move(get_obj);
    return *this;
}

Step& Step::hints(Action own_hint) {
    record_->hint = std::move(own_hint);
    return *this;
}

Step& Step::acts(Acts more) {
    std::ranges::move(more, std::back_inserter(acts_));
    return *this;
}

Step& Step::add(Changes& list, Changes more) {
    std::ranges::move(more, std::back_inserter(list));
    return *this;
}

Step& Step::left_open() {
    left_open_ = true;
    return *this;
}

Step& Step::then(Action action) {
    then_ = std::move(action);
    return *this;
}

Step& Step::flies(std::string sprite) {
    flies_ = std::move(sprite);
    return *this;
}

Step& Step::arrives(Action action) {
    arrives_ = std::move(action);
    return *this;
}

Step& Step::not_draggable() {
    draggable_ = false;
    return *this;
}

Step& Step::comes(Comes moment) {
    comes_ = moment;
    return *this;
}

// -- the place it lies in

Steps::Steps(const Services& services, std::string name, Seen seen)
    : Place(services, std::move(name)),
      seen_in_(seen == Seen::everywhere ? Events::INSTANT : this->name) {
    in_room();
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

void Steps::in_item(const std::string& item) {
    room_ = "inv_complex_inv";
    place_ = item;
    zz_ = "inv_complex_" + item;
    zz_gate_ = "inv_" + item;
}

HintRecord Steps::record_of(const std::string& step) const {
    const std::string kind = prefix(step), rest = short_name(step), here = place_ + "_";
    HintRecord record{.type = "click", .room = room_, .zz = zz_, .zz_gate = zz_gate_};
    if (kind == "get") {
        record.type = "get";
        record.get_obj = "spr_" + here + rest;
    } else if (kind == "use") {
        record.type = "use";
        record.inv_obj = "inv_" + piece(rest, 1);
        record.use_place = "gfx_" + here + rest + "_zone";
    } else if (kind == "win" && zz_.starts_with("mg_")) {
        record.type = "win";
        record.use_place = zz_;
    } else {
        record.use_place = "gfx_" + here + step + "_zone";
    }
    return record;
}

Step& Steps::step(const std::string& step) {
    HintRecord* record = prefix(step) == "opn" ? nullptr : &hint.add(step, record_of(step));
    const Step& added = steps_.emplace_back(Step(step, record));
    subscribe(added);
    engine.calls.add(name, step, [this, &added](const Arguments& given) {
        start(added, given.empty() ? "" : as_text(given[0]));
    });
    return steps_.back();
}

// -- what hears of it

/// The event named like the step comes when a level is loaded, or at once with a thing that is
/// simply taken. Its parts come one by one while the player makes the step.
void Steps::subscribe(const Step& step) {
    using Comes = Step::Comes;
    const auto when = [this](const std::string& event, Action action, const std::string& where) {
        events.AddSubscriber(event, std::move(action), where);
    };
    const std::string anywhere = Events::INSTANT;
    const std::string& x = step.name_;
    // A puzzle that was only begun is announced at a load too.
    const auto if_won = [this, &x](auto action) {
        return [this, &x, action] {
            if (prefix(x) != "win" || progress.IsEventDone(x)) action();
        };
    };
    const auto item = [this, &step] { move_item(step); };
    const auto beg = [this, &step] { begin(step); };
    const auto end = [this, &step] { this->end(step); };
    const auto logic = [this, &step] { make(step.opens_, *this); };

    when(x, item, anywhere);
    when(x, if_won(beg), seen_in_);
    when(x, if_won(end), seen_in_);
    when(x, if_won(logic), anywhere);
    when(x + "_inv", item, seen_in_);
    when(
        x + "_beg",
        [=, &step] {
            if (step.comes_ == Comes::at_start) item();
        },
        anywhere);
    when(x + "_beg", beg, seen_in_);
    when(
        x + "_end",
        [=, &step] {
            if (step.comes_ == Comes::at_end) item();
        },
        anywhere);
    when(x + "_end", end, seen_in_);
    when(x + "_end", logic, anywhere);
}

void Steps::move_item(const Step& step) {
    const std::string type = step.record_ ? step.record_->type : "";
    if (type == "use") {
        item_use.ProcessMultiUseAll(short_name(step.record_->inv_obj), short_name(step.name_));
    } else if (!step.item_.empty()) {
        interface.InventoryItemAdd(step.item_, step.flies_, step.arrives_);
        if (!step.draggable_) scene.set(step.item_, drag, 0);
    }
    make(step.brings_, *this);
}

void Steps::begin(const Step& step) {
    const HintRecord* record = step.record_;
    if (record && record->type != "win") // that is played on the whole place
        scene.remove(record->type == "get" ? "gfx_" + short_name(record->get_obj)
                                           : record->use_place);
    make(step.begins_, *this);
}

void Steps::end(const Step& step) {
    make(step.ends_, *this);
    if (!zones.ZzCompleteCheck(step.name_)) return;
    make({hide({step.record_->zz_gate})}, *this);
}

// -- the player makes it

void Steps::Open() {
    for (const Step& step : steps_)
        if (!step.record_ && !progress.IsEventDone(step.name_)) return perform(step.name_);
}

void Steps::perform(const std::string& step, const std::string& item) {
    engine.calls.call(name, step, {item});
}

void Steps::start(const Step& step, const std::string& item) {
    if (step.simply_taken()) return finish(step, item);
    scene.set(item, visible, 0);
    if (!item.empty()) events.CallEventHandler(step.name_ + "_inv");
    events.CallEventHandler(step.name_ + "_beg");
    locks.Lock(1);
    run(*this, step.acts_, [this, &step, item] { finish(step, item); });
}

void Steps::finish(const Step& step, const std::string& item) {
    scene.set(item, visible, 1);
    if (!step.left_open_) progress.SetEventDone(step.name_);
    const bool at_once = step.simply_taken() || !step.record_;
    events.CallEventHandler(at_once ? step.name_ : step.name_ + "_end");
    if (!step.simply_taken()) locks.Lock(0);
    if (!step.record_) remarks.ShowBbtOpn(name);
    if (step.then_) step.then_();
    if (zones.ZzCompleteCheck(step.name_)) leave_place();
}

void Steps::leave_place() {
    zones.CloseSubRoom();
}

} // namespace game
