// Notes on the picture, for people who review the game: the level stands still, a click sets a mark
// with a note beside it, and a screenshot keeps them all.
#pragma once

#include "game/core/module.h"

namespace game {

class ReviewMode : public Module {
  public:
    explicit ReviewMode(const Services& services);

    bool is_on() const { return on_; }
    /// Called by the review key: begins a review, or ends it with a screenshot.
    void switch_mode();
    /// Finishes the note that is being typed; false if there is none.
    bool ReviewTextEditingDone();
    // These enlarge and shrink the mark that is being dragged.
    void ReviewMarkUp() { resize_mark(0.1); }
    void ReviewMarkDown() { resize_mark(-0.1); }

  private:
    void resize_mark(double by);
    void ReviewMark();
    void ReviewBackUpdate();
    void ReviewLinkUpdatePos(int number);
    void bind_drag(const std::string& thing, int number, bool mark);
    void ReleaseReview();

    bool on_ = false, editing_ = false, saves_ = false;
    int marks_ = 0, dragged_mark_ = 0; // 0 for none
};

} // namespace game
