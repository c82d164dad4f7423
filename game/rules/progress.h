// The steps of the story: which are done, which are begun. Marking a step does not announce it: the
// caller has to do that, too (`Events`).
#pragma once

#include "game/core/module.h"

#include <set>

namespace game {

/// Step names, and "puzzle<N>" for the N-th collected piece of the picture puzzles.
using Requirements = std::vector<std::string>;

class Progress : public Module {
  public:
    explicit Progress(const Services& services) : Module(services, "progress") {}

    void SetEventDone(const std::string& step);
    bool IsEventDone(const std::string& step) const;
    void SetEventStart(const std::string& step);
    bool IsEventStart(const std::string& step) const;

    /// True if all of them are met. Unlike IsEventDone, it may be asked about steps that the level
    /// does not have, and before the level is loaded.
    bool CheckRequirements(const Requirements& list) const {
        return CountRequirements(list) == list.size();
    }
    std::size_t CountRequirements(const Requirements& list) const;
    /// True if all but one are met.
    bool IsLastActionLeft(const Requirements& list) const {
        return CountRequirements(list) + 1 == list.size();
    }

    /// A further field of the step's record, beside `done` and `start`; null if there is none.
    Value get(const std::string& step, const std::string& field) const;
    void set(const std::string& step, const std::string& field, Value value);
    bool has_record(const std::string& step) const { return record(step); }

    /// True while steps are made without being played, as the level is loaded or by a tester:
    /// nothing flies, and no panel pops up.
    bool unseen() const { return engine.level_loading() || is_progress_executing_now; }
    bool is_progress_executing_now = false;

    /// The track of the running level: "std", "ext" or "scr"; "" in the menu.
    std::string current;
    /// True in the replay level: for a scene or minigame replayed on its own, and the secret game.
    bool is_replay() const { return current == "scr"; }

  private:
    Value* record(const std::string& step) const;

    std::set<std::string> marked_; // steps done in this level
};

} // namespace game
