// A widget: a button, a panel or a dialog above the rooms. Its root object has its name, and lies
// below the interface; `<root>_impl`, if there is one, holds its look and keeps to an edge of the
// screen.
#pragma once

#include "game/core/module.h"

namespace game {

/// The edge of the screen that a widget keeps to when the screen is wider than the field.
enum class Edge { left = -1, none = 0, right = 1 };

class Widget : public Module {
  public:
    Widget(const Services& services, std::string name, Edge edge = Edge::none);

    /// Called when a level adds the widget. A higher `pos_z` lies in front.
    virtual void Init(double pos_z);

    /// Called by the back key: closes the widget. False if it was not open.
    virtual bool CloseByKey() { return false; }

  protected:
    /// Called when the size of the screen has changed, and the widget has moved to its edge.
    virtual void WideScreenUpdate() {}

    /// Attaches the widget to the interface, or to another object.
    void stand_under(std::string_view parent, double pos_z);

    /// Makes the widget stand still and ignore clicks while the level is paused.
    void rest_in_pauses();

    /// Calls `action` after every press, wherever it was, except in a pause.
    void after_any_press(Action action);

    /// Makes the two messages move the widget one step to the front, and to the back.
    void change_depth_on(std::string_view increase, std::string_view decrease);

    /// How far the edges of the screen lie outside the field.
    double wider() const { return (engine.platform.application_width - 1024) / 2; }

    /// Shows the widget, which takes input once the animation has ended.
    void appear(engine::Property property, Keys keys, Action shown = {});
    /// Takes the widget's input away, and hides it once the animation has ended.
    void disappear(engine::Property property, Keys keys, Action hidden = {});

    // For a panel that covers what lies behind it. No click gets through from the moment it begins
    // to appear until it is gone; the panel itself takes clicks only while it is fully visible.
    void fade_in(double seconds, Action shown = {});
    void fade_out(double seconds, Action hidden = {});

    const std::string look; // "<root>_impl"

  private:
    void keep_edge();
    const Edge edge_;
};

} // namespace game
