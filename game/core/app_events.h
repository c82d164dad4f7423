// Answers what the buttons around the scene and the machine under the game report.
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
    bool bError_ = false; // a fault while one is being told is not told
};

/// The entries of a record, a line each, those of inner records one step further in.
std::string TableToString(const Value& table, int depth = 0);

} // namespace game
