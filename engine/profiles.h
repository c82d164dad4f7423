// The players' profiles: their names, the current player and their state. Every player has a file.
// Its name is made from the time, since players' names are free text. A separate list keeps the
// order of the players, who is the current one, and the names of those whose files cannot be read
// just now.
#pragma once

#include "engine/bus.h"
#include "engine/value.h"

#include <atomic>
#include <filesystem>
#include <future>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class Profiles {
  public:
    Profiles(std::filesystem::path folder, Bus& bus, Journal& journal);

    /// Adds every player who has a file to the list. If the list was empty, the one who played last
    /// becomes the current player.
    void find_players();
    /// True if the folder or its files could not be read, so it is unknown who has played here.
    bool closed() const { return closed_; }

    std::vector<std::string> names() const;
    std::string current() const { return current_; } // "" if there is none

    /// Ignores a name that is not in the list. The state of the previous player is kept for their
    /// return, even if it cannot be written to the disk.
    void make_current(const std::string& name);
    /// Adds a name at the end of the list; false if it is empty or in the list already.
    bool add(const std::string& name);
    void remove(const std::string& name);

    /// A state that fails this test counts as damaged when it is loaded, and is never saved.
    bool (*is_whole)(const Value& state) = [](const Value& state) { return !state.empty(); };

    /// Replaces the whole state, or fails and changes nothing. After a failure nothing is saved
    /// until a load succeeds or the player begins anew.
    bool load();
    /// Gives the current player a new file, and returns where their damaged one is now (empty if it
    /// was gone). If the old file may still be whole, they keep it, and there is no current player.
    std::filesystem::path begin_anew();
    /// Starts writing the state of the current player and the list (neither, if there is no current
    /// player), and the states that earlier players have left. Does not wait for the disk.
    void begin_save();
    /// The same, but waits for the disk. False if the state of the current player could not be
    /// saved; the one saved before is still there.
    bool save();
    /// Starts writing whatever has changed since the last save, or could not be written then.
    void save_changes();
    /// Saves the state as it is now, and keeps it so that the next load returns just that.
    void carry_over();

    /// What the game remembers about the current player. A load replaces all of it: keep no
    /// reference into it across calls.
    Value state = Value::object();

    /// When the player was last told that saving fails; a save that succeeds clears it.
    std::optional<double> failure_told;
    /// True if some player's last steps would be lost if the game ended now.
    bool has_unsaved() const;

  private:
    struct Profile {
        std::string name, file = {}; // no file before the first save
        bool known = true;           // its file was read or is new; any other is never overwritten
        Value left = {};             // set when player or level changes: the next load returns it
        Value saved = {};            // what was written last; null if that failed
    };
    /// A file on its way to the disk.
    struct Write {
        std::string player, file;
        Value content;
        bool done = false;
    };
    Profile* find(const std::string& name);
    Profile* owner_of_state();
    void leave_state();
    void write_changes();
    bool finish_writing();
    void report_failure();

    std::filesystem::path folder_;
    Bus& bus_;
    Journal& journal_;
    std::vector<Profile> list_;
    std::string current_;
    bool closed_ = false;
    std::atomic<int> newest_write_ = 0;
    std::future<std::vector<Write>> writing_; // destroyed first, as it reads the rest
};

} // namespace engine
