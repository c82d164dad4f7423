// The developers' console. Only a build whose edition allows cheats has one: no player, profile or
// setting can switch it on.
#pragma once

#include "game/shared/cheater/bot.h"
#include "game/shared/cheater/cheater_panel.h"
#include "game/shared/cheater/command_field.h"
#include "game/shared/cheater/extra_tools.h"
#include "game/shared/cheater/object_tracker.h"
#include "game/shared/cheater/review_mode.h"
#include "game/shared/cheater/sound_helper.h"
#include "game/shared/cheater/step_executer.h"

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

    /// In the editor's build: keys that change the story.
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
