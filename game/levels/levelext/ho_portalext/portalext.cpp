// The Fairy's express route behind the portal: thirteen deeds, one after the other. A note tells
// where to look for a thing; the thing, used in its place, brings the next note. Each deed but the
// last lights a lamp on the way out.
#include "game/core/modules.h"
#include "game/places/ho_scene.h"
#include "game/places/hover.h"
#include "game/presentation/effects.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <cmath>

namespace game {

namespace {

const std::string KEY = "bbb", LAST = "mmm";
const std::string PICTURES = "assets/levels/levelext/ho_portalext/";
constexpr int LAMPS = 12;

/// True if the deed is done with a thing from the panel, as every other one is.
bool with_item(const std::string& task) {
    return (task[0] - 'a') % 2 == 1;
}

class HoPortalext : public HoScene {
  public:
    HoPortalext(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "entrypointext",
                   .ambience = "aud_workshop_env",
                   .reward = "inv_snowmaidenext1",
                   .panel = Panel::own,
                   .things = LAMPS + 1}) {}

    void Init() override {
        HoScene::Init();
        for (const std::string& task : tasks) {
            scene.set(thing(task), {{visible, task == LAST}, {input, 0}});
            scene.set(entry(task), {{visible, 0}, {input, 0}});
            scene.set(place(task), input, 0);
            on_hover(*this, thing(task));
            if (task != LAST) motion.stop_particles(glow(task));
            if (with_item(task))
                carry(entry(task),
                      {.sound = "aud_get",
                       .depth = 1,
                       .hides_pointer = true,
                       .sparkles = "fx_" + entry(task)},
                      [this, task] { drop(task); });
            else
                scene.set(place(task), On::mouse_down, [this, task] { look_into(task); });
        }
        if (!replayed()) return;
        for (const std::string& task : tasks) set_afloat(thing(task));
        for (const std::string& object :
             scene.children(own("obj_portalext_logic_case_creator_root")))
            set_afloat(object);
    }

  private:
    std::string entry(const std::string& task) const { return panel_ + "_" + task; }
    /// Where the deed is done.
    std::string place(const std::string& task) const {
        return "obj_" + ho + "_" + task + (with_item(task) ? "_zone" : "");
    }
    std::string sprite(const std::string& task) const { return "anm_" + ho + "_anim_" + task; }
    static std::string deed(const std::string& task) {
        return (with_item(task) ? "open_" : "click_") + task;
    }
    std::string glow(const std::string& task) const { return "fx_" + thing(task); }
    std::string lamp(int number) const { return "fx_" + ho + "_task_" + std::to_string(number); }

    HoTask task(const std::string& name) const override {
        if (with_item(name))
            return {.name = name, .hint = {{entry(name), place(name)}, {thing(name)}}};
        return {.name = name, .hint = {{place(name)}, {thing(name)}}};
    }

    bool comes_now(const std::string& task) const override { return task == tasks[found()]; }

    // -- progress

    /// A deed that is half done stays as it is while the level is loaded.
    void restore() override {
        for (int done = 0; done < found(); ++done) {
            const std::string& task = tasks[done];
            make({remove({thing(task), place(task), entry(task)}), pose(sprite(task), deed(task)),
                  reveal({lamp(done + 1)})},
                 *this);
        }
        ask_for(tasks[found()]);
    }

    void ask_for(const std::string& task) {
        scene.set(entry(task), {{visible, 1}, {input, with_item(task)}});
        scene.set(place(task), input, 1);
    }

    // -- a deed

    void look_into(const std::string& task) {
        scene.remove(place(task));
        if (task != LAST) return bring_out(task, "aud_discover");
        motion.play(sprite(task), deed(task));
        stop_floating(thing(task));
        find(task, thing(task));
    }

    void drop(const std::string& task) {
        if (!engine.pointer.dropped_on(entry(task), place(task))) return;
        if (!replayed()) // there things have no weight
            sound.SoundSfx(task == KEY ? "aud_key_insert" : "aud_put_ho");
        make({remove({entry(task), place(task)})}, *this);
        motion.dropped_at = motion.moment();
        bring_out(task, "aud_use_stuff");
    }

