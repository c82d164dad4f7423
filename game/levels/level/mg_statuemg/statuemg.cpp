// Michael's parade reindeer, in pieces. The player puts it together on its pedestal, and then
// paints it as the sketch shows.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/levels/level/mg_statuemg/statue.h"
#include "game/places/loose.h"
#include "game/places/minigame.h"
#include "game/presentation/cursor.h"
#include "game/presentation/effects.h"
#include "game/presentation/port.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

namespace game {

namespace {

constexpr std::array<Vec, Statue::PARTS> STANDING = {
    {{519, 604}, {624, 410}, {527, 429}, {427, 435}, {374, 351}, {412, 151}}};
constexpr std::array<Vec, Statue::COLORS> POTS = {{{724, 490}, {804, 476}, {884, 490}}};
constexpr Vec BRUSH_REST{705, 600};
constexpr double CARRIED = 1.26; // how the brush leans in the hand

/// True if the point lies inside: then a line from it to the right crosses the outline an odd
/// number of times.
bool surrounds(const std::vector<Vec>& outline, Vec at) {
    bool inside = false;
    for (std::size_t i = 1; i < outline.size(); ++i) {
        const Vec a = outline[i - 1], b = outline[i];
        if ((a.y > at.y) == (b.y > at.y)) continue;
        if (at.x < a.x + (b.x - a.x) * (at.y - a.y) / (b.y - a.y)) inside = !inside;
    }
    return inside;
}

class MgStatuemg : public MinigameWith<Statue> {
  public:
    MgStatuemg(const Services& services, const std::string& name)
        : MinigameWith(services, name, {.host = "shop", .ambience = "aud_shop_env"}) {}

    void Init() override;
    void PreOpen() override {
        MinigameWith::PreOpen();
        brush_sounds_ |= board.complete();
    }

  private:
    void make_draggable(const std::string& object, Action picked_up, Action dropped);

    void show_board() override;
    void show_part(int part);
    void show_region(int region);

    // the parts
    void pick_up(int part);
    void drop(int part);
    void lay_down(int part);
    void put_in_place(int part);
    void refuse(int part);
    void uncover_paints();

    // the brush
    void pick_up_brush();
    void drop_brush();
    void dip(int pot, Vec at);
    int region_at(Vec at) const;
    void paint(int region, Vec at);
    void take_brush_again();

    void reset(Action end) override;
    void take_apart(Action end);
    void solve(Action end) override;
    void celebrate(Action end) override;

    /// Where a carried thing is: at the pointer, but above a finger, which would hide it.
    Vec hand() const;
    std::string part(int part) const { return own("spr_statuemg_deer_" + std::to_string(part)); }
    std::string shadow(int part) const { return this->part(part) + "_sh"; }
    std::string region(int region, int color) const {
        return own("spr_statuemg_deer" + std::to_string(region) + "_color_" +
                   std::to_string(color));
    }

    std::string outline_point(int region, int i) const {
        return own("obj_statuemg_deer" + std::to_string(region) + "_point_" + std::to_string(i));
    }

    struct Lying {
        Vec at, shadow;
        double depth, angle;
    };
    std::array<Lying, Statue::PARTS> at_first_{};
    bool brush_sounds_ = false; // on the reindeer; a new brush makes no sound until it is dipped
    std::array<std::vector<Vec>, Statue::REGIONS> outlines_;

