// Flies things between the scene, the inventory and the pointer. The thing itself flies, above all
// panels, and whoever asked is told when it has arrived, even if it was deleted on the way.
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

    /// 0.5 s; then the object is off the scene.
    void scene_to_inventory(std::string_view object, std::string_view target, Action end);
    /// 0.1 s; then the object follows the pointer, until it is stopped, flies or is put elsewhere.
    void inventory_to_cursor(std::string_view object, Action end);
    /// 0.2 s; then it lies below its home at 0, 0 with that scale.
    void cursor_to_inventory(std::string_view object, std::string_view home, double end_scale,
                             Action end);
    /// It waits where it is; a flight that had not arrived tells nobody.
    void stop_to_cursor(std::string_view object);

    /// What flies, follows the pointer or is dragged; a thing dragged in a holder that follows the
    /// pointer shows as that holder alone.
    std::vector<std::string> flying() const;

    // -- for the rest of the engine

    /// Targets move too: each flight goes to where its target is now.
    void update();
    /// It is deleted, or flies elsewhere: its flight comes to an end without it.
    void let_go(const Object& object);
    void reset() { flights_.clear(); }

  private:
    enum class Goal { inventory, pointer, home };
    struct Flight {
        std::string name;
        Goal goal;
        std::string target;
        double end_scale;         // at home
        Object* object = nullptr; // none once it was let go; it may also be put elsewhere
        Vec from, from_scale = {};
        Moment start, length;
        std::uint64_t id;
        bool arrived = false; // at the pointer, and follows it
    };
    void fly(std::string name, Goal goal, double seconds, Action end, std::string_view target = "",
             double end_scale = 1);
    void land(const Flight& flight);
    void place(const Flight& flight, Vec in_field);
    static bool in_hand(const Flight& flight);

    Scene& scene_;
    Motion& motion_;
    Pointer& pointer_;
    std::vector<Flight> flights_;
    std::uint64_t last_id_ = 0;
};

} // namespace engine
