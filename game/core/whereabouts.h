// Where the player is, and how they get elsewhere. They are in a room of the story, or in a scene
// or minigame that belongs to it. A zone or the close-up of a thing may be open there, and a screen
// may cover it all: the inside of the puzzle box, an album, the credits. Room and Subroom only show
// what is decided here.
#pragma once

#include "game/core/module.h"

#include <optional>

namespace game {

class Whereabouts : public Module {
  public:
    explicit Whereabouts(const Services& services);

    // -- where the player is

    /// The player's room, scene or minigame, even while a screen covers it. The puzzle box counts
    /// as one while it is open. "" in the menu. What fills the screen is `room.GetCurrent()`.
    std::string GetCurrentRoom() const;
    /// The open zone; "" if there is none, or it has begun to close.
    std::string GetCurrentSubRoom() const;
    bool IsInSubRoom() const { return !GetCurrentSubRoom().empty(); }
    bool InCube() const;
    /// What the player is looking at: an open close-up, else an open zone, else what fills the
    /// screen.
    std::string GetNearest() const;

    // -- how the player gets elsewhere

    /// Goes through a gate. A zone grows out of the given point, or out of the pointer.
    void Gate_MDown(const std::string& gate, std::optional<Vec> zz_pos_beg = {});
    /// With `dontsave`, `to` is a screen that covers the present place; GoBack() leads back there.
    void GotoRoom(const std::string& to, bool dontsave = false);
    void GoBack();
    std::string GetWayBack() const; // where that leads
    /// Opens a screen of the menu, even over the room of a running chapter.
    void OpenScreen(const std::string& screen);
    /// Opens a zone; does nothing while another one is open or still closing.
    void GotoSubRoom(const std::string& zone, std::optional<Vec> pos_beg = {});
    void CloseSubRoom();
    /// Ends the replay of a single scene or game, and returns to the extras, where it was chosen.
    void LeaveReplay();

    // -- what the profile keeps of it

    /// Enters the place where the player left the level. Enters `room_name` instead if there is
    /// none, or if `forcibly` is true. If the place no longer exists, enters the room around it, or
    /// the first one of the act.
    void GotoStartRoom(const std::string& room_name, bool forcibly);
    /// Records where the player will be on returning to the level.
    void Record(const std::string& room_name);
    /// The room in which the map shows the player, also during a scene or minigame that belongs to
    /// it.
    std::string GetMapRoom() const;

  private:
    void close_what_is_open();
    void go();

    std::vector<std::string> places_; // the room, then the screens that cover it, the top one last
};

} // namespace game
