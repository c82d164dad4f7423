// What the hero says to himself, on the strip at the upper edge: the text "bbt_<remark>".
#pragma once

#include "game/interface/interface.h"

namespace game {

class Remarks : public Module {
  public:
    explicit Remarks(const Services& services);

    /// With several wordings, "bbt_<remark>_1" and on, they come in turn, or at random but never
    /// twice in a row.
    void ShowBbt(const std::string& remark, int variants = 1, bool at_random = false);
    /// Somebody else says it, with voice and moving lips.
    void ShowBbt(const std::string& remark, const Speaker& speaker);

    /// The remark on entering a room; false where there is none.
    bool ShowBbtOpn(const std::string& room);

    /// To a use that is wrong or comes too early. It ends with the next that is right, and in
    /// another room: there it would read as a verdict on other moves.
    void Reply(const std::string& remark, int variants = 1);
    void EndReply();
    /// What a place needs, as "need_key". Who carries it and asks again hears that he does.
    void ReplyNeed(const std::string& need, bool carries);
    /// "That does not work here."
    void WrongApply() { Reply("wrongapply", 4); }

  private:
    void tell_console(const std::string& remark);
    int next_wording(const std::string& text, int variants, bool at_random);

    bool replying_ = false;
    std::string told_; // the need that he has just heard of, with the thing in his pocket
};

} // namespace game
