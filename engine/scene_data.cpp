#include "engine/scene_data.h"

#include "engine/data_file.h"

#include <array>
#include <charconv>
#include <cmath>
#include <sstream>
#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {

using enum Property;

namespace {

const std::unordered_map<std::string_view, On> BINDINGS = {
    {"click", On::mouse_down},  {"release", On::mouse_up},      {"enter", On::mouse_enter},
    {"leave", On::mouse_leave}, {"drag_start", On::drag_start}, {"drag_move", On::drag_move},
    {"drop", On::drop},         {"enter_key", On::enter_key}};

const std::unordered_map<std::string_view, Words> WORDS = {
    {"res", Words::res},       {"text", Words::text},     {"font", Words::font},
    {"param0", Words::param0}, {"param1", Words::param1}, {"param2", Words::param2},
    {"param3", Words::param3}, {"param4", Words::param4}, {"function", Words::function}};

const std::unordered_map<std::string_view, Kind> KINDS = {
    {"obj", Kind::group},         {"spr", Kind::picture},   {"anm", Kind::sprite},
    {"vid", Kind::video},         {"text", Kind::text},     {"timer", Kind::timer},
    {"partsys", Kind::particles}, {"ted", Kind::text_edit}, {"grd", Kind::grid}};

class Reader {
  public:
    Reader(const std::filesystem::path& file, Scene& scene, const Calls& calls,
           const Shared& shared, const Renamed& renamed)
        : data_(file),
          folder_(file.parent_path().string() + "/"),
          scene_(scene),
          calls_(calls),
          shared_(shared),
          renamed_(renamed) {}

    void read() {
        if (std::string_view(data_.root().name()) != "scene")
            data_.fault(data_.root(), "the outermost element has to be <scene>");
        for (const auto& root : data_.root().children()) object(root, "");
    }

  private:
    void object(const pugi::xml_node& node, std::string_view parent) {
        if (node.type() != pugi::node_element)
            data_.fault(node, "there is text between the objects");
        const std::string element = node.name(), name = name_of(element);
        if (scene_.exists(name)) data_.fault(node, "the scene already has an object of this name");
        Kind kind = kind_of_name(name);
        if (const auto given = node.attribute("kind")) {
            const auto found = KINDS.find(given.value());
            if (found == KINDS.end()) data_.fault(node, std::string("no kind ") + given.value());
            kind = found->second;
        }
        Object& made = scene_.create(name, kind, parent);
        if (kind != Kind::group) made.properties.write(input, 0);
        if (kind == Kind::picture || kind == Kind::sprite || kind == Kind::video ||
            kind == Kind::grid || may_be_outlined(name))
            made.properties.write(Words::res, folder_ + element.substr(element.find('_') + 1));
        if (shared_) shared_(made);
        bool bound = false, input_given = false;
        for (const auto& attribute : node.attributes()) {
            const std::string_view key = attribute.name();
            if (key == "kind") continue;
            bound |= BINDINGS.contains(key);
            input_given |= key == "input";
            read_attribute(made, node, attribute);
        }
        const bool shows_picture =
            kind == Kind::picture || kind == Kind::sprite || kind == Kind::video;
        if (shows_picture && made[width] == 0 && made[height] == 0)
            scene_.set(name, {{width, 64}, {height, 64}});
        // Being hidden does not stop clicks, so hidden objects take none until code lets them.
        if (!input_given && (is_click_zone(name) || (bound && kind != Kind::group)))
            made.properties.write(input, made[visible]);
        for (const auto& child : node.children()) object(child, name);
    }

    std::string name_of(std::string_view given) const {
        return renamed_ ? renamed_(given) : std::string(given);
    }

    Handler binding(std::string_view text) const {
        const auto module = std::min(text.find('.'), text.size());
        return calls_.binding(name_of(text.substr(0, module)) + std::string(text.substr(module)));
    }

