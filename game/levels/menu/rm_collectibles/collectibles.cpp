// The house of the mice that the player has let in from the cold.
#include "game/core/modules.h"
#include "game/interface/int_panel_notification.h"
#include "game/interface/interface.h"
#include "game/levels/menu/screen.h"

namespace game {

namespace {

constexpr int MICE = 14;

std::string mouse(int number) {
    return "spr_collectibles_mouse_" + std::to_string(number);
}

class RmCollectibles : public Collection {
  public:
    explicit RmCollectibles(const Services& services)
        : Collection(services, "rm_collectibles", "str_menu_back") {}

    void Init() override {
        Collection::Init();
        for (int number = 1; number <= MICE; ++number) {
            scene.set(mouse(number), Words::res, mouse_picture(number));
            scene.set(mouse(number), pos_z, 1);
            bind_light(mouse(number), CURSOR_DEFAULT);
        }
    }

    void PreOpen() override {
        Collection::PreOpen();
        for (int number = 1; number <= MICE; ++number) {
            const bool is_in = has("miniature", number);
            scene.set(mouse(number), {{visible, is_in}, {input, is_in}});
        }
        scene.set("txt_collectibles_about", Words::text,
                  count("miniature") == MICE ? "str_collectibles_all" : "str_collectibles_about");
    }

    void Open() override {
        Collection::Open();
        for (int number = 1; number <= MICE; ++number)
            if (const std::string own = std::to_string(number); has("miniature", number)) {
                const std::string sparks = "fx_rm_collectibles_col_" + own;
                sparkle_if_new("coll" + own, mouse(number), sparks);
                const std::string at_feet = sparks + "_sparkles"; // the mouse's face stays free
                scene.set(at_feet, Words::mask, "");
                scene.set(at_feet, {{pos_y, 46}, {width, 96}, {height, 30}});
            }
    }

  private:
    void show_interface(bool shown) override {
        interface.InterfaceSetVisible(shown);
        interface.InterfaceSetInput(shown);
    }
};

const bool known =
    Modules::at<RmCollectibles>("assets/levels/menu/rm_collectibles/mod_collectibles");

} // namespace

} // namespace game
