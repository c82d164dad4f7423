// A look at what comes next: a gallery of three pictures that can be enlarged and paged through,
// and buttons with which players rate this game or write to its makers.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/presentation/button_look.h"
#include "game/presentation/port.h"

namespace game {

namespace {

constexpr char DARK[] = "spr_sequel_screen_black", CONTROLS[] = "obj_sequel_btn_screen_hub";
constexpr char DOTS[] = "spr_sequel_circles", DOT[] = "spr_sequel_circle";
constexpr Vec MIDDLE = {512, 384};
constexpr double SMALL = 0.3, IN_FRONT = 11;
constexpr int SCREENS = 3;

// Where a picture hangs in the gallery, and how far in front.
constexpr Vec home(int number) {
    return {230, 880.0 - 240 * number};
}
constexpr double home_depth(int number) {
    return 4.0 - number;
}

/// The place of the dot that shows which of the three pictures is enlarged.
constexpr double dot_place(int number) {
    constexpr double PLACES[SCREENS] = {-48, 0, 47};
    return PLACES[number - 1];
}

std::string screen(int number) {
    return "spr_sequel_screen_" + std::to_string(number);
}

class RmSequel : public Place {
  public:
    explicit RmSequel(const Services& services) : Place(services, "rm_sequel") {
        offer("ScreenDown", &RmSequel::ScreenDown);
        offer("ArrowDown", &RmSequel::ArrowDown);
        offer("BackDown", &RmSequel::BackDown);
        offer("SequelDown", &RmSequel::SequelDown);
        offer("SequelFeedbackDown", &RmSequel::SequelFeedbackDown);
    }

    void Init() override {
        scene.attach(name, hub::ROOMS);
        for (const auto& [button, page] :
             {std::pair{"obj_sequel_btn_rate", "rating"}, {"obj_sequel_btn_feedback", "feedback"}})
            scene.set(button, {{visible, port.HasPage(page)}, {input, port.HasPage(page)}});
    }
    void PreClose() override { engine.mobile.call("analytics", 0); }

  private:
    /// Enlarges a picture, or puts it back; without a number the one that is enlarged.
    void ScreenDown(int number) {
        if (sliding_) return;
        button_look.DialogButtonMouseDown();
        port.TapDown(0.7);
        if (number != 0) screen_curr_ = number;
        slide(scene.get(screen(screen_curr_), scale_x) != 1);
    }

    /// Moves the picture out of the gallery into the middle of the screen, or back.
    void slide(bool out) {
        const std::string picture = screen(screen_curr_);
        const Vec hangs = home(screen_curr_);
        const auto move = [&](const std::string& object, engine::Property property, Easing easing,
                              double seconds, Vec small, Vec large) {
            const Vec from = out ? small : large, to = out ? large : small;
            motion.animate(object, property,
                           {{0, easing, from.x, from.y}, {seconds, easing, to.x, to.y}});
        };
        scene.set(DARK, input, out);
        scene.set(CONTROLS, {{visible, out}, {active, out}, {input, out}});
        scene.set(DOT, pos_x, dot_place(screen_curr_));
        if (out)
            motion.animate(CONTROLS, alp, {{0, linear, 0}, {0.1, linear, 0}, {0.4, linear, 1}});
        move(DARK, alp, linear, 0.2, {0}, {0.6});
        move(picture, pos_xy, ease_in_out, 0.3, hangs, MIDDLE);
        move(picture, scale_xy, ease_in_out, 0.3, {SMALL, SMALL}, {1, 1});
        move(picture, pos_z, linear, 0.1, {home_depth(screen_curr_)}, {IN_FRONT});
        move(DOTS, alp, linear, 0.3, {0}, {1});
        busy_for(0.3);
    }

    /// The next picture takes the place of the enlarged one: 1 forward, -1 back.
    void ArrowDown(int way) {
        if (sliding_) return;
        button_look.DialogButtonMouseDown();
        port.TapDown(1.3);
        const int old = screen_curr_;
        screen_curr_ = (old - 1 + way + SCREENS) % SCREENS + 1;

        const Vec hangs = home(old), aside = MIDDLE + Vec{1100.0 * way, 0};
        motion.animate(screen(old), pos_xy,
                       {{0, ease_in_out, MIDDLE.x, MIDDLE.y},
                        {1, ease_in_out, aside.x, aside.y},
                        {1, ease_in_out, hangs.x, hangs.y}});
        motion.animate(
            screen(old), pos_z,
            {{0, linear, IN_FRONT}, {0.8, linear, IN_FRONT}, {0.9, linear, home_depth(old)}});
        motion.animate(screen(old), scale_xy,
                       {{0, ease_in_out, 1, 1}, {1, ease_in_out, SMALL, SMALL}});

        const std::string picture = screen(screen_curr_);
        const Vec from = home(screen_curr_);
        motion.animate(picture, pos_xy,
                       {{0, ease_in_out, from.x, from.y}, {0.3, ease_in_out, MIDDLE.x, MIDDLE.y}});
        motion.animate(picture, scale_xy, {{0, ease_in_out, 0.4, 0.4}, {1.3, ease_in_out, 1, 1}});
        scene.set(picture, pos_z, IN_FRONT);

        const double dot = dot_place(old);
        motion.animate(DOT, pos_x,
                       {{0, ease_in_out, dot},
                        {0.3, ease_in_out, dot},
                        {0.3, ease_in_out, dot_place(screen_curr_)}});
        motion.animate(DOT, alp, {{0, ease_in_out, 1}, {0.3, ease_in_out, 0}, {1, ease_in_out, 1}});
        motion.animate(CONTROLS, alp,
                       {{0, linear, 1}, {0.3, linear, 0}, {1, linear, 0}, {1.3, linear, 1}});
        busy_for(1.3);
    }

    /// Ignores clicks on the pictures and the arrows for that long.
    void busy_for(double seconds) {
        sliding_ = true;
        timers.StartTimer(seconds, [this] { sliding_ = false; });
    }

    // -- the ways out

    void BackDown() {
        button_look.DialogButtonMouseDown();
        engine.mobile.call("analytics", 0);
        whereabouts.GoBack();
    }

    void SequelDown() { ask("rating"); }
    void SequelFeedbackDown() { ask("feedback"); }
    void ask(const std::string& what) {
        button_look.DialogButtonMouseDown();
        port.OpenPage(what);
        whereabouts.GoBack();
    }

    int screen_curr_ = 0; // the picture that is or was last enlarged
    bool sliding_ = false;
};

const bool known = Modules::at<RmSequel>("assets/levels/menu/rm_sequel/mod_sequel");

} // namespace

} // namespace game
