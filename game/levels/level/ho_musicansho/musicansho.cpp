// The toy musicians of Thimble Street. Five keys become the one that opens their box, and five
// notes become the clef that mends their piano. In each lies a list of six more things. The scene
// has its own panel for all this.
#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/places/ho_scene.h"
#include "game/places/hover.h"
#include "game/places/kept.h"
#include "game/presentation/effects.h"
#include "game/presentation/sound.h"
#include "game/rules/achievement_record.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

constexpr int WORDS = 24, FOR_A_KEY = 5;
constexpr double FADE = 0.35;

/// Half of the panel. Words are named by their first letter: 'a' is "aaa".
struct Section {
    std::string number, lock; // the number of its counter; what its key opens
    std::string_view for_key, inside;
    std::string key;
    std::array<std::string, 2> halves; // the numbers of its covers, and of the lists below them
    std::string sliding;               // this list comes out from behind the other
    double list_from, list_to;
};
const Section SECTIONS[] = {{"1", "box", "abcde", "ghijkl", "fff", {"1", "2"}, "1", -111, -284},
                            {"2", "piano", "stuvw", "mnopqr", "xxx", {"3", "4"}, "4", 63, 237}};
const Section &BOX = SECTIONS[0], &PIANO = SECTIONS[1];

/// The covers over two of the piano's words. Each name is that of a sprite and of its function.
const std::map<std::string, std::string> COVERS = {{"ooo", "anim_bant"}, {"qqq", "anim_paw"}};

struct Finds {
    std::array<bool, WORDS> ho_tasks = {};
    std::map<std::string, bool> state_unmark = {{"ooo", true}, {"qqq", true}}; // still covered

    bool has(char word) const { return ho_tasks[word - 'a']; }
    void add(char word) { ho_tasks[word - 'a'] = true; }
    int count(std::string_view words) const {
        return static_cast<int>(std::ranges::count_if(words, [this](char w) { return has(w); }));
    }
    bool opened(const Section& section) const { return count(section.for_key) == FOR_A_KEY; }
    bool covered(const std::string& word) const {
        const auto cover = state_unmark.find(word);
        return cover != state_unmark.end() && cover->second;
    }
    bool all() const { return std::ranges::count(ho_tasks, true) == WORDS; }
    bool possible() const {
        return opened(BOX) == has(BOX.key[0]) && opened(PIANO) == has(PIANO.key[0]) && !all() &&
               std::ranges::equal(state_unmark, COVERS,
                                  [](auto& a, auto& b) { return a.first == b.first; });
    }
};

void from_json(const Value& kept, Finds& finds) {
    kept.at("ho_tasks").get_to(finds.ho_tasks);
    kept.at("state_unmark").get_to(finds.state_unmark);
}

