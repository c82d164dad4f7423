// Where a level begins, and where the player goes in it.
#pragma once

#include "game/core/module.h"

#include <map>
#include <optional>

namespace game {

class Common : public Module {
  public:
    explicit Common(const Services& services);

    /// The level's first call. Without a level the program has just started: that is the menu.
    void Start(const std::string& level, const std::string& param);

    // -- rooms and zones

    /// `dontsave`: a screen over the room, from which the player comes back.
    void GotoRoom(const std::string& to, bool dontsave = false);
    /// The room the player is in as the profile knows it: not a screen that was opened over it.
    std::string GetCurrentRoom() const;

    void GotoSubRoom(const std::string& zone, std::optional<Vec> pos_beg = {});
    void CloseSubRoom();
    const std::string& GetCurrentSubRoom() const { return current_zz_; }
    bool IsInSubRoom() const { return !current_zz_.empty(); }

    /// May what was dropped on the target be used on it now?
    bool ApplyObj(const std::string& object, const std::string& target, bool check_inzz) const;

    /// A small picture of the room, for dialogs that lead there; "" for a room that is no more.
    std::string Miniature(const std::string& room_name, const std::string& track) const;

    // -- levels

    /// Rooms, progress and the first room of a chapter or of the replay level.
    void LevelLoad(const std::string& level, const std::string& track,
                   const std::string& start_room, const std::string& key_f_id = "");
    void MenuLoad(bool is_fromgame, const std::vector<std::string>& rooms);
    void LevelSwitch(const std::string& level, const std::string& param = "");
    /// Name and version of the game, as the window shows them and new profiles keep them.
    void ProjectSet();
    const Value& project() const { return project_; }

    bool is_inmenunow() const { return is_inmenunow_; }
    bool is_fromgame() const { return is_fromgame_; }

    // -- the menu's ways

    void MenuOptions();
    void MenuQuit();
    void MenuProfile();
    void MenuCredits() { OpenScreen("rm_credits"); }
    /// A screen of the menu over the room of a running chapter.
    void OpenScreen(const std::string& screen);
    void MenuExtra() { GotoRoom("rm_extra"); }
    void MenuAchievements() { GotoRoom("rm_achievements"); }
    void MenuSneakPeak() { GotoRoom("rm_sequel"); }
    /// The game goes on, or asks for its mode first.
    void MenuPlay();

    // -- for those who test the game

    struct Jump {
        std::string level, prg_elem, startroom;
    };
    /// Where a function key leads in a cheat build.
    void SetCheaterKeyF(int key_id, Jump jump) {
        cheater_key_f_["F" + std::to_string(key_id)] = std::move(jump);
    }
    const Jump* GetCheaterKeyF(int key_id) const;
    /// Steps are made without being played: nothing flies, and no panel pops up.
    bool is_progress_executing_now = false;

  private:
    bool ExpansionReady();
    void GotoStartRoom(const std::string& room_name, bool forcibly);
    void LoadRoom(const std::string& level, const std::string& room_name);
    void JumpTo(const Jump& jump);
    void CheaterReset();

    std::string currentroom_, current_zz_;
    Value project_;
    std::map<std::string, Jump> cheater_key_f_;
    bool is_inmenunow_ = false, is_fromgame_ = false;
};

} // namespace game
