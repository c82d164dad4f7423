#include "engine/texts.h"

#include "engine/data_file.h"

#include <cstdlib>

namespace engine {

void Texts::load(const std::filesystem::path& file) {
    const DataFile data(file);
    for (const auto& text : data.root().children())
        texts_[data.required(text, "key")] = text.text().get();
}

std::string Texts::operator[](std::string_view key) const {
    const auto found = texts_.find(key);
    if (found != texts_.end()) return found->second;
    if (key.find('_') != key.npos) journal_.unknown("text", key); // "3/14" is a text, not a key
    return std::string(key);
}

std::vector<std::string> Texts::keys(std::string_view beginning) const {
    std::vector<std::string> found;
    for (auto text = texts_.lower_bound(beginning);
         text != texts_.end() && text->first.starts_with(beginning); ++text)
        found.push_back(text->first);
    return found;
}

Texts::Line Texts::line(const Properties& object) const {
    const std::string& shown = object[Words::text];
    if (object[Property::disprawtext] != 0) return {shown, {}};
    const std::string pattern = (*this)[shown];
    const auto parameter = [&](char digit) -> const std::string& {
        return object[static_cast<Words>(static_cast<int>(Words::param0) + (digit - '0'))];
    };
    Line line;
    for (std::size_t i = 0; i < pattern.size();) {
        const std::string_view rest = std::string_view(pattern).substr(i);
        if (rest.starts_with("{color}")) { // red, green and blue are the first three parameters
            const auto part = [&](char digit) {
                return std::strtod(parameter(digit).c_str(), nullptr);
            };
            line.color = {part('0'), part('1'), part('2')};
            i += 7;
        } else if (rest.size() >= 3 && rest[0] == '{' && rest[1] >= '0' && rest[1] <= '4' &&
                   rest[2] == '}') {
            line.text += parameter(rest[1]);
            i += 3;
        } else {
            line.text += pattern[i++];
        }
    }
    return line;
}

Vec Texts::measure(const Object& object) const {
    const double size = object[Property::font_size];
    const auto width_of = [&](std::string_view line) {
        return line_width ? line_width(object.properties, line)
                          : 0.5 * size * static_cast<double>(characters(line));
    };
    const std::string text = line(object.properties).text;
    if (text.empty()) return {};
    Vec drawn;
    for (const auto& line : wrapped(text, object[Property::wrap], width_of)) {
        drawn.x = std::max(drawn.x, width_of(line));
        drawn.y += 1.2 * size;
    }
    return drawn;
}

namespace {
/// Moves a word down if the last one would otherwise stand alone on its line.
void avoid_lone_word(std::string& last, std::string& above, const auto& fits) {
    const std::size_t cut = above.rfind(' ');
    if (last.find(' ') != std::string::npos || above.find(' ') == cut) return;
    const std::string both = above.substr(cut + 1) + " " + last;
    if (!fits(both)) return;
    last = both;
    above.resize(cut);
}
} // namespace

std::vector<std::string> wrapped(const std::string& text, double width,
                                 const std::function<double(std::string_view)>& line_width) {
    const auto fits = [&](const std::string& line) { return line_width(line) <= width; };
    std::vector<std::string> lines;
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t end = std::min(text.find('\n', start), text.size());
        const std::size_t before = lines.size();
        std::string line;
        for (std::size_t at = start; at < end;) {
            const std::size_t next = std::min(text.find(' ', at + 1), end);
            const std::string word = text.substr(at, next - at);
            if (width > 0 && !line.empty() && !fits(line + word)) {
                lines.push_back(std::move(line));
                line = word.substr(word.find_first_not_of(' ') == std::string::npos
                                       ? 0
                                       : word.find_first_not_of(' '));
            } else {
                line += word;
            }
            at = next;
        }
        if (lines.size() > before) avoid_lone_word(line, lines.back(), fits);
        lines.push_back(std::move(line));
        start = end + 1;
    }
    return lines;
}

namespace {
bool begins_character(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) != 0x80;
}
} // namespace

std::size_t characters(std::string_view text) {
    return static_cast<std::size_t>(std::ranges::count_if(text, begins_character));
}

std::string_view first_characters(std::string_view text, std::size_t count) {
    for (std::size_t i = 0; i < text.size(); ++i)
        if (begins_character(text[i]) && count-- == 0) return text.substr(0, i);
    return text;
}

} // namespace engine
