// The secret game: a hunt through four rooms for things that come and go, one kind after the other.
// It is run by "rm_masterscr", a room that the player never enters.
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/timers.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/levels/levelscr/int_panelscr.h"
#include "game/presentation/effects.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>

namespace game {

namespace {

/// Something to catch, as "sock3". The scene data tells where it lies.
struct Morph {
    explicit Morph(const std::string& name)
        : step("get_" + name + "scr"),
          place("obj_" + name + "scr"),
          sprite("anm_" + name + "scr"),
          timer("tmr_" + name + "scr") {}

    std::string step, place, sprite, timer;
};

struct Quest {
    std::string name;
    int count;

    /// The things of the quest. One that is sought alone has two hiding places.
    std::vector<Morph> parts() const {
        std::vector<Morph> all;
        for (int number = 1; number <= std::max(count, 2); ++number)
            all.emplace_back(name + std::to_string(number));
        return all;
    }
};
const std::vector<Quest> QUESTS = {{"mouse", 4},           {"sock", 8},   {"bell", 12},
                                   {"gingerbreadman", 16}, {"candy", 20}, {"goodie", 1}};

// In frames. In each round a thing can be seen and caught between COMES and GOES.
constexpr double COMES = 30, GOES = 390, ROUND = 480;
constexpr double LONGEST_DELAY = 6; // seconds until its first round

class RmMasterscr : public Place {
  public:
    explicit RmMasterscr(const Services& services) : Place(services, "rm_masterscr") {
        offer("go_back", [this] { whereabouts.LeaveReplay(); });
        offer("MorphRmPreOpen", &RmMasterscr::MorphRmPreOpen);
        offer("GotoRoom", &RmMasterscr::GotoRoom);
        offer("Gate_MDown", &RmMasterscr::Gate_MDown);
        offer("MorphRmInit", &RmMasterscr::MorphRmInit);
        offer("MorphActivate", &RmMasterscr::activate_by_name);
        offer("FailedWithoutHint", [this] { panel_.FailedAch(WITHOUT_HINT); });
    }

    /// Puts the things first in the list of steps, so that a hint is about the current quest.
    void Init() override {
        std::vector<std::string> steps;
        for (const Quest& quest : QUESTS)
            for (const Morph& morph : quest.parts()) steps.push_back(morph.step);
        tables.progress_names.insert(tables.progress_names.begin(), steps.begin(), steps.end());
    }

  private:
    // -- the rooms

    void MorphRmInit(const std::string& in_room) {
        for (const Quest& quest : QUESTS)
            for (const Morph& morph : quest.parts()) {
                if (scene.parent(morph.place) != in_room) continue;
                scene.copy("anm_masterscr_" + quest.name, morph.sprite, morph.place);
                scene.set(morph.sprite, On::mouse_down, [this, morph] { GetPartQuest(morph); });
                scene.set(morph.place, input, 0);
                hint.add(morph.step, {.type = "get", .room = in_room, .get_obj = morph.place});
            }
    }

    void MorphRmPreOpen() {
        run_["cur_room"] = room.GetCurrent();
        if (!std::exchange(entered_, true)) LoadCurQuest();
        MorphGrayUpdate();
    }

    void Gate_MDown(const std::string& gate) { GotoRoom("rm_" + last_piece(gate)); }

    void GotoRoom(const std::string& to) {
        run_["cur_room"] = to;
        whereabouts.GotoRoom(to);
    }

    // -- the quests

    void LoadCurQuest() {
        sound.SoundTheme("");
        interface.ButtonHintChangeParams({200, 30});
        panel_.Enable();
        quest_ = std::ranges::find_if_not(QUESTS, [this](auto& quest) { return is_done(quest); });
        // A player who quit during the last catch still gets the end of the run.
        const bool won = quest_ == QUESTS.end();
        panel_.SetPrgBar(static_cast<int>(quest_ - QUESTS.begin()) + !won);
        won ? end_run() : let_loose();
    }

    int caught(const Quest& quest) const {
        return static_cast<int>(std::ranges::count_if(quest.parts(), [this](const Morph& morph) {
            return progress.IsEventDone(morph.step);
        }));
    }
    bool is_done(const Quest& quest) const { return caught(quest) >= quest.count; }
    bool is_here(const Morph& morph) const { return scene.parent(morph.place) == run_.room(); }

    /// Lets the things of the quest appear. One that is sought alone never hides in the player's
    /// room.
    void let_loose() {
        run_["cur_quest"] = quest_->name;
        const std::vector<Morph> parts = quest_->parts();
        if (quest_->count == 1)
            MorphActivate(is_here(parts.front()) ? parts.back() : parts.front());
        else
            for (const Morph& morph : parts)
                if (!progress.IsEventDone(morph.step)) MorphActivate(morph);
        show_count();
    }