    void bring_out(const std::string& task, const std::string& noise) {
        motion.restart_particles(glow(task));
        run(*this, {lock(), play(sprite(task), deed(task), noise), change(show({thing(task)})),
                    meanwhile({fade(thing(task), 0, 1, 0.3)}), unlock()});
    }

    // -- what it has brought flies to the panel

    void TaskComplete(const std::string& task) override {
        const std::string trail = "fx_" + ho + "_fly_to_item_" + task;
        const Vec from = scene.place_in(thing(task), panel_);
        const double seconds = std::sqrt(distance(from, {0, 0}) / 400);
        locks.Lock(1);
        sound.SoundSfx("aud_shine_lantern");
        motion.stop_emitting(glow(task));
        stop_floating(thing(task));
        effects.FxAnmObj(thing(task));
        make_sparks(trail, "fly_fx", panel_);
        motion.animate(trail, pos_x, {{0, linear, from.x}, {seconds, ease_in, 0}});
        motion.animate(trail, pos_y, {{0, linear, from.y}, {seconds, ease_out, 0}},
                       [this, task, trail] {
                           motion.stop_emitting(trail);
                           complete(task);
                       });
    }

    void complete(const std::string& task) {
        const int number = found() + 1;
        const std::string& next = tasks[number];
        light_lamp(number);
        if (!with_item(task))
            run(*this, {fade(entry(task), 1, 0, 0.5), change(remove({entry(task)}))});
        ask_for(next);
        if (with_item(next)) {
            sound.SoundSfx("aud_get_ho");
            effects.Sparkle(entry(next));
            motion.animate(entry(next), alp, {{0, linear, 0}, {0.3, linear, 0}, {0.6, linear, 1}});
        } else {
            motion.animate(entry(next), alp, {{0, linear, 0}, {0.5, linear, 1}});
        }
        find(task, "xxx"); // no object: it has had its own flight
        locks.Lock(0);
    }

    /// Lights a lamp, in a burst that spreads and burns out.
    void light_lamp(int number) {
        const std::string burst = "fx_" + ho + "_task_start_" + std::to_string(number);
        make_sparks(burst, "light_on_fx", lamp(number));
        run(*this,
            {change(reveal({lamp(number)})),
             together({fade(lamp(number), 0, 1, 0.3),
                       animate(burst, scale_xy, {{0, linear, 1, 1}, {0.8, ease_out, 4, 4}})}),
             fade(burst, 1, 0, 0.4), change(remove({burst}))});
    }

    void make_sparks(const std::string& sparks, const std::string& sort,
                     const std::string& parent) {
        scene.create(sparks, Kind::particles, parent);
        scene.set(sparks, Words::res, PICTURES + sort);
        scene.set(sparks, {{pos_z, 999}, {input, 0}, {blendmode, 2}});
    }

    // -- in a replay things have no weight

    struct Drift {
        engine::Property property;
        double seconds, reach; // the least: up to two seconds more, and up to twice as far
    };
    static constexpr Drift DRIFTS[] = {{pos_x, 3.5, 2}, {pos_y, 4, 2}, {ang, 4.5, 0.02}};

    void set_afloat(const std::string& object) {
        for (const Drift& way : DRIFTS)
            drift(object, way, scene.get(object, way.property), engine.random.whole(0, 3));
    }

    /// Moves an object to and fro about its place, beginning with that quarter of a swing.
    void drift(const std::string& object, const Drift& way, double middle, int quarter = 0) {
        constexpr double SWING[] = {0, 1, 0, -1, 0};
        const double seconds = way.seconds + 2 * engine.random.fraction();
        const double reach = way.reach * (1 + engine.random.fraction());
        Keys keys;
        for (int at = quarter; at < std::ssize(SWING); ++at)
            keys.push_back({(at - quarter) * seconds / 4, at % 2 ? ease_out : ease_in,
                            middle + SWING[at] * reach});
        motion.animate(object, way.property, keys, [=, this] { drift(object, way, middle); });
    }

    void stop_floating(const std::string& object) {
        for (const Drift& way : DRIFTS) motion.stop(object, way.property);
    }

    const std::string panel_ = own("obj_portalext_taskpanel");
};

const bool known =
    Modules::with_replay<HoPortalext>("assets/levels/levelext/ho_portalext/mod_portalext");

} // namespace

} // namespace game
