// Figures that idle where the player is: one film after the other, with pauses, as long as the
// player stays in the place and no zone covers it.
#pragma once

#include "game/core/module.h"
#include "game/rules/progress.h"

#include <map>

namespace game {

class VideoStatics : public Module {
  public:
    explicit VideoStatics(const Services& services) : Module(services, "common_impl") {}

    struct Static {
        std::vector<std::string> vid;               // the first one, then any of them at random
        std::string owner;                          // a room, a scene or a zone
        std::string root;                           // the parent of the film
        std::vector<std::string> sfx = {};          // a sound for each film; "" for none
        std::vector<std::string> sfx_rnd = {};      // one of these with each film, at random
        std::pair<double, double> delay = {};       // least and most seconds between films
        Requirements prg_true = {}, prg_false = {}; // once these are done, until those are
    };
    /// To be called in a room's Init. The functions below know the figure by its first film.
    void VidStaticInit(Static figure);
    /// Plays the figure whatever steps are done.
    void VidStaticPlay(const std::string& vid) { play(vid, false); }
    /// Takes the figure out of the scene, to make room for another film, until it is played again.
    void VidStaticDetach(const std::string& vid);
    /// Fades the figure in again with the film that it had. Nobody calls it yet: VidStaticPlay
    /// begins the next one.
    void VidStaticShow(const std::string& vid, double t = 0.5);
    void VidStaticHide(const std::string& vid, double t = 0.5);

  private:
    struct Figure : Static {
        std::size_t now = 0;
        bool begun = false;
        std::vector<std::string> heard = {}; // sounds of the film that runs
        const std::string& film() const { return vid[now]; }
    };
    void play(const std::string& vid, bool by_steps, bool keep = false);
    void pause(const std::string& vid);
    void stop(const std::string& vid);
    bool wanted(const Figure& figure) const;

    std::map<std::string, Figure> figures_;
};

} // namespace game
