// The toy railway in the attic. The train comes and goes; in its wagon lie pieces of the Bear Girl,
// who is put together at the station.
#include "game/core/modules.h"
#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/places/ho_scene.h"
#include "game/places/hover.h"
#include "game/presentation/sound.h"
#include "game/rules/hidden_objects.h"

#include <algorithm>

namespace game {

namespace {

const std::string HEAD = "aaa", BOW = "eee";
/// The bear's pieces, and the function that puts each of them on.
const std::map<std::string, std::string> BEAR = {
    {HEAD, "put_head"}, {BOW, "put_bow"}, {"iii", "put_paw_2"}, {"lll", "put_paw_1"}};
/// The things that have to be made first, and the sound of their loose part as it lands.
const std::map<std::string, std::string> MADE = {{"fff", "aud_half_apple"},
                                                 {"ggg", "aud_get_owentray"}};
const std::vector<std::string> IN_WAGON = {HEAD, "jjj", "lll"};

// The timetable, in seconds.
constexpr double AWAY = 5, STANDS_SHUT = 10, STANDS_OPEN = 10;
constexpr double OUT_OF_SIGHT = 1100; // on either side of the station

bool in_wagon(const std::string& task) {
    return std::ranges::find(IN_WAGON, task) != IN_WAGON.end();
}

class HoTrain : public HoScene {
  public:
    HoTrain(const Services& services, const std::string& name)
        : HoScene(services, name,
                  {.host = "attic", .ambience = "aud_cabinet_env", .reward = "inv_beargirl"}) {
        offer("clk_hint", &HoTrain::clk_hint);
        offer("idle_func", &HoTrain::idle_func);
    }

    void Init() override {
        HoScene::Init();
        const InHand in_hand = {.sound = "aud_get", .depth = 60, .hides_pointer = true};
        for (const auto& piece : BEAR)
            carry(thing(piece.first), in_hand, [this, task = piece.first] { put_on_bear(task); });
        for (const auto& [task, lands] : MADE) {
            cover(task, {sprite("make_" + task), "make_" + task, lands, part(task), place(task)});
            carry(part(task), in_hand, [this, task = task] { drop_part(task); });
        }
        on_click(*this, door_, [this] { train_open(); });
    }

    /// Nothing goes on behind the player's back: the next visit begins with an empty station.
    void PreClose() override {
        HoScene::PreClose();
        timers.StopTimer(timer_);
        for (const std::string& film : {arrives_, waits_, leaves_}) motion.stop_video(film);
        for (const char* noise : {"aud_train_stop_305", "aud_train_start_200"})
            engine.sounds.stop(Sound::path(noise), 0.5);
        motion.stop(train_, pos_x);
        scene.set(wagon_, playing, 0);
        for (const std::string& object : cargo()) motion.stop(object, alp);
        show_bear();
    }

  private:
    std::string sprite(const std::string& function) const {
        return "anm_" + ho + "_anim_" + function;
    }
    std::string part(const std::string& task) const { return thing(task + "_part_2"); }
    std::string place(const std::string& task) const {
        return "obj_" + ho + "_" + task + "_unmark";
    }

    HoTask task(const std::string& name) const override {
        return {.name = name, .marked = MADE.contains(name), .hint = {{thing(name)}}};
    }

    void restore() override {
        show_bear();
        for (const std::string& object : cargo()) scene.set(object, {{alp, 0}, {input, 0}});
        for (const std::string& task : IN_WAGON) mark(task, true);
        train_away();
    }

    /// Colours a thing's line on the panel, to mark a thing that cannot be reached just now.
    void mark(const std::string& task, bool marked) {
        if (is_found(task)) return;
        color_line(scene, "txt_int_taskpanel_task_" + std::to_string(number_of(task)),
                   marked ? TASK_MARKED_COLOR : TASK_COLOR);
    }

    // -- the train

    void show_train(const std::string& film) {
        for (const std::string& each : {arrives_, waits_, leaves_}) {
            motion.stop_video(each);
            scene.set(each, {{visible, each == film}, {frame, 0}});
        }
        standing_ = film == waits_;
        scene.set(wagon_, visible, standing_);
        scene.set(door_, input, standing_);
    }

    void roll(const std::string& film, double to, Easing pace, Action end) {
        show_train(film);
        motion.animate(train_, pos_x, {{scene.find(film)->clip().frames / 60, pace, to}});
        motion.play_video(film, std::move(end));
    }

    void train_away() {
        show_train(arrives_);
        scene.set(train_, pos_x, -OUT_OF_SIGHT);
        timers.StartTimer(timer_, AWAY, [this] { train_stop(); });
    }

    void train_stop() {
        sound.SoundSfx("aud_train_stop_305");
        roll(arrives_, 0, ease_out, [this] {
            show_train(waits_);
            motion.play_video(waits_);
            motion.pose(wagon_, "train_open", 0);
            timers.StartTimer(timer_, STANDS_SHUT, [this] { train_start(); });
        });
    }

    void train_start() {
        sound.SoundSfx("aud_train_start_200");
        roll(leaves_, OUT_OF_SIGHT, ease_in, [this] { train_away(); });
    }

