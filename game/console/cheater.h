// The developers' console. Only a build whose edition allows cheats has one: no player, profile or
// setting can switch it on.
#pragma once

#include "game/console/bot/bot.h"
#include "game/console/cheater_panel.h"
#include "game/console/command_field.h"
#include "game/console/extra_tools.h"
#include "game/console/object_tracker.h"
#include "game/console/review_mode.h"
#include "game/console/sound_helper.h"
#include "game/console/step_executer.h"

namespace game {

class Cheater : public Module {
  public:
    explicit Cheater(const Services& services);

  private:
    void Init();
    void AddInGameDoneOrder(const std::string& step);
    void BbtPrg(const std::string& remark);

    void key_pressed(int code);
    void play_key(int code);
    void developer_key(int code);
    void tracker_key(int code);
    void review_key(int code);
    void skip_video();
    void flip(bool& flag, const std::string& name);
    void slow_motion();
    void show_interface();

    /// True in the editor's build, which has keys that change the story.
    const bool IsLdCheater_;

    StepExecuter steps_{*this};
    CheaterPanel panel_{*this, steps_};
    CommandField command_{*this};
    ReviewMode review_{*this};
    SoundHelper sound_helper_{*this};
    ExtraTools tools_{*this};
    ObjectTracker tracker_{*this};
    Bot bot_{*this};

    bool logs_keys_ = true, chooses_tool_ = false, is_slow_ = false, hides_interface_ = false;
};

} // namespace game
