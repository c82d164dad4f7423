// Starts the levels, and switches between them.
#pragma once

#include "game/core/module.h"

namespace game {

class Common : public Module {
  public:
    explicit Common(const Services& services) : Module(services, "common") {}

    /// The first call in every level. An empty `level` means that the program has just started:
    /// then it is the menu.
    void Start(const std::string& level, const std::string& param);
    void LevelSwitch(const std::string& level, const std::string& param = "");

    /// Loads the rooms and the progress of a chapter or of the replay level, and enters the room to
    /// start in.
    void LevelLoad(const std::string& level, const std::string& track,
                   const std::string& start_room, const std::string& key_f_id = "");
    void MenuLoad(bool is_fromgame, const std::vector<std::string>& rooms);
    void LoadRoom(const std::string& level, const std::string& room_name);

    /// Notes the game's name and version, which new profiles keep, and logs them when the program
    /// starts.
    void ProjectSet();
    const Value& project() const { return project_; }

    bool is_inmenunow() const { return is_inmenunow_; }
    bool is_fromgame() const { return is_fromgame_; }

  private:
    bool expansion_ready();
    void CheaterReset();

    Value project_;
    bool is_inmenunow_ = false, is_fromgame_ = false;
};

} // namespace game