    void read_attribute(Object& object, const pugi::xml_node& node,
                        const pugi::xml_attribute& attribute) {
        const std::string_view key = attribute.name();
        if (const auto binding = BINDINGS.find(key); binding != BINDINGS.end()) {
            Handler handler = this->binding(attribute.value());
            if (!handler)
                data_.fault(node,
                            std::string(key) + "=\"" + attribute.value() + "\" names no operation");
            object.properties.write(binding->second, std::move(handler));
        } else if (const auto words = WORDS.find(key); words != WORDS.end()) {
            scene_.set(object.name, words->second, attribute.value());
        } else if (key == "at") {
            numbers<2>(object, node, attribute, {pos_x, pos_y});
        } else if (key == "scale") {
            numbers<2>(object, node, attribute, {scale_x, scale_y});
        } else if (key == "color") {
            numbers<3>(object, node, attribute, {color_r, color_g, color_b});
        } else if (key == "text_color") {
            numbers<3>(object, node, attribute, {text_r, text_g, text_b});
        } else if (key == "rect") {
            numbers<4>(object, node, attribute,
                       {inputrect_x, inputrect_y, inputrect_w, inputrect_h});
            object.properties.write(inputrect_init, 1);
        } else if (key == "crop") {
            numbers<4>(object, node, attribute, {croprect_x, croprect_y, croprect_w, croprect_h});
            object.properties.write(croprect_init, 1);
        } else if (key == "size") {
            size(object, node, attribute);
        } else if (key == "functions" || key == "film") {
            clips(object, node, attribute);
        } else if (key.starts_with("tag_")) {
            object.media.make().tags.push_back(
                {std::string(key.substr(4)), places(node, attribute)});
        } else if (key == "autoplay") {
            const bool plays = data_.number(attribute, node) != 0;
            object.media.make().autoplay = plays;
            object.properties.write(playing, plays);
        } else if (key == "counts_up") {
            object.media.make().counts_up = data_.number(attribute, node) != 0;
        } else {
            const Property known = property(key);
            if (known >= Property::dense_count)
                data_.fault(node, "no property " + std::string(key));
            scene_.set(object.name, known, data_.number(attribute, node));
        }
    }

    /// An object without a picture takes clicks in an area of that size around its place. If it has
    /// a `rect`, that is the area, and `size` only that of an outline that may be painted there.
    void size(Object& object, const pugi::xml_node& node, const pugi::xml_attribute& attribute) {
        numbers<2>(object, node, attribute, {width, height});
        if (object.kind != Kind::group || node.attribute("rect")) return;
        const double w = object[width], h = object[height];
        object.properties.write(width, 0);
        object.properties.write(height, 0);
        scene_.set(object.name, {{inputrect_init, 1},
                                 {inputrect_x, -w / 2},
                                 {inputrect_y, -h / 2},
                                 {inputrect_w, w},
                                 {inputrect_h, h}});
    }

    void clips(Object& object, const pugi::xml_node& node, const pugi::xml_attribute& attribute) {
        std::istringstream list(attribute.value());
        for (std::string word; list >> word;) {
            Clip clip;
            clip.loops = word.ends_with('*');
            if (clip.loops) word.pop_back();
            const auto colon = word.find(':');
            if (std::string_view(attribute.name()) == "functions")
                clip.name = word.substr(0, colon);
            const std::string frames = colon == std::string::npos ? word : word.substr(colon + 1);
            char* end = nullptr;
            clip.frames = std::strtod(frames.c_str(), &end);
            if (frames.empty() || *end || clip.frames < 1)
                data_.fault(node, "\"" + word + "\" has no length in frames");
            object.media.make().clips.push_back(std::move(clip));
        }
        if (object.media.make().clips.empty())
            data_.fault(node, std::string(attribute.name()) + " is empty");
        // A sprite starts with its first function; if code sets it to none, it shows nothing.
        if (object.kind == Kind::sprite && object.properties[Words::function].empty())
            object.properties.write(Words::function, object.media.get()->clips.front().name);
    }

    std::vector<std::pair<double, Vec>> places(const pugi::xml_node& node,
                                               const pugi::xml_attribute& attribute) {
        std::vector<std::pair<double, Vec>> found;
        std::istringstream list(attribute.value());
        for (std::string part; std::getline(list, part, ',');) {
            std::istringstream numbers(part);
            double frame, x, y;
            if (!(numbers >> frame >> x >> y))
                data_.fault(node, "\"" + part + "\" is not a frame, x and y");
            found.emplace_back(frame, Vec{x, y});
        }
        return found;
    }

    template<std::size_t N>
    void numbers(Object& object, const pugi::xml_node& node, const pugi::xml_attribute& attribute,
                 const std::array<Property, N>& properties) {
        std::string_view rest = attribute.value();
        bool read = true;
        for (const Property property : properties) {
            rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size()));
            double value = 0;
            const auto [end, error] =
                std::from_chars(rest.data(), rest.data() + rest.size(), value);
            read &= error == std::errc() && std::isfinite(value);
            rest.remove_prefix(static_cast<std::size_t>(end - rest.data()));
            object.properties.write(property, value);
        }
        if (!read || rest.find_first_not_of(' ') != rest.npos)
            data_.fault(node,
                        std::string(attribute.name()) + " takes " + std::to_string(N) + " numbers");
    }

    DataFile data_;
    const std::string folder_; // has the pictures that are named after their objects
    Scene& scene_;
    const Calls& calls_;
    const Shared& shared_;
    const Renamed& renamed_;
};

} // namespace

void load_scene(const std::filesystem::path& file, Scene& scene, const Calls& calls,
                const Shared& shared, const Renamed& renamed) {
    Reader(file, scene, calls, shared, renamed).read();
}

} // namespace engine