    // -- its wagon

    /// What can be seen in the wagon while it is open.
    Objects cargo() const {
        Objects objects = {thing("jjj_tr"), thing("aaa_lll_tr")};
        for (const std::string& task : IN_WAGON)
            if (!is_found(task)) objects.push_back(thing(task));
        return objects;
    }

    void train_open() {
        timers.StopTimer(timer_);
        scene.set(door_, input, 0);
        for (const std::string& task : IN_WAGON) mark(task, false);
        for (const std::string& object : cargo())
            motion.animate(object, alp, {{0.5, linear, 1}},
                           [this, object] { scene.set(object, input, !object.ends_with("_tr")); });
        run(*this, {play(wagon_, "train_open", "aud_open_vagon")},
            [this] { timers.StartTimer(timer_, STANDS_OPEN, [this] { train_close(); }); });
    }

    void train_close() {
        for (const std::string& task : IN_WAGON) mark(task, true);
        for (const std::string& object : cargo()) {
            if (engine.pointer.dragged() == object) engine.pointer.end_drag();
            scene.set(object, input, 0);
            motion.animate(object, alp, {{object.ends_with("_tr") ? 0.57 : 0.5, linear, 0}});
        }
        run(*this, {play(wagon_, "train_close", "aud_close_vagon")}, [this] { train_start(); });
    }

    // -- the bear

    int pieces_on() const {
        return static_cast<int>(std::ranges::count_if(
            BEAR, [this](const auto& piece) { return is_found(piece.first); }));
    }

    /// Shows which pieces the bear has. One that was still on its way to her is back where it lay.
    void show_bear() {
        for (const auto& [task, function] : BEAR) {
            motion.pose(sprite(function), function, is_found(task) ? LAST_FRAME : 0);
            if (!is_found(task)) scene.set(thing(task), {{visible, 1}, {input, 1}});
        }
        scene.set(body_, input, pieces_on() < std::ssize(BEAR));
        offer_bow();
    }

    void offer_bow() {
        if (is_found(HEAD)) scene.remove(own("obj_train_eee_idle"));
        if (!is_found(BOW)) scene.set(thing(BOW), input, is_found(HEAD));
        mark(BOW, !is_found(HEAD));
    }

    void put_on_bear(const std::string& task) {
        if (!engine.pointer.overlap(thing(task), body_)) return;
        scene.set(thing(task), {{visible, 0}, {input, 0}});
        if (pieces_on() + 1 == std::ssize(BEAR)) scene.set(body_, input, 0);
        const std::string& function = BEAR.at(task);
        run(*this, {play(sprite(function), function, "aud_bear_part")},
            [this, task] { TaskComplete(task); });
    }

    void TaskComplete(const std::string& task) override {
        if (found() + 1 == std::ssize(tasks)) return take_last(task);
        find(task, thing(task));
        if (task == HEAD) offer_bow();
    }

    /// Takes the last thing away, and the finished bear with it.
    void take_last(const std::string& task) {
        sound.SoundSfx("aud_get_ho");
        for (const std::string& object : {thing(task), body_}) dissolve(object);
        for (const auto& piece : BEAR) dissolve(sprite(piece.second));
        run(*this, {lock(), wait(0.55), unlock()}, [this, task] { find(task, thing(task)); });
    }

    // -- the hint

    /// Makes half a thing twitch under the pointer: its other half is missing.
    void idle_func(const std::string& task) {
        const std::string half = sprite("make_" + task);
        if (motion.animating(half, pos_y)) return;
        const double y = scene.get(half, pos_y);
        motion.animate(half, pos_y, {{0.1, linear, y - 1}, {0.2, linear, y}});
    }

    bool within_reach(const std::string& task) const {
        if (is_found(task)) return false;
        return in_wagon(task) ? standing_ : task != BOW || is_found(HEAD);
    }

    void clk_hint() {
        std::vector<std::string> round = tasks;
        std::rotate(round.begin(), round.begin() + engine.random.whole(0, 11), round.end());
        const auto next = std::ranges::find_if(round, [this](auto& t) { return within_reach(t); });
        if (next == round.end()) return interface.DialogShowBelow("ifo_train_wait");
        if (MADE.contains(*next) && !hidden_objects.IsUnmarkedTask(ho, *next))
            return interface.HoHintShow({place(*next), part(*next)});
        interface.HoHintShow(BEAR.contains(*next) ? Objects{thing(*next), body_}
                                                  : Objects{thing(*next)});
    }

    const std::string train_ = own("obj_train_rolling"), timer_ = own("tmr_train_tmr");
    const std::string arrives_ = own("vid_train_vid_train_stop_305"),
                      waits_ = own("vid_train_vid_train_wait_134"),
                      leaves_ = own("vid_train_vid_train_start_200");
    const std::string wagon_ = own("anm_train_anim_train"), door_ = thing("closed");
    const std::string body_ = thing("bear_body");
    bool standing_ = false; // at the station, its wagon open or shut
};

const bool known = Modules::with_replay<HoTrain>("assets/levels/level/ho_train/mod_train");

} // namespace

} // namespace game
