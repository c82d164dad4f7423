#include "engine/calls.h"

#include <algorithm>
#include <cctype>
#include <charconv>

namespace engine {
namespace {

const std::string OWN_NAME = "$name";

bool is_word_character(char c) {
    return c == '_' || std::isalnum(static_cast<unsigned char>(c));
}

std::string take_word(std::string_view& text) {
    const auto end = std::ranges::find_if_not(text, is_word_character);
    const std::string word(text.begin(), end);
    text.remove_prefix(word.size());
    return word;
}

bool take(std::string_view& text, char expected) {
    if (!text.starts_with(expected)) return false;
    text.remove_prefix(1);
    return true;
}

Value value_of(std::string_view text) {
    const auto start = std::min(text.find_first_not_of(' '), text.size());
    text = text.substr(start, text.find_last_not_of(' ') + 1 - start);
    double number = 0;
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    if (!text.empty() && error == std::errc() && end == text.end()) return number;
    return std::string(text);
}

} // namespace

Handler Calls::binding(std::string_view text) const {
    std::string_view rest = text;
    const std::string module = take_word(rest);
    if (module.empty() || !take(rest, '.')) return {};
    const std::string operation = take_word(rest);
    if (operation.empty()) return {};
    Arguments arguments;
    if (take(rest, '(')) {
        const auto end = rest.find_first_of("()");
        if (end == std::string_view::npos || rest[end] != ')') return {};
        for (std::string_view list = rest.substr(0, end); !list.empty();) {
            const auto comma = std::min(list.find(','), list.size());
            arguments.push_back(value_of(list.substr(0, comma)));
            list.remove_prefix(std::min(comma + 1, list.size()));
        }
        rest.remove_prefix(end + 1);
    }
    if (!rest.empty()) return {};
    return Handler::bound(std::string(text),
                          [this, module, operation, arguments](const Event& event) {
                              Arguments given = arguments;
                              for (Value& value : given)
                                  if (value == OWN_NAME) value = event.sender;
                              call(module, operation, given);
                          });
}

} // namespace engine
