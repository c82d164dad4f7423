// A book that tells how a game is played, read from an XML file:
//
//     <guide header="How to get on">
//         <chapter header="The house">
//             <page place="The hall">
//                 <do>Open the drawer of the cupboard and take the key.</do>
//                 <image src="drawer.png" />
//             </page>
//         </chapter>
//     </guide>
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace game {

struct GuideBook {
    struct Page {
        std::string place;
        std::vector<std::string> to_do, images; // images are file names without a folder
    };
    struct Chapter {
        std::string header;
        std::vector<Page> pages;
    };
    std::string header;
    std::vector<Chapter> chapters;
};

/// Reads a guide; empty if there is no such file. Throws engine::DataFault if it is faulty.
GuideBook read_guide_book(const std::filesystem::path& file);

} // namespace game
