// Lets the player swap the pieces of an Order (order.h): click one and then the other, or drop one
// on the other. Puzzles, minigames and the puzzle box use it.
//
//     Swapping hats_{*this, board.pieces, [this] { moved(); }};
//
//     void build() override { hats_.build({.pieces = numbered("spr_rack_hat", 8)}); }
//     void show_board() override { hats_.show(); }
//     void solve(Action end) override {
//         board = Hats::sorted();
//         hats_.fly(0.5, std::move(end));
//     }
//
// If a piece has a "<piece>_light", this comes up under the pointer. If it has a "<piece>_choise",
// this is shown while the piece waits for the second click.
#pragma once

#include "game/places/changes.h"

#include <optional>
#include <span>

namespace game {

class Swapping : Services {
  public:
    enum class By { drop, clicks };
    struct Setting {
        Objects pieces; // each still where it belongs: places and depths are read from there
        By by = By::drop;
        double seconds = 0.2; // of a swap
        double bow = 0;       // how far each swerves to let the other pass
        double lift = 0;      // or the height above its place from which it is set down
        std::string sound_take = {}, sound_leave = {}; // one is chosen, or not chosen any more
        std::string sound_put = {};
        bool lit_by_pointer = true;
        /// Moves two pieces that swap, instead of the usual flight. The order has changed already.
        std::function<void(int one, int other)> cross = {};
    };
    /// `swapped` is called when both have landed. The player's clicks are still locked then.
    Swapping(const Services& services, std::span<int> order, Action swapped)
        : Services(services), order_(order), swapped_(std::move(swapped)) {}

    void build(Setting setting);
    // Both put all pieces where the order says: at once, or with a flight. The sound of the flight
    // is heard only if a piece has to move.
    void show();
    void fly(double seconds, Action end, const std::string& sound_of_flight = "");
    /// Marks a piece as chosen by the first click, or none.
    void choose(std::optional<int> piece);

  private:
    struct Place {
        Vec at;
        double depth;
    };
    const std::string& object(int piece) const { return setting_.pieces[piece - 1]; }
    const Place& place_of(int piece) const;

    void click(int piece);
    void take(int piece);
    void drop(int piece);
    void swap(int one, int other);
    void send(int piece, double seconds, double bow = 0);
    void hear(const std::string& name);

    const std::span<int> order_;
    const Action swapped_;
    Setting setting_;
    std::vector<Place> places_;
    std::optional<int> chosen_;
};

} // namespace game
