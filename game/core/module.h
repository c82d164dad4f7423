// A part of the game that lives as long as its level: a service, a widget, a room. When it starts,
// it offers the operations that scene data and steps call by name.
#pragma once

#include "game/core/services.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

class Module : protected Services {
  public:
    /// Its operations are called as "<name>.<operation>".
    Module(const Services& services, std::string name);
    virtual ~Module();
    Module(const Module&) = delete;

    const std::string name;

  protected:
    /// Makes an operation of this module callable by its name.
    template<class M, class... Parameters>
    void offer(std::string_view operation, void (M::*function)(Parameters...)) {
        engine.calls.add(name, operation, static_cast<M*>(this), function);
    }
    void offer(std::string_view operation, Action function) {
        engine.calls.add(name, operation, [f = std::move(function)](const Arguments&) { f(); });
    }

    /// Handles a message for as long as the module lives.
    void listen(std::string_view id, engine::Bus::Handler handler) {
        subscriptions_.push_back(engine.bus.subscribe(id, std::move(handler)));
    }

  private:
    std::vector<engine::Subscription> subscriptions_;
};

/// A room, a hidden-object scene or a minigame. Some can be replayed on their own: the replay copy
/// of "mg_citymg" is the same class with the name "mg_citymgscr".
class Place : public Module {
  public:
    Place(const Services& services, std::string name);

    virtual void Init() {}     // it has been loaded, with its scene objects; no room is shown yet
    virtual void Load() {}     // the progress of the level is known
    virtual void PreOpen() {}  // before it fades in
    virtual void Open() {}     // it is shown
    virtual void PreClose() {} // before it fades out
    virtual void Close() {}    // it is hidden

  protected:
    /// True if this is the replay copy.
    bool replayed() const;
    /// The name that an object or a step of this place has here: in the replay copy,
    /// own("win_citymg") is "win_citymgscr". Sounds, texts and picture files are shared by both
    /// copies, and keep their names.
    std::string own(std::string_view thing) const;
};

} // namespace game
