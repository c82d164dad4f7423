// The table that gives names their sounds. Names that the game puts together as it runs are checked
// wherever a test plays them (tests/house/ear.h).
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
    EXPECT_EQ(table.sound_of("assets/levels/common/audio/aud_win_cerber"), "dog");
    EXPECT_EQ(table.sound_of("aud_win_mg"), "win");
    EXPECT_EQ(table.sound_of("aud_intro_voc"), "");
    EXPECT_TRUE(table.provides_for("aud_intro_voc"));
    EXPECT_EQ(table.sound_of("aud_win_mg/aud_unheard_of"), "put");
    EXPECT_FALSE(table.provides_for("aud_unheard_of"));
}

TEST_F(SoundNames, each_sound_has_a_text_and_each_text_is_heard) {
    std::set<std::string> named, written;
    for (const auto& rule : table.rules())
        if (!rule.sound.empty()) named.insert(rule.sound);
    for (const fs::path& file : fs::recursive_directory_iterator(assets / "sounds"))
        if (file.extension() == ".abc" || file.extension() == ".sox") written.insert(file.stem());
    EXPECT_EQ(named, written);
}

TEST_F(SoundNames, every_name_that_the_game_spells_out_is_provided_for) {
    const std::regex whole_name(R"re(["/](aud_\w*[a-z0-9])"(?! \+))re");
    int names = 0;
    for (const auto& file : fs::recursive_directory_iterator(assets.parent_path() / "game")) {
        if (!file.is_regular_file()) continue;
        std::ifstream code(file.path());
        for (std::string line; std::getline(code, line);) {
            if (line.find("aud_") == std::string::npos) continue;
            for (std::sregex_iterator name(line.begin(), line.end(), whole_name), end; name != end;
                 ++name, ++names)
                EXPECT_TRUE(table.provides_for(name->str(1))) << name->str(1) << " in " << file;
        }
    }
    EXPECT_GT(names, 500);
}

} // namespace
