#include "game/console/record_list.h"

#include "game/presentation/cursor.h"

#include <algorithm>

namespace game {

namespace {

constexpr char SQUARE[] = "assets/shared/cheater/editor_back"; // 2 units wide and high
constexpr double LINE = 20;

} // namespace

RecordList::RecordList(const Services& services, std::string kind)
    : Services(services), kind_(std::move(kind)) {
    for (const auto& [side, columns] : {std::pair{"left", -1}, std::pair{"right", 1}}) {
        const std::string arrow = "obj_cheater_" + kind_ + "_arrow_" + side;
        scene.set(arrow, On::mouse_down, [this, columns = columns] { MoveList(columns); });
        scene.set(arrow, On::mouse_enter, [this] { cursor.ShCur(CURSOR_LEFT); });
        scene.set(arrow, On::mouse_leave, [this] { cursor.ShCur(CURSOR_DEFAULT); });
    }
}

void RecordList::Show(std::vector<Record> records) {
    records_ = std::move(records);
    scroll_ = 0;
    MoveList(0);
}

/// Scrolls by that many columns. Objects are made only for what is in view, and are reused.
void RecordList::MoveList(int columns) {
    scroll_ += columns;
    const std::string names = "cheater_" + kind_ + "_names";
    for (const std::string& column : scene.children(names)) scene.detach(column);
    scene.set(names, pos_x, -RECORD_WIDTH * scroll_);
    const int count = static_cast<int>(records_.size());
    int end = LINE_MAX_COUNT * (scroll_ + COLUMN_MAX_COUNT);
    if (!of_steps_ && count == end + 1) end = count; // one more room is not worth an arrow
    for (int number = LINE_MAX_COUNT * scroll_; number < std::min(end, count); ++number) {
        if (number % LINE_MAX_COUNT == 0) CreateColumn(number / LINE_MAX_COUNT);
        CreateRecord(number);
    }
    SetArrow("left", scroll_ > 0);
    SetArrow("right", end < count);
}

void RecordList::SetArrow(const char* side, bool shown) {
    scene.set("obj_cheater_" + kind_ + "_arrow_" + side, {{visible, shown}, {input, shown}});
}

void RecordList::CreateColumn(int number) {
    const std::string column = "cheater_" + kind_ + "_column_" + std::to_string(number + 1);
    if (!scene.exists(column)) scene.create(column, Kind::group);
    for (const std::string& record : scene.children(column)) scene.detach(record);
    scene.set(column, pos_x, RECORD_WIDTH * number);
    scene.attach(column, "cheater_" + kind_ + "_names");
}

void RecordList::CreateRecord(int number) {
    const Record& record = records_[number];
    const std::string name = kind_ + "_" + std::to_string(number + 1);
    const std::string back = "spr_cheater_" + name, text = "txt_cheater_" + name;
    if (!scene.exists(back)) make_objects(back, text);
    const double y = LINE * (number % LINE_MAX_COUNT);
    scene.set(text, pos_y, y);
    scene.set(text, Words::text, record.text);
    scene.set_text_color(text, record.text_color);
    scene.set(back, pos_y, y);
    scene.set_color(back, record.color);
    scene.set(back, On::mouse_down, record.click);
    scene.set(back, On::mouse_enter, [this, number] { light(number, true); });
    scene.set(back, On::mouse_leave, [this, number] { light(number, false); });
    scene.set(back + "_dm", {{alp, record.marks > 0},
                             {pos_x, -0.98 + 0.05 * record.marks},
                             {scale_x, record.marks / 21.0}});
    scene.set("obj_cheater_" + name + "_complex", alp, record.framed);
    const std::string column =
        "cheater_" + kind_ + "_column_" + std::to_string(number / LINE_MAX_COUNT + 1);
    scene.attach(back, column);
    scene.attach(text, column);
}

void RecordList::make_objects(const std::string& back, const std::string& text) {
    const auto square = [this](const std::string& name, const std::string& parent, Vec at,
                               Vec scale, double grey) {
        scene.create(name, Kind::picture, parent);
        scene.set(name, Words::res, SQUARE);
        scene.set(name, {{input, 0}, {width, 2}, {height, 2}, {pos_x, at.x}, {pos_y, at.y}});
        scene.set(name, scale_xy, scale);
        scene.set_color(name, {grey, grey, grey});
    };
    square(back, "", {}, {RECORD_WIDTH / 2.0, LINE / 2}, 1);
    scene.set(back, input, 1);
    square(back + "_dm", back, {}, {0, 1}, 0);
    scene.set_color(back + "_dm", {0.65, 0.65, 1});

    const std::string frame = "obj" + back.substr(3) + "_complex", side = back + "_complex_";
    scene.create(frame, Kind::group, back);
    square(side + "d", frame, {0, 0.85}, {1, 0.15}, 0.25);
    square(side + "u", frame, {0, -0.85}, {1, 0.15}, 0.25);
    square(side + "r", frame, {0.98, 0}, {0.02, 0.9}, 0.25);
    square(side + "l", frame, {-0.98, 0}, {0.02, 0.9}, 0.25);

    scene.create(text, Kind::text);
    scene.set(text, Words::font, "assets/shared/cheater/courier_new");
    scene.set(
        text,
        {{input, 0}, {disprawtext, 1}, {font_size, 12}, {align, -1}, {pos_x, -RECORD_WIDTH / 2.0}});
}

void RecordList::light(int number, bool over) {
    cursor.ShCur(over ? CURSOR_HAND : CURSOR_DEFAULT);
    for (int lit = of_steps_ ? LINE_MAX_COUNT * scroll_ : number; lit <= number; ++lit) {
        const Record& record = records_[lit];
        scene.set_color("spr_cheater_" + kind_ + "_" + std::to_string(lit + 1),
                        over ? record.lit : record.color);
    }
    if (of_steps_) // there may be more steps to the left
        scene.set("spr_cheater_" + kind_ + "_arrow_left", color_r, !over);
}

} // namespace game
