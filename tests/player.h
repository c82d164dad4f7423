// A simulated player. It finds objects by their names, moves the mouse to a place where a person
// would click, and presses and releases the button. With LANTERNFALL_WATCH set, a window shows it.
#pragma once

#include "engine/engine.h"

#include <functional>
#include <memory>
#include <string>

class Player {
  public:
    explicit Player(engine::Engine& engine);
    ~Player();

    /// Double-clicks, as many players do when they mean one click. The second press counts only on
    /// objects that are meant to be pressed several times.
    void click(const std::string& name, int presses = 2) { click(place_of(name), presses); }
    void click(engine::Vec at, int presses = 2);
    void drag(const std::string& name, const std::string& onto);
    void drag(const std::string& name, engine::Vec to);
    void hover(const std::string& name);
    void type(const std::string& text) { engine_.type(text); }

    /// A random click or drag, anywhere or on something that can be clicked.
    void fumble(engine::Random& chance);

    void wait(double seconds);
    /// Lets time pass until `so` is true; false if it does not become true in time.
    bool until(const std::function<bool()>& so, double at_most = 60);

    /// True if a click can reach the object.
    bool can_click(const std::string& name) const;

  private:
    engine::Vec place_of(const std::string& name) const;
    engine::Vec any_place(engine::Random& chance) const;

    engine::Engine& engine_;
    struct Watch;
    std::unique_ptr<Watch> watch_;
};
