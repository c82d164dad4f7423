// A widget: what stands above the rooms, as buttons, panels and dialogs do. Its root bears its name
// and hangs under the interface; `<root>_impl`, where there is one, holds its look and keeps to an
// edge of the screen.
#pragma once

#include "game/core/module.h"

namespace game {

/// The edge of the screen that a widget keeps to when the screen is wider than the field.
enum class Edge { left = -1, none = 0, right = 1 };

class Widget : public Module {
  public:
    Widget(const Services& services, std::string name, Edge edge = Edge::none);

    /// When a level adds it. A higher `pos_z` lies in front.
    virtual void Init(double pos_z);

    /// The back key: closes what lies open over the scene, and tells whether there was anything.
    virtual bool CloseByKey() { return false; }

  protected:
    /// For another size of the screen; the edge has been kept already.
    virtual void WideScreenUpdate() {}

    /// For a widget that hangs somewhere else than under the interface.
    void stand_under(std::string_view parent, double pos_z);

    /// Neither clicked nor moving while the level is paused.
    void rest_in_pauses();

    /// These messages bring it one place to the front, and to the back.
    void change_depth_on(std::string_view increase, std::string_view decrease);

    /// How far the edges of the screen lie outside the field.
    double wider() const { return (engine.platform.application_width - 1024) / 2; }

    /// Seen at once, and takes input when the animation has ended.
    void appear(engine::Property property, Keys keys, Action shown = {});
    /// Takes no input any more, and is gone when the animation has ended.
    void disappear(engine::Property property, Keys keys, Action hidden = {});

    // A panel that covers what lies behind it: from the moment that it begins to appear until it is
    // gone no click gets through, and its look takes them only while it is fully there.
    void fade_in(double seconds, Action shown = {});
    void fade_out(double seconds, Action hidden = {});

    const std::string look; // "<root>_impl"

  private:
    void keep_edge();
    const Edge edge_;
};

} // namespace game
