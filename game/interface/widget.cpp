#include "game/interface/widget.h"

namespace game {

Widget::Widget(const Services& services, std::string name, Edge edge)
    : Module(services, std::move(name)), look(this->name + "_impl"), edge_(edge) {}

void Widget::Init(double pos_z) {
    stand_under(hub::INTERFACE, pos_z);
}

void Widget::stand_under(std::string_view parent, double pos_z) {
    scene.attach(name, parent);
    scene.set(name, engine::Property::pos_z, pos_z);
    listen(message::INTERFACE_UPDATE, [this](const auto&, const auto&) { keep_edge(); });
    keep_edge();
}

void Widget::keep_edge() {
    if (edge_ != Edge::none) scene.set(look, pos_x, static_cast<int>(edge_) * wider());
    WideScreenUpdate();
}

void Widget::rest_in_pauses() {
    listen(message::LEVEL_PAUSE, [this](const auto&, const Value& record) {
        scene.set(name, active, !as_flag(record.at("pause")));
    });
}

void Widget::after_any_press(Action action) {
    listen(message::MOUSE_DOWN,
           [action = std::move(action)](const std::string&, const Value& press) {
               if (!as_flag(press.at("in_pause"))) action();
           });
}

void Widget::change_depth_on(std::string_view increase, std::string_view decrease) {
    for (const auto& [command, by] : {std::pair{increase, 1}, {decrease, -1}})
        listen(command, [this, by = by](const auto&, const auto&) {
            scene.set(name, pos_z, scene.get(name, pos_z) + by);
        });
}

void Widget::appear(engine::Property property, Keys keys, Action shown) {
    scene.set(name, {{input, 0}, {active, 1}, {visible, 1}});
    motion.animate(name, property, std::move(keys), [this, shown = std::move(shown)] {
        scene.set(name, input, 1);
        if (shown) shown();
    });
}

void Widget::fade_in(double seconds, Action shown) {
    if (scene.get(name, visible) == 0) scene.set(name, alp, 0);
    scene.set(name, {{active, 1}, {visible, 1}, {input, 1}});
    scene.set(look, input, 0);
    motion.fade(name, 1, seconds, ease_in_out, [this, shown = std::move(shown)] {
        scene.set(look, input, 1);
        if (shown) shown();
    });
}

void Widget::fade_out(double seconds, Action hidden) {
    scene.set(look, input, 0);
    motion.fade(name, 0, seconds, ease_in_out, [this, hidden = std::move(hidden)] {
        scene.set(name, {{active, 0}, {visible, 0}, {input, 0}});
        if (hidden) hidden();
    });
}

void Widget::disappear(engine::Property property, Keys keys, Action hidden) {
    scene.set(name, input, 0);
    motion.animate(name, property, std::move(keys), [this, hidden = std::move(hidden)] {
        scene.set(name, {{active, 0}, {visible, 0}});
        if (hidden) hidden();
    });
}

} // namespace game
