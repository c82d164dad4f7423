// The shapes of the pointer.
#pragma once

#include "game/core/module.h"
#include "game/core/tables.h"

namespace game {

enum CursorShape {
    CURSOR_NULL,
    CURSOR_DEFAULT,
    CURSOR_LOUPE,
    CURSOR_GET,
    CURSOR_HAND,
    CURSOR_USE,
    CURSOR_DOWN,
    CURSOR_UP,
    CURSOR_LEFT,
    CURSOR_RIGHT,
    CURSOR_LOCK,
    CURSOR_SNOW,
    CURSOR_SIMON_USE,
    CURSOR_SIMON_DRAG,
    CURSOR_SIMON_HOWER,
    CURSOR_HELPER2,
    CURSOR_HELPER2_DRAG,
    CURSOR_HELPER2_HOWER,
    CURSOR_HELPER3,
    CURSOR_HELPER3_DRAG,
    CURSOR_HELPER3_HOWER
};

class Cursor : public Module {
  public:
    explicit Cursor(const Services& services);

    /// Shows a shape, in the companion's present form if it is one of his; always the default one
    /// if the game's mode has no helpful cursors.
    void ShCur(CursorShape cursor);

    enum CompanionForm { ELF, MOUSE, FAIRY };
    /// Who goes with the player now; an elf without a name before the first one comes.
    Companion companion() const;
};

} // namespace game
