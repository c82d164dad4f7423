// Conversations, memories, notes, remarks and sounds in the parlour.
#include "tests/house/house.h"

#include "game/core/events.h"
#include "game/core/profile_state.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/presentation/character_dialog.h"
#include "game/presentation/effects.h"
#include "game/presentation/notes.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/presentation/typewriter.h"
#include "game/presentation/video_statics.h"
#include "game/rules/hint_button.h"
#include "game/rules/item_use.h"
#include "game/rules/locks.h"

using engine::Channel;
using engine::Setting;
using engine::Words;
using game::Sound;
using Log = std::vector<std::string>;

namespace {

constexpr char GO_ON[] = "obj_int_dialog_character_input";
constexpr char GO_ON_IN_STORY[] = "obj_int_dialog_story_input";

class ParlourTest : public HouseTest {
  protected:
    ParlourTest() {
        level().whereabouts.GotoRoom("rm_parlour");
        player.wait(2);
    }

    bool hears(const std::string& name) { return game.engine.sounds.playing(Sound::path(name)); }
    bool seen(const std::string& name) { return scene.get(name, game::alp) == 1; }
    std::string words(const std::string& text) { return scene.get(text, Words::text); }

    /// Starts the conversation of the parlour, or its memory.
    void begin(const std::string& step) {
        player.click("gfx_parlour_" + step + "_zone");
        player.wait(1);
    }
    void next(const std::string& panel) {
        player.click(panel);
        player.wait(1);
    }
};

TEST_F(ParlourTest, a_conversation_is_clicked_through) {
    int rings = 0;
    level().events.AddSubscriber("get_ring", [&] { ++rings; });
    level().interface.SetTask("leveltask_1");
    player.wait(1);
    begin("dlg_parlour_family");
    EXPECT_EQ(scene.get("obj_int_dialog_task", game::alp), 0)
        << "the task should make way for the conversation";
    EXPECT_EQ(words("txt_int_dialog_character"), "str_parlour_family_1");
    EXPECT_EQ(scene.get("txt_int_dialog_character", Words::param0), "Ada")
        << "the text should get the player's name";
    EXPECT_TRUE(hears("aud_rose_1_voc") || seen("vid_parlour_vid_rose_1_voc"));
    EXPECT_TRUE(seen("spr_parlour_family_voc_tom"));
    EXPECT_FALSE(seen("obj_parlour_family"));
    EXPECT_FALSE(player.can_click("gzz_parlour_desk"));

    next(GO_ON);
    EXPECT_TRUE(seen("vid_parlour_vid_tom_1_voc") && seen("spr_parlour_family_voc_rose"));
    EXPECT_FALSE(seen("vid_parlour_vid_rose_1_voc") || seen("spr_parlour_family_voc_tom"));
    const double frame = scene.get("vid_parlour_vid_tom_1_voc", game::frame);
    next(GO_ON); // the same voice goes on, and the text has smaller letters
    EXPECT_GT(scene.get("vid_parlour_vid_tom_1_voc", game::frame), frame + 60);
    EXPECT_LE(scene.get("txt_int_dialog_character", game::height), 100);
    EXPECT_EQ(rings, 0);
    next(GO_ON);
    EXPECT_EQ(rings, 1);
    EXPECT_FALSE(done("dlg_parlour_family"));
    next(GO_ON);
    EXPECT_EQ(rings, 1);
    EXPECT_TRUE(done("dlg_parlour_family") && done("get_ring"));
    EXPECT_TRUE(seen("obj_parlour_family"));
    EXPECT_EQ(scene.parent("dlg_parlour_family"), "");
    EXPECT_TRUE(player.can_click("gzz_parlour_desk"));
}

TEST_F(ParlourTest, a_skipped_conversation_still_gives_its_item) {
    int rings = 0;
    level().events.AddSubscriber("get_ring", [&] { ++rings; });
    begin("dlg_parlour_family");
    player.click("obj_int_dialog_character_skip");
    EXPECT_EQ(rings, 1);
    EXPECT_TRUE(done("dlg_parlour_family"));
    player.wait(1);
    EXPECT_TRUE(player.can_click("gzz_parlour_desk"));
}

TEST_F(ParlourTest, a_speaker_without_a_film_is_still_shown) {
    level().character_dialog.Start(
        {.dialog = "family", .phrases = {{.voice = "aud_rose_3_voc", .speaker = "rose"}}});
    player.wait(1);
    EXPECT_TRUE(seen("spr_parlour_family_voc_rose"));
}

TEST_F(ParlourTest, music_is_quieter_under_voices_unless_the_player_sets_its_volume) {
    const auto volumes = [&] {
        const auto& sounds = game.engine.sounds;
        return std::array{sounds.volume(Channel::voice), sounds.volume(Channel::soundtrack),
                          sounds.volume(Channel::env)};
    };
    using Volumes = std::array<double, 3>;
    const struct {
        Volumes set, during;
    } cases[] = {{{1, 0.2, 0.5}, {0.8, 0.3, 0.6}},
                 {{1, 1, 0.5}, {0.7, 0.2, 0.5}},
                 {{0.5, 0.1, 0.4}, {0.5, 0.1, 0.4}}};
    for (const auto& [set, during] : cases) {
        game.engine.settings.set(Setting::voice, set[0]);
        game.engine.settings.set(Setting::soundtrack, set[1]);
        game.engine.settings.set(Setting::env, set[2]);
        level().character_dialog.Start({.dialog = "family", .phrases = {{}}});
        EXPECT_EQ(volumes(), during);
        player.wait(1);
        next(GO_ON);
        EXPECT_EQ(volumes(), set);
    }
    level().character_dialog.Start({.dialog = "family", .phrases = {{}}});
    game.engine.settings.set(Setting::soundtrack, 0.6);
    player.wait(1);
    next(GO_ON);
    EXPECT_EQ(volumes(), (Volumes{0.5, 0.6, 0.4}));
}

TEST_F(ParlourTest, a_memory_plays_over_the_room) {
    game.engine.sounds.lengths[Sound::path("aud_bell")] = 60;
    level().sound.SoundSfx("aud_bell");
    begin("clk_portrait");
    EXPECT_TRUE(hears("aud_flashback_mus") && hears("aud_harbour_env") && hears("aud_bell"));
    EXPECT_FALSE(hears("aud_parlour_env") || hears("aud_fire_env"));
    EXPECT_FALSE(player.can_click("obj_int_dialog_story_skip"));
    player.wait(3);
    player.click(GO_ON_IN_STORY);
    player.wait(0.5);
    EXPECT_FALSE(player.can_click(GO_ON_IN_STORY))
        << "a slow double click should not skip a picture";
    player.wait(0.5);
    EXPECT_TRUE(hears("aud_parlour_env") && !hears("aud_harbour_env") && !hears("aud_bell"));
    EXPECT_EQ(scene.parent("vid_parlour_vid_flashback_1"), "");
    next(GO_ON_IN_STORY);
    EXPECT_TRUE(done("clk_portrait"));
    EXPECT_FALSE(hears("aud_flashback_mus"));
    EXPECT_FALSE(scene.exists("vid_parlour_vid_flashback_2"));
    EXPECT_TRUE(player.can_click("gzz_parlour_desk"));
}

TEST_F(ParlourTest, after_a_skipped_memory_the_room_is_heard_again) {
    begin("clk_portrait");
    player.wait(1);
    next("obj_int_dialog_story_skip");
    EXPECT_TRUE(done("clk_portrait"));
    EXPECT_TRUE(hears("aud_parlour_env") && !hears("aud_harbour_env"));
}

TEST_F(ParlourTest, a_note_is_read_and_put_back) {
    EXPECT_EQ(level().notes.count_in("zz_desk"), 1);
    level().notes.NoteRelaseLock("spr_desk_letter");
    EXPECT_EQ(level().notes.count_in("zz_desk"), 0);

    player.click("spr_parlour_card");
    EXPECT_EQ(level().notes.NoteHide(), 0) << "a note should not close while it is still opening";
    player.wait(0.5);
    EXPECT_TRUE(seen("spr_parlour_card_big") && player.can_click("spr_parlour_card_big"));
    EXPECT_TRUE(level().item_use.UseItemLock());
    player.click("spr_note_init_black_back");
    player.wait(0.5);
    EXPECT_FALSE(player.can_click("spr_parlour_card_big"));
    EXPECT_FALSE(level().item_use.UseItemLock());
    EXPECT_EQ(scene.get_place("spr_parlour_card_big"), (engine::Vec{512, 370}));

    scene.set("spr_desk_letter", game::alp, 0.5);
    player.click("gzz_parlour_desk");
    player.wait(1);
    level().whereabouts.CloseSubRoom();
    player.wait(1);
    EXPECT_EQ(scene.get("spr_desk_letter", game::alp), 0.5)
        << "a note that was not opened should stay as it was";

    player.click("gzz_parlour_desk");
    player.wait(1);
    player.click("spr_desk_letter");
    player.wait(1);
    level().whereabouts.CloseSubRoom();
    player.wait(1);
    EXPECT_FALSE(level().item_use.UseItemLock());
    EXPECT_TRUE(player.can_click("spr_parlour_card"));
    player.click("gzz_parlour_desk");
    player.wait(1);
    player.click("spr_desk_letter");
    player.wait(1);
    EXPECT_EQ(scene.place("spr_desk_letter_big"), scene.place("zz_desk"));
    level().hint_button.ButtonHint_Click(true);
    player.wait(1);
    EXPECT_FALSE(player.can_click("spr_desk_letter_big"))
        << "the note should close: it would cover the hint";
}

TEST_F(ParlourTest, the_cat_waits_while_nobody_sees_it) {
    const auto moves = [&] {
        return scene.get("vid_parlour_cat_sleeps", game::playing) != 0 ||
               scene.get("vid_parlour_cat_stretches", game::playing) != 0;
    };
    EXPECT_EQ(scene.parent("vid_parlour_cat_sleeps"), "obj_parlour_cat");
    game.engine.sounds.lengths[Sound::path("aud_cat")] = 60;
    int stretched = 0;
    for (int i = 0; i < 20; ++i) {
        ASSERT_TRUE(player.until([&] { return !moves(); }, 3));
        ASSERT_TRUE(player.until(moves, 3.1)) << "the cat should not rest for longer than 3 s";
        EXPECT_EQ(scene.children("obj_parlour_cat").size(), 1);
        stretched += hears("aud_cat");
    }
    EXPECT_GT(stretched, 0);
    ASSERT_TRUE(player.until([&] { return hears("aud_cat"); }));
    player.click("gzz_parlour_desk");
    player.wait(5);
    EXPECT_FALSE(moves() || hears("aud_cat"));
    level().whereabouts.CloseSubRoom();
    player.wait(0.6);
    EXPECT_TRUE(moves());
    level().whereabouts.GotoRoom("rm_hall");
    player.wait(5);
    EXPECT_FALSE(moves());
}

TEST_F(ParlourTest, a_hidden_figure_comes_back_with_one_of_its_sounds) {
    const std::string cat = "vid_parlour_cat_sleeps";
    game::VideoStatics& statics = level().statics;
    statics.VidStaticDetach(cat);
    statics.VidStaticInit(
        {.vid = {cat}, .owner = "rm_parlour", .root = "obj_parlour_cat", .sfx_rnd = {"aud_cat"}});
    statics.VidStaticPlay(cat);
    statics.VidStaticHide(cat);
    player.wait(1);
    EXPECT_FALSE(seen(cat) || hears("aud_cat"));
    statics.VidStaticShow(cat);
    EXPECT_TRUE(hears("aud_cat"));
    player.wait(1);
    EXPECT_TRUE(seen(cat));
}

TEST_F(ParlourTest, each_kind_of_place_has_its_own_music) {
    const auto music = [&] {
        player.wait(2);
        return hears("aud_ho_mus") ? "scene" : hears("aud_mg_mus") ? "puzzle" : "room";
    };
    Log heard;
    for (const char* place : {"ho_trunk", "rm_parlour", "mg_musicbox", "rm_parlour"}) {
        level().whereabouts.GotoRoom(place);
        heard.push_back(music());
    }
    EXPECT_EQ(heard, (Log{"scene", "room", "puzzle", "room"}));
}

TEST_F(ParlourTest, remarks_do_not_repeat) {
    auto& remarks = level().remarks;
    const auto shown = [&] {
        player.wait(1);
        return words("txt_int_blackbartext");
    };
    EXPECT_EQ(shown(), "bbt_opn_parlour");
    Log heard;
    for (int i = 0; i < 4; ++i) {
        remarks.ShowBbt("cold", 3);
        heard.push_back(shown());
    }
    EXPECT_EQ(heard, (Log{"bbt_cold_1", "bbt_cold_2", "bbt_cold_3", "bbt_cold_1"}));
    for (int i = 0; i < 30; ++i) {
        const std::string last = shown();
        remarks.WrongApply();
        ASSERT_NE(shown(), last);
        ASSERT_TRUE(game.engine.texts.has(shown())) << shown();
    }

    auto& state = level().profile.state();
    state["gamemode"] = 3;
    state["gamemode_custom"]["text"] = false;
    const std::string last = shown();
    remarks.ShowBbt("warm");
    EXPECT_EQ(shown(), last);
    remarks.ShowBbt("warm", {.name = "tom", .voice = "aud_tom_2_voc"});
    EXPECT_EQ(shown(), "bbt_warm") << "remarks of others should always be shown";
}

TEST_F(ParlourTest, a_text_is_typed) {
    scene.create("txt_page", engine::Kind::text, "rm_parlour");
    Log ends;
    auto& typewriter = level().typewriter;
    typewriter.PrintText("txt_page", "replaced", 3, [&] { ends.push_back("never"); });
    player.wait(0.5);
    typewriter.PrintText("txt_page", "Ключ №1", 0.7, [&] { ends.push_back("typed"); });
    player.wait(0.25);
    EXPECT_EQ(words("txt_page"), "Клю");
    EXPECT_EQ(ends, Log{});
    player.wait(0.5);
    EXPECT_EQ(words("txt_page"), "Ключ №1");
    EXPECT_EQ(scene.get("txt_page", game::disprawtext), 0);
    typewriter.PrintText("txt_page", "cut short", 3, [&] { ends.push_back("cut short"); });
    typewriter.ShowText("txt_page");
    typewriter.ShowText("txt_page");
    player.wait(4);
    EXPECT_EQ(ends, (Log{"typed", "cut short"}));
}

TEST_F(ParlourTest, things_found_together_ring_once_and_are_gone) {
    game.engine.journal.clear();
    const engine::Vec at = scene.place("spr_parlour_tom");
    for (const char* thing : {"spr_parlour_rose", "spr_parlour_tom"})
        level().effects.FxAnmObj(thing);
    EXPECT_EQ(scene.place("spr_parlour_tom"), at);
    EXPECT_EQ(game.engine.journal.texts("sound").size(), 1);
    player.wait(0.7);
    EXPECT_EQ(scene.parent("spr_parlour_tom"), "");
    player.wait(5);
    EXPECT_FALSE(scene.exists("fx_item_name_collect_spr_parlour_tom"));
}

/// Leaves the level or the room at various moments, and checks that no lock, timer or sound
/// remains.
TEST_F(ParlourTest, nothing_remains_of_what_the_player_has_interrupted) {
    const auto free = [&](const std::string& moment) {
        const auto& now = level();
        EXPECT_FALSE(now.locks.IsAnyCustomNow() || now.item_use.UseItemLock()) << moment;
        EXPECT_EQ(scene.get("obj_int_lock", game::input), 0) << moment;
        EXPECT_EQ(scene.get("obj_int_lock_room", game::input), 0) << moment;
        for (const std::string& timer : scene.children(game::Timers::HOLDER))
            if (!timer.ends_with("_static")) // those of the buttons always run
                ADD_FAILURE() << moment << ": " << timer << " still runs";
        for (const char* name :
             {"aud_rose_1_voc", "aud_flashback_1_voc", "aud_flashback_mus", "aud_harbour_env",
              "aud_sea", "aud_cat", "aud_fire_env", "aud_paperzoom_in"})
            EXPECT_FALSE(hears(name)) << moment << ": " << name << " still plays";
        for (const Channel channel : {Channel::voice, Channel::env, Channel::soundtrack})
            EXPECT_EQ(game.engine.sounds.volume(channel), 1) << moment;
        EXPECT_TRUE(player.can_click("gzz_hall_cupboard")) << moment;
    };
    const std::vector<std::pair<std::string, double>> moments = {
        {"gfx_parlour_dlg_parlour_family_zone", 0.1},
        {"gfx_parlour_dlg_parlour_family_zone", 2},
        {"gfx_parlour_clk_portrait_zone", 0.1},
        {"gfx_parlour_clk_portrait_zone", 6},
        {"spr_parlour_card", 0.1},
        {"spr_parlour_card", 2},
        {"gzz_parlour_desk", 0.1},
        {"gzz_parlour_desk", 2}};
    for (const auto& [thing, seconds] : moments) {
        const std::string moment =
            "interrupted " + std::to_string(seconds) + " s after a click on " + thing;
        player.click(thing);
        player.wait(seconds);
        reload();
        level().whereabouts.GotoRoom("rm_hall");
        player.wait(3);
        free(moment);
        level().whereabouts.GotoRoom("rm_parlour");
        player.wait(2);
        if (thing.starts_with("gfx")) continue; // the player cannot leave the room during these
        player.click(thing);
        player.wait(seconds);
        level().whereabouts.GotoRoom("rm_hall");
        level().whereabouts.CloseSubRoom();
        player.wait(3);
        free(moment + " by going to another room");
        level().whereabouts.GotoRoom("rm_parlour");
        player.wait(2);
    }
}

} // namespace
