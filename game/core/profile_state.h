// What the game remembers of a player: a tree that the profile store keeps. Here are its fresh
// state, its tracks, and the choice of the profile that plays.
#pragma once

#include "game/core/module.h"

namespace game {

/// How hard the game is.
struct Mode {
    static constexpr int casual = 0, advanced = 1, hardcore = 2, custom = 3;
};

class ProfileState : public Module {
  public:
    explicit ProfileState(const Services& services);

    Value& state() const { return engine.profiles.state; }

    /// The records of a track, "std", "ext" or "scr"; null where there are none.
    Value* track(const std::string& track) const;
    /// The track that the player chose last.
    std::string current_track() const;
    /// `common` of the chosen track: where the player is, whether he has begun, whether he has won.
    Value& track_common() const;
    bool begun(const std::string& track) const { return flag(track, "gamestart"); }
    /// Stays so when the chapter is begun anew.
    bool won(const std::string& track) const { return flag(track, "gamewin"); }
    bool has_puzzle_piece(long long number) const;
    /// A small picture of the room, for dialogs that lead there; "" for a room that is no more.
    std::string Miniature(const std::string& room_name, const std::string& track) const;
    /// Which of a room's small pictures is shown: "" for "miniback", "_lit" for "miniback_lit".
    std::string GetMinibackPostfixForRoom(const std::string& room_name,
                                          const std::string& track) const;
    /// Nobody calls it yet: the small pictures stay as they are painted.
    void SetMinibackPostfixForRoom(const std::string& room_name, const std::string& postfix,
                                   const std::string& track);
    /// The scene or minigame that is played again by itself, as "mg_citymgscr"; "" for none.
    std::string replay() const;

    int GetGameMode() const; // a Mode
    /// A switch of the custom mode; in the other modes all are on.
    bool custom_allows(const std::string& what) const;
    /// Advanced and hardcore do without.
    bool wants_tips() const;
    /// All its switches, and the seconds that hint and skip take.
    Value& custom_mode() const { return state()["gamemode_custom"]; }

    /// What the store holds of the current profile; false, and the state as it was, if it cannot be
    /// read.
    bool Load();

    void ProfileInit();
    /// Makes the profile play. A new one needs no check.
    void ProfileSet(const std::string& profile_name, bool created = false);
    void ProfileCheck();
    /// Begins a track anew; a chapter that was won stays won if its old record is given.
    void ProgressReset(const std::string& track, const Value& kept = {});
    /// Next time the replay copy begins from its start: "citymgscr".
    void RenewReplay(const std::string& copy);
    static std::string ProfileNameTrim(std::string text);

    static const std::vector<std::string> types;

  private:
    bool flag(const std::string& track, const std::string& name) const;
};

} // namespace game
