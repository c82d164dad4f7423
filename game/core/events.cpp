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
        for (const auto& subscriber : found->second)
            waiting_[subscriber->room].push_back({++announced_, subscriber});
}

void Events::CallEventHandler(const std::string& event) {
    CallEventHandler(event, room.GetCurrent());
}

void Events::CallEventHandler(const std::string& event, const std::string& in_room) {
    AddSubscribersToQueue(event);
    CallRoomEventHandlers(in_room);
}

void Events::CallRoomEventHandlers(const std::string& in_room) {
    std::deque<Waiting>& here = waiting_[in_room];
    std::deque<Waiting>& anywhere = waiting_[INSTANT];
    while (!here.empty() || !anywhere.empty()) {
        const bool from_here =
            anywhere.empty() || (!here.empty() && here.front().number < anywhere.front().number);
        std::deque<Waiting>& queue = from_here ? here : anywhere;
        const auto subscriber = queue.front().subscriber;
        queue.pop_front();
        if (subscriber->func) engine.bus.guard(subscriber->func);
    }
}

} // namespace game
