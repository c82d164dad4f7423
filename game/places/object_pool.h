// Scene objects of one sort that come and go all the time, like sparks or snowballs. One that has
// gone waits off the scene for its next turn, since to make them anew costs more.
#pragma once

#include "game/core/services.h"

#include <functional>
#include <set>
#include <string>
#include <vector>

namespace game {

class ObjectPool : Services {
  public:
    /// They are called "<sort>_1", "<sort>_2" and so on, and lie below `parent`, or where the
    /// caller attaches them. `prepare` gives each new one what all of the sort share.
    ObjectPool(const Services& services, std::string sort, std::string parent,
               std::function<void(const std::string& object)> prepare);

    /// The one that went last, or a new one. Given a time, it goes by itself.
    std::string take(double seconds = 0);
    /// At once, or after some time: a new time replaces the old one.
    void put_back(const std::string& object, double seconds = 0, Action end = {});
    /// All of them are deleted, also those in use.
    void clear();

  private:
    const std::string sort_, parent_;
    const std::function<void(const std::string&)> prepare_;
    std::set<std::string> used_;
    std::vector<std::string> free_; // in the order in which they went
};

} // namespace game
