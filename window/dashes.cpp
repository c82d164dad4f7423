#include "window/dashes.h"

#include "engine/data_file.h"

#include <algorithm>
#include <cctype>
#include <complex>
#include <iterator>
#include <numbers>
#include <numeric>
#include <sstream>
#include <utility>
#include <vector>

namespace window {

using pugi::xml_node;

namespace {

using Point = std::complex<double>;
using Line = std::vector<Point>;

std::istringstream words_of(std::string text) {
    std::ranges::replace(text, ',', ' ');
    return std::istringstream(text);
}

// -- an outline, as lines of short straight pieces

/// Circles and ellipses are treated as rectangles with fully rounded corners.
std::string path_of(const xml_node& shape) {
    if (const auto path = shape.attribute("d")) return path.value();
    const auto get = [&](const char* name, double otherwise = 0) {
        return shape.attribute(name).as_double(otherwise);
    };
    const double rx = get("rx", get("r")), ry = get("ry", rx);
    const double width = get("width", 2 * rx), height = get("height", 2 * ry);
    const bool round = !shape.attribute("width");
    std::ostringstream path;
    const auto corner = [&](int x, int y) {
        path << 'a' << rx << ' ' << ry << " 0 0 1 " << x * rx << ' ' << y * ry;
    };
    if (round)
        path << 'M' << get("cx") + rx << ' ' << get("cy");
    else
        path << 'M' << get("x") + width << ' ' << get("y") + ry;
    for (const int way : {1, -1}) {
        path << 'v' << way * (height - 2 * ry);
        corner(-way, way);
        path << 'h' << -way * (width - 2 * rx);
        corner(-way, -way);
    }
    return path.str();
}

class Tracer {
  public:
    explicit Tracer(const std::string& path) : words_(words_of(path)) {
        while (words_ >> std::ws, words_.good()) {
            if (std::isalpha(words_.peek())) words_ >> command_;
            follow();
        }
    }

    std::vector<Line> lines;

  private:
    static constexpr int PIECES = 32; // of each curve

    double number() {
        double value = 0;
        if (!(words_ >> value))
            throw engine::DataFault("the path of a dashed outline cannot be read");
        return value;
    }
    Point origin() const { return std::islower(command_) ? at_ : 0; }
    Point point() { return origin() + Point{number(), number()}; }

    void follow() {
        const Point mirrored = at_ + std::exchange(heading_, 0);
        if (std::toupper(command_) == 'M') lines.emplace_back();
        switch (lines.empty() ? 0 : std::toupper(command_)) {
        case 'M':
            line_to(point());
            command_ = command_ == 'M' ? 'L' : 'l'; // further points after a move are lines
            return;
        case 'L':
            return line_to(point());
        case 'H':
            return line_to({origin().real() + number(), at_.imag()});
        case 'V':
            return line_to({at_.real(), origin().imag() + number()});
        case 'Q':
            return curve({at_, point(), point()});
        case 'T':
            return curve({at_, mirrored, point()});
        case 'C':
            return curve({at_, point(), point(), point()});
        case 'S':
            return curve({at_, mirrored, point(), point()});
        case 'A':
            return arc();
        case 'Z':
            command_ = 0;
            return line_to(lines.back().front());
        default:
            throw engine::DataFault("the path of a dashed outline cannot be read");
        }
    }

    void line_to(Point to) { lines.back().push_back(at_ = to); }

    void curve(const Line& controls) {
        for (double piece = 1; piece <= PIECES; ++piece) {
            Line between = controls;
            for (; between.size() > 1; between.pop_back())
                for (std::size_t i = 0; i + 1 < between.size(); ++i)
                    between[i] += (between[i + 1] - between[i]) * (piece / PIECES);
            line_to(between.front());
        }
        heading_ = at_ - controls.end()[-2];
    }

    /// Calculated in coordinates in which the ellipse is a circle.
    void arc() {
        using std::numbers::pi;
        const double rx = number(), ry = number();
        const Point tilt = std::polar(1.0, number() * pi / 180);
        const bool large = number() != 0, clockwise = number() != 0;
        const Point from = at_, to = point();
        if (rx == 0 || ry == 0 || from == to) return line_to(to);

        const auto stretched = [](Point p, double x, double y) {
            return Point{p.real() * x, p.imag() * y};
        };
        const Point half = stretched((to - from) / tilt, 0.5 / rx, 0.5 / ry);
        const double aside = std::sqrt(std::max(1 / std::norm(half) - 1, 0.0));
        const Point centre = half * Point{1, large == clockwise ? -aside : aside};
        double angle = std::arg((centre - 2.0 * half) / centre);
        if (clockwise != (angle > 0)) angle += clockwise ? 2 * pi : -2 * pi;
        for (int piece = 1; piece <= PIECES; ++piece) {
            const Point there = centre - centre * std::polar(1.0, angle * piece / PIECES);
            line_to(from + stretched(there, rx, ry) * tilt);
        }
    }

    std::istringstream words_;
    char command_ = 0;
    Point at_, heading_; // the direction in which the last curve ended
};

// -- its dashes

struct Pattern {
    std::vector<double> lengths; // of a dash, a gap, a dash ...
    double offset = 0;

    double period() const { return std::reduce(lengths.begin(), lengths.end()); }
};

void write_dashes(const Line& line, const Pattern& pattern, std::ostream& path) {
    std::size_t number = 0;
    const auto length = [&] { return pattern.lengths[number % pattern.lengths.size()]; };
    const auto write = [&](char command, Point p) {
        if (number % 2 == 0) path << command << p.real() << ' ' << p.imag();
    };
    const double twice = 2 * pattern.period();
    double left = length() - std::fmod(std::fmod(pattern.offset, twice) + twice, twice);
    for (; left < 0; left += length()) ++number;

    Point at = line.front();
    write('M', at);
    for (const Point to : line) {
        if (to == at) continue;
        for (; std::abs(to - at) > left; left = length()) {
            at += (to - at) * (left / std::abs(to - at));
            write('L', at);
            ++number;
            write('M', at);
        }
        left -= std::abs(to - at);
        write('L', at = to);
    }
}

void set(xml_node node, const char* attribute, const std::string& value) {
    node.remove_attribute(attribute);
    node.append_attribute(attribute).set_value(value.c_str());
}

/// The shape keeps its fill; the dashes are drawn over it.
void cut(xml_node shape, const Pattern& pattern) {
    std::ostringstream path;
    for (const Tracer outline(path_of(shape)); const Line& line : outline.lines)
        write_dashes(line, pattern, path);
    xml_node dashes = shape.parent().insert_copy_after(shape, shape);
    dashes.set_name("path");
    set(dashes, "d", path.str());
    set(dashes, "fill", "none");
    set(shape, "stroke", "none");
}

void cut_below(xml_node node, Pattern pattern) {
    if (const auto given = node.attribute("stroke-dasharray")) {
        auto lengths = words_of(given.value());
        pattern.lengths.assign(std::istream_iterator<double>(lengths), {});
        node.remove_attribute(given);
    }
    pattern.offset = node.attribute("stroke-dashoffset").as_double(pattern.offset);
    if (pattern.period() > 0 && std::string_view(node.name()) != "g") return cut(node, pattern);
    // Backwards, since the dashes are inserted after their shape.
    for (xml_node child = node.last_child(); child; child = child.previous_sibling())
        cut_below(child, pattern);
}

} // namespace

void cut_dashes(xml_node picture) {
    cut_below(picture, {});
}

} // namespace window
