// The players' profiles: their names, which one plays, and its state. Each profile has a numbered
// file of its own, since names are free text; a list keeps their order and the current one.
#pragma once

#include "engine/bus.h"
#include "engine/value.h"

#include <filesystem>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace engine {

class Profiles {
  public:
    enum class Status { chosen, none, damaged }; // damaged: the list cannot be read

    Profiles(std::filesystem::path folder, Bus& bus, Journal& journal);

    Status status() const;
    std::vector<std::string> names() const;
    std::string current() const { return current_; } // "" unless one is chosen

    /// Anything but a name of the list is ignored.
    void make_current(const std::string& name);
    /// Last in the list; false where the name stands there already or is empty. A damaged list is
    /// mended first.
    bool add(const std::string& name);
    void remove(const std::string& name);

    /// Makes a damaged list anew from the profiles' own files.
    void mend_list();

    /// A state that is not whole is damaged where it is loaded, and never saved: it may stand for
    /// one that could not be loaded.
    bool (*is_whole)(const Value& state) = [](const Value& state) { return !state.empty(); };

    /// Replaces the whole state, or fails and changes nothing.
    bool load();
    /// List, current name and state; without a current profile nothing. False where the disk
    /// refuses: what was saved before then stands.
    bool save();
    void save_changes();
    /// Saves the state as it is now, and keeps it so that the next load returns just that.
    void carry_over();

    /// What the game remembers of the current player. It is replaced whole by a load: keep no
    /// reference into it over a call.
    Value state = Value::object();

    /// Whoever tells the player that nothing is saved notes it here; it is so until a save
    /// succeeds.
    bool failure_is_told = false;

  private:
    struct Profile {
        std::string name, file;
    };
    const Profile* find(const std::string& name) const;
    std::vector<std::string> files() const;
    std::string free_file() const;
    bool write_list();
    bool told(bool saved, const std::string& what);

    std::filesystem::path folder_;
    Bus& bus_;
    Journal& journal_;
    std::vector<Profile> list_;
    std::string current_;
    bool damaged_ = false;
    std::set<std::string> known_; // files that were loaded or written; others are not replaced
    Value saved_;
    std::optional<Value> carried_;
};

} // namespace engine
