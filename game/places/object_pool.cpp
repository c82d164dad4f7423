#include "game/places/object_pool.h"

#include "game/core/timers.h"

#include <utility>

namespace game {

namespace {
std::string timer_of(const std::string& object) {
    return "tmr_manager_obj_detach_" + object;
}
} // namespace

ObjectPool::ObjectPool(const Services& services, std::string sort, std::string parent,
                       std::function<void(const std::string&)> prepare)
    : Services(services),
      sort_(std::move(sort)),
      parent_(std::move(parent)),
      prepare_(std::move(prepare)) {}

std::string ObjectPool::take(double seconds) {
    if (free_.empty()) {
        const std::string made = sort_ + "_" + std::to_string(used_.size() + 1);
        scene.create(made, engine::kind_of_name(made));
        prepare_(made);
        free_.push_back(made);
    }
    const std::string object = free_.back();
    free_.pop_back();
    used_.insert(object);
    scene.attach(object, parent_);
    if (seconds > 0) put_back(object, seconds);
    return object;
}

void ObjectPool::put_back(const std::string& object, double seconds, Action end) {
    if (seconds > 0)
        return timers.StartTimer(timer_of(object), seconds,
                                 [=, this, end = std::move(end)] { put_back(object, 0, end); });
    if (!used_.erase(object)) return; // it has been put back already
    timers.StopTimer(timer_of(object));
    free_.push_back(object);
    scene.detach(object);
    if (end) end();
}

void ObjectPool::clear() {
    free_.insert(free_.end(), used_.begin(), used_.end());
    used_.clear();
    for (const std::string& object : std::exchange(free_, {})) {
        timers.StopTimer(timer_of(object));
        scene.remove(object);
    }
}

} // namespace game
