// The mouse in the scene: what lies under it, clicks, and dragging. An event goes only to the
// topmost object that takes input there.
#pragma once

#include "engine/bus.h"
#include "engine/scene.h"

#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace engine {

class Pointer {
  public:
    Pointer(Scene& scene, Bus& bus) : scene_(scene), bus_(bus) {}

    // -- the player

    /// How far the mouse may stray during a click, and between the presses of a double click: few
    /// hands are perfectly still.
    static constexpr double STRAY = 12; // pixels

    void move(Vec to);
    void press(Vec at);
    /// The second press of a double click. It clicks nothing, but a carried object can now also be
    /// dragged with the button held, and is then dropped on release.
    void hold(Vec at);
    /// The present press will be made later, if at all. What is picked up until then goes to the
    /// pointer at once, as if no button were down.
    void put_off() { down_ = false; }
    void release(Vec at);
    void leave(); // the window

    /// Looks again at what lies under the pointer, after things have moved.
    void refresh();

    // -- questions

    /// The topmost object that takes a click there.
    Object* hit(Vec at) const;
    /// A place where a click reaches the object: its middle or, if something covers that, a free
    /// point of a grid with `tries` lines to each side. Nothing if all of them are covered.
    std::optional<Vec> reach(std::string_view name, int tries = 2) const;
    /// The text edit that gets typed text: the topmost one that takes input, if there is any.
    const Object* text_edit() const { return text_edit(scene_.top()); }
    /// True if `object` lies on `target`: with its input area if it has one, else with its origin.
    bool dropped_on(std::string_view object, std::string_view target) const;
    bool overlap(std::string_view a, std::string_view b) const;
    Vec place() const { return at_; }
    bool button_down() const { return down_; }

    // -- dragging

    /// Drags the object as if the player had pressed it. It jumps to the pointer if no button is
    /// down, or if the mouse has moved since the press.
    void start_drag(std::string_view name);
    /// Ends the drag without a drop; the object returns to its place.
    void end_drag();
    std::string dragged() const { return carry_ ? carry_->object->name : std::string(); }

    /// Whether code may start drags; the player always may.
    bool drags_allowed = true;
    /// Objects that can be clicked while something is carried, without dropping it.
    std::set<std::string, std::less<>> above_drags;

    // -- for the rest of the engine

    void send(const Object& object, On event) const;
    /// Ends dragging and hovering for the object and everything below it.
    void let_go(const Object& object);
    void removed(const Object& object);
    void reset();

  private:
    struct Carry {
        Object* object;
        bool with_button; // it is dragged with the button held: releasing that may drop it
        bool entered;     // it got a mouse_enter, and still has to get its mouse_leave
    };

    void pick_up(Object& object, Vec seen_at);
    void drop();
    const Object* text_edit(const Object& below) const;
    bool press_is_taken(Vec at) const;
    Object* hit(const Object& object, Vec in_parent, Vec field) const;

    Scene& scene_;
    Bus& bus_;
    Vec at_;
    bool inside_ = false; // the window
    bool down_ = false;
    Vec pressed_at_;
    bool moved_ = false; // farther than STRAY since the press
    Object* over_ = nullptr;
    std::string pressed_; // gets the release, wherever the mouse is by then
    std::optional<Carry> carry_;
};

} // namespace engine
