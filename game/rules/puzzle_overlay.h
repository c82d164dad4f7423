// Puzzles that open over their zone. A click on their place in the zone opens one, a click beside
// it closes it again.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class PuzzleOverlay : public Module {
  public:
    explicit PuzzleOverlay(const Services& services) : Module(services, "common_impl") {}

    /// To be called once the puzzle of that step can be reached; does nothing if the step is done.
    /// The step's module may offer <step>_preopen, _open, _preclose and _close. `with_zone`: the
    /// puzzle opens with its zone.
    void mmgZoomInit(const std::string& step, const std::string& sound_in = "",
                     const std::string& sound_out = "", bool with_zone = false);
    /// Opens the puzzle, or closes it if it is open.
    void mmgZoomShow(const std::string& step);
    /// Closes the open puzzle. False if none is open. One that has opened with its zone also closes
    /// with it if the player has clicked the zone's `button`, and not just beside it.
    bool CloseOpen(bool button);

  private:
    struct Overlay {
        std::string room, object, opener, sound_in, sound_out;
        bool with_zone;
    };
    void open(const std::string& step, const Overlay& overlay);
    void close(const std::string& step, const Overlay& overlay);
    void mmgZoomReset(const std::string& step);
    void take_clicks(const Overlay& overlay, bool open);

    std::map<std::string, Overlay> overlays_; // by step
};

} // namespace game
