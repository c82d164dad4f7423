#include "game/rules/ideas.h"

#include "game/core/names.h"

#include <algorithm>

namespace game {

namespace {

std::vector<std::string> split(std::string names, const std::string& between) {
    std::vector<std::string> parts;
    for (std::size_t end; (end = names.find(between)) != names.npos;) {
        parts.push_back(names.substr(0, end));
        names.erase(0, end + between.size());
    }
    parts.push_back(names);
    return parts;
}

} // namespace

std::vector<Idea> ideas(const engine::Texts& texts) {
    std::vector<Idea> all;
    for (const std::string& text : texts.keys("bbt_idea_")) {
        const std::string remark = short_name(text);
        const auto names = split(short_name(remark), "_on_");
        all.push_back({remark, split(names.front(), "_or_"), split(names.back(), "_or_")});
    }
    return all;
}

bool Idea::is_about(const std::string& object) const {
    const std::string place = short_name(object.starts_with(EARLY) ? short_name(object) : object);
    return std::ranges::any_of(places, [&](const std::string& beginning) {
        return (place + "_").starts_with(beginning + "_");
    });
}

bool Idea::is_about_inside(const engine::Object& there) const {
    return std::ranges::any_of(there.children, [this](const engine::Object* object) {
        return (object->is(engine::Property::input) && is_about(object->name)) ||
               is_about_inside(*object);
    });
}

} // namespace game
