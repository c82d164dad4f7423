// The players' profiles: their names, which one plays, and its state. Each has a file of its own,
// since names are free text, and whoever has one is a player. A list beside them keeps their order,
// the current one, and the names of those whose file cannot be read just now.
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

    /// Whoever has a file joins the list. Where that was empty, the last player goes on.
    void find_players();
    /// Folder or files could not be read then, so that nobody knows who has played here.
    bool closed() const { return closed_; }

    std::vector<std::string> names() const;
    std::string current() const { return current_; } // "" where nobody plays

    /// Anything but a name of the list is ignored. Whoever played before can come back to the state
    /// that he leaves, even if the disk refuses it.
    void make_current(const std::string& name);
    /// Last in the list; false where the name stands there already or is empty.
    bool add(const std::string& name);
    void remove(const std::string& name);

    /// A state that is not whole is damaged where it is loaded, and never saved.
    bool (*is_whole)(const Value& state) = [](const Value& state) { return !state.empty(); };

    /// Replaces the whole state, or fails and changes nothing. Then nothing is saved either, until
    /// a load succeeds or the player begins anew.
    bool load();
    /// The current player gets another file. Tells where the old one lies, which is damaged; the
    /// answer is empty if it is gone. One that may be whole stays his, and then nobody plays.
    std::filesystem::path begin_anew();
    /// Begins to write list, current name and state, or nothing of it where nobody plays; and what
    /// others have left. A busy disk has its time: the game goes on.
    void begin_save();
    /// Waits for the disk, too. False where his own state is not saved: what was before stands.
    bool save();
    /// Begins to write what has changed. What the disk refuses is tried again and again.
    void save_changes();
    /// Saves the state as it is now, and keeps it so that the next load returns just that.
    void carry_over();

    /// What the game remembers of the current player. It is replaced whole by a load: keep no
    /// reference into it over a call.
    Value state = Value::object();

    /// Whoever tells the player that nothing is saved notes the time here; a save that succeeds
    /// clears it.
    std::optional<double> failure_told;
    /// If the game ended now, somebody's last steps would be lost.
    bool has_unsaved() const;

  private:
    struct Profile {
        std::string name, file = {}; // no file before the first save
        bool known = true;           // what its file holds: only then it is replaced
        Value left = {};             // if there is one, the next load returns just that
        Value saved = {};            // what was written last, unless the disk refused it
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
    void tell_of_failure();

    std::filesystem::path folder_;
    Bus& bus_;
    Journal& journal_;
    std::vector<Profile> list_;
    std::string current_;
    bool closed_ = false;
    std::atomic<int> newest_write_ = 0;
    std::future<std::vector<Write>> writing_; // goes first: it reads the rest
};

} // namespace engine
