#include "game/core/events.h"

#include "game/core/room.h"

namespace game {

Events::Events(const Services& services) : Module(services, "events") {}

void Events::AddSubscriber(const std::string& event, Action func, const std::string& room_name) {
    subscribers_[event].push_back(
        std::make_shared<Subscriber>(Subscriber{room_name, std::move(func)}));
}

void Events::AddSubscribersToQueue(const std::string& event) {
    if (const auto found = subscribers_.find(event); found != subscribers_.end())
        event_queue_.insert(event_queue_.end(), found->second.begin(), found->second.end());
}

void Events::CallEventHandler(const std::string& event) {
    CallEventHandler(event, room.GetCurrent());
}

void Events::CallEventHandler(const std::string& event, const std::string& in_room) {
    AddSubscribersToQueue(event);
    CallRoomEventHandlers(in_room);
}

void Events::CallRoomEventHandlers(const std::string& in_room) {
    for (std::size_t at = 0; at < event_queue_.size();) {
        const auto subscriber = event_queue_[at];
        if (subscriber->room != in_room && subscriber->room != INSTANT) {
            ++at;
            continue;
        }
        event_queue_.erase(event_queue_.begin() + static_cast<std::ptrdiff_t>(at));
        if (subscriber->func) engine.bus.guard(subscriber->func);
    }
}

} // namespace game
