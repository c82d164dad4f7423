#include "game/places/boards/presses.h"

#include <algorithm>

namespace game {

void Presses::press(int button) {
    if (!is_down(button)) pressed_.push_back(button);
}

bool Presses::is_down(int button) const {
    return std::ranges::count(pressed_, button) > 0;
}

std::vector<int> Presses::missing() const {
    std::vector<int> up = code_.right;
    std::erase_if(up, [this](int button) { return is_down(button); });
    return up;
}

bool Presses::right_so_far() const {
    if (code_.order == Order::any) return missing().size() + pressed_.size() == code_.right.size();
    return std::ranges::mismatch(pressed_, code_.right).in1 == pressed_.end();
}

bool Presses::solved() const {
    return full() && right_so_far();
}

bool Presses::wrong() const {
    return (full() || code_.order == Order::judged_at_once) && !right_so_far();
}

bool Presses::possible() const {
    return !full() && !wrong() && std::ranges::all_of(pressed_, [this](int button) {
        return button >= 1 && button <= code_.buttons && std::ranges::count(pressed_, button) == 1;
    });
}

} // namespace game
