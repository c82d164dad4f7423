// Ambience, music, effects and voices.
#include "tests/house/house.h"

#include "game/core/subroom.h"
#include "game/core/whereabouts.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>

using game::Sound;
using Names = std::vector<std::string>;

namespace {

class SoundTest : public HouseTest {
  protected:
    /// Those of `names` that are playing now.
    Names heard(const Names& names) {
        Names playing;
        for (const std::string& name : names)
            if (game.engine.sounds.playing(Sound::path(name))) playing.push_back(name);
        return playing;
    }
    /// The number of the track between scenes; 0 for none.
    int track() {
        for (int n = 1; n <= 13; ++n)
            if (!heard({"aud_track" + std::to_string(n) + "_mus_env"}).empty()) return n;
        return 0;
    }
    bool track_begins() {
        return player.until([this] { return track() != 0; }, 3);
    }
    long plays(const std::string& name) {
        return std::ranges::count_if(game.engine.journal.entries(), [&](const auto& entry) {
            return entry.kind == "sound" && entry.text.starts_with("play " + Sound::path(name));
        });
    }

    Sound& sound = level().sound;
};

TEST_F(SoundTest, ambience_follows_the_player) {
    const Names all = {"hall", "drip", "kitchen", "memory"};
    sound.SoundEnvInit("drip", "rm_hall", {}, {"clk_drawer"});
    level().whereabouts.GotoRoom("rm_hall");
    player.wait(1.5);
    sound.SoundEnv("hall", Sound::Env::add);
    EXPECT_EQ(heard(all), (Names{"hall", "drip"}));

    level().subroom.Open("zz_cupboard", {240, 420}, {512, 350});
    EXPECT_EQ(heard(all), Names{"hall"});
    player.wait(1);
    level().subroom.Close();
    EXPECT_EQ(heard(all), (Names{"hall", "drip"}));
    player.wait(1);

    sound.SoundEnvSwap("memory");
    EXPECT_EQ(heard(all), Names{"memory"});
    sound.SoundEnv("drip", Sound::Env::remove);
    sound.SoundEnvSwap("");
    EXPECT_EQ(heard(all), Names{"hall"});

    sound.SoundEnvSwap("memory");
    sound.SoundEnv("kitchen");
    EXPECT_EQ(heard(all), Names{"kitchen"});

    level().progress.SetEventDone("clk_drawer");
    level().whereabouts.GotoRoom("rm_hall");
    player.wait(1.5);
    EXPECT_EQ(heard(all), Names{"kitchen"});
}

TEST_F(SoundTest, a_zone_that_closes_as_the_player_leaves_brings_no_ambience_back) {
    sound.SoundEnvInit("drip", "rm_hall");
    level().subroom.Open("zz_cupboard", {240, 420}, {512, 350});
    player.wait(1);
    level().whereabouts.GotoRoom("rm_kitchen");
    level().subroom.Close();
    player.wait(2);
    EXPECT_EQ(heard({"drip"}), Names{});
}

TEST_F(SoundTest, tracks_follow_each_other_and_stop_for_themes) {
    for (int i = 0, before = 0; i < 40; ++i) {
        ASSERT_TRUE(track_begins());
        ASSERT_NE(std::exchange(before, track()), track());
        ASSERT_TRUE(player.until([&] { return track() == 0; }, 141));
    }
    ASSERT_TRUE(track_begins());
    sound.SoundTheme("menu/rm_extra/aud_choir_mus"); // its name has a folder
    EXPECT_TRUE(game.engine.sounds.playing("assets/levels/menu/rm_extra/aud_choir_mus"));
    EXPECT_EQ(track(), 0);
    sound.SoundHoTheme();
    EXPECT_EQ(heard({"aud_ho_mus"}), Names{"aud_ho_mus"});
    EXPECT_EQ(track(), 0);
    sound.SoundVid("vid_ghost");
    EXPECT_EQ(heard({"aud_ho_mus", "aud_ghost"}), Names{"aud_ghost"});
    sound.SoundVid("");
    level().progress.SetEventDone("get_key");
    EXPECT_EQ(heard({"aud_ho_mus", "aud_ghost"}), Names{});
    EXPECT_FALSE(track_begins()) << "no track should begin before the scene is over";
    sound.SoundHoTheme(false);
    EXPECT_TRUE(track_begins());
}

TEST_F(SoundTest, a_player_who_never_rests_also_hears_music) {
    sound.SoundTheme("");
    for (int step = 0; step < 4; ++step) {
        level().progress.SetEventDone("get_key");
        player.wait(1);
    }
    EXPECT_NE(track(), 0);
}

TEST_F(SoundTest, no_track_begins_during_a_film_or_while_the_story_goes_on_by_itself) {
    sound.SoundVid("vid_ghost", 10);
    level().progress.SetEventDone("get_key");
    player.wait(9.9);
    EXPECT_EQ(track(), 0);
    level().locks.Lock(1);
    sound.SoundVid("");
    EXPECT_FALSE(track_begins());
    level().locks.Lock(0);
    EXPECT_TRUE(track_begins());
}

TEST_F(SoundTest, effects_overlap_and_voices_do_not) {
    sound.SoundSfx("knock");
    sound.SoundSfx("knock");
    for (int i = 0; i < 3; ++i) sound.PlayGetSound();
    EXPECT_EQ(plays("knock"), 2);
    EXPECT_EQ(plays("aud_get"), 1);
    player.wait(0.1);
    sound.PlayGetSound();
    EXPECT_EQ(plays("aud_get"), 2);
    sound.SoundSfx("");
    EXPECT_EQ(heard({"knock"}), Names{});

    sound.SoundVoice("ada");
    sound.SoundVoice("ben");
    EXPECT_EQ(heard({"ada", "ben"}), Names{"ben"});
}

TEST_F(SoundTest, a_film_without_a_recorded_voice_has_subtitles) {
    const std::string line = "txt_int_dialog_video_subtitle";
    run(level(), {game::tell({.video = "vid_cellar_dawn", .voice = "aud_dawn_voc"})});
    player.wait(2);
    EXPECT_EQ(scene.get(line, engine::Words::text), "srt_dawn_voc");
    EXPECT_EQ(scene.get(line, game::alp), 1);
    player.wait(4);
    EXPECT_EQ(scene.get(line, game::alp), 0);
}

} // namespace
