// Things that go in pairs: the player picks one half, and then looks for its twin.
#pragma once

#include <string>
#include <utility>

namespace game {

class Pairs {
  public:
    using TwinOf = std::string (*)(const std::string& half);
    explicit Pairs(TwinOf twin_of) : twin_of_(twin_of) {}

    /// How a half is related to the one that was picked before it.
    enum Kin { first, same, twin, stranger };
    struct Pick {
        Kin is;
        std::string earlier; // "" for a first half
    };
    /// After a second half, matching or not, the next pick is a first one again.
    Pick pick(const std::string& half) {
        if (chosen_.empty()) {
            chosen_ = half;
            return {first, ""};
        }
        const Kin is = half == chosen_ ? same : half == twin_of_(chosen_) ? twin : stranger;
        return {is, let_go()};
    }

    const std::string& chosen() const { return chosen_; }
    /// Forgets the chosen half. Returns it, or "" if there was none.
    std::string let_go() { return std::exchange(chosen_, {}); }

  private:
    TwinOf twin_of_;
    std::string chosen_;
};

} // namespace game
