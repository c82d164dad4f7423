#include "game/interface/guide_book.h"

#include "engine/data_file.h"

namespace game {

GuideBook read_guide_book(const std::filesystem::path& file) {
    GuideBook book;
    if (!std::filesystem::exists(file)) return book;
    const engine::DataFile data(file);
    book.header = data.required(data.root(), "header");
    for (const auto& chapter : data.root().children("chapter")) {
        auto& [header, pages] = book.chapters.emplace_back();
        header = data.required(chapter, "header");
        for (const auto& page : chapter.children("page")) {
            auto& [place, to_do, images] = pages.emplace_back();
            place = data.required(page, "place");
            for (const auto& step : page.children("do")) to_do.push_back(step.text().get());
            for (const auto& image : page.children("image"))
                images.push_back(data.required(image, "src"));
        }
    }
    return book;
}

} // namespace game
