// What the hero says to himself, on the strip at the upper edge: the text "bbt_<remark>".
#pragma once

#include "game/interface/interface.h"

namespace game {

class Remarks : public Module {
  public:
    explicit Remarks(const Services& services);

    /// Shows a remark. Several wordings, "bbt_<remark>_1" and so on, take turns, or come at random
    /// but never twice in a row.
    void ShowBbt(const std::string& remark, int variants = 1, bool at_random = false);
    /// The same, said by somebody else, with a voice and moving lips.
    void ShowBbt(const std::string& remark, const Speaker& speaker);

    /// Shows the remark on entering a room; false if there is none.
    bool ShowBbtOpn(const std::string& room);

    /// Answers a use that is wrong or comes too early. The answer disappears with the next right
    /// use, and when the player goes to another room, where it would seem to be about something
    /// else.
    void Reply(const std::string& remark, int variants = 1);
    void EndReply();
    /// Says what a place needs: "key" for "bbt_need_key". If the player `carries` it, a second
    /// click in a row gets the answer that they have it.
    void ReplyNeed(const std::string& need, bool carries);
    /// "That does not work here", never in the same words as the time before.
    void WrongApply();

  private:
    void tell_console(const std::string& remark);
    int next_wording(const std::string& text, int variants, bool at_random);

    bool replying_ = false;
    std::string told_; // the last need, if the player carried the thing
};

} // namespace game
