// The scene: a tree of named objects, with their properties and places. Names are unique, and "" is
// no name. Writing to an object that does not exist does nothing, and reading from it gives 0 or
// "": restoring a level relies on that.
#pragma once

#include "engine/color.h"
#include "engine/journal.h"
#include "engine/object.h"

#include <functional>
#include <initializer_list>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

/// The objects that every level is built in, from the outside in.
namespace hub {
inline constexpr std::string_view TOP = "scene_top";               // takes input, covers the screen
inline constexpr std::string_view APPLICATION = "application_hub"; // the level and its interface
inline constexpr std::string_view LEVEL = "level_hub";             // the room shown
inline constexpr std::string_view OUTER_INTERFACE = "interface_outer_hub";
inline constexpr std::string_view INTERFACE = "interface_origin_hub"; // all widgets
inline constexpr std::string_view FLIGHT = "flight_layer";            // what flies or is carried
inline constexpr std::string_view ROOM = "room_hub";                  // rooms not shown
inline constexpr std::string_view ROOMS = "rooms_hub";                // likewise
inline constexpr std::string_view PARKED_INTERFACE = "interface_hub"; // interface parts not shown
} // namespace hub

class Scene {
  public:
    explicit Scene(const Journal& journal);
    ~Scene();
    Scene(const Scene&) = delete;

    /// Removes everything but the hubs.
    void reset();

    // -- the tree

    /// Replaces an object of that name.
    Object& create(std::string_view name, Kind kind, std::string_view parent = "");
    /// Creates an object with the properties, clips and corners of another, but not its children.
    void copy(std::string_view from, std::string_view name, std::string_view parent = "");
    void remove(std::string_view name); // with all below it

    /// Makes it the parent's last child, without changing its own position, scale and angle.
    void attach(std::string_view child, std::string_view parent);
    /// The same, but the child follows only the parent's place, not its scale and angle.
    void attach_place(std::string_view child, std::string_view parent);
    /// The same, but the child follows a named, moving point of an animated sprite.
    void attach_to_tag(std::string_view child, std::string_view sprite, std::string_view tag);
    void detach(std::string_view name);

    bool exists(std::string_view name) const { return find(name) != nullptr; }
    Object* find(std::string_view name) const;
    /// The same for an object that should exist: if it never did, journal.on_unknown is called.
    Object* expect(std::string_view name) const;
    std::string parent(std::string_view name) const;
    std::vector<std::string> children(std::string_view name) const;
    bool is_below(std::string_view name, std::string_view ancestor) const;

    // -- properties

    double get(std::string_view name, Property property) const;
    /// Its `pos_x` and `pos_y`: where it is in its parent. For its place in the field, see place().
    Vec get_place(std::string_view name) const {
        return {get(name, Property::pos_x), get(name, Property::pos_y)};
    }
    std::string get(std::string_view name, Words which) const;
    Handler get(std::string_view name, On event) const;

    void set(std::string_view name, Property property, double value);
    void set(std::string_view name, Property property, Vec value); // pos_xy, scale_xy
    void set(std::string_view name, std::initializer_list<std::pair<Property, double>> values);
    void set(std::string_view name, Words which, std::string value);
    void set(std::string_view name, On event, Handler handler);
    void set_color(std::string_view name, Color color);
    void set_text_color(std::string_view name, Color color);
    void set_corner(std::string_view grid, std::size_t corner, Vec place);

    /// All properties of the object; null if it does not exist.
    const Properties* properties(std::string_view name) const;
    void write(std::string_view name, const Properties& properties);

    // -- places

    /// Where the object's origin is in the field.
    Vec place(std::string_view name) const;
    /// The same in the coordinates of another object.
    Vec place_in(std::string_view name, std::string_view frame) const;
    /// A point of the field in the coordinates of an object.
    Vec to_object(Vec field, std::string_view frame) const;

    // -- for the rest of the engine

    static void write(Object& object, Property property, double value);
    static Transform transform(const Object& object); // to the field
    static Rect drawn_area(const Object& object);     // empty if it has no size
    static Rect input_area(const Object& object);
    bool attached(const Object& object) const; // at any depth below TOP
    /// Sets the sprite's function; false if it has none of that name.
    bool choose(Object& sprite, std::string_view function);
    void attach(Object& child, Object* parent);
    /// Leaves a dragged object where it is seen now.
    void put_down(Object& object);
    Object& top() const { return *top_; }

    /// Sprites, videos and timers: what can play.
    const std::vector<Object*>& players() const { return players_; }

    /// The size of a text as it is drawn.
    std::function<Vec(const Object&)> measure;
    /// Called before an object is deleted, with everything below it, or detached. This may run
    /// handlers of the game, which may change the scene.
    std::function<void(Object&)> before_remove, before_detach;
    /// Called for each object while it is being deleted.
    std::function<void(Object&)> on_remove;
    /// Called before `playing` is written.
    std::function<void(Object&, bool plays)> on_switch;
    /// The sizes of pictures, for objects that are as large as their picture.
    std::unordered_map<std::string, Vec> picture_sizes;

  private:
    static Transform surroundings(const Object& object);
    static Transform transform_in_parent(const Object& object);
    void remove(Object& object);
    void changed(Object& object, Words which);
    void measure_text(Object& object);

    const Journal& journal_;
    std::unordered_map<std::string_view, std::unique_ptr<Object>> objects_;
    std::set<std::string, std::less<>> gone_; // deleted names, while journal.on_unknown listens
    std::vector<Object*> players_;
    Object* top_ = nullptr;
};

} // namespace engine
