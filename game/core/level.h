// One level, and everything that lives only as long as the level.
#pragma once

#include "game/core/services.h"

#include <memory>

namespace game {

class Level {
  public:
    Level(engine::Engine& engine, LevelTables& tables);
    ~Level();

    void start(const engine::LevelStart& start);

    const Services& services() const;

  private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

} // namespace game
