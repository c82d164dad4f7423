#include "engine/configuration.h"

#include "engine/data_file.h"
#include "engine/safe_file.h"

namespace engine {

void Configuration::load(const std::filesystem::path& file) {
    const auto content = read_file(file);
    if (!content || !content->is_object())
        throw DataFault(file.string() + ": is not a configuration");
    values_ = *content;
    const Value flags = values_.value("edition", Value::object());
    const auto flag = [&](const char* name) { return as_flag(flags.value(name, Value())); };
    edition = {flag("collectors"), flag("survey"), flag("cheats"), flag("editor")};
}

double Configuration::number(const std::string& key, double absent) const {
    const auto found = values_.find(key);
    return found == values_.end() ? absent : as_number(*found);
}

std::string Configuration::text(const std::string& key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? std::string() : as_text(*found);
}

} // namespace engine
