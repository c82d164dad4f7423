// If two places use the same name for a class, they are linked without an error, and one gets the
// other's code. So a class that only its own file knows belongs in an unnamed namespace.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

TEST(Places, do_not_use_the_same_class_name_twice) {
    const std::regex space(R"(namespace ([\w:]+) \{)"), kind(R"((?:class|struct) (\w+) [:{].*)");
    std::map<std::string, std::filesystem::path> named;
    const auto root = std::filesystem::path(ASSETS).parent_path();
    for (const char* folder : {"game", "tests"})
        for (const std::filesystem::path& file :
             std::filesystem::recursive_directory_iterator(root / folder)) {
            if (file.extension() != ".h" && file.extension() != ".cpp") continue;
            std::ifstream in(file);
            std::string line, inside;
            for (std::smatch found; std::getline(in, line);)
                if (line == "namespace {") {
                    while (std::getline(in, line) && line != "} // namespace") continue;
                } else if (std::regex_match(line, found, space)) {
                    inside += found.str(1) + "::";
                } else if (std::regex_match(line, found, kind)) {
                    const auto [first, is_new] = named.emplace(inside + found.str(1), file);
                    EXPECT_TRUE(is_new) << "two classes are called " << first->first << ", in "
                                        << first->second << " and " << file;
                    EXPECT_EQ(file.extension(), ".h")
                        << found.str(1) << " in " << file << " belongs in an unnamed namespace";
                }
        }
    EXPECT_TRUE(named.contains("game::Steps"));
}
