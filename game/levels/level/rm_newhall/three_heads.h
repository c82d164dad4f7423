// The lullaby for Hugo, Bruno and Pip: each of the pipe's three notes makes two heads sleepier and
// then wakes the third, unless all three sleep by then.
#pragma once

#include "game/places/puzzle.h"

#include <array>

namespace game {

/// Heads and notes are counted from 1.
struct Lullaby {
    static constexpr int COUNT = 3, ASLEEP = 1, AWAKE = 3;
    static int woken_by(int note) { return COUNT + 1 - note; }

    std::array<int, COUNT> levels = {AWAKE, AWAKE, AWAKE};
    int level(int head) const { return levels[head - 1]; }

    // The two effects of a note, one after the other.
    Lullaby lulled(int note) const;
    Lullaby woken(int note) const;

    bool solved() const { return levels == std::array{ASLEEP, ASLEEP, ASLEEP}; }
    bool possible() const;

    friend void to_json(Value& kept, const Lullaby& board) { kept = board.levels; }
    friend void from_json(const Value& kept, Lullaby& board) { kept.get_to(board.levels); }
};

class ThreeHeads : public PuzzleWith<Lullaby> {
  public:
    using PuzzleWith::PuzzleWith;

  private:
    void build() override;
    void show_board() override;
    void reset(Action end) override;
    void solve(Action end) override;

    void show_arrows(int note, bool shown);
    void press(int note);
    void sound_note(int note);
    void ring_bell();
    /// Fades the heads over to their new levels. `end` is called after that many seconds.
    void become(const Lullaby& next, double seconds, Action end);
};

} // namespace game
