// The four Grudges beside the field, with the lives that they have left, and Berta behind it.
#pragma once

#include "game/core/services.h"
#include "game/levels/level/mg_fight/grudges.h"

#include <string>

namespace game {

class Foes : Services {
  public:
    /// The object of each Grudge is named `foe` plus its number.
    Foes(const Services& services, std::string foe, std::string berta)
        : Services(services), foe_(std::move(foe)), berta_(std::move(berta)) {}

    void show(const Grudges& battle, double seconds);
    void show(const Grudges& battle, int color, double seconds);
    void flinch(int color);
    Vec place(int color) const { return scene.get_place(foe(color)); }
    /// For Japanese, whose digits need more room.
    void write_smaller();

    void berta_plays(const char* function, Action end = {});

  private:
    std::string foe(int color) const { return foe_ + std::to_string(color); }
    std::string label(int color) const;
    void show_lock(bool locked, double seconds);

    const std::string foe_, berta_;
};

} // namespace game
