// A run of the secret game, as the profile keeps it. It can be left and taken up again. After a win
// a new run can begin.
#pragma once

#include "game/core/profile_state.h"

#include <array>

namespace game {

inline constexpr std::array<std::string_view, 4> MORPH_ROOMS = {"rm_entrypointscr", "rm_hallscr",
                                                                "rm_streetscr", "rm_cabinetscr"};

/// A way of winning that earns an achievement of its own.
struct Goal {
    std::string_view name, achievement;
};
inline constexpr Goal WITHOUT_HINT{"without_hint", "scr_complete_nohint"},
    LESS_6MIN{"less_6min", "scr_complete_less6"}, LESS_12MIN{"less_12min", "scr_complete_less12"};
inline constexpr std::array GOALS = {WITHOUT_HINT, LESS_6MIN, LESS_12MIN};

class SecretRun {
  public:
    explicit SecretRun(ProfileState& profile) : profile_(profile) {}

    /// "cur_room", "cur_quest" or "time".
    Value& operator[](const std::string& field) const {
        return (*profile_.track("scr"))["common"][field];
    }

    bool is_under_way() const;
    std::string room() const { return as_text((*this)["cur_room"]); }
    bool has_failed(const Goal& goal) const { return as_flag(failed(goal)); }
    /// The achievements that the last won run has earned.
    std::vector<std::string> achievements() const;

    void begin();
    void fail(const Goal& goal) { failed(goal) = true; }
    void win();
    /// Forgets that the run was won, and all that was caught.
    void forget();

  private:
    Value& failed(const Goal& goal) const { return (*this)["failed_" + std::string(goal.name)]; }

    ProfileState& profile_;
};

} // namespace game
