// The steps of this game that the bot cannot play by its general rules.
#include "game/shared/cheater/bot.h"

namespace game {

void Bot::add_handlers() {
    // Clicks in their order. Whoever has made them all goes on like with any other step.
    const auto clicks = [this](std::vector<Vec> points) {
        return [this, points = std::move(points), next = std::size_t(0)]() mutable {
            if (next == points.size()) return false;
            BotMouseClick(points[next++]);
            return true;
        };
    };
    AddActionHandler("win_casket1", clicks({{58, 120},
                                            {972, 120},
                                            {167, 416},
                                            {866, 409},
                                            {308, 221},
                                            {367, 325},
                                            {54, 380},
                                            {568, 573},
                                            {652, 334},
                                            {729, 216},
                                            {465, 571},
                                            {980, 378}}));
    AddActionHandler("win_code", clicks({{486, 429}, {619, 426}, {523, 475}}));
    AddActionHandler("win_wardrobeext1", [this] { // two lockpicks at once
        engine.calls.call("rm_dressingroomext", "win_wardrobeext1");
        return true;
    });
}

} // namespace game
