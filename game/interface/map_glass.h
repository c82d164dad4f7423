// The glass on the travel map. It enlarges a room, and the room's name runs around it on an arc,
// letter by letter.
#pragma once

#include "game/core/services.h"

#include <string>
#include <vector>

namespace game {

class MapGlass : Services {
  public:
    explicit MapGlass(const Services& services) : Services(services) {}

    /// `picture` shows the room, `text_id` is its name.
    void Show(const std::string& picture, const std::string& text_id);
    void Hide();

  private:
    void grow(double to);
    void LocationNameShow(bool show);
    std::vector<std::string> letters() const;

    std::string text_id_;
};

} // namespace game
