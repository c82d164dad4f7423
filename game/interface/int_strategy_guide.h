// The strategy guide: a book that tells what to do in each place of the story. It opens where it
// was closed.
#pragma once

#include "game/interface/widget.h"

namespace game {

class IntStrategyGuide : public Widget {
  public:
    explicit IntStrategyGuide(const Services& services);

    void Show();
    void Hide();
    bool CloseByKey() override;

  private:
    struct Page {
        std::string header, place, text;
        std::vector<std::string> images;
    };
    void read();
    void add_to_contents(const std::string& chapter, int first_page);
    void turn_to(int page);
    void head(const std::string& title, const std::string& number);
    void write(const Page& page);
    void ImageShow(std::size_t slot);

    static constexpr int CONTENTS = -1;
    std::string header_;      // of the contents
    std::vector<Page> pages_; // of all chapters, numbered from 1
    int page_ = CONTENTS;
    std::string sheet_; // the contents or the page, whichever is shown
    bool active_ = false;
};

} // namespace game
