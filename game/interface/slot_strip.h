// A row of things in slots: as many as fit are in view, and two arrows scroll to the others. A
// thing is dragged out of its slot, and flies back unless it has been used up.
//
// What the strip does with a thing comes before the thing's own handlers, which it gets back when
// it leaves.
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
    /// The thing that carries an item: "hub" the whole slot, "sub" what flies in ends there, "itm"
    /// the item alone when it leaves its slot.
    std::string holder(const char* kind, const std::string& item) const;

    // Whoever changes what lies there, or what is in view, has it arranged in the end.
    void put_in(const std::string& item);
    /// It hangs nowhere then. False where it had no slot.
    bool take_out(const std::string& item);
    /// For an item that is still to come: where its slot will be. False where nothing scrolls.
    bool bring_into_view(const std::string& item);
    virtual void arrange();

    // -- what the player does

    /// To the left or to the right.
    bool can_scroll(int step) const;
    virtual void ArrowClick(int step);

    /// Does something more on an event of an object, before what it does already.
    void before_own(const std::string& object, On event, Action action);
    virtual void hovered(bool) {} // the pointer has come to an item, or left it
    virtual void landed() {}      // an item that was dragged out lies in its slot again
    bool is_dragged(const std::string& item) const { return engine.pointer.dragged() == item; }
    /// What is dragged now goes back into its slot.
    void put_back();

    int in_the_air_ = 0; // on the way into their slots

  private:
    struct Slot {
        std::string item;
        std::array<Handler, 4> own;
        std::ptrdiff_t position; // from 0 in view; one less and one too many are out of view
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
