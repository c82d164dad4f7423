// Zones: parts of a room seen close up, opened over it from the point that was clicked, and
// closed back into that point. At most one is open.
#pragma once

#include "game/core/module.h"

namespace game {

class Subroom : public Module {
  public:
    explicit Subroom(const Services& services);

    /// Sets what a zone does as it opens and closes: `step` is "PreOpen", "Open", "PreClose" or
    /// "Close".
    void Define(const std::string& zone, const std::string& step, Action action);

    void Open(const std::string& zone, Vec pos_beg, Vec pos_end);
    void Close();

    /// The open zone; "" as soon as it begins to close.
    std::string GetCurrent() const { return close_anim_ ? "" : current_; }
    /// True also while the zone is still closing.
    bool IsShown() const { return !current_.empty(); }
    /// True while a zone grows or shrinks: then nothing can be used.
    bool IsAnim() const { return open_anim_ || close_anim_; }

  private:
    void Shown();
    void Hidden();
    void leave_puzzle();

    std::string current_;
    bool open_anim_ = false, close_anim_ = false;
    Vec pos_beg_;
};

} // namespace game
