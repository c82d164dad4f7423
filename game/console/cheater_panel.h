// The panel of the developers' console: its buttons and lists, and what it shows about the game.
#pragma once

#include "game/console/console_part.h"
#include "game/console/record_list.h"
#include "game/console/step_executer.h"

namespace game {

class CheaterPanel : public ConsolePart {
  public:
    CheaterPanel(const Services& services, StepExecuter& steps);

    /// Shows the whole panel, or hides it.
    void HandleAltF1();
    void SkipVideo();

  private:
    void InitButtons();
    void ButDown();

    void ButtonDown(const std::string& list);
    void Close();
    void ShowRooms();
    void ShowProgress();
    RecordList::Record step_record(int position);
    void mark(RecordList::Record& record) const;
    bool has_more_uses(const std::string& item) const;
    bool is_part(const std::string& step) const;
    void ProgressCheckDown();

    void ChangeMode();
    void HeightChange();
    void SoundOnOff();
    void ShowFPS();
    void UpdateRoom(const std::string& to);
    void StartUpdateSubroom(const std::string& zone);

    StepExecuter& steps_;
    RecordList rooms_{*this, "room"}, progress_{*this, "progress"};
    bool shown_ = false, is_ipad_ = false, sound_on_ = true, shows_done_ = false;
};

} // namespace game
