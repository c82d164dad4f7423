// Starts the levels, and switches between them.
#pragma once

#include "game/core/module.h"

namespace game {

class Common : public Module {
  public:
    explicit Common(const Services& services) : Module(services, "common") {}

    /// Starts a level. An empty `level`, as when the program starts, means the menu.
    void Start(const std::string& level, const std::string& param);
    void LevelSwitch(const std::string& level, const std::string& param = "");

    /// Loads the rooms and the progress of a chapter or of the replay level, and enters the room to
    /// start in. `jump` names a tester's jump into the story (`levels/jumps.cpp`); "" for none.
    void LevelLoad(const std::string& level, const std::string& track,
                   const std::string& start_room, const std::string& jump = "");
    void MenuLoad(bool is_fromgame, const std::vector<std::string>& rooms);
    void LoadRoom(const std::string& level, const std::string& room_name);

    /// Sets the game's name and version, which new profiles keep, and logs them when the program
    /// starts. Also loads the developers' console for the menu, as LevelLoad() does for a chapter.
    void ProjectSet();
    const Value& project() const { return project_; }

    bool is_inmenunow() const { return is_inmenunow_; }

  private:
    bool expansion_ready();
    void CheaterReset();

    Value project_;
    bool is_inmenunow_ = false, is_fromgame_ = false;
};

} // namespace game
