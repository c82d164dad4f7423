#include "game/levels/level/inv_deploy/diary.h"

#include "game/core/timers.h"
#include "game/interface/interface.h"
#include "game/places/changes.h"
#include "game/presentation/effects.h"
#include "game/presentation/port.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_highlight.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <vector>

namespace game {

namespace {

constexpr char WIN[] = "win_flashback", BOOK[] = "anm_piterdiary_anim",
               PANEL[] = "obj_piterdiary_panel", VOICE_TIMER[] = "tmr_piterdiary_voice";
constexpr int ON_A_PAGE = 3, PAGES = 4;

struct Memory {
    std::string name;
    std::vector<std::string> things;
};

Memory memory(const std::string& name, int parts = 0) {
    Memory made{name, {}};
    for (int part = 1; part <= parts; ++part)
        made.things.push_back(name + "_mull_" + std::to_string(part));
    if (parts == 0) made.things = {name};
    return made;
}

const std::vector<Memory> MEMORIES = {
    memory("aaa"),    memory("bbb"),    memory("ccc"),  // childhood
    memory("ddd", 4), memory("eee", 3), memory("fff"),  // the workshop
    memory("ggg"),    memory("hhh", 3), memory("iii"),  // his son
    memory("jjj", 2), memory("kkk", 2), memory("lll")}; // and a lady in white
const int COUNT = static_cast<int>(MEMORIES.size());

std::string object(const std::string& thing) {
    return "spr_piterdiary_" + thing;
}
/// The function of the book's sprite that brings a page up. For the first one the book opens.
std::string look_of(int page) {
    return page == 1 ? "anim_open_book" : "anim_list_" + std::to_string(page);
}
std::string things_on(int page) {
    return "obj_piterdiary_list_" + std::to_string(page);
}

} // namespace

// -- what has been found

bool Diary::is_read_now() const {
    return progress.IsEventDone("use_diarykey") && !progress.IsEventDone(WIN);
}

/// The last memory never comes back complete, since completing it is what ends the book.
void Diary::restore() {
    const Value kept = progress.get(WIN, "state");
    for (const Memory& memory : MEMORIES)
        for (const std::string& thing : memory.things)
            found_[thing] = kept.is_object() && as_flag(kept.value(thing, Value()));
    found_[MEMORIES.back().things.back()] = 0;
}

void Diary::keep() const {
    progress.set(WIN, "state", found_);
}

bool Diary::complete(int memory) const {
    return std::ranges::all_of(MEMORIES[memory].things,
                               [this](const std::string& thing) { return found_.at(thing); });
}

int Diary::first_left() const {
    int memory = 0;
    while (memory < COUNT && complete(memory)) ++memory;
    return memory;
}

/// The page that the player has reached, counted from 1; PAGES + 1 if nothing is left to find.
int Diary::page() const {
    return first_left() / ON_A_PAGE + 1;
}

// -- the open book

void Diary::open() {
    if (!is_read_now()) return;
    restore();
    for (const auto& [thing, found] : found_) {
        scene.set(object(thing), {{alp, !found}, {input, 0}});
        scene.set(object(thing), On::mouse_down, [this, thing = thing] { find(thing); });
    }
    scene.set("obj_piterdiary_pages", On::mouse_down,
              [this] { remarks.Reply("piterdiary_pages"); });
    make({show({PANEL})}, *this);
    show_page();
    show_stage();
    show_memory();
    timers.StartTimer(VOICE_TIMER, 1, [this] { speak(first_left()); });
    hide_inventory(true);
}

void Diary::close() {
    if (is_read_now()) hide_inventory(false);
    timers.StopTimer(VOICE_TIMER);
    sound.SoundVoice("");
}

/// Shows the next memory. The things that it speaks of can be clicked now.
void Diary::show_memory() {
    const Memory& memory = MEMORIES[first_left()];
    scene.set("txt_piterdiary_task", Words::text, "tsk_piterdiary_" + memory.name);
    for (const std::string& thing : memory.things) scene.set(object(thing), input, !found_[thing]);
}

void Diary::find(const std::string& thing) {
    const int memory = first_left();
    remarks.EndReply();
    scene.set(object(thing), input, 0);
    sound.SoundOnce("aud_get_ho");
    effects.Sparkle(object(thing));
    motion.animate(object(thing), alp, {{0, linear, 1}, {0.3, linear, 0}});
    found_[thing] = 1;
    if (!complete(memory)) return keep();
    timers.StopTimer(VOICE_TIMER); // the player was quicker than Peter
    speak(memory + 1);
    if (memory + 1 < COUNT) show_memory();
    if ((memory + 1) % ON_A_PAGE == 0)
        turn_page();
    else
        keep();
}

void Diary::turn_page() {
    locks.Lock(1);
    show_stage();
    timers.StartTimer(1, [this] {
        sound.SoundSfx("aud_turn_page_2");
        // The things to find appear with their page: later, they would give themselves away.
        if (page() <= PAGES) {
            scene.set(things_on(page()), visible, 1);
            motion.animate(things_on(page()), alp,
                           {{0, linear, 0}, {0.25, linear, 0}, {0.45, linear, 1}});
        }
        motion.play(BOOK, look_of(page()), [this] {
            locks.Lock(0);
            show_page();
            if (page() <= PAGES) return keep();
            hide_inventory(false);
            read_();
        });
    });
}

void Diary::show_page() {
    motion.pose(BOOK, look_of(page()), LAST_FRAME);
    for (int i = 1; i <= PAGES; ++i) scene.set(things_on(i), visible, i == page());
}

void Diary::show_stage() {
    if (found_.empty()) restore();
    const int stage = progress.IsEventDone(WIN) ? PAGES + 1 : page();
    scene.set("inv_piterdiary_back", visible, 0);
    for (int i = 1; i <= PAGES + 1; ++i)
        scene.set("inv_piterdiary_st_" + std::to_string(i), visible, i == stage);
}

/// Lets Peter speak of a memory. After the last one he has one more thing to say.
void Diary::speak(int memory) const {
    sound.SoundVoice("aud_peter_" + std::to_string(memory + 1) + "_voc");
}

/// Hides the inventory while the book is open; also the book's name tag, which would lie over its
/// words.
void Diary::hide_inventory(bool hidden) const {
    port.ClosePopup();
    interface.WidgetSetVisible(InterfaceWidget_Inventory, !hidden);
    interface.WidgetSetInput(InterfaceWidget_Inventory, !hidden);
}

void Diary::hint() const {
    const int memory = first_left();
    if (memory == COUNT) return;
    std::vector<std::string> left = MEMORIES[memory].things;
    std::erase_if(left, [this](const std::string& thing) { return found_.at(thing); });
    hint_highlight.HintShowAnm(object(engine.random.one_of(left)), true);
}

} // namespace game
