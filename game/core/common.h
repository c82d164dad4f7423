// Where a level begins.
#pragma once

#include "game/core/module.h"

namespace game {

class Common : public Module {
  public:
    explicit Common(const Services& services) : Module(services, "common") {}

    /// The level's first call. Without a level the program has just started: that is the menu.
    void Start(const std::string& level, const std::string& param);
    void LevelSwitch(const std::string& level, const std::string& param = "");

    /// Rooms, progress and the first room of a chapter or of the replay level.
    void LevelLoad(const std::string& level, const std::string& track,
                   const std::string& start_room, const std::string& key_f_id = "");
    void MenuLoad(bool is_fromgame, const std::vector<std::string>& rooms);
    void LoadRoom(const std::string& level, const std::string& room_name);

    /// Name and version of the game, as the window shows them and new profiles keep them.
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
