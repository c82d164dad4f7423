// Two places that name a class alike in their headers are linked without a word, and one gets the
// other's code. A class that only its own file knows belongs into an unnamed namespace.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

TEST(Places, name_no_two_classes_alike) {
    const std::regex space(R"(namespace ([\w:]+) \{)"), kind(R"((?:class|struct) (\w+) [:{].*)");
    std::map<std::string, std::filesystem::path> named;
    const auto game = std::filesystem::path(ASSETS).parent_path() / "game";
    for (const std::filesystem::path& header :
         std::filesystem::recursive_directory_iterator(game)) {
        if (header.extension() != ".h") continue;
        std::ifstream in(header);
        std::string line, inside;
        for (std::smatch found; std::getline(in, line);)
            if (std::regex_match(line, found, space)) {
                inside += found.str(1) + "::";
            } else if (std::regex_match(line, found, kind)) {
                const auto [first, is_new] = named.emplace(inside + found.str(1), header);
                EXPECT_TRUE(is_new) << first->first << " in " << first->second << " and " << header;
            }
    }
    EXPECT_TRUE(named.contains("game::Steps"));
}
