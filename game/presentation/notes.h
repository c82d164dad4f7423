// Letters and notes that can be read where they lie: a click on the small one shows it large, a
// click beside it puts it back.
#pragma once

#include "game/core/module.h"
#include "game/presentation/cursor.h"

#include <list>

namespace game {

struct Reading {
    std::string remark = {}; // what the hero says to it
    Action when_read = {};
    bool silent = false;
};

class Notes : public Module {
  public:
    explicit Notes(const Services& services);

    void NoteInit(const std::string& closed, const std::string& opened, Reading reading = {});
    /// A zone with a note in it stays open when all is done there, unless the note is released.
    void NoteRelaseLock(const std::string& closed);
    /// Closes the one that is open, and answers how long that takes; 0 when none is.
    double NoteHide();

    /// How many notes keep that place open.
    int count_in(const std::string& place) const;

  private:
    struct Note {
        std::string closed, opened, place;
        Vec rest; // where the opened one belongs
        Reading reading;
        bool holds = true, was_opened = false;
    };
    void write_in_ink(const std::string& object);
    void open(Note& note);
    void move(const Note& note, bool opening, Action end);
    void put_back(const Note& note);
    void bind(const std::string& object, CursorShape shape, Action click);

    std::list<Note> notes_;
    const Note* open_ = nullptr;
    bool moving_ = false;
};

} // namespace game
