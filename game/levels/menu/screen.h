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

    /// Makes "spr_<screen>_button_<button>" take clicks. Under the pointer its light comes up, and
    /// its caption, "txt_<screen>_button_<button>", turns white.
    void bind_button(const std::string& button, Action click, const ScreenButton& look = {});
    void bind_light(const std::string& object, CursorShape shape = CURSOR_HAND);
    void click_sound();
    /// Shows an object and lets it take clicks, or neither.
    void present(const std::string& object, bool shown);
    /// Fades an object. The screen takes no clicks meanwhile.
    void fade(const std::string& object, double to, double seconds, Action end = {});

    /// Pages of which one is shown at a time. A counter tells which: "3/14".
    struct Pages {
        std::string page; // the name of a page without its number
        std::string counter;
        int count;
        int shown = 1;
    };
    void turn_to(Pages& pages, int page);
    /// Shows the page that is so many pages further on. After the last one comes the first.
    void leaf(Pages& pages, int step);

    /// Saves a picture or sound for the player, as a file of that name, and tells where it is or
    /// that it could not be saved. To be called when a message box has been answered with "yes".
    void give(const std::string& asset, const std::string& file_name);
};

/// Shows what the player has earned or found. It can be opened from the extras and from the middle
/// of a chapter, and leads back there.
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
    /// True if that flag of the list is set. Flags are counted from 1.
    bool has(const char* list, int number) const;
    int count(const char* list) const;
    /// Puts sparks over an object if the player sees it here for the first time, and remembers it.
    void sparkle_if_new(const std::string& key, const std::string& object,
                        const std::string& sparks);

  private:
    void Hide();

    const std::string back_tooltip_;
};

} // namespace game
