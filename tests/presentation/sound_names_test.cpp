// The table assets/sounds/names.txt, which says what is heard for each name. Names that the game
// puts together at run time are checked whenever a test plays them (tests/house/ear.h).
#include "tests/house/house.h"

#include <fstream>
#include <regex>
#include <set>

namespace {

namespace fs = std::filesystem;

class SoundNames : public GameTest {
  protected:
    const engine::SoundNames& table = game.engine.sound_names;
    const fs::path assets = game.engine.folders.assets;
};

TEST_F(SoundNames, the_first_pattern_that_fits_decides) {
    EXPECT_EQ(table.sound_of("assets/levels/common/audio/aud_win_cerber"), "fife");
    EXPECT_EQ(table.sound_of("aud_win_mg"), "win");
    EXPECT_EQ(table.sound_of("aud_intro_voc"), "");
    EXPECT_TRUE(table.provides_for("aud_intro_voc"));
    EXPECT_EQ(table.sound_of("aud_win_mg/aud_unheard_of"), "put");
    EXPECT_FALSE(table.provides_for("aud_unheard_of"));
}

TEST_F(SoundNames, each_sound_has_a_text_and_each_text_is_used) {
    std::set<std::string> named, written;
    for (const auto& rule : table.rules())
        if (!rule.sound.empty()) named.insert(rule.sound);
    for (const fs::path& file : fs::recursive_directory_iterator(assets / "sounds"))
        if (file.extension() == ".abc" || file.extension() == ".sox") written.insert(file.stem());
    for (const std::string& sound : named)
        EXPECT_TRUE(written.contains(sound)) << sound << " is in names.txt, but has no text";
    for (const std::string& sound : written)
        EXPECT_TRUE(named.contains(sound)) << sound << " has a text, but is not in names.txt";
}

TEST_F(SoundNames, every_sound_name_in_the_code_is_in_the_table) {
    const std::regex whole_name(R"re(["/](aud_\w*[a-z0-9])"(?! \+))re");
    int names = 0;
    for (const auto& file : fs::recursive_directory_iterator(assets.parent_path() / "game")) {
        if (!file.is_regular_file()) continue;
        std::ifstream code(file.path());
        for (std::string line; std::getline(code, line);) {
            if (line.find("aud_") == std::string::npos) continue;
            for (std::sregex_iterator name(line.begin(), line.end(), whole_name), end; name != end;
                 ++name, ++names)
                EXPECT_TRUE(table.provides_for(name->str(1)))
                    << name->str(1) << " in " << file << " is not in assets/sounds/names.txt";
        }
    }
    EXPECT_GT(names, 500);
}

} // namespace
