// The travel map: the rooms of a chapter that the player has reached or can reach now, where there
// is something to do, and where the player is. A click on a room names it, another one leads there.
#pragma once

#include "game/interface/map_glass.h"
#include "game/interface/widget.h"

#include <set>

namespace game {

class IntMap : public Widget {
  public:
    explicit IntMap(const Services& services);

    void Show();
    void Close();
    bool CloseByKey() override;

  private:
    // A room is given by its short name. The scene data tells on which page it lies.
    std::string picture(const std::string& room) const { return "spr_map_impl_" + room; }
    std::string players_room() const;
    std::string page() const; // the one with the player's room
    std::vector<std::string> rooms_of(const std::string& page) const;
    void make_markers(const std::string& room);

    void UpdateMap();
    void ShowNewLocations();
    void uncover(const std::string& room, bool known);
    bool Entered(const std::string& room) const;
    bool can_be_reached(const std::string& room) const;
    bool something_to_do(const std::string& room) const;
    std::set<std::string> rooms_with_collectibles() const;

    void tap(const std::string& room);
    void hover(const std::string& way_out);
    bool make_way(Action next);
    void name_room(const std::string& room);
    void hide_name();
    void MapButtonJump(const std::string& room);

    MapGlass glass_;
    bool is_in_map_ = false;
    std::set<std::string> revealed_; // within reach, but not entered yet
    std::string named_;              // the room whose name is shown
    std::string tapped_;             // the room clicked last
};

} // namespace game
