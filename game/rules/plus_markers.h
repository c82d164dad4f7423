// Badges on the items that have a close-up, lit while something can be done in it.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class PlusMarkers : public Module {
  public:
    explicit PlusMarkers(const Services& services) : Module(services, "common_impl") {}

    void PutOn(const std::string& item);
    /// To be called once by each level whose items have badges.
    void ArrInvPlus();
    /// Updates the badges. An item with nothing left to do in it keeps its badge as it is.
    void CheckInvPlus();
    void CheckInvPlusOnOff(const std::string& item, bool on);

  private:
    std::map<std::string, std::vector<std::string>> steps_; // by item: those left at the start
};

} // namespace game
