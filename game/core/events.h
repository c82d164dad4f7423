// How progress reaches the scene. Modules subscribe to events, most of them steps of the story;
// whoever makes a step announces it. Handlers bound to a room that is not shown wait until the
// player goes there.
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

    /// A handler that runs wherever the player is, unless it is bound to a room.
    void AddSubscriber(const std::string& event, Action func, const std::string& room = INSTANT);

    /// Queues the event's subscribers and runs those that the room shown, or the one named, lets
    /// run.
    void CallEventHandler(const std::string& event);
    void CallEventHandler(const std::string& event, const std::string& in_room);

    /// Queues them and runs nothing.
    void AddSubscribersToQueue(const std::string& event);

    /// One pass over the queue for that room. A handler may announce further events and so start a
    /// pass of its own over the same queue.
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
    std::map<std::string, std::deque<Waiting>> waiting_; // by their room
    std::uint64_t announced_ = 0;
};

} // namespace game
