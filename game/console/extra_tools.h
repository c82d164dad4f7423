// A menu of small tools below the console's button. Each has a number, by which a key calls it.
#pragma once

#include "game/console/console_part.h"

#include <vector>

namespace game {

class ExtraTools : public ConsolePart {
  public:
    explicit ExtraTools(const Services& services);

    /// Runs the tool with that number, from 1; any other number does nothing.
    void run(int number) const;

  private:
    void TresselListAdd(const std::string& tool, const std::string& description, Action run);
    void TresselListShow();

    void FPS_lower();
    void waste_time();
    void TimeWarp();
    void ChangeFontForScreenObjs();
    void DisableFX_ALL(bool gfx_only);
    void Show_count(const std::string& caption, const std::string& achievement);
    void Show_Global_Vars();
    void Show_SmartHint();
    void Get_all_puzzles();

    struct Tool {
        std::string entry;
        Action run;
    };
    std::vector<Tool> TresselFuncs_;
    bool FPS_lower_on_ = false, TimeWarp_count = false;
};

} // namespace game
