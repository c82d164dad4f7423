#include "game/places/step.h"

#include "game/interface/interface.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace game {

Step::Step(std::string step, HintRecord* record) : name_(std::move(step)), record_(record) {}

Step& Step::item(std::string inv_obj) {
    (is_use() ? record_->inv_obj : item_) = std::move(inv_obj);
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

Step& Step::turns_round(Objects groups) {
    turned_ = std::move(groups);
    return *this;
}

Step& Step::plays(std::string sprite, std::string function, std::string sound, Objects takes_out) {
    played_.push_back(pose(sprite, function));
    return acts(
        {play(std::move(sprite), std::move(function), std::move(sound), std::move(takes_out))});
}

Step& Step::acts(Acts more) {
    std::ranges::move(more, std::back_inserter(acts_));
    return *this;
}

Step& Step::before_entry() {
    before_entry_ = true;
    return *this;
}

Step& Step::on_opening() {
    on_opening_ = true;
    return *this;
}

Step& Step::companion_stays() {
    companion_stays_ = true;
    return opens([](const Services& s) { s.interface.SimonSetVisible(false); });
}

Step& Step::companion_returns() {
    opens([](const Services& s) { s.interface.SimonSetVisible(true); });
    return then([](const Services& s) { s.interface.SimonReturn(); });
}

Step& Step::add(Changes& list, Changes more) {
    std::ranges::move(more, std::back_inserter(list));
    return *this;
}

Step& Step::left_open() {
    left_open_ = true;
    return *this;
}

Step& Step::leads_to(std::vector<std::string> steps) {
    leads_to_ = std::move(steps);
    return *this;
}

Step& Step::stays() {
    return goes_to("");
}

Step& Step::goes_to(std::string room) {
    goes_to_ = std::move(room);
    return *this;
}

Step& Step::refuses(Acts acts) {
    refuses_ = std::move(acts);
    return *this;
}

Step& Step::flies(std::string sprite) {
    flies_ = std::move(sprite);
    return *this;
}

Step& Step::comes(Comes moment) {
    comes_ = moment;
    return *this;
}

} // namespace game