    const std::string loose_ = own("obj_statuemg_step_1"), whole_ = own("obj_statuemg_step_2");
    const std::string paints_ = own("anm_statuemg_anm"), sketch_ = own("anm_statuemg_anm_paper");
    const std::string brush_ = own("spr_statuemg_brush"), glory_ = own("anm_statuemg_anm_win");
};

void MgStatuemg::Init() {
    step(own("win_statuemg"));
    for (int n = 2; n <= Statue::PARTS; ++n) {
        const std::string name = part(n);
        at_first_[n - 1] = {scene.get_place(name), scene.get_place(shadow(n)),
                            scene.get(name, pos_z), scene.get(name, ang)};
        make_draggable(name, [this, n] { pick_up(n); }, [this, n] { drop(n); });
    }
    make_draggable(brush_, [this] { pick_up_brush(); }, [this] { drop_brush(); });
    // A double click with the brush paints once, and does not lay the brush down then.
    scene.set(own("spr_statuemg_back"), {{input, 1}, {toggles, 1}});
    for (int region = 1; region <= Statue::REGIONS; ++region)
        for (int i = 1; scene.exists(outline_point(region, i)); ++i)
            outlines_[region - 1].push_back(scene.get_place(outline_point(region, i)));
}

void MgStatuemg::make_draggable(const std::string& object, Action picked_up, Action dropped) {
    scene.set(object, {{drag, 1}, {stays, 1}});
    scene.set(object, On::mouse_enter, [this, object] {
        if (scene.get(object, drag) != 0) cursor.ShCur(CURSOR_GET);
    });
    scene.set(object, On::mouse_leave, [this] { cursor.ShCur(CURSOR_DEFAULT); });
    scene.set(object, On::drag_start, [this, act = std::move(picked_up)] {
        cursor.ShCur(CURSOR_NULL);
        act();
    });
    scene.set(object, On::drop, [this, act = std::move(dropped)] {
        cursor.ShCur(CURSOR_DEFAULT);
        act();
    });
}

Vec MgStatuemg::hand() const {
    return engine.pointer.place() - Vec{0, replayed() ? 0 : port.finger()};
}

// -- how it looks

void MgStatuemg::show_board() {
    for (int part = 2; part <= Statue::PARTS; ++part) show_part(part); // the pedestal stands
    for (int region = 1; region <= Statue::REGIONS; ++region) show_region(region);
    for (int color = 1; color <= Statue::COLORS; ++color)
        scene.set(brush_ + "_color" + std::to_string(color), alp, color == board.brush);
    const bool whole = board.complete();
    scene.set(loose_, {{visible, !whole}, {input, !whole}, {alp, 1}});
    scene.set(whole_, {{visible, whole}, {input, whole}, {alp, 1}});
    scene.set(brush_, {{visible, whole}, {input, whole}, {alp, 1}, {pos_z, 10}, {ang, 0}});
    scene.set(brush_, pos_xy, BRUSH_REST);
    motion.pose(paints_, "colors", whole ? LAST_FRAME : 0);
    scene.set(paints_, alp, whole);
    motion.pose(sketch_, "paper", whole ? LAST_FRAME : 0);
    scene.set(sketch_, alp, 1);
}

void MgStatuemg::show_part(int n) {
    const std::string name = part(n);
    const bool stands = board.stands(n);
    scene.set(name, {{inputrect_init, 0}, {drag, !stands}, {input, 1}});
    if (stands) {
        scene.set(name, pos_xy, STANDING[n - 1]);
        scene.set(name, {{ang, 0}, {pos_z, n}});
    }
    scene.set(shadow(n), visible, !stands);
    if (n == 3) scene.set(name + "_trash", alp, stands);
    if (n != 2 && n != 3) return;
    // Beside a neighbour one sees well where the next part belongs.
    scene.set(own("obj_statuemg_place_" + std::to_string(n + 1)),
              {{inputrect_y, stands ? 0 : 170},
               {inputrect_w, stands ? 107 : 40},
               {inputrect_h, stands ? 200 : 30}});
}

void MgStatuemg::show_region(int number) {
    for (int color = 0; color <= Statue::COLORS; ++color) {
        const bool seen = color == board.color(number);
        scene.set(region(number, color), {{visible, 1}, {alp, seen}, {pos_z, seen}});
    }
}

// -- the parts

void MgStatuemg::pick_up(int n) {
    scene.set(part(n), {{pos_z, 31}, {ang, 0}, {inputrect_init, 1}});
    scene.set(shadow(n), visible, 0);
    sound.SoundSfx("aud_drag_deerpart");
}

void MgStatuemg::drop(int n) {
    const std::string name = part(n);
    const auto lies_on = [&](const std::string& other) {
        return engine.pointer.overlap(name, other);
    };
    if (board.holds(n) && lies_on(own("obj_statuemg_place_" + std::to_string(n))))
        return put_in_place(n);
    for (int other = 1; other <= Statue::PARTS; ++other)
        if (board.stands(other) && lies_on(part(other))) return refuse(n);
    put_down(*this, name, at_first_[n - 1].at, [this, n] { lay_down(n); });
}

void MgStatuemg::lay_down(int n) {
    const Lying& first = at_first_[n - 1];
    scene.set(part(n), {{pos_z, first.depth}, {ang, first.angle}, {inputrect_init, 0}});
    scene.set(shadow(n), pos_xy, first.shadow + scene.get_place(part(n)) - first.at);
    scene.set(shadow(n), visible, 1);
}

void MgStatuemg::put_in_place(int n) {
    const Vec from = hand(), to = STANDING[n - 1];
    const double above = n == Statue::PARTS ? 10 : 0; // the antlers are put on from above
    sound.SoundSfx("aud_deerpart");
    locks.Lock(1);
    scene.set(part(n), pos_z, n);
    motion.animate(part(n), pos_xy,
                   {{0, linear, from.x, from.y},
                    {0.63, linear, to.x, to.y - above},
                    {0.7, linear, to.x, to.y}},
                   [this, n] {
                       board.parts[n - 1] = true;
                       show_part(n);
                       if (board.complete()) return uncover_paints();
                       save();
                       locks.Lock(0);
                   });
    effects.Sparkle(part(n));
}

/// Shakes a part that does not hold there, and sends it back to where it was picked up.
void MgStatuemg::refuse(int n) {
    const std::string name = part(n);
    const Vec back = scene.get_place(name);
    locks.Lock(1);
    sound.SoundSfx("aud_wrong_deer_part");
    scene.set(name, pos_xy, hand());
    motion.animate(
        name, ang, {{0, linear, 0}, {0.2, linear, -0.1}, {0.3, linear, 0.1}, {0.4, linear, 0}},
        [=, this] {
            motion.animate(name, ang, {{0.25, linear, at_first_[n - 1].angle}});
            scene.set(shadow(n), visible, 1);
            motion.animate(shadow(n), alp, {{0, linear, 0}, {0.1, linear, 0}, {0.25, linear, 1}});
            motion.animate(name, pos_xy, {{0.25, linear, back.x, back.y}}, [this, n] {
                lay_down(n);
                locks.Lock(0);
            });
        });
}

/// Brings out pots, brush and sketch when the reindeer is whole.
void MgStatuemg::uncover_paints() {
    sound.SoundSfx("aud_deer_complete");
    for (int n = 1; n <= Statue::PARTS; ++n) effects.Sparkle(part(n));
    for (int n = 1; n <= Statue::REGIONS; ++n) effects.Sparkle(region(n, 0));
    scene.set(whole_, visible, 1);
    motion.animate(whole_, alp, {{0, linear, 0}, {0.6, linear, 1}});
    motion.animate(loose_, alp, {{0, linear, 1}, {0.84, linear, 1}, {1.2, linear, 0}}, [this] {
        scene.set(brush_, visible, 1);
        scene.set(paints_, alp, 1);
        motion.play(paints_, "colors");
        motion.play(sketch_, "paper");
        motion.animate(brush_, alp, {{0, linear, 0}, {0.6, linear, 0}, {0.9, linear, 1}}, [this] {
            show_board();
            save();
            locks.Lock(0);
        });
    });
}

// -- the brush

void MgStatuemg::pick_up_brush() {
    scene.set(brush_, ang, CARRIED);
    sound.SoundSfx("aud_drag_brush");
}

void MgStatuemg::drop_brush() {
    const Vec at = hand();
    sound.SoundSfx("aud_drop_brush");
    for (int pot = 1; pot <= Statue::COLORS; ++pot)
        if (engine.pointer.overlap(brush_ + "_point",
                                   own("obj_statuemg_color_place_" + std::to_string(pot))))
            return dip(pot, at);
    if (const int region = region_at(at)) return paint(region, at);
    scene.set(brush_, ang, 0);
    put_down(*this, brush_, BRUSH_REST);
    sound.SoundSfx("aud_drop_brush");
}

/// Dips the brush into the pot twice. Then it is back in the hand.
void MgStatuemg::dip(int pot, Vec at) {
    if (pot == board.brush) return put_down(*this, brush_, BRUSH_REST);
    brush_sounds_ = true;
    constexpr double UPRIGHT = 1.57079;
    const Vec deep = POTS[pot - 1], above = deep - Vec{0, 25};
    sound.SoundSfx("aud_brush_to_paints");
    locks.Lock(1);
    for (int color = 1; color <= Statue::COLORS; ++color)
        motion.fade(brush_ + "_color" + std::to_string(color), color == pot, 1);
    board.brush = pot;
    motion.animate(brush_, pos_xy,
                   {{0, linear, at.x, at.y},
                    {0.1, linear, above.x, above.y},
                    {0.2, linear, deep.x, deep.y},
                    {0.3, linear, above.x, above.y},
                    {0.4, linear, deep.x, deep.y},
                    {0.5, linear, at.x, at.y}});
    motion.animate(brush_, ang,
                   {{0, linear, CARRIED},
                    {0.1, linear, UPRIGHT},
                    {0.4, linear, UPRIGHT},
                    {0.5, linear, CARRIED}},
                   [this] { take_brush_again(); });
}

void MgStatuemg::take_brush_again() {
    engine.pointer.start_drag(brush_);
    scene.set(brush_, pos_xy, BRUSH_REST);
    save();
    locks.Lock(0);
}

/// The region at that point, or 0. Where outlines overlap, the mane comes before the body, and both
/// before the rest.
int MgStatuemg::region_at(Vec at) const {
    for (const int region : {3, 2, 1, 5, 4})
        if (surrounds(outlines_[region - 1], at)) return region;
    return 0;
}

void MgStatuemg::paint(int number, Vec at) {
    if (brush_sounds_) sound.SoundSfx("aud_paint_deer");
    if (!board.brush || board.brush == board.color(number))
        return put_down(*this, brush_, BRUSH_REST);
    locks.Lock(1);
    for (int color = 0; color <= Statue::COLORS; ++color)
        scene.set(region(number, color), pos_z, color == board.brush ? 1 : 0.5);
    const auto beside = [&](double time, double x, double y) {
        return engine::Key{time, linear, at.x + x, at.y + y};
    };
    motion.animate(brush_, pos_xy,
                   {beside(0, 0, 0), beside(0.125, -15, -10), beside(0.25, 15, 10),
                    beside(0.375, -15, -10), beside(0.5, 0, 0)});
    motion.animate(brush_, ang,
                   {{0, linear, CARRIED},
                    {0.125, linear, 1.2},
                    {0.25, linear, 1.3},
                    {0.375, linear, 1.2},
                    {0.5, linear, CARRIED}});
    motion.animate(region(number, board.brush), alp, {{0, linear, 0}, {0.5, linear, 1}},
                   [this, number] {
                       board.colors[number - 1] = board.brush;
                       show_region(number);
                       if (!board.solved()) return take_brush_again();
                       motion.fade(brush_, 0, 0.3);
                       win();
                   });
}

// -- reset, skip and win

void MgStatuemg::reset(Action end) {
    if (!board.complete()) return take_apart(std::move(end));
    brush_sounds_ = true;
    scene.set(loose_, visible, 1);
    scene.set(brush_, input, 0);
    for (const std::string& gone : {paints_, sketch_})
        motion.animate(gone, alp, {{0, linear, 1}, {0.45, linear, 0}});
    motion.fade(brush_, 0, 0.27);
    motion.animate(loose_, alp, {{0, linear, 0}, {0.45, linear, 1}});
    motion.animate(whole_, alp, {{0, linear, 1}, {0.45, linear, 1}, {0.9, linear, 0}},
                   [this, end = std::move(end)] { take_apart(end); });
}

void MgStatuemg::take_apart(Action end) {
    constexpr double TIME = 0.5;
    sound.SoundSfx("aud_wrong_deer_part");
    scene.set(part(3) + "_trash", alp, 0); // the drop of glue would hang in the air
    for (int n = 2; n <= Statue::PARTS; ++n) {
        const Lying& first = at_first_[n - 1];
        if (!board.stands(n)) continue; // it stays where the player has laid it
        scene.set(part(n), pos_z, first.depth);
        scene.set(shadow(n), pos_xy, first.shadow);
        scene.set(shadow(n), visible, 1);
        motion.animate(part(n), pos_xy, {{TIME, linear, first.at.x, first.at.y}});
        motion.animate(part(n), ang, {{TIME, linear, first.angle}});
        motion.animate(shadow(n), alp, {{0, linear, 0}, {0.35, linear, 0}, {TIME, linear, 1}});
    }
    board = {};
    timers.StartTimer(TIME, [this, end = std::move(end)] {
        show_board();
        end();
    });
}

void MgStatuemg::solve(Action end) {
    if (board.complete()) return end();
    constexpr double TIME = 0.64;
    for (int n = 2; n <= Statue::PARTS; ++n) {
        if (board.stands(n)) continue;
        const Vec to = STANDING[n - 1];
        scene.set(part(n), {{pos_z, n}, {drag, 0}});
        motion.animate(part(n), pos_xy, {{TIME, linear, to.x, to.y}});
        motion.animate(part(n), ang, {{TIME, linear, 0}});
        motion.fade(shadow(n), 0, 0.15);
    }
    if (!board.stands(3))
        motion.animate(part(3) + "_trash", alp, {{0.49, linear, 0}, {TIME, linear, 1}});
    timers.StartTimer(TIME, std::move(end));
}

void MgStatuemg::celebrate(Action end) {
    run(*this, {fade(glory_, 0, 1, 0.4, "aud_win_statuemg"), play(glory_, "final")},
        [this, end = std::move(end)] {
            cursor.ShCur(CURSOR_DEFAULT);
            end();
        });
}

const bool known = Modules::with_replay<MgStatuemg>("assets/levels/level/mg_statuemg/mod_statuemg");

} // namespace

} // namespace game
