// The suit of armour in the mansion. Its pieces lie about; when all are in their places, the chest
// with the shield opens.
#include "game/core/modules.h"
#include "game/places/ho_scene.h"
#include "game/places/hover.h"
#include "game/places/loose.h"
#include "game/places/sequence.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <set>

namespace game {

namespace {

const std::string SHIELD = "lll", PICTURES = "assets/levels/level/ho_knightho/";
constexpr int PIECES = 11;

class HoKnightho : public HoScene {
  public:
    HoKnightho(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "mansion",
                   .ambience = "aud_mansion_env",
                   .reward = "inv_shield",
                   .panel = Panel::own}) {}

    void Init() override {
        HoScene::Init();
        for (const std::string& piece : tasks)
            if (piece != SHIELD) bind(piece);
        scene.set(thing(SHIELD), {{visible, 0}, {input, 0}});
    }

  private:
    HoTask task(const std::string& name) const override {
        if (name == SHIELD) return HoScene::task(name);
        return {.name = name, .hint = {{thing(name), place(name)}}};
    }

    bool comes_now(const std::string& task) const override { return task != SHIELD; }

    std::string place(const std::string& piece) const {
        return "obj_" + ho + "_" + piece + "_place";
    }
    std::string lying(const std::string& piece) const { return thing(piece) + "_dop"; }

    bool is_over_its_place(const std::string& piece) const {
        return engine.pointer.overlap(thing(piece), place(piece));
    }

    void bind(const std::string& piece) {
        const std::string item = thing(piece);
        scene.set(item, drag, 1);
        scene.set(item, On::mouse_down, nullptr);
        scene.set(item, On::drag_start, [this, piece] { pick_up(piece); });
        scene.set(item, On::drag_move, [this, piece] { light_place(piece); });
        scene.set(item, On::drop, [this, piece] { TaskComplete(piece); });
        on_hover(*this, item, {.shape = CURSOR_GET});
        for (const std::string& named : {place(piece), lying(piece)})
            if (scene.exists(named)) scene.set(named, Words::text, scene.get(item, Words::text));
        scene.copy(item + "_set", item + "_focus", name);
        scene.set(item + "_focus", {{alp, 0}, {input, 0}, {blendmode, 2}});
        scene.set(item + "_set", {{visible, 0}, {input, 0}, {pos_z, -10}});
        show_carried(piece, false);
    }

    // -- a piece is carried

    void pick_up(const std::string& piece) {
        sound.SoundSfx("aud_get");
        scene.set(thing(piece), pos_z, 32);
        show_carried(piece, true);
    }

    /// Some pieces look different while they are carried. Others lie half hidden, as another
    /// picture.
    void show_carried(const std::string& piece, bool carried) {
        static const std::set<std::string> TURNED = {"aaa", "fff", "ggg", "hhh"};
        const std::string item = thing(piece);
        if (TURNED.contains(piece))
            scene.set(item, Words::res, PICTURES + piece + (carried ? "_set" : ""));
        if (!scene.exists(lying(piece))) return;
        scene.set(lying(piece), visible, !carried);
        scene.set(item, visible, carried);
    }

    void light_place(const std::string& piece) {
        const std::string light = thing(piece) + "_focus";
        const bool there = is_over_its_place(piece);
        const double lit = scene.get(light, alp);
        if (there ? lit == 0 : lit != 0) motion.fade(light, there, 0.3);
    }

    // -- and put somewhere

    void TaskComplete(const std::string& piece) override {
        if (piece == SHIELD) return HoScene::TaskComplete(piece);
        scene.set(thing(piece), pos_z, 31);
        if (!is_over_its_place(piece))
            return fly_home(*this, thing(piece), scene.get_place(thing(piece)),
                            [this, piece] { show_carried(piece, false); });
        const std::string item = thing(piece), set = item + "_set";
        const Vec from = scene.to_object(engine.pointer.place(), name), to = scene.get_place(set);
        locks.Lock(1);
        scene.set(item, pos_xy, from);
        motion.animate(item, pos_xy, {{0, linear, from.x, from.y}, {0.25, linear, to.x, to.y}},
                       [this, piece] { put_on(piece); });
    }

    void put_on(const std::string& piece) {
        const std::string item = thing(piece), set = item + "_set";
        scene.remove(place(piece));
        scene.remove(item + "_focus");
        scene.set(set, visible, 1);
        const auto end = [this, piece, item] {
            locks.Lock(0);
            find(piece, item);
            count();
        };
        if (found() + 1 < PIECES) {
            motion.animate(set, alp, {{0, linear, 0}, {0.2, linear, 1}});
            return end();
        }
        show_count(PIECES);
        scene.remove(item); // the picture on the armour is there already, and does not fade in
        open_chest(end);
    }

    void open_chest(Action end) {
        const std::string open = own("spr_knightho_chest_open");
        const std::string closed = own("spr_knightho_chest_close");
        scene.set(open, visible, 1);
        motion.animate(closed, scale_y, {{0, linear, 1}, {0.6, linear, 0.78}});
        run(*this, {meanwhile({fade(closed, 1, 0, 0.6)}), fade(open, 0, 1, 0.6, "aud_open_chest")},
            std::move(end));
    }

    // -- progress

    void count() {
        show_count(found());
        if (found() != PIECES) return;
        scene.set(own("spr_knightho_chest_open"), {{visible, 1}, {alp, 1}});
        scene.remove(own("spr_knightho_chest_close"));
        make({bring_to_light({thing(SHIELD)})}, *this);
        ask_for_last("tsk_knightho_lll");
    }

    void restore() override {
        for (const std::string& piece : tasks) {
            if (piece == SHIELD || !is_found(piece)) continue;
            scene.remove(place(piece));
            scene.set(thing(piece) + "_set", visible, 1);
            if (scene.exists(lying(piece))) scene.remove(lying(piece));
        }
        count();
    }
};

const bool known = Modules::with_replay<HoKnightho>("assets/levels/level/ho_knightho/mod_knightho");

} // namespace

} // namespace game
