// Things that are found in pieces, such as a lock in four parts. They are one item of the
// inventory, whose picture shows how many pieces the player has. Only the complete thing can be
// used.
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
