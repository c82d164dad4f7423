// The intro: the logos, then a film, then the main menu. It is seen once, when the program starts.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"

#include <memory>
#include <sstream>

namespace game {

namespace {

constexpr char SCREEN[] = "obj_intro_logo"; // shows one logo after the other

struct Logo {
    std::string name;
    Vec back_size; // of the picture behind it, which is stretched over the field
};
const std::vector<Logo> LOGOS = {{"vrx", {256, 192}}, {"zelk", {2, 2}}};

const StoryFilm FILM = {.video = "vid_intro_video",
                        .sound = "aud_preintro",
                        .voice = "aud_preintro_voc",
                        .subtitles = {{"srt_preintro_1", 0.5, 7},
                                      {"srt_preintro_2", 8.5, 7},
                                      {"srt_preintro_3", 16.5, 7},
                                      {"srt_preintro_4", 24.5, 7},
                                      {"srt_preintro_5", 32.5, 7}}};

class RmIntro : public Place {
  public:
    explicit RmIntro(const Services& services) : Place(services, "rm_intro") {}

    void Init() override {
        // The logos are painted for the field, and stretched with it over the whole screen.
        const double wider = engine.platform.application_width / 1024;
        scene.set(name, {{scale_x, wider}, {pos_x, 512 - 512 * wider}});
        // Loads the edition's logo long before the film needs it, by means of a picture out of
        // sight above the screen.
        scene.create("empty_obj", Kind::picture, hub::INTERFACE);
        scene.set("empty_obj", Words::res, "assets/levels/menu/rm_intro/ce");
        scene.set("empty_obj", pos_y, -50);
        prepare(LOGOS[0]);
        engine.bus.send(message::LEVEL_LOADED);
    }

    void Open() override {
        scene.set("obj_port_tap_down", scale_xy,
                  Vec{scene.get(hub::INTERFACE, scale_x), scene.get(hub::INTERFACE, scale_y)});
        begin();
    }

    /// Ends the logos and the film early if a tester leaves the intro.
    void PreClose() override {
        intro_->skip();
        sound.SoundSfx("");
    }

  private:
    void begin() {
        if (engine.platform.name == "ios" && !engine.mobile.can_start)
            return timers.StartTimer("tmr_intro_gamecanstart", 1, [this] { begin(); });
        Acts acts;
        for (std::size_t i = 0; i < LOGOS.size(); ++i) {
            if (i > 0) acts.push_back(call([this, i] { prepare(LOGOS[i]); }));
            acts.push_back(fade(SCREEN, 0, 1, 0.8));
            acts.push_back(until_click(SCREEN, 1.5));
            acts.push_back(fade(SCREEN, 1, 0, 0.8));
        }
        if (engine.configuration.edition.collectors) acts.push_back(show_edition());
        acts.push_back(tell(FILM));
        acts.push_back(call([this] {
            if (engine.platform.mobile()) engine.bus.send(message::ALLOW_LOADING_SCREEN);
        }));
        acts.push_back(wait(0.6));
        acts.push_back(unlock());
        acts.push_back(call([this] { whereabouts.GotoRoom("rm_menu"); }));
        intro_ = run(*this, std::move(acts));
    }

    void prepare(const Logo& logo) {
        const std::string folder = "assets/levels/menu/rm_intro/";
        constexpr char BACK[] = "spr_intro_logo_back", PICTURE[] = "spr_intro_logo";
        scene.set(BACK, Words::res, folder + "back_" + logo.name);
        scene.set(BACK, {{width, logo.back_size.x},
                         {height, logo.back_size.y},
                         {scale_x, 1024 / logo.back_size.x},
                         {scale_y, 768 / logo.back_size.y}});
        scene.set(PICTURE, Words::res, folder + "logo_" + logo.name);

        // The whole screen is stretched to its width, but the picture keeps its proportions.
        const double wide = engine.platform.application_width, stretch = wide / 1024;
        scene.set(PICTURE, scale_x, 1 / stretch);
        std::ostringstream line;
        line << "w:" << wide << " h:768 sX:" << stretch << " sY:1 ScaleX:" << 1 / stretch;
        engine.journal.trace(line.str());
    }

    /// Shows the logo of the edition late in the film, for some seconds. Its waiting pauses with
    /// the game, as the film does.
    static Act show_edition() {
        constexpr char LOGO[] = "spr_intro_logo_ce";
        return meanwhile({wait(26), fade(LOGO, 0, 1, 0.5), wait(5), fade(LOGO, 1, 0, 0.5)});
    }

    std::shared_ptr<Sequence> intro_ = std::make_shared<Sequence>();
};

const bool known = Modules::at<RmIntro>("assets/levels/menu/rm_intro/mod_intro");

} // namespace

} // namespace game
