#include "game/console/command_field.h"

#include <array>

namespace game {

namespace {

constexpr char FIELD[] = "ted_cheater_execute";
constexpr char KEYBOARD[] = "cheater_console_keyboard_keys";

/// The letters on the keys, row by row. Where there is a blank, the key keeps the label that it
/// has: that of a wide key never changes, and most digits and signs stay the same with Shift.
using Layout = std::array<std::string_view, 4>;
constexpr Layout LETTERS = {"qwertyuiop ", "asdfghjkl", " zxcvbnm ", " , ."};
constexpr Layout CAPITALS = {"QWERTYUIOP ", "ASDFGHJKL", " ZXCVBNM ", " , ."};
constexpr Layout DIGITS = {"1234567890 ", "#/{}()*:\"", " []+=-_; ", " , ."};
constexpr Layout SIGNS = {"           ", " \\      '", "         ", " , ."};

std::string key(std::size_t row, std::size_t column) {
    return "cheater_console_keyboard_keys_" + std::to_string(row + 1) + "_" +
           std::to_string(column + 1);
}

} // namespace

CommandField::CommandField(const Services& services) : ConsolePart(services) {
    bind_button("spr_cheater_console_clear", [this] { ConsoleClearDown(); });
    bind_button("spr_cheater_console_keyboard", [this] { toggle_keyboard(); }, 0.9);
    InitKeyboard();
}

std::string CommandField::text() const {
    return scene.get(FIELD, Words::text);
}

void CommandField::ConsoleClearDown() {
    scene.set(FIELD, Words::text, "");
}

bool CommandField::run() {
    const std::string line = text(), called = line.substr(0, line.find('('));
    const std::size_t dot = called.find('.');
    const Handler command = engine.calls.binding(line);
    if (!command || !engine.calls.offers(called.substr(0, dot), called.substr(dot + 1))) {
        engine.journal.trace("ERROR console can't execute '" + line + "'");
        return false;
    }
    command({FIELD});
    return true;
}

// -- the keys on the screen

void CommandField::InitKeyboard() {
    for (std::size_t row = 0; row < LETTERS.size(); ++row)
        for (std::size_t column = 0; column < LETTERS[row].size(); ++column) {
            const std::string letter = "txt_" + key(row, column);
            bind_button("spr_" + key(row, column),
                        [=, this] { Down(scene.get(letter, Words::text)); });
        }
    const auto own = [this](std::size_t row, std::size_t column, Action action) {
        scene.set("spr_" + key(row, column), On::mouse_down, std::move(action));
    };
    own(0, 10, [this] { Backspace(); });
    own(2, 0, [this] { ShiftDown(); });
    own(2, 8, [this] { Execute(); });
    own(3, 0, [this] { Switch(); });
    own(3, 2, [this] { Space(); });
}

void CommandField::toggle_keyboard() {
    const bool shown = scene.get(KEYBOARD, visible) == 0;
    scene.set(KEYBOARD, {{visible, shown}, {input, shown}});
    digits_ = shift_ = false;
    if (shown) Update();
}

void CommandField::Update() {
    const Layout& layout = digits_ ? shift_ ? SIGNS : DIGITS : shift_ ? CAPITALS : LETTERS;
    for (std::size_t row = 0; row < layout.size(); ++row)
        for (std::size_t column = 0; column < layout[row].size(); ++column)
            if (const char letter = layout[row][column]; letter != ' ')
                scene.set("txt_" + key(row, column), Words::text, std::string(1, letter));
}

/// Types a symbol. Shift applies to one symbol only.
void CommandField::Down(const std::string& symbol) {
    scene.set(FIELD, Words::text, text() + symbol);
    if (shift_) ShiftDown();
}

void CommandField::Backspace() {
    const std::string line = text();
    if (line.empty()) return;
    scene.set(FIELD, Words::text,
              std::string(engine::first_characters(line, engine::characters(line) - 1)));
}

void CommandField::ShiftDown() {
    shift_ = !shift_;
    Update();
}

/// Changes between letters and digits. The key names the layout that the next press leads to.
void CommandField::Switch() {
    scene.set("txt_" + key(3, 0), Words::text, digits_ ? "123" : "abc");
    digits_ = !digits_;
    shift_ = false;
    Update();
}

void CommandField::Execute() {
    const std::string command = text();
    if (run()) engine.journal.trace("Code executed: " + command);
    toggle_keyboard();
}

} // namespace game
