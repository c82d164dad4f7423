// The album of achievements: a stamp for each one that the player has earned, and a shadow for each
// of the others.
#include "game/core/modules.h"
#include "game/interface/int_panel_notification.h"
#include "game/levels/menu/screen.h"
#include "game/rules/achievement_tracker.h"

namespace game {

namespace {

constexpr char PANEL[] = "spr_achievements_achievement_back";
constexpr char DESCRIPTION[] = "txt_achievements_description";

class RmAchievements : public Collection {
  public:
    explicit RmAchievements(const Services& services) : Collection(services, "rm_achievements") {}

    void Init() override {
        Collection::Init();
        for (const std::string& stamp : scene.children("obj_achievements_badges")) {
            const std::string badge = stamp.substr(std::string("spr_achievements_").size());
            scene.set(stamp, Words::res, badge_picture(badge));
            scene.copy(stamp, stamp + "_missing", "obj_achievements_missing");
            scene.set(stamp, {{input, 1}, {pos_z, 1}});
            scene.set(stamp, On::mouse_down, [this, badge] { ClkAch(badge); });
            bind_light(stamp);
            badges_.push_back(badge);
        }
    }

    void PreOpen() override {
        Collection::PreOpen();
        motion.stop(PANEL, scale_xy);
        scene.set(PANEL, scale_xy, {0, 0});
        for (const std::string& badge : badges_)
            scene.set("spr_achievements_" + badge, alp, is_earned(badge));
    }

    void Open() override {
        Collection::Open();
        for (const std::string& badge : badges_)
            if (is_earned(badge))
                sparkle_if_new(badge, "spr_achievements_" + badge, "fx_achievements_" + badge);
    }

  private:
    bool is_earned(const std::string& badge) const {
        for (const auto& [counted, highest] : record("counter").items())
            for (const int milestone : MILESTONES)
                if (badge == counted + "_" + std::to_string(milestone))
                    return as_number(highest) >= milestone;
        return as_flag(record("flag").value(badge, Value()));
    }

    void ClkAch(const std::string& badge) {
        if (scene.get(PANEL, scale_x) == 0) motion.animate(PANEL, scale_xy, {{0.5, linear, 1, 1}});
        scene.set("txt_achievements_name", Words::text, "str_achievement_" + badge);
        scene.set(DESCRIPTION, Words::text, "str_achievement_" + badge + "_description");
        if (badge == "morph_all") tell_how_far("puzzle", "str_achievement_morphtrash");
        if (badge == "coll_all") tell_how_far("miniature", "str_achievement_miniature");
        click_sound();
    }

    void tell_how_far(const char* collectibles, const char* text) {
        const auto all = std::ssize(record(collectibles));
        if (count(collectibles) == all) return;
        scene.set(DESCRIPTION, Words::text, text);
        scene.set(DESCRIPTION, Words::param0, std::to_string(count(collectibles)));
        scene.set(DESCRIPTION, Words::param1, std::to_string(all));
    }

    std::vector<std::string> badges_;
};

const bool known =
    Modules::at<RmAchievements>("assets/levels/menu/rm_achievements/mod_achievements");

} // namespace

} // namespace game
