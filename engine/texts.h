// The texts of the game by their keys, in the player's language.
#pragma once

#include "engine/color.h"
#include "engine/geometry.h"
#include "engine/journal.h"
#include "engine/object.h"

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Texts {
  public:
    explicit Texts(const Journal& journal) : journal_(journal) {}

    /// Adds a table of texts, which replaces texts with the same keys. Throws DataFault.
    void load(const std::filesystem::path& file);

    /// The text of a key, or the key itself if there is none.
    std::string operator[](std::string_view key) const;
    bool has(std::string_view key) const { return texts_.contains(key); }
    /// All keys that begin like this.
    std::vector<std::string> keys(std::string_view beginning) const;

    struct Line {
        std::string text;
        std::optional<Color> color; // given by three of the parameters
    };
    /// What a text object shows: the text of its key, with its parameters inserted literally.
    Line line(const Properties& object) const;

    /// The size at which a text object is drawn, broken at its wrap width.
    Vec measure(const Object& object) const;

    /// The width of a line of text, set by a window with fonts. Without it widths are estimated.
    std::function<double(const Properties&, std::string_view)> line_width;

  private:
    const Journal& journal_;
    std::map<std::string, std::string, std::less<>> texts_;
};

/// Breaks a text at its line ends and, if `width` is not 0, between words.
std::vector<std::string> wrapped(const std::string& text, double width,
                                 const std::function<double(std::string_view)>& line_width);

// Texts are counted and cut by characters, not by bytes.
std::size_t characters(std::string_view text);
std::string_view first_characters(std::string_view text, std::size_t count);

} // namespace engine
