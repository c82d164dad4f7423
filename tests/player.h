// A simulated player. He knows the names of things and the mouse: he moves to a place where a
// person would click, presses and lets go there. With LANTERNFALL_WATCH set, a window shows what he
// does.
#pragma once

#include "engine/engine.h"

#include <functional>
#include <memory>
#include <string>

class Player {
  public:
    explicit Player(engine::Engine& engine);
    ~Player();

    /// Like many players, he clicks twice where he means it once; only on what he presses several
    /// times on purpose each press counts.
    void click(const std::string& name, int presses = 2) { click(place_of(name), presses); }
    void click(engine::Vec at, int presses = 2);
    void drag(const std::string& name, const std::string& onto);
    void hover(const std::string& name);
    void type(const std::string& text) { engine_.type(text); }

    /// A click or a drag without sense, somewhere or on something that answers.
    void fumble(engine::Random& chance);

    void wait(double seconds);
    /// Lets the game go on until it is so; false if it never is.
    bool until(const std::function<bool()>& so, double at_most = 60);

    /// Can a click reach it?
    bool can_click(const std::string& name) const;

  private:
    engine::Vec place_of(const std::string& name) const;
    engine::Vec any_place(engine::Random& chance) const;

    engine::Engine& engine_;
    struct Watch;
    std::unique_ptr<Watch> watch_;
};
