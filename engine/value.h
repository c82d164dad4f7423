// A value whose type is known only at run time: in message records, arguments of calls by name, and
// the saved state, where missing, false, 0 and empty are four different things.
#pragma once

#include <nlohmann/json.hpp>

#include <cstdlib>
#include <string>
#include <vector>

namespace engine {

using Value = nlohmann::json;
using Arguments = std::vector<Value>;

/// Scene data and saved states may hold flags as 1 and 0 or as texts, and numbers as texts.
inline double as_number(const Value& value) {
    if (value.is_number()) return value.get<double>();
    if (value.is_boolean()) return value.get<bool>() ? 1 : 0;
    if (!value.is_string()) return 0;
    const auto& text = value.get_ref<const std::string&>();
    return text == "true" ? 1 : std::strtod(text.c_str(), nullptr);
}

inline std::string as_text(const Value& value) {
    if (value.is_string()) return value.get<std::string>();
    if (value.is_null() || value.is_structured()) return ""; // a list could become an enormous text
    const std::string text = value.dump();
    return value.is_number_float() && text.ends_with(".0") ? text.substr(0, text.size() - 2) : text;
}

inline bool as_flag(const Value& value) {
    return as_number(value) != 0;
}

} // namespace engine
