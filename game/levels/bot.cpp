// The steps of the story that the bot cannot play by its general rules.
#include "game/console/bot/bot.h"
#include "game/core/modules.h"
#include "game/rules/progress.h"

#include <algorithm>

namespace game {

namespace {

/// The places of the berries in the puzzle box, by row and number, in pairs that are to be swapped.
const std::vector<std::string> BERRIES = {"1_1", "2_2", "1_3", "2_4", "1_2", "3_1",
                                          "1_4", "3_3", "2_1", "3_2", "2_3", "3_4"};

/// For a step of several clicks: each call makes the next one. After the last one, the bot goes on
/// as with any other step.
template<class Target, class Click>
Bot::StepHandler one_by_one(const std::vector<Target>& targets, Click click) {
    return [&targets, click, next = targets.begin()]() mutable {
        if (next == targets.end()) return false;
        click(*next++);
        return true;
    };
}

/// For a step of several clicks, each of which brings up the thing to click next. The last thing is
/// named first.
Bot::StepHandler furthest_of(std::vector<std::string> things, Bot& bot,
                             const engine::Engine& engine) {
    return [things = std::move(things), &bot, &engine] {
        for (const std::string& thing : things)
            if (const auto point = engine.pointer.reach(thing)) {
                bot.BotMouseClick(*point);
                return true;
            }
        return false;
    };
}

/// The things in Peter's diary. Only those that he speaks of at the moment take a click.
std::vector<std::string> things_in_diary(const engine::Scene& scene) {
    std::vector<std::string> things;
    if (!scene.exists("obj_piterdiary_panel")) return things;
    for (const std::string& page : scene.children("obj_piterdiary_panel"))
        for (const std::string& thing : scene.children(page)) things.push_back(thing);
    return things;
}

/// Presses the first of the right keys that is still up. If a wrong one is among the first three,
/// all come up by themselves.
bool press_code_key(Bot& bot, const engine::Scene& scene, const Progress& progress) {
    const Value down = progress.get("win_code", "state");
    for (const int key : {2, 5, 8})
        if (std::find(down.begin(), down.end(), key) == down.end()) {
            bot.BotMouseClick(scene.place("obj_jewelryshowcase_click_" + std::to_string(key)));
            return true;
        }
    return false;
}

class StoryGuide : public BotGuide {
  public:
    explicit StoryGuide(const Services& services) : BotGuide(services, "botcontroller_impl") {}

    void Init(Bot& bot) override {
        const auto click_berry = [this, &bot](const std::string& place) {
            bot.BotMouseClick(engine.scene.place("obj_casket_mmg1_get_" + place));
        };
        const auto clicks = [&](const std::string& step, std::vector<std::string> things) {
            bot.AddActionHandler(step, furthest_of(std::move(things), bot, engine));
        };
        clicks("clk_giftletter", {"gfx_gift_clk_giftletter_zone", "spr_gift_postal_11"});
        clicks("clk_floweronchain",
               {"spr_fencehole_black", "gfx_fencehole_clk_floweronchain_zone"});
        clicks("win_flashback", things_in_diary(engine.scene));
        clicks("win_sofaext",
               {"spr_sofaext_button_2", "spr_sofaext_button_1", "spr_sofaext_button_3"});
        bot.AddActionHandler("win_casket1", one_by_one(BERRIES, click_berry));
        bot.AddActionHandler("win_code",
                             [this, &bot] { return press_code_key(bot, engine.scene, progress); });
        // The game itself starts the drag that moves the lockpicks, which it cannot do while the
        // bot runs.
        bot.AddActionHandler("win_wardrobeext1", [this] {
            engine.calls.call("rm_dressingroomext", "Skip");
            return true;
        });
    }
};

const bool known = Modules::at<StoryGuide>("assets/levels/bot");

} // namespace

} // namespace game
