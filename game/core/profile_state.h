// What the game remembers of a player: a tree of values that engine.profiles keeps. This class
// creates, reads and repairs it, and changes to another player's profile.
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

    /// The records of a track, "std", "ext" or "scr"; null if there are none.
    Value* track(const std::string& track) const;
    /// The track that the player chose last.
    std::string current_track() const;
    /// The record "common" of the chosen track: where the player is, whether the chapter is begun,
    /// and whether it is won.
    Value& track_common() const;
    bool begun(const std::string& track) const { return flag(track, "gamestart"); }
    /// Stays true when the player restarts the chapter.
    bool won(const std::string& track) const { return flag(track, "gamewin"); }
    bool has_puzzle_piece(long long number) const;
    /// A small picture of the room, for dialogs that lead there; "" for a room that no longer
    /// exists.
    std::string Miniature(const std::string& room_name, const std::string& track) const;
    /// Which of a room's small pictures is shown: "" for "miniback", "_lit" for "miniback_lit".
    std::string GetMinibackPostfixForRoom(const std::string& room_name,
                                          const std::string& track) const;
    /// Not used yet: every room has a single small picture.
    void SetMinibackPostfixForRoom(const std::string& room_name, const std::string& postfix,
                                   const std::string& track);
    /// The scene or minigame that is being replayed, as "mg_citymgscr"; "" for none.
    std::string replay() const;

    int GetGameMode() const; // a Mode
    /// True if this switch of the custom mode is on, or if another mode is chosen.
    bool custom_allows(const std::string& what) const;
    /// False in the advanced and the hardcore mode, and in a custom mode without tips.
    bool wants_tips() const;
    /// The switches of the custom mode, and the seconds that hint and skip take to charge.
    Value& custom_mode() const { return state()["gamemode_custom"]; }

    /// Loads the state of the current profile. If it cannot be read, returns false and changes
    /// nothing.
    bool Load();

    /// Gives the current profile the state of a new player.
    void ProfileInit();
    /// Makes that profile the current one, and loads it unless it has just been `created`.
    void ProfileSet(const std::string& profile_name, bool created = false);
    /// Loads the current profile. If there is none, or it is damaged, opens the dialog for that.
    void ProfileCheck();
    /// Restarts a track; a chapter that was won stays won if its old record is given as `kept`.
    void ProgressReset(const std::string& track, const Value& kept = {});
    /// Makes a replay copy, such as "citymgscr", start from its beginning next time.
    void RenewReplay(const std::string& copy);
    static std::string ProfileNameTrim(std::string text);

    static const std::vector<std::string> types;

  private:
    bool flag(const std::string& track, const std::string& name) const;
};

} // namespace game
