// Things that are found in pieces, as a lock of four parts is: one item of the inventory, whose
// picture shows how many of them the player has. Only the whole thing can be carried.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class ItemPieces : public Module {
  public:
    explicit ItemPieces(const Services& services) : Module(services, "pieces") {}

    /// "inv_cone" for "get_cone1"; "" if the step brings a whole thing.
    std::string item_of(const std::string& step) const;

    /// Declares a step that brings a piece of an item, though its name does not say so.
    void add(const std::string& step, const std::string& item) { others_[step] = item; }

    void Arrived(const std::string& item);
    bool whole(const std::string& item) const;

  private:
    std::map<std::string, std::string> others_; // item by step
    std::map<std::string, int> arrived_;
};

} // namespace game