class HoMusicansho : public HoScene {
  public:
    HoMusicansho(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "citystreets",
                   .ambience = "aud_citystreets_env",
                   .reward = "inv_candyprize",
                   .panel = Panel::none,
                   .things = WORDS}) {
        offer("clk_hint", &HoMusicansho::clk_hint);
    }

    void Init() override {
        HoScene::Init();
        for (const Section& section : SECTIONS) {
            const std::string lock = thing(section.lock);
            on_click(*this, lock, [this, lock] { wobble(lock); });
            scene.set(thing(section.key), input, 0);
            for (const char word : section.inside) scene.set(picture(word), input, 0);
        }
        for (const auto& cover : COVERS) {
            const std::string word = cover.first;
            on_click(*this, area(word), [this, word] { clear(word); });
            scene.set(area(word), input, 0);
        }
    }

    void Open() override { achievements.tracker.StartHoAchievements(ho); }

    void PreClose() override {
        HoScene::PreClose();
        scene.attach(panel_, name);
    }

  private:
    std::string picture(char word) const { return thing(std::string(3, word)); }
    std::string area(const std::string& word) const { return "obj_" + ho + "_" + word + "_unmark"; }
    std::string tally(const Section& section) const {
        return "txt_" + ho + "_counter_" + section.number;
    }
    static std::string list(const std::string& half) { return "obj_musicanho_taskpart_" + half; }

    // -- progress

    void restore() override {
        if (!replayed()) scene.attach(panel_, hub::INTERFACE);
        finds_ = restored<Finds>({{"ho_tasks", progress.get(win_, "ho_tasks")},
                                  {"state_unmark", progress.get(win_, "state_unmark")}});
        set_task();
    }

    /// Saves the player's finds, and shows them.
    void set_task() {
        progress.set(win_, "ho_tasks", finds_.ho_tasks);
        progress.set(win_, "state_unmark", finds_.state_unmark);
        for (const std::string& word : tasks) {
            if (finds_.has(word[0])) scene.remove(thing(word));
            scene.set_text_color(caption(word), finds_.has(word[0])    ? TASK_COMPLETED_COLOR
                                                : finds_.covered(word) ? TASK_MARKED_COLOR
                                                                       : TASK_COLOR);
            if (scene.get(caption(word), outline_size) > 0) // found words lose their outline
                scene.set(caption(word), display_outline, !finds_.has(word[0]));
        }
        for (const auto& [word, cover] : COVERS) {
            if (finds_.covered(word)) continue;
            scene.remove(area(word));
            motion.pose("anm_" + ho + "_" + cover, cover, LAST_FRAME);
        }
        for (const Section& section : SECTIONS) {
            show_tally(section, finds_.count(section.for_key));
            if (finds_.opened(section)) stand_open(section);
        }
        if (finds_.all()) HoComplete();
    }

    std::string caption(const std::string& word) const { return "txt_" + ho + "_task_" + word; }

    /// Like set_task(), but the word fades over into its new colour.
    void set_task_slowly(const std::string& word) {
        const std::string text = caption(word), before = caption("smooth");
        scene.copy(text, before, scene.parent(text));
        motion.animate(before, alp, {{0, linear, 1}, {FADE, linear, 0}});
        run(*this, {fade(text, 0, 1, FADE), unlock()});
        set_task();
    }

    void show_tally(const Section& section, int count) {
        scene.set(tally(section), Words::text,
                  std::to_string(count) + "/" + std::to_string(FOR_A_KEY));
    }

    /// Shows a section as open. All that belongs to its lock lies on its covers and goes with them.
    void stand_open(const Section& section) {
        for (const std::string& half : section.halves) {
            scene.remove(thing("gate_" + half));
            scene.set(list(half), alp, 1);
        }
        for (const char letter : section.inside) {
            const std::string word(3, letter);
            scene.set(finds_.covered(word) ? area(word) : thing(word), input, 1);
        }
    }

    void HoComplete() {
        hidden_objects.DialogHo_Show();
        motion.animate(panel_, alp, {{0, linear, 1}, {0.5, linear, 0}});
        motion.animate(panel_, pos_y, {{0, linear, 708}, {0.5, linear, 908}});
    }

    // -- finds

    void TaskComplete(const std::string& word) override {
        const std::string object = thing(word);
        locks.Lock(1);
        effects.Sparkle(object);
        const Keys fades = {{0, linear, 1}, {FADE / 2, linear, 1}, {FADE, linear, 0}};
        for (const Section& section : SECTIONS) {
            if (section.for_key.find(word[0]) == std::string_view::npos) continue;
            const Vec key = scene.place_in(thing(section.key), name);
            sound.SoundSfx("aud_clk_ho_2");
            scene.set(object, pos_z, 102);
            motion.animate(object, pos_xy, {{FADE, linear, key.x, key.y}});
            return motion.animate(object, alp, fades,
                                  [this, &section, word] { add_to_key(section, word); });
        }
        motion.animate(object, alp, fades, [this, word] {
            sound.SoundSfx("aud_get_ho");
            finds_.add(word[0]);
            set_task_slowly(word);
        });
    }

    void add_to_key(const Section& section, const std::string& word) {
        const bool last = finds_.count(section.for_key) + 1 == FOR_A_KEY;
        const Acts opening = {call([this, &section] { make_key(section); }), wait(0.8),
                              &section == &BOX ? open_box() : mend_piano(),
                              call([this, &section] { bring_lists(section); }), wait(1.5)};
        run(*this, last ? opening : Acts{}, [this, &section, word, last] {
            finds_.add(word[0]);
            if (last) finds_.add(section.key[0]);
            locks.Lock(0);
            set_task();
        });
    }

    void clear(const std::string& word) {
        const std::string& cover = COVERS.at(word);
        run(*this, {lock(), play("anm_" + ho + "_" + cover, cover, "aud_discover")}, [this, word] {
            finds_.state_unmark[word] = false;
            set_task_slowly(word);
        });
    }

    // -- a key is whole, and opens its lock

    void make_key(const Section& section) {
        const std::string key = thing(section.key);
        sound.SoundSfx("aud_keys_or_notes_complete");
        show_tally(section, FOR_A_KEY);
        motion.animate(tally(section), alp, {{0.8, linear, 0}});
        motion.animate(key + "_contour", alp, {{0.4, linear, 0}});
        motion.animate(key, alp, {{0.4, linear, 1}}, [this, key] { effects.Sparkle(key); });
        for (const auto part : {pos_x, pos_y, scale_x, scale_y, ang})
            motion.animate(key, part,
                           {{0.4, linear, scene.get(key, part)},
                            {0.8, linear, scene.get(key + "_set", part)}});
    }

    Act open_box() const {
        return together({fade(thing(BOX.key), 1, 0, 0.8), fade(thing("box"), 1, 0, 0.8),
                         animate(thing("box_open"), alp, {{0.8, ease_out, 1}})});
    }

    Act mend_piano() const {
        return together(
            {fade(thing(PIANO.key), 1, 0, 0.3), fade(thing("piano_brouken"), 1, 0, 0.7),
             animate(thing("piano"), alp, {{0.7, linear, 1}, {1.7, linear, 0}}),
             animate(thing("piano_open"), alp, {{0.7, linear, 0}, {1.7, ease_out, 1}})});
    }

    void bring_lists(const Section& section) {
        sound.SoundSfx("aud_discover");
        for (const std::string& half : section.halves) {
            motion.animate(list(half), alp, {{0.08, linear, 1}});
            motion.animate(list(half), scale_xy, {{0, linear, 0, 0}, {0.8, linear, 1, 1}});
            if (&section == &BOX) // it is dark in there
                motion.animate(list(half), color,
                               {{0, linear, 0}, {0.8, linear, 0}, {1.5, linear, 1, 1, 1}});
            motion.animate(thing("gate_" + half), pos_y, {{0.8, linear, 1}, {1.5, linear, 138}});
        }
        motion.animate(list(section.sliding), pos_x,
                       {{0, linear, section.list_from}, {0.8, linear, section.list_to}});
    }

    void wobble(const std::string& lock) {
        sound.SoundSfx("aud_xx_inv_box_and_keys");
        if (motion.animating(lock, ang)) return;
        motion.animate(lock, ang, {{0.125, linear, -0.1}, {0.375, linear, 0.1}, {0.5, linear, 0}});
    }

    // -- the hint

    void clk_hint() {
        Objects open;
        for (const std::string& word : tasks) {
            const std::string next = finds_.covered(word) ? area(word) : thing(word);
            if (scene.get(next, input) != 0) open.push_back(next);
        }
        if (!open.empty()) interface.HoHintShow({engine.random.shuffled(open).front()});
    }

    const std::string win_ = "win_" + ho, panel_ = own("obj_musicansho_panel");
    Finds finds_;
};

const bool known =
    Modules::with_replay<HoMusicansho>("assets/levels/level/ho_musicansho/mod_musicansho");

} // namespace

} // namespace game
