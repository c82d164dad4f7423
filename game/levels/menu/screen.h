// What the screens of the extras share: buttons, pages to leaf through, and files for the player.
#pragma once

#include "game/core/module.h"
#include "game/presentation/button_look.h"
#include "game/presentation/cursor.h"

namespace game {

struct ScreenButton {
    CursorShape shape = CURSOR_HAND;
    std::string tooltip = {};
    Color caption = ButtonLook::ButtonTextColorLeave; // while the pointer is elsewhere
};

class Screen : public Place {
  protected:
    using Place::Place;

    /// "spr_<screen>_button_<button>" takes clicks. Under the pointer its light comes up, and its
    /// caption, "txt_" and the same, turns white.
    void bind_button(const std::string& button, Action click, const ScreenButton& look = {});
    void bind_light(const std::string& object, CursorShape shape = CURSOR_HAND);
    void click_sound();
    /// Seen and clicked, or neither.
    void present(const std::string& object, bool shown);
    /// The screen takes no clicks meanwhile.
    void fade(const std::string& object, double to, double seconds, Action end = {});

    /// One of them is shown, and a counter tells which: "3/14".
    struct Pages {
        std::string page; // with its number behind it
        std::string counter;
        int count;
        int shown = 1;
    };
    void turn_to(Pages& pages, int page);
    /// Behind the last comes the first.
    void leaf(Pages& pages, int step);

    /// The answer "yes" to a question of the message box: the player gets that picture or sound as
    /// a file of that name, and is told where it lies, or that it does not.
    void give(const std::string& asset, const std::string& file_name);
};

/// Shows what the player has earned or found. He comes from the extras or from the middle of a
/// chapter, and goes back there.
class Collection : public Screen {
  public:
    void Init() override;
    void PreOpen() override;
    void Open() override;
    void Close() override;

  protected:
    Collection(const Services& services, std::string name, std::string back_tooltip = "")
        : Screen(services, std::move(name)), back_tooltip_(std::move(back_tooltip)) {}

    virtual void show_interface(bool shown);

    Value& record(const char* field) const;
    /// Of a list of flags; they count from 1.
    bool has(const char* list, int number) const;
    int count(const char* list) const;
    /// Sparks over what the player sees here for the first time; he is remembered to have seen it.
    void sparkle_if_new(const std::string& key, const std::string& object,
                        const std::string& sparks);

  private:
    void Hide();

    const std::string back_tooltip_;
};

} // namespace game
