// Flies things between the scene, the inventory and the pointer, above all panels. `end` is called
// when a thing has arrived, even if it was deleted on the way.
#pragma once

#include "engine/motion.h"
#include "engine/pointer.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Transporter {
  public:
    Transporter(Scene& scene, Motion& motion, Pointer& pointer)
        : scene_(scene), motion_(motion), pointer_(pointer) {}

    /// Takes 0.5 s. The object is then removed from the visible scene.
    void scene_to_inventory(std::string_view object, std::string_view target, Action end);
    /// Takes 0.1 s. The object then follows the pointer until it is stopped, flies or is moved
    /// away.
    void inventory_to_cursor(std::string_view object, Action end);
    /// Takes 0.2 s. The object is then a child of `home`, at 0, 0 and with that scale.
    void cursor_to_inventory(std::string_view object, std::string_view home, double end_scale,
                             Action end);
    /// Stops the object where it is. If it had not arrived yet, its `end` is never called.
    void stop_to_cursor(std::string_view object);

    /// Objects that fly, follow the pointer or are dragged. If a dragged thing lies in a holder
    /// that follows the pointer, only the holder is listed.
    std::vector<std::string> flying() const;

    // -- for the rest of the engine

    /// Moves each flight on, towards the present place of its target.
    void update();
    /// The object is being deleted or flies elsewhere: its old flight ends without it.
    void let_go(const Object& object);
    void reset() { flights_.clear(); }

  private:
    enum class Goal { inventory, pointer, home };
    struct Flight {
        std::string name;
        Goal goal;
        std::string target;
        double end_scale;         // at home
        Object* object = nullptr; // null after let_go(); the game may also have moved it elsewhere
        Vec from, from_scale = {};
        Moment start, length;
        std::uint64_t id;
        bool arrived = false; // it has reached the pointer and follows it
    };
    void fly(std::string name, Goal goal, double seconds, Action end, std::string_view target = "",
             double end_scale = 1);
    void land(const Flight& flight);
    void place(const Flight& flight, Vec in_field);
    static bool in_flight_layer(const Flight& flight);

    Scene& scene_;
    Motion& motion_;
    Pointer& pointer_;
    std::vector<Flight> flights_;
    std::uint64_t last_id_ = 0;
};

} // namespace engine
