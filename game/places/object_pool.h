// Scene objects of one sort that come and go all the time, like sparks or snowballs. An object that
// is put back waits off the scene for its next use, since creating a new one costs more.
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

    /// Returns the object that was put back last, or a new one. Given a time, it is put back by
    /// itself after that.
    std::string take(double seconds = 0);
    /// Puts an object back at once, or after some time: a new time replaces the old one.
    void put_back(const std::string& object, double seconds = 0, Action end = {});
    /// Deletes all of them, also those in use.
    void clear();

  private:
    const std::string sort_, parent_;
    const std::function<void(const std::string&)> prepare_;
    std::set<std::string> used_;
    std::vector<std::string> free_; // in the order in which they were put back
};

} // namespace game
