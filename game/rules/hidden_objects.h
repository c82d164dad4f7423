// What has been found in a hidden-object scene, and how the scene ends. A scene is named without
// its "ho_"; its record is that of the step "win_<ho>", so that it goes on where the player left
// it.
#pragma once

#include "game/core/module.h"

namespace game {

class HiddenObjects : public Module {
  public:
    explicit HiddenObjects(const Services& services) : Module(services, "common_impl") {}

    // -- as the scene is entered

    /// To be called before anything else when the scene is entered for the first time.
    void InitHo(const std::string& ho);
    /// Marks a task whose object lies behind something that has to be opened first.
    void SetMarkedTask(const std::string& ho, const std::string& task);
    /// Removes from the scene what was found on earlier visits.
    void ProcessHoStart(const std::string& ho);
    bool IsUnmarkedTask(const std::string& ho, const std::string& task) const;

    // -- what the player does

    void UnmarkTask(const std::string& ho, const std::string& task);
    void HoTaskFind(const std::string& object, const std::string& task);
    /// To be called when a thing of the item panel has been put in its place, "spr_<ho>_<item>".
    void HoItemFind(const std::string& sprite, const std::string& panel_item);

    // -- the end

    /// To be called with the last find: marks the scene as won. The step is announced only when the
    /// player has closed the dialog.
    void win(const std::string& ho);
    void DialogHo_Show();
    void DialogHo_Hide();

  private:
    void found(const std::string& ho, const Value& find);

    std::string finished_; // the scene whose dialog is shown
};

} // namespace game
