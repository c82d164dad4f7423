#include "tests/player.h"

#include "window/window.h"

#include <gtest/gtest.h>

#include <cstdlib>

using engine::Vec;

struct Player::Watch {
    explicit Watch(const engine::Engine& engine) : window(engine) {}
    window::Window window;
};

Player::Player(engine::Engine& engine) : engine_(engine) {
    if (std::getenv("LANTERNFALL_WATCH")) watch_ = std::make_unique<Watch>(engine);
}

Player::~Player() = default;

bool Player::can_click(const std::string& name) const {
    return engine_.pointer.reach(name).has_value();
}

Vec Player::place_of(const std::string& name) const {
    if (const auto place = engine_.pointer.reach(name)) return *place;
    const Vec place = engine_.scene.place(name);
    const engine::Object* over = engine_.pointer.hit(place);
    ADD_FAILURE() << name << (engine_.scene.exists(name) ? " cannot be reached" : " does not exist")
                  << (over ? "; a click there hits " + over->name : "");
    return place;
}

void Player::hover(const std::string& name) {
    engine_.mouse_move(place_of(name));
    wait(0.1);
}

void Player::click(Vec at, int presses) {
    engine_.mouse_move(at);
    wait(0.05);
    for (int press = 0; press < presses; ++press) {
        engine_.mouse_down(at);
        wait(0.05);
        engine_.mouse_up(at);
        wait(0.05);
    }
}

void Player::drag(const std::string& name, const std::string& onto) {
    drag(name, engine_.scene.place(onto));
}

void Player::drag(const std::string& name, Vec to) {
    const Vec from = place_of(name);
    engine_.mouse_move(from);
    engine_.mouse_down(from);
    wait(0.2);
    engine_.mouse_move(from + (to - from) * 0.5);
    wait(0.05);
    engine_.mouse_move(to);
    wait(0.05);
    engine_.mouse_up(to);
    wait(0.05);
}

namespace {

/// Finds all objects that react to a press and are switched on.
void collect(const engine::Object& object, std::vector<std::string>& found) {
    using enum engine::Property;
    if (!object.is(input) || !object.is(active)) return;
    if (object.is(drag) || object.properties[engine::On::mouse_down]) found.push_back(object.name);
    if (!object.is(visible)) return;
    for (const engine::Object* child : object.children) collect(*child, found);
}

} // namespace

Vec Player::any_place(engine::Random& chance) const {
    std::vector<std::string> things;
    collect(engine_.scene.top(), things);
    // Some places lie outside the field, where some screens have black bars.
    const Vec anywhere{chance.fraction() * 1500 - 238, chance.fraction() * 900 - 66};
    if (things.empty() || chance.whole(1, 4) == 1) return anywhere;
    return engine_.pointer.reach(chance.one_of(things)).value_or(anywhere);
}

void Player::fumble(engine::Random& chance) {
    const Vec from = any_place(chance), to = chance.whole(1, 4) > 1 ? from : any_place(chance);
    engine_.mouse_move(from);
    engine_.mouse_down(from);
    wait(chance.fraction() * 0.2);
    engine_.mouse_move(to);
    engine_.mouse_up(to);
    wait(chance.whole(1, 5) > 1 ? chance.fraction() * 0.5 : chance.fraction() * 5);
}

void Player::wait(double seconds) {
    if (!watch_) return engine_.advance(seconds);
    for (; seconds > 0; seconds -= 1.0 / 60) {
        engine_.advance(std::min(seconds, 1.0 / 60));
        watch_->window.show();
    }
}

bool Player::until(const std::function<bool()>& so, double at_most) {
    for (double waited = 0; !so(); waited += 1.0 / 60) {
        if (waited > at_most) return false;
        wait(1.0 / 60);
    }
    return true;
}
