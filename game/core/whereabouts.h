// Where the player is, and how he gets elsewhere. He is in a room of the story, or at a scene or a
// game in it. A zone of it may be open, or the close-up of a thing; a screen may cover it all: the
// inside of the puzzle box, an album, the credits. Room and Subroom only show what is decided here.
#pragma once

#include "game/core/module.h"

#include <optional>

namespace game {

class Whereabouts : public Module {
  public:
    explicit Whereabouts(const Services& services);

    // -- where he is

    /// The room, scene or game to which he comes back from a screen that covers it, or the puzzle
    /// box while he looks into it. "" in the menu. What fills the screen is `room.GetCurrent()`.
    std::string GetCurrentRoom() const;
    /// The open zone; "" for none, and as soon as one closes.
    std::string GetCurrentSubRoom() const;
    bool IsInSubRoom() const { return !GetCurrentSubRoom().empty(); }
    bool InCube() const;
    /// What he has before his eyes: a close-up, else a zone, else what fills the screen.
    std::string GetNearest() const;

    // -- how he gets elsewhere

    /// Through a gate. A zone grows from the given point, or from the pointer.
    void Gate_MDown(const std::string& gate, std::optional<Vec> zz_pos_beg = {});
    /// `dontsave`: a screen over the place where he is, from which GoBack() leads back.
    void GotoRoom(const std::string& to, bool dontsave = false);
    void GoBack();
    std::string GetWayBack() const; // where that leads
    /// A screen of the menu, also over the room of a running chapter.
    void OpenScreen(const std::string& screen);
    /// One zone at a time: while one is open, or still closes, there is no way into another.
    void GotoSubRoom(const std::string& zone, std::optional<Vec> pos_beg = {});
    void CloseSubRoom();
    /// The replay of a single scene or game ends where it was chosen.
    void LeaveReplay();

    // -- what the profile keeps of it

    /// Where the level was left, or else at its beginning. Should that place be no more: in the
    /// room around it, or where the act began.
    void GotoStartRoom(const std::string& room_name, bool forcibly);
    /// Where he will be when he comes back to the level.
    void Record(const std::string& room_name);
    /// The room that the map shows him in: scenes and games lie in it.
    std::string GetMapRoom() const;

  private:
    void close_what_is_open();
    void go();

    std::vector<std::string> places_; // the room, and what covers it, in the order of its opening
};

} // namespace game
