// The mouse in the scene: what it hits, what it drags, and what that does. An event goes to the
// topmost object that can be hit, and to no other.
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

    void move(Vec to);
    void press(Vec at);
    /// The button is down again, which is no press: what hangs on the pointer can be dragged.
    void hold();
    void release(Vec at);
    void leave(); // the window

    /// Tests anew what lies under the pointer, after things have moved.
    void refresh();

    // -- questions

    /// The topmost object that takes a click there.
    Object* hit(Vec at) const;
    /// Where a click reaches the object: in its middle, or at the next best of so many places on
    /// each side of it. Nothing where others lie over it everywhere.
    std::optional<Vec> reach(std::string_view name, int tries = 2) const;
    /// The text edit that takes what is typed, if one can be hit.
    const Object* text_edit() const { return text_edit(scene_.top()); }
    /// Was `object` dropped on `target`? Its own rectangle counts if it has one, else its place.
    bool dropped_on(std::string_view object, std::string_view target) const;
    bool overlap(std::string_view a, std::string_view b) const;
    Vec place() const { return at_; }
    bool button_down() const { return down_; }

    // -- dragging

    /// As if the object had been pressed. While no button is down it comes to the pointer at once.
    void start_drag(std::string_view name);
    /// No drop: the object is back at its place.
    void end_drag();
    std::string dragged() const { return carry_ ? carry_->object->name : std::string(); }

    /// Whether code may start drags; the player always may.
    bool drags_allowed = true;
    /// While one of these lies under the pointer it takes the press, and what is carried stays.
    std::set<std::string, std::less<>> above_drags;

    // -- for the rest of the engine

    void send(const Object& object, On event) const;
    /// Nothing below the object stays carried or entered.
    void let_go(const Object& object);
    void removed(const Object& object);
    void reset();

  private:
    struct Carry {
        Object* object;
        bool with_button; // the release may drop it
        bool entered;     // it has had its enter and waits for its leave
    };

    void pick_up(Object& object, Vec seen_at);
    void drop();
    const Object* text_edit(const Object& below) const;
    bool press_is_taken(Vec at) const;
    Object* hit(const Object& object, Vec in_parent, Vec field) const;

    static constexpr double CLICK_WIDTH = 8; // a press that moves less is no drag

    Scene& scene_;
    Bus& bus_;
    Vec at_;
    bool inside_ = false; // the window
    bool down_ = false;
    Vec pressed_at_;
    bool moved_ = false; // by more than a click, since then
    Object* over_ = nullptr;
    std::string pressed_; // gets the release, wherever that happens
    std::optional<Carry> carry_;
};

} // namespace engine
