#include "engine/object.h"

#include <algorithm>

namespace engine {
namespace {

constexpr auto index(auto which) {
    return static_cast<std::size_t>(which);
}

constexpr auto DEFAULTS = [] {
    std::array<double, index(Property::dense_count)> numbers{};
    using enum Property;
    for (const Property one : {visible, active, input, scale_x, scale_y, alp, color_r, color_g,
                               color_b, realdrag, text_r, text_g, text_b})
        numbers[index(one)] = 1;
    numbers[index(font_size)] = 20;
    numbers[index(outline_r)] = 0.17; // ink
    numbers[index(outline_g)] = 0.13;
    numbers[index(outline_b)] = 0.27;
    return numbers;
}();

const std::string NO_TEXT;
const Handler NO_HANDLER;

} // namespace

Properties::Properties() : numbers_(DEFAULTS) {}

double Properties::named(Property p) const {
    if (const auto* list = named_.get())
        for (const auto& [property, value] : *list)
            if (property == p) return value;
    return 0;
}

void Properties::write_named(Property p, double value) {
    auto& list = named_.make();
    const auto found = std::ranges::find(list, p, &Named::value_type::first);
    if (found == list.end())
        list.emplace_back(p, value);
    else
        found->second = value;
}

const std::string& Properties::operator[](Words which) const {
    if (which == Words::res) return res_;
    const auto* words = words_.get();
    return words ? (*words)[index(which) - 1] : NO_TEXT;
}

void Properties::write(Words which, std::string value) {
    if (which == Words::res)
        res_ = std::move(value);
    else
        words_.make()[index(which) - 1] = std::move(value);
}

const Handler& Properties::operator[](On event) const {
    const auto* handlers = handlers_.get();
    return handlers ? (*handlers)[index(event)] : NO_HANDLER;
}

void Properties::write(On event, Handler handler) {
    handlers_.make()[index(event)] = std::move(handler);
}

Vec TagPoint::at(double frame) const {
    const auto after = std::ranges::lower_bound(places, frame, {}, &std::pair<double, Vec>::first);
    if (after == places.begin()) return places.empty() ? Vec{} : after->second;
    const auto before = std::prev(after);
    if (after == places.end()) return before->second;
    const double part = (frame - before->first) / (after->first - before->first);
    return before->second + (after->second - before->second) * part;
}

const Clip& Object::clip() const {
    static const Clip unknown;
    const Media* known = media.get();
    if (!known) return unknown;
    const auto found =
        kind == Kind::video
            ? known->clips.begin()
            : std::ranges::find(known->clips, properties[Words::function], &Clip::name);
    return found == known->clips.end() ? unknown : *found;
}

const std::vector<Object*>& Object::drawn() const {
    if (in_order) return children;
    if (sorted.size() != children.size()) {
        sorted = children;
        std::ranges::stable_sort(sorted, {}, [](const Object* o) { return (*o)[Property::pos_z]; });
    }
    return sorted;
}

} // namespace engine
