// Memories: pictures with a text and a voice, one after the other, over the hidden room.
//
//     remember({.root = "obj_hall_vid_flashback_root",
//               .pictures = {{.film = "vid_hall_vid_flashback_4",
//                             .voice = "aud_flashback_4_voc",
//                             .sound = "aud_flashback_2"}, ...}})
//
// Below the root lie the films and the lips of the voices ("vid_hall_vid_<x>" of "aud_<x>" in the
// hall). The text of a film "vid_<x>" is "str_<x>".
#pragma once

#include "game/core/module.h"

#include <string>
#include <vector>

namespace game {

struct Memory {
    struct Picture {
        std::string film, voice;
        std::string sound = {}, env = {}; // `env`: the ambience; "" for the room's own
    };
    std::string root;
    std::vector<Picture> pictures;
    bool effects_go_on = false; // sounds from before go on under the first picture
    Action end = {};            // runs once, even after a skip
};

class Flashback : public Module {
  public:
    explicit Flashback(const Services& services) : Module(services, "common_impl") {}

    void FlashbackShow(Memory memory);

  private:
    void show(std::size_t number);
    void hold_clicks();
    void enter(const Memory::Picture& picture, const Memory::Picture& before);
    void drift(const std::string& film, double size);
    void FlashbackHide();

    Memory memory_;
    std::string place_;
    bool film_over_ = false; // the picture only drifts now
};

} // namespace game
