// How progress reaches the scene. Modules subscribe to events, most of which are steps of the
// story, and the code that makes a step announces it. Handlers bound to a room that is not shown
// wait until the player goes there.
#pragma once

#include "game/core/module.h"

#include <cstdint>
#include <deque>
#include <map>
#include <memory>

namespace game {

class Events : public Module {
  public:
    explicit Events(const Services& services);

    /// Adds a handler for an event. It runs wherever the player is, unless it is bound to a room.
    void AddSubscriber(const std::string& event, Action func, const std::string& room = INSTANT);

    /// Queues the event's handlers, then runs all queued ones that are bound to no room or to
    /// `in_room`: the room shown, unless another is given.
    void CallEventHandler(const std::string& event);
    void CallEventHandler(const std::string& event, const std::string& in_room);

    /// Queues the event's handlers without running any.
    void AddSubscribersToQueue(const std::string& event);

    /// Runs the queued handlers that are bound to no room or to that one. A handler may announce
    /// further events: each starts another such pass over the queue before the handler returns.
    void CallRoomEventHandlers(const std::string& in_room);

    static constexpr char INSTANT[] = "instant";

  private:
    struct Subscriber {
        std::string room;
        Action func;
    };
    std::map<std::string, std::vector<std::shared_ptr<const Subscriber>>> subscribers_;
    struct Waiting {
        std::uint64_t number; // in the order in which they were announced
        std::shared_ptr<const Subscriber> subscriber;
    };
    std::map<std::string, std::deque<Waiting>> waiting_; // by room
    std::uint64_t announced_ = 0;
};

} // namespace game
