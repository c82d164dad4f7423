// Peter's diary: twelve memories on four pages. The player finds in its pictures what each of them
// speaks of, and so learns why Peter sleeps.
#pragma once

#include "game/core/services.h"

#include <map>
#include <string>

namespace game {

class Diary : Services {
  public:
    Diary(const Services& services, Action read) : Services(services), read_(std::move(read)) {}

    /// Opens the page that the player has reached.
    void open();
    void close();
    void hint() const;
    /// Makes the book's picture in the inventory show how far the player has read.
    void show_stage();

  private:
    bool is_read_now() const;
    void restore();
    void keep() const;
    bool complete(int memory) const;
    int first_left() const; // the first memory that is not complete
    int page() const;

    void show_memory();
    void find(const std::string& thing);
    void turn_page();
    void show_page();
    void speak(int memory) const;
    void make_way_for_it(bool open) const;

    const Action read_;
    std::map<std::string, int> found_; // 1 for a thing that has been found
};

} // namespace game
