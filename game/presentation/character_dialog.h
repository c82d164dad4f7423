// Conversations with the people who stand in a room: phrases, voices, moving lips, and what
// everybody does meanwhile.
//
//     talk({.dialog = "michael2",
//           .figure = "obj_shop_michael",
//           .phrases = {{.voice = "aud_michael_3_voc"},
//                       {.voice = "aud_michael_4_voc",
//                        .acts = {play("anm_shop_michael2", "give")}},
//                       {.voice = "aud_michael_5_voc", .gives = "get_moneybag1"}}})
//
// Their picture is "dlg_<room>_<dialog>"; below it lie the lips of each voice ("vid_shop_vid_<x>"
// of "aud_<x>" in the shop) and, if several people talk, a picture of each one listening:
// "spr_<room>_<dialog>_voc_<who>". The texts are "str_<room>_<dialog>_1" and so on.
#pragma once

#include "game/core/module.h"
#include "game/places/sequence.h"

namespace game {

struct Phrase {
    std::string voice = {};   // if the previous phrase has the same one, it just continues
    std::string speaker = {}; // if several people talk
    Acts acts = {};           // what happens in the room; the phrase does not wait
    std::string gives = {};   // the get_ step of a thing that is handed over, even if skipped
};

struct Conversation {
    std::string dialog;
    std::string figure = {}; // the room's own picture of them, faded out meanwhile
    std::vector<Phrase> phrases;
    Phrase closing = {}; // what happens with the click that ends it; nothing is said
    Action end = {};     // runs once, even after a skip
};

class CharacterDialog : public Module {
  public:
    explicit CharacterDialog(const Services& services) : Module(services, "common_impl") {}
    ~CharacterDialog() override;

    void Start(Conversation conversation);
    /// Goes on to the next phrase, or ends the conversation after the last.
    void ContinueClick();

  private:
    void dim_behind_speakers();
    void End();
    void speak(const Phrase& phrase);
    void hand_over(const Phrase& phrase);
    void fade(const std::string& object, double to, double seconds, Action end = {});
    std::string lips(const Phrase& phrase) const;
    std::string listener(const Phrase& phrase) const;

    void VolumeFadingOn();
    void VolumeFadingOff();

    Conversation talk_;
    std::string place_, picture_;
    std::size_t next_ = 0; // the next phrase
    Phrase spoken_;
};

} // namespace game
