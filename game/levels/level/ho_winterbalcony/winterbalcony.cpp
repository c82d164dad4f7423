// A hare and a fox have come to Abigail's balcony. For each bite they give a piece of a starfish.
#include "game/core/modules.h"
#include "game/places/ho_scene.h"
#include "game/presentation/sound.h"
#include "game/rules/locks.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

constexpr int BITES = 6, PIECES = 12;
constexpr double FLIGHT = 0.3; // of food to the animal, and of a piece to the starfish

struct Animal {
    std::string name, sound;
    /// One of its sprites. The first one takes the food and ends a refusal; the last one gives the
    /// piece of the starfish.
    struct Limb {
        std::string sprite, moves;
    };
    std::vector<Limb> limbs;
    std::array<int, BITES> pieces; // in the order in which it gives them
};
const Animal HARE = {"hare", "aud_feed_rabbit", {{"static_hare", "hare"}}, {8, 7, 1, 2, 6, 5}};
const Animal FOX = {"fox",
                    "aud_feed_fox",
                    {{"fox_paw", "fox_paw"}, {"fox_head", "fox_head"}, {"fox_body", "fox_body"}},
                    {12, 11, 10, 9, 4, 3}};

const Animal& eater_of(const std::string& food) {
    return food <= "fff" ? HARE : FOX;
}

constexpr std::array<Vec, PIECES> STAR = {{{219, 435},
                                           {256, 450},
                                           {253, 484},
                                           {197, 489},
                                           {183, 455},
                                           {195, 457},
                                           {221, 449},
                                           {238, 455},
                                           {237, 472},
                                           {205, 480},
                                           {212, 470},
                                           {209, 459}}};

class HoWinterbalcony : public HoScene {
  public:
    HoWinterbalcony(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "newhall",
                   .ambience = "aud_citystreets_env",
                   .reward = "inv_seastar2",
                   .panel = Panel::own}) {
        offer("need_pieces", [this] { make({say("winterbalcony_needalllstarpiece")}, *this); });
    }

    void Init() override {
        HoScene::Init();
        for (const std::string& food : tasks)
            carry(thing(food), {.sound = "aud_get_stuff", .depth = 33},
                  [this, food] { drop(food); });
    }

  private:
    HoTask task(const std::string& name) const override {
        return {.name = name, .hint = {{thing(name), zone(eater_of(name))}}};
    }

    void restore() override {
        for (const Animal& animal : {HARE, FOX}) {
            for (int bite = 0; bite < eaten(animal); ++bite) lay_down(animal.pieces[bite]);
            for (const Animal::Limb& limb : animal.limbs) rest(limb);
        }
        show_count(PIECES - found());
        if (found() > 0) make({show({heap_})}, *this);
    }

    // -- the animals

    std::string zone(const Animal& animal) const { return "obj_" + ho + "_" + animal.name; }
    std::string sprite(const Animal::Limb& limb) const {
        return "anm_" + ho + "_anim_" + limb.sprite;
    }
    int eaten(const Animal& animal) const {
        return static_cast<int>(std::ranges::count_if(tasks, [&](const std::string& food) {
            return eater_of(food).name == animal.name && is_found(food);
        }));
    }

    void rest(const Animal::Limb& limb) { motion.play(sprite(limb), "static_" + limb.moves); }

    /// Moves all limbs at once. `end` is called when the limb `last` has finished.
    void act(const Animal& animal, const std::string& deed, const Animal::Limb& last, Action end) {
        locks.Lock(1);
        for (const Animal::Limb& limb : animal.limbs)
            motion.play(sprite(limb), deed + "_" + limb.moves, [this, &limb, &last, end] {
                rest(limb);
                if (&limb == &last) end();
            });
    }

    void drop(const std::string& food) {
        const Animal &eater = eater_of(food), &other = &eater == &HARE ? FOX : HARE;
        if (engine.pointer.overlap(thing(food), zone(eater)))
            feed(eater, food);
        else if (engine.pointer.overlap(thing(food), zone(other)))
            refuse(other);
    }

    void refuse(const Animal& animal) {
        if (!replayed()) sound.SoundSfx(animal.sound + "_wrong");
        act(animal, "wrong", animal.limbs.front(), [this, &animal] {
            locks.Lock(0);
            make({say("winterbalcony_wrong_" + animal.name)}, *this);
        });
    }

    void feed(const Animal& animal, const std::string& food) {
        const int number = animal.pieces[eaten(animal)];
        sound.SoundSfx(animal.sound);
        const Vec from = scene.place_in(thing(food), sprite(animal.limbs.front()));
        scene.attach(thing(food), sprite(animal.limbs.front()));
        motion.animate(thing(food), pos_xy,
                       {{0, linear, from.x, from.y}, {FLIGHT, ease_out, 0, 0}});
        if (food == "fff") // he peels it first
            scene.set(thing(food), Words::res, scene.get(thing("fff_dop"), Words::res));
        motion.animate(thing(food), alp, {{0, linear, 1}, {1, linear, 1}, {1.3, linear, 0}});
        scene.attach(star_piece(number), sprite(animal.limbs.back()));
        scene.set(star_piece(number), visible, 1);
        motion.animate(star_piece(number), alp, {{0, linear, 0}, {FLIGHT, linear, 1}});
        act(animal, "eat", animal.limbs.back(), [this, food, number] { swallowed(food, number); });
    }

    // -- the starfish

    std::string star_piece(int number) const {
        return thing("seastar_2_p" + std::to_string(number));
    }

    void lay_down(int number) {
        scene.attach(star_piece(number), name);
        scene.set(star_piece(number), pos_xy, STAR[number - 1]);
        scene.set(star_piece(number), visible, 1);
    }

    void swallowed(const std::string& food, int number) {
        const int left = PIECES - found() - 1;
        const Vec from = scene.place_in(star_piece(number), name), to = STAR[number - 1];
        scene.set(thing(food), visible, 0);
        lay_down(number);
        motion.animate(star_piece(number), pos_xy,
                       {{0, linear, from.x, from.y}, {FLIGHT, ease_out, to.x, to.y}});
        show_count(left);
        run(*this, left == 0 ? mend_star() : Acts{}, [this, food] {
            locks.Lock(0);
            find(food, thing(food));
            make({show({heap_})}, *this);
        });
    }

    Acts mend_star() {
        const std::string star = own("anm_winterbalcony_anim_complete_star");
        return {wait(FLIGHT),
                fade(star, 0, 1, 0.3),
                play(star, "complete_star"),
                fade(star, 1, 0, 0.3),
                call([this] {
                    for (int number = 1; number <= PIECES; ++number) dissolve(star_piece(number));
                }),
                wait(0.5)};
    }

    const std::string heap_ = own("obj_winterbalcony_needalllstarpiece");
};

const bool known =
    Modules::with_replay<HoWinterbalcony>("assets/levels/level/ho_winterbalcony/mod_winterbalcony");

} // namespace

} // namespace game
