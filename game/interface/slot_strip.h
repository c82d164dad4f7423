// A row of things in slots: as many as fit are in view, and two arrows scroll to the others. A
// thing is dragged out of its slot, and flies back unless it has been used up.
//
// As long as a thing lies here, the strip's handlers run before its own; when it leaves, it has
// only its own again.
#pragma once

#include "game/interface/sliding_panel.h"

#include <array>
#include <vector>

namespace game {

class SlotStrip : public SlidingPanel {
  public:
    /// Scrolls until the thing is in view.
    void ShowObject(const std::string& item);

  protected:
    struct Layout {
        double step;               // from slot to slot
        double scale, focus_scale; // of a thing, and of the one under the pointer
    };
    SlotStrip(const Services& services, std::string name, const Slide& slide, const Layout& layout);

    // -- what lies there

    bool holds(const std::string& item) const { return index_of(item) < std::ssize(slots_); }
    std::vector<std::string> items() const;
    /// The object that holds an item: "hub" is the whole slot, "sub" is where a thing that flies in
    /// lands, and "itm" holds the item alone and leaves the slot with it.
    std::string holder(const char* kind, const std::string& item) const;

    // After put_in() and bring_into_view(), call arrange().
    void put_in(const std::string& item);
    /// Leaves the item without a parent. False if it had no slot.
    bool take_out(const std::string& item);
    /// Scrolls to an item, or to the slot that a new one will get. False if there is nothing to
    /// scroll.
    bool bring_into_view(const std::string& item);
    virtual void arrange();

    // -- what the player does

    /// `step` is -1 for the left, 1 for the right.
    bool can_scroll(int step) const;
    virtual void ArrowClick(int step);

    /// Does something more on an event of an object, before what it does already.
    void before_own(const std::string& object, On event, Action action);
    virtual void hovered(bool) {} // the pointer has come to an item, or left it
    virtual void landed() {}      // an item that was dragged out lies in its slot again
    bool is_dragged(const std::string& item) const { return engine.pointer.dragged() == item; }
    /// Puts a thing that is being dragged back into its slot.
    void put_back();

    int in_the_air_ = 0; // on the way into their slots

  private:
    struct Slot {
        std::string item;
        std::array<Handler, 4> own;
        std::ptrdiff_t position; // from 0 in view; -1 and in_view_ are out of view
    };
    std::ptrdiff_t index_of(const std::string& item) const;
    std::ptrdiff_t position(std::ptrdiff_t index) const;
    void build(const Slot& slot);
    void close_gap();
    void hover(const std::string& item, bool over);
    void start_drag(const std::string& item);
    void fly_back(const std::string& item);

    const Layout layout_;
    const std::ptrdiff_t in_view_;
    std::vector<Slot> slots_;
    std::ptrdiff_t left_ = 0; // the first one in view
};

} // namespace game
