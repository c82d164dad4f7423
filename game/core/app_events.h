// Handles the messages of the buttons around the scene, and those of the engine.
#pragma once

#include "game/core/module.h"

namespace game {

class AppEvents : public Module {
  public:
    explicit AppEvents(const Services& services);

  private:
    void closing();
    void script_error(const Value& parameters);

    bool closed_ = false;
    bool bError_ = false; // a fault is being reported: another one meanwhile is ignored
};

/// Lists the entries of a record, one a line; those of nested records are indented.
std::string TableToString(const Value& table, int depth = 0);

} // namespace game
