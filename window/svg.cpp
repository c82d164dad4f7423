#include "window/svg.h"

#include "window/dashes.h"

#include "engine/data_file.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <map>
#include <set>
#include <sstream>
#include <string_view>

namespace window {

using engine::DataFile;
using pugi::xml_node;

namespace {

constexpr char INK[] = "#2b2145";
constexpr std::array<std::string_view, 8> UNSUPPORTED = {"text", "pattern", "image",  "clipPath",
                                                         "mask", "filter",  "symbol", "style"};

template<class... Parts>
std::string joined(const Parts&... parts) {
    std::ostringstream all;
    (all << ... << parts);
    return all.str();
}

template<std::size_t N>
std::array<double, N> numbers(const DataFile& data, const xml_node& node, const char* attribute) {
    std::array<double, N> values;
    std::istringstream list(data.required(node, attribute));
    for (double& value : values)
        if (!(list >> value))
            data.fault(node, joined(attribute, " takes ", std::to_string(N), " numbers"));
    return values;
}

void set(xml_node node, const char* attribute, const std::string& value) {
    node.append_attribute(attribute).set_value(value.c_str());
}

/// The root element, as large as fits into that many pixels. The picture is stretched to whole
/// pixels, since a fraction would leave a transparent edge, and to the full area if the shapes are
/// similar.
xml_node canvas(pugi::xml_document& drawing, const std::array<double, 4>& view,
                engine::Vec pixels) {
    const auto [left, top, width, height] = view;
    const double scale = std::min(pixels.x / width, pixels.y / height);
    const auto whole = [&](double size, double room) {
        return size * scale > 0.995 * room ? room : std::max(1.0, std::round(size * scale));
    };
    xml_node svg = drawing.append_child("svg");
    set(svg, "width", joined(whole(width, pixels.x)));
    set(svg, "height", joined(whole(height, pixels.y)));
    set(svg, "viewBox", joined(left, ' ', top, ' ', width, ' ', height));
    set(svg, "preserveAspectRatio", "none");
    return svg;
}

std::string text_of(const pugi::xml_document& drawing) {
    std::ostringstream text;
    drawing.save(text, "", pugi::format_raw | pugi::format_no_declaration);
    return text.str();
}

class Pen {
  public:
    explicit Pen(const std::filesystem::path& assets) : assets_(assets) {}

    std::string picture(const std::filesystem::path& file, engine::Vec pixels, const Part& part) {
        const DataFile data(file);
        const auto [left, top, width, height] = numbers<4>(data, data.root(), "viewBox");
        const std::array view = {left + part[0] * width, top + part[1] * height, part[2] * width,
                                 part[3] * height};
        xml_node svg = canvas(result_, view, pixels);
        colors_ = svg.append_child("defs");
        xml_node all = svg.append_child("g");
        set(all, "stroke-linejoin", "round");
        set(all, "stroke-linecap", "round");
        content(data, all);
        cut_dashes(all);
        if (const auto cut = data.root().attribute("cut")) {
            const xml_node edge = all.append_child("path"); // its outer half is cut off
            set(edge, "d", cut.value());
            set(edge, "style", joined("fill:none;stroke-width:4;stroke:", INK));
        }
        mix();
        return text_of(result_);
    }

  private:
    using Things = std::map<std::string, xml_node>; // of a picture's own <defs>

    void content(const DataFile& data, xml_node into, std::string ink = "") {
        if (ink.empty()) ink = data.root().attribute("ink").value();
        if (!ink.empty()) {
            into = into.append_child("g");
            set(into, "stroke", INK);
            set(into, "stroke-width", ink);
        }
        Things own;
        shapes(data, data.root(), into, own);
    }

    void shapes(const DataFile& data, const xml_node& from, xml_node into, Things& own) {
        for (const xml_node& shape : from.children()) {
            const std::string_view tag = shape.name();
            if (std::ranges::find(UNSUPPORTED, tag) != UNSUPPORTED.end())
                data.fault(shape, "is not supported");
            if (tag == "defs")
                define(shape, own);
            else if (tag == "use")
                use(data, shape, into, own);
            else if (tag == "put")
                put(data, shape, into);
            else if (tag == "soft")
                soft(data, shape, into);
            else if (tag == "room")
                continue; // the painter draws it
            else
                shapes(data, shape, copy(shape, shape.name(), into), own);
        }
    }

    void define(const xml_node& list, Things& own) {
        for (const xml_node& thing : list.children()) {
            const std::string id = thing.attribute("id").value();
            if (!std::string_view(thing.name()).ends_with("Gradient"))
                own[id] = thing;
            else if (mixed_.insert(id).second)
                colors_.append_copy(thing);
        }
    }

