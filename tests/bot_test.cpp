// The bot plays with the mouse alone, as a player would: so what it plays can be played. It must
// not stop, need help, or ask for a thing that nobody made.
//
// While rooms are being built, the main story may end at a step that is not there yet. To play a
// part of it, say from where to where:
//
//     FROM=opn_hall TO=get_monogram ./test --gtest_filter='*Story*/1'
#include "tests/house/house.h"

#include "game/interface/interface.h"
#include "game/levels/common/hint_table.h"
#include "game/levels/common/item_use.h"
#include "game/levels/common/progress.h"
#include "game/levels/common/smart_hint.h"
#include "game/levels/level/story.h"
#include "game/names.h"
#include "game/shared/common.h"
#include "game/shared/profile_state.h"
#include "game/shared/room.h"
#include "game/tables.h"

#include <algorithm>
#include <cstdlib>
#include <deque>
#include <iostream>

namespace {

using namespace game;

class BotTest : public GameTest {
  protected:
    BotTest() {
        game.engine.configuration.edition.cheats = true;
        game.engine.journal.on_entry = [this](const engine::Journal::Entry& entry) {
            if (entry.kind == "trace") hear(entry.text);
        };
    }

    /// Until the bot stops, or it is so.
    void play(const std::function<bool()>& so) {
        stopped_ = false;
        game.engine.key('Q');
        constexpr double LONGEST = 3600;
        player.until([&] { return stopped_ || so(); }, LONGEST);
    }

    bool done(const std::string& step) { return level().progress.IsEventDone(step); }

    /// What a tester wants to know.
    std::string situation() {
        const Services& now = level();
        std::string text = "in " + now.room.GetCurrent() + " " + now.common.GetCurrentSubRoom() +
                           now.interface.GetCurrentComplexInv() + "\nOpen to the player:";
        for (const std::string& step : now.tables.progress_names)
            if (const HintRecord* record = now.hint.find(step);
                record && !done(step) && now.smart_hint.IsOpen(*record))
                text += " " + step;
        for (const std::string& gate : scene.children(now.room.GetCurrent()))
            if (gate.starts_with('g') && !gate.starts_with("gfx") && player.can_click(gate))
                text += " " + gate;
        text += "\nIt said:";
        for (const std::string& line : said_) text += "\n  " + line;
        return text;
    }

    std::string gave_up_at_; // the step that it could not do

  private:
    void hear(const std::string& line) {
        constexpr std::size_t MOST = 12;
        said_.push_back(line);
        if (said_.size() > MOST) said_.pop_front();
        stopped_ |= line == "BotLog: BotStop";
        if (line.starts_with("BotLog: BotStepSkip"))
            gave_up_at_ = line.substr(line.find('\'') + 1, line.rfind('\'') - line.find('\'') - 1);

        constexpr const char* HELP[] = {"програмно", "стандартный клик не удался"};
        constexpr const char* FAULT[] = {"no ", "ERROR", "Error", "Handle_Script_Error"};
        const bool helped = std::ranges::any_of(
            HELP, [&](const char* words) { return line.find(words) != std::string::npos; });
        const bool fault =
            std::ranges::any_of(FAULT, [&](const char* start) { return line.starts_with(start); });
        if (helped || (fault && !is_still_to_come(line)))
            ADD_FAILURE() << line << "\n" << situation();
    }

    /// A room, a widget or the rules of a chapter that nobody has made yet.
    bool is_still_to_come(const std::string& line) {
        constexpr std::string_view OPERATION = "no operation ";
        if (!line.starts_with(OPERATION)) return line.starts_with("no module at ");
        const std::string module = line.substr(OPERATION.size(), line.find('.') - OPERATION.size());
        return !game.engine.calls.loaded(module);
    }

    bool stopped_ = false;
    std::deque<std::string> said_;
};

class BotInSmallLevel : public BotTest, public testing::WithParamInterface<const char*> {};

TEST_P(BotInSmallLevel, does_every_step) {
    start_in(GetParam());
    const auto& steps = level().tables.progress_names;
    const auto all_done = [&] {
        return std::ranges::all_of(steps, [&](const std::string& step) { return done(step); });
    };
    play(all_done);
    EXPECT_TRUE(all_done()) << situation();
}

INSTANTIATE_TEST_SUITE_P(Levels, BotInSmallLevel, testing::Values("house", "workshop"),
                         [](const auto& level) { return std::string(level.param); });

// -- the main story

std::string wish(const char* variable) {
    const char* step = std::getenv(variable);
    return step ? step : "";
}

class MainStory : public BotTest, public testing::WithParamInterface<int> {
  protected:
    /// From the first logo on, as somebody who has never played.
    void begin() {
        game.start();
        click("obj_int_dialog_video_skip");
        ASSERT_TRUE(player.until([&] { return player.can_click("ted_dialog_addprofile"); }));
        player.type("Ada");
        click("dialog_addprofile_button_center");
        click("menu_but_play");
        click("dialog_gamemode_button_center");
        ASSERT_TRUE(player.until([&] { return level().room.GetCurrent() == "rm_entrypoint"; }));
        rest();
    }

    /// As if everything before that step had been done.
    void begin_at(const std::string& step) {
        start_in("level");
        std::string here = "rm_entrypoint";
        for (const std::string& before : level().tables.progress_names) {
            if (prefix(before) == "opn" && scene.exists("rm_" + short_name(before)))
                here = "rm_" + short_name(before);
            if (before == step) break;
            (*level().profile.track("std"))[before] = {{"done", 1}, {"start", 1}};
        }
        level().profile.track_common()["currentroom"] = here;
        reload();
    }

    /// Somebody has made the room, the scene or the puzzle that it belongs to, and the companion.
    bool is_built(const std::string& step) {
        const std::string place = short_name(step);
        if (const HintRecord* record = level().hint.find(step))
            return record->inv_obj != COMPANION || scene.exists(COMPANION);
        return prefix(step) == "opn" &&
               (scene.exists("rm_" + place) || scene.exists("ho_" + place));
    }

  private:
    void click(const std::string& button) {
        ASSERT_TRUE(player.until([&] { return player.can_click(button); })) << button;
        player.click(button);
    }
};

TEST_P(MainStory, can_be_played) {
    game.engine.random = engine::Random(static_cast<std::uint64_t>(GetParam()));
    if (GetParam() == 2) game.engine.platform.application_width = 1024; // a screen that is not wide
    const std::string from = wish("FROM");
    from.empty() ? begin() : begin_at(from);
    const std::string to = wish("TO").empty() ? MAIN_STORY.back() : wish("TO");
    play([&] { return done(to); });
    if (done(to)) return;
    if (!gave_up_at_.empty() && !is_built(gave_up_at_))
        std::cout << "Played as far as the story goes: " << gave_up_at_ << " is not built yet.\n";
    else
        ADD_FAILURE() << "stopped at " << gave_up_at_ << " " << situation();
}

/// He quits after every tenth step, and comes back.
TEST_P(MainStory, can_be_left_and_taken_up) {
    if (GetParam() > 1) return;
    begin_at("opn_entrypoint");
    const auto steps_done = [&] {
        return std::ranges::count_if(level().tables.progress_names,
                                     [&](const std::string& step) { return done(step); });
    };
    for (int visits = 0; !done("opn_workshop"); ++visits) {
        ASSERT_LT(visits, 60) << situation();
        const auto enough = steps_done() + 10;
        play([&] { return done("opn_workshop") || steps_done() >= enough; });
        ASSERT_FALSE(HasFailure());
        reload();
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, MainStory, testing::Range(1, 4), testing::PrintToStringParamName());

} // namespace
