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

    /// The first time, before anything else.
    void InitHo(const std::string& ho);
    /// A task whose object lies behind something that has to be opened first.
    void SetMarkedTask(const std::string& ho, const std::string& task);
    /// Later on: what was found is gone.
    void ProcessHoStart(const std::string& ho);
    bool IsUnmarkedTask(const std::string& ho, const std::string& task) const;

    // -- what the player does

    void UnmarkTask(const std::string& ho, const std::string& task);
    void HoTaskFind(const std::string& object, const std::string& task);
    /// A thing of the item panel has come to its place, "spr_<ho>_<item>".
    void HoItemFind(const std::string& sprite, const std::string& panel_item);

    /// It is kept from now on, though the player has yet to see it.
    void found(const std::string& ho, const Value& find);

    // -- the end

    /// From the last find on, though nobody hears of it before the player has closed the dialog.
    void win(const std::string& ho);
    void DialogHo_Show();
    void DialogHo_Hide();

  private:
    std::string finished_; // the scene whose dialog is shown
};

} // namespace game
