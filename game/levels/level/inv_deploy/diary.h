// Peter's diary: twelve memories on four pages. In its pictures the player finds the things that
// each memory speaks of, and so learns why Peter sleeps.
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
    void hide_inventory(bool hidden) const;

    const Action read_;
    std::map<std::string, int> found_; // 1 for a thing that has been found
};

} // namespace game
