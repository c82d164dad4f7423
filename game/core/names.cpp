#include "game/core/names.h"

#include <cctype>

namespace game {

std::string short_name(std::string_view name) {
    const auto split = name.find('_');
    return split == std::string_view::npos ? std::string() : std::string(name.substr(split + 1));
}

std::string prefix(std::string_view name) {
    const auto split = name.find('_');
    return split == std::string_view::npos ? std::string() : std::string(name.substr(0, split));
}

std::vector<std::string> StringDivide(std::string_view text) {
    std::vector<std::string> pieces;
    if (text.empty()) return pieces;
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t end = std::min(text.find('_', start), text.size());
        pieces.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return pieces;
}

std::string piece(std::string_view text, std::size_t number) {
    const auto pieces = StringDivide(text);
    return number <= pieces.size() ? pieces[number - 1] : std::string();
}

std::string last_piece(std::string_view text) {
    return std::string(text.substr(text.rfind('_') + 1));
}

std::string lips_of(std::string_view voice, std::string_view place) {
    return "vid_" + std::string(place) + "_vid_" + short_name(voice);
}

namespace {
constexpr std::string_view REPLAY = "scr";
}

std::string in_replay(std::string_view name, std::string_view place) {
    std::string renamed;
    for (const std::string& piece : StringDivide(name)) {
        if (!renamed.empty()) renamed += '_';
        renamed += piece;
        if (piece == place) renamed += REPLAY;
    }
    return renamed;
}

std::string original(std::string_view place) {
    if (place.ends_with(REPLAY)) place.remove_suffix(REPLAY.size());
    return std::string(place);
}

std::optional<long long> NumberFromString(std::string_view text) {
    std::size_t digits = 0;
    while (digits < text.size() && digits < 10 &&
           std::isdigit(static_cast<unsigned char>(text[text.size() - 1 - digits])))
        ++digits;
    if (digits == 0) return {};
    return std::stoll(std::string(text.substr(text.size() - digits)));
}

std::string without_number(std::string_view name) {
    return std::string(name.substr(0, name.find_last_not_of("0123456789") + 1));
}

} // namespace game
