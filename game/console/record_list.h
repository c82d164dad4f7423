// A list of names to click, in columns of 35. Five columns are in view; two arrows move them.
#pragma once

#include "game/core/services.h"

#include <vector>

namespace game {

class RecordList : private Services {
  public:
    struct Record {
        std::string text;
        Color text_color, color, lit; // `lit` replaces `color` under the pointer
        Action click;
        int marks = 0; // a bar of that length at its left
        bool framed = false;
    };

    /// `kind` is "room" or "progress".
    RecordList(const Services& services, std::string kind);

    /// Shows these records, from the first column on.
    void Show(std::vector<Record> records);

  private:
    static constexpr int LINE_MAX_COUNT = 35, COLUMN_MAX_COUNT = 5, RECORD_WIDTH = 160;

    void MoveList(int columns);
    void CreateColumn(int column);
    void CreateRecord(int number);
    void make_objects(const std::string& back, const std::string& text);
    void light(int number, bool over);
    void SetArrow(const char* side, bool shown);

    const std::string kind_;
    const bool of_steps_ = kind_ == "progress"; // a click makes all steps before it, too
    std::vector<Record> records_;
    int scroll_ = 0; // columns
};

} // namespace game
