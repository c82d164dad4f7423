// Letters and notes that can be read where they lie: a click on the small one shows it large, a
// click beside it puts it back.
#pragma once

#include "game/core/module.h"
#include "game/presentation/cursor.h"

#include <list>

namespace game {

struct Reading {
    std::string remark = {}; // what the hero says about it
    Action when_read = {};
    bool silent = false; // no sound of paper
};

class Notes : public Module {
  public:
    explicit Notes(const Services& services);

    void NoteInit(const std::string& closed, const std::string& opened, Reading reading = {});
    /// Lets the note's zone close when everything in it is done. Until then, the note keeps it
    /// open.
    void NoteRelaseLock(const std::string& closed);
    /// Closes the open note, and returns how many seconds that takes; 0 if none is fully open.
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
