#include "game/interface/story_panel.h"

namespace game {

namespace {
constexpr double FADE_TIME = 0.6;
constexpr double LARGEST_FONT = 22, SMALLEST_FONT = 12, TEXT_HEIGHT = 100;
} // namespace

StoryPanel::StoryPanel(const Services& services, std::string name, std::string sheet,
                       double change_time)
    : Widget(services, std::move(name)),
      text_("txt_" + this->name),
      sheet_(std::move(sheet)),
      change_time_(change_time),
      skip_caption_(services, this->name, [this] { SkipClick(); }) {
    offer("ContinueClick", &StoryPanel::ContinueClick);
    offer("SkipClick", &StoryPanel::SkipClick);
}

void StoryPanel::Show(const std::string& text_id, Action go_on, Action skip, double skip_delay) {
    go_on_ = std::move(go_on);
    skip_ = std::move(skip);
    scene.set(look, input, 0);
    if (std::exchange(shown_, true)) return change(text_id);
    write(text_id);
    scene.set(sheet_, alp, 1);
    scene.set(name, {{active, 1}, {visible, 1}, {input, 1}});
    motion.animate(name, alp, {{FADE_TIME, ease_in_out, 1}}, [this] { take_clicks(); });
    skip_caption_.Show(FADE_TIME, skip_delay);
}

void StoryPanel::change(const std::string& text_id) {
    const auto arrive = [this, text_id] {
        write(text_id);
        motion.fade(sheet_, 1, change_time_ / 2, ease_out, [this] { take_clicks(); });
    };
    if (engine.texts[text_id] == engine.texts[scene.get(text_, Words::text)]) return arrive();
    motion.fade(sheet_, 0, change_time_ / 2, ease_in, arrive);
}

/// Writes a text as large as the panel can hold it.
void StoryPanel::write(const std::string& text_id) {
    scene.set(text_, Words::param0,
              engine.profiles.current()); // people call the player by name
    scene.set(text_, Words::text, text_id);
    for (double size = LARGEST_FONT; size >= SMALLEST_FONT; --size) {
        scene.set(text_, font_size, size);
        if (scene.get(text_, height) <= TEXT_HEIGHT) return;
    }
}

void StoryPanel::Hide() {
    if (!std::exchange(shown_, false)) return;
    go_on_ = skip_ = nullptr;
    motion.animate(name, alp, {{FADE_TIME, ease_in_out, 0}},
                   [this] { scene.set(name, {{active, 0}, {visible, 0}, {input, 0}}); });
}

void StoryPanel::ContinueClick() {
    if (const Action go_on = go_on_) go_on();
}

void StoryPanel::SkipClick() {
    if (const Action skip = skip_) skip();
}

} // namespace game
