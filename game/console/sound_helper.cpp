#include "game/console/sound_helper.h"

#include "game/core/events.h"
#include "game/rules/hint_table.h"

#include <cmath>

namespace game {

SoundHelper::SoundHelper(const Services& services) : Module(services, "cheater") {
    SoundHelperAdd("AnimPlay", 5);
    SoundHelperAdd("ActionsDone", 5);
    SoundHelperAdd("UsePlace", 1);
    motion.on_played = [this](const engine::Object& sprite) { animation_ended(sprite); };
    for (const auto& [step, record] : hint.all())
        events.AddSubscriber(step + "_end",
                             [this, step = step] { SoundHelperShow("ActionsDone", step); });
}

SoundHelper::~SoundHelper() {
    motion.on_played = nullptr;
}

void SoundHelper::SoundHelperAdd(const std::string& block, int lines) {
    constexpr double LINE = 20, GAP = 30;
    const std::string number = std::to_string(lines_.size() + 1);
    for (int line = 0; line <= lines; ++line) {
        const std::string text =
            "txt_cheater_soundhelper_" + block + "_" + number + "_" + std::to_string(line);
        scene.create(text, Kind::text, "obj_cheater_soundhelper");
        scene.set(text, Words::font, "assets/shared/cheater/arial");
        scene.set(text, Words::text, line == 0 ? block : number + "_" + std::to_string(line));
        scene.set(text, {{input, 0},
                         {align, -1},
                         {font_size, 15},
                         {display_outline, 1},
                         {outline_size, 1},
                         {disprawtext, 1},
                         {pos_y, bottom_ + LINE * line}});
        if (line > 0) lines_[block].push_back(text);
    }
    bottom_ += LINE * lines + GAP;
}

void SoundHelper::SoundHelperShow(const std::string& block, const std::string& text) {
    const auto& lines = lines_[block];
    for (std::size_t line = lines.size(); --line > 0;)
        scene.set(lines[line], Words::text, scene.get(lines[line - 1], Words::text));
    scene.set(lines.front(), Words::text, text);
}

/// Lists the animation with its length in seconds, rounded up to hundredths.
void SoundHelper::animation_ended(const engine::Object& sprite) {
    const double seconds = std::ceil(sprite[frame] / 60 * 100) / 100;
    SoundHelperShow("AnimPlay", sprite.properties[Words::function] + " > " + as_text(seconds));
}

} // namespace game
