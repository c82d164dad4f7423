// The bot plays with the mouse alone, so whatever it can play, a player can. The test fails if the
// bot needs help, or asks for something that does not exist.
#pragma once

#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/rules/hint_table.h"
#include "game/rules/progress.h"
#include "game/rules/smart_hint.h"
#include "tests/house/house.h"

#include <algorithm>
#include <deque>

class BotTest : public GameTest {
  protected:
    BotTest() {
        game.engine.configuration.edition.cheats = true;
        game.engine.journal.on_entry = [this](const engine::Journal::Entry& entry) {
            if (entry.kind == "trace") hear(entry.text);
        };
    }

    /// Lets the bot play until it stops, or until `so` is true.
    void play(const std::function<bool()>& so) {
        stopped_ = false;
        // The bot clicks a place even if something covers it for a moment, and the button on the
        // notification of a find would lead it out of the chapter.
        scene.set("btn_int_panel_notification_achievement_goto", game::input, 0);
        game.engine.key('Q');
        constexpr double LONGEST = 7200;
        player.until([&] { return stopped_ || so(); }, LONGEST);
    }

    /// Stops the bot, so that the test can use the mouse.
    void stop_bot() {
        if (!stopped_) game.engine.key('Q');
    }

    /// Where the bot is, what a player could do there, and what the bot has said.
    std::string situation() {
        const game::Services& now = level();
        std::string text =
            "in " + now.room.GetCurrent() + " " + now.whereabouts.GetCurrentSubRoom() +
            now.interface.GetCurrentComplexInv() + "\nSteps and gates that are open:";
        for (const std::string& step : now.tables.progress_names)
            if (const game::HintRecord* record = now.hint.find(step);
                record && now.progress.has_record(step) && !done(step) &&
                now.smart_hint.IsOpen(*record))
                text += " " + step;
        for (const std::string& gate : scene.children(now.room.GetCurrent()))
            if (gate.starts_with('g') && !gate.starts_with("gfx") && player.can_click(gate))
                text += " " + gate;
        text += "\nThe bot's last lines:";
        for (const std::string& line : said_) text += "\n  " + line;
        return text + "\n" + reason();
    }

    std::string gave_up_at_; // the step that the bot could not make

  private:
    /// Where the bot stopped, and why.
    std::string reason() {
        const std::string& step = gave_up_at_;
        if (step.empty()) return "The bot is still playing.";
        const game::HintRecord* record = level().hint.find(step);
        if (!record)
            return "It stopped at " + step + ": the hint table does not say how to make it.";
        const std::string& target = record->type == "get" ? record->get_obj : record->use_place;
        const std::string& place = record->zz.empty() ? record->room : record->zz;
        const auto stopped_because = [&](const std::string& what) {
            return "It stopped at " + step + " in " + place + ": " + what;
        };
        if (record->type == "use" && !scene.exists(record->inv_obj))
            return stopped_because("there is no " + record->inv_obj + ".");
        if (!scene.exists(target)) return stopped_because("there is no " + target + ".");
        if (!player.can_click(target)) return stopped_because("no click reaches " + target + ".");
        return stopped_because("a click on " + target + " did not complete it.");
    }

    void hear(const std::string& line) {
        constexpr std::size_t MOST = 12;
        said_.push_back(line);
        if (said_.size() > MOST) said_.pop_front();
        stopped_ |= line == "BotLog: BotStop";
        const std::size_t quote = line.find('\'') + 1; // the first name in quotes is the step
        if (line.starts_with("BotLog: BotStepSkip") || line.find("prg_current >> '") != line.npos)
            gave_up_at_ = line.substr(quote, line.find('\'', quote) - quote);

        // In the bot's own language: "by program", "the usual click failed".
        constexpr const char* HELP[] = {"програмно", "стандартный клик не удался"};
        constexpr const char* FAULT[] = {"no ", "ERROR", "FATAL", "Error", "Handle_Script_Error"};
        const bool helped = std::ranges::any_of(
            HELP, [&](const char* words) { return line.find(words) != std::string::npos; });
        const bool fault =
            std::ranges::any_of(FAULT, [&](const char* start) { return line.starts_with(start); });
        if (helped || fault) ADD_FAILURE() << line << "\n" << situation();
    }

    bool stopped_ = false;
    std::deque<std::string> said_;
};