    xml_node copy(const xml_node& shape, const char* tag, xml_node into) {
        xml_node made = into.append_child(tag);
        for (const auto& attribute : shape.attributes()) {
            const std::string_view value = attribute.value(), key = attribute.name();
            if (key == "href" || key == "id") continue;
            made.append_copy(attribute);
            constexpr std::string_view COLOR = "url(#";
            if (value.starts_with(COLOR))
                used_.emplace(value.substr(COLOR.size(), value.size() - COLOR.size() - 1));
        }
        return made;
    }

    void use(const DataFile& data, const xml_node& node, xml_node into, Things& own) {
        const std::string id = data.required(node, "href").substr(1);
        const auto thing = own.find(id);
        if (thing == own.end()) data.fault(node, "there is no #" + id);
        const xml_node group = copy(node, "g", into);
        within(data, node, [&] {
            shapes(data, thing->second, copy(thing->second, thing->second.name(), group), own);
        });
    }

    /// <put>: another picture, standing on a point.
    void put(const DataFile& data, const xml_node& node, xml_node into) {
        const DataFile picture(assets_ / data.required(node, "src"));
        const auto [left, top, width, height] = numbers<4>(picture, picture.root(), "viewBox");
        const auto [x, y] = numbers<2>(data, node, "at");
        const double scale = node.attribute("size").as_double(width) / width;
        xml_node group = into.append_child("g");
        set(group, "transform",
            joined("translate(", x, ' ', y, ") rotate(", node.attribute("turn").as_double(),
                   ") scale(", node.attribute("flip") ? -scale : scale, ' ', scale, ") translate(",
                   -left - width / 2, ' ', -top - height, ')'));
        if (const auto fade = node.attribute("fade")) set(group, "opacity", fade.value());
        within(data, node, [&] { content(picture, group, node.attribute("ink").value()); });
    }

    /// Reports a picture that contains itself, which would never end.
    template<class Draw>
    void within(const DataFile& data, const xml_node& node, Draw draw) {
        constexpr int DEEPEST = 20;
        if (++depth_ > DEEPEST) data.fault(node, "contains itself");
        draw();
        --depth_;
    }

    /// <soft>: a soft spot of light or shadow.
    void soft(const DataFile& data, const xml_node& node, xml_node into) {
        constexpr double RADIUS = 50; // the renderer gives an ellipse hard edges, a circle none
        const auto [x, y] = numbers<2>(data, node, "at");
        const auto [across, down] = numbers<2>(data, node, "r");
        const std::string color = data.required(node, "fill");
        used_.insert(color);
        xml_node circle = into.append_child("circle");
        set(circle, "r", joined(RADIUS));
        set(circle, "transform",
            joined("translate(", x, ' ', y, ") scale(", across / RADIUS, ' ', down / RADIUS, ')'));
        set(circle, "fill", "url(#" + color + ")");
        set(circle, "stroke", "none");
        if (const auto fade = node.attribute("fade")) set(circle, "opacity", fade.value());
    }

    /// Adds the colours of the palette that the picture uses and does not define itself.
    void mix() {
        const DataFile palette(assets_ / "palette.svg");
        for (const xml_node& color : palette.root().children())
            if (const std::string id = color.attribute("id").value();
                used_.contains(id) && mixed_.insert(id).second)
                colors_.append_copy(color);
        for (const std::string& id : used_)
            if (!mixed_.contains(id)) throw engine::DataFault("there is no colour " + id);
    }

    const std::filesystem::path& assets_;
    pugi::xml_document result_;
    xml_node colors_;
    std::set<std::string> used_, mixed_;
    int depth_ = 0;
};

} // namespace

std::string written_out(const std::filesystem::path& picture, const std::filesystem::path& assets,
                        engine::Vec pixels, const Part& part) {
    return Pen(assets).picture(picture, pixels, part);
}

std::string cut_of(const std::filesystem::path& picture, engine::Vec pixels) {
    const DataFile data(picture);
    const auto cut = data.root().attribute("cut");
    if (!cut) return "";
    pugi::xml_document drawing;
    xml_node svg = canvas(drawing, numbers<4>(data, data.root(), "viewBox"), pixels);
    set(svg.append_child("path"), "d", cut.value());
    return text_of(drawing);
}

std::optional<Backdrop> backdrop_of(const std::filesystem::path& picture) {
    constexpr double WIDTH = 1366, MIDDLE = 512, FOOT = 768; // of a room, in its own coordinates
    const DataFile data(picture);
    const xml_node room = data.root().child("room");
    if (!room) return {};
    const auto [left, top, width, height] = numbers<4>(data, data.root(), "viewBox");
    const auto [x, y] =
        room.attribute("at") ? numbers<2>(data, room, "at") : std::array{MIDDLE, FOOT};
    const double scale = room.attribute("size").as_double(WIDTH) / WIDTH;
    std::istringstream names(room.attribute("without").value());
    return Backdrop{
        data.required(room, "name"),
        {std::istream_iterator<std::string>(names), {}},
        {MIDDLE + (left - x) / scale, FOOT + (top - y) / scale, width / scale, height / scale}};
}

} // namespace window