    /// Shows how many things are caught. If only one is sought, that is "1/1" from the start.
    void show_count() {
        const int count = quest_->count, shown = count == 1 ? 1 : caught(*quest_);
        panel_.SetCurQuest(quest_->name, std::to_string(shown) + "/" + std::to_string(count));
    }

    void MorphGrayUpdate() {
        if (quest_ == QUESTS.end()) return;
        panel_.SetCurQuestGray(std::ranges::none_of(quest_->parts(), [this](const Morph& morph) {
            return is_here(morph) && scene.get(morph.place, input) != 0;
        }));
    }

    void CheckQuest() {
        if (!is_done(*quest_)) return;
        if (++quest_ == QUESTS.end()) return end_run();
        let_loose();
        engine.calls.call("levelscr", "tutorial_prgbar");
        panel_.AnimPrgBar();
        MorphGrayUpdate();
    }

    void end_run() {
        panel_.StopTimer();
        run_.win();
        panel_.SetCurQuest("");
        locks.Lock(1);
        panel_.AnimPrgBar([this] { panel_.MouseDownClose(); });
    }

    // -- one thing

    void activate_by_name(const std::string& morph) { MorphActivate(Morph(morph)); }

    void MorphActivate(const Morph& morph) {
        scene.set(morph.place, input, 1);
        if (scene.get(morph.sprite, playing) != 0) return;
        const auto& edition = engine.configuration.edition;
        const double delay = edition.cheats && edition.editor ? 0 : LONGEST_DELAY;
        timers.StartTimer(morph.timer, delay * engine.random.fraction(),
                          [this, morph] { come_and_go(morph.sprite); });
    }

    /// Makes a thing rise out of a flat spot, take its shape and melt into the spot again, round
    /// after round.
    void come_and_go(const std::string& sprite) {
        constexpr Vec FLAT{1.3, 0.1}, TALL{0.8, 1.25}, ITSELF{1, 1};
        const auto seen = [](double frames, double alpha) {
            return engine::Key{frames / 60, linear, alpha};
        };
        const auto shaped = [](double frames, Vec as) {
            return engine::Key{frames / 60, ease_in_out, as.x, as.y};
        };
        scene.set(sprite, {{visible, 1}, {input, 1}});
        motion.play(sprite, "morph");
        motion.loop(sprite, alp,
                    {seen(0, 0), seen(COMES - 10, 0), seen(COMES + 15, 1), seen(GOES - 15, 1),
                     seen(GOES + 10, 0), seen(ROUND, 0)});
        motion.loop(sprite, scale_xy,
                    {shaped(0, FLAT), shaped(COMES, FLAT), shaped(COMES + 25, TALL),
                     shaped(COMES + 45, ITSELF), shaped(GOES - 45, ITSELF), shaped(GOES - 25, TALL),
                     shaped(GOES, FLAT), shaped(ROUND, FLAT)});
    }

    void GetPartQuest(const Morph& morph) {
        const double now = scene.get(morph.sprite, frame);
        if (now < COMES || now > GOES) return;
        progress.SetEventDone(morph.step);
        show_count();
        sound.SoundSfx("aud_xx_magic");
        locks.Lock(1);
        scene.set(morph.place, input, 0);
        MorphGrayUpdate();
        effects.Sparkle(morph.sprite);
        motion.stop(morph.sprite, scale_xy);
        motion.animate(morph.sprite, alp, {{0, linear, 1}, {0.3, linear, 1}, {0.6, linear, 0}},
                       [this, morph] {
                           scene.set(morph.sprite, {{visible, 0}, {playing, 0}});
                           locks.Lock(0);
                           CheckQuest();
                       });
    }

    IntPanelscr& panel_ =
        dynamic_cast<IntPanelscr&>(*interface.WidgetAdd(InterfaceWidget_Panelscr, 9));
    SecretRun run_{profile};
    std::vector<Quest>::const_iterator quest_ = QUESTS.begin(); // the current one
    bool entered_ = false;                                      // one of the four rooms
};

/// One of the four rooms: a copy of a room of the first act, without its story.
class MorphRoom : public Place {
  public:
    using Place::Place;

    void Init() override { engine.calls.call("rm_masterscr", "MorphRmInit", {name}); }
    void PreOpen() override {
        sound.SoundEnv("aud_" + short_name(original(name)) + "_env");
        engine.calls.call("rm_masterscr", "MorphRmPreOpen");
    }
    void Open() override {
        if (name == MORPH_ROOMS.front()) engine.calls.call("levelscr", "tutorial_opnscr");
    }
};

const bool known =
    Modules::at<RmMasterscr>("assets/levels/levelscr/rm_masterscr/mod_masterscr") &&
    std::ranges::all_of(MORPH_ROOMS, [](std::string_view room) {
        return Modules::named<MorphRoom>("assets/levels/levelscr/" + std::string(room) + "/mod_" +
                                         short_name(room));
    });

} // namespace

} // namespace game
