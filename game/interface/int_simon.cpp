#include "game/interface/int_simon.h"

#include "game/core/modules.h"
#include "game/core/room.h"
#include "game/core/tables.h"
#include "game/core/whereabouts.h"
#include "game/interface/interface.h"
#include "game/presentation/cursor.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/hint_table.h"
#include "game/rules/item_use.h"
#include "game/rules/progress.h"

#include <cmath>

namespace game {

namespace {
const bool known = Modules::at<IntSimon>("assets/interface/int_simon");

constexpr char ARROW[] = "spr_simon_arrow";
constexpr char IN_HAND[] = "anm_simon_cursor_state"; // his picture at the pointer
constexpr char AWAY[] = "obj_simon_no_simon";        // his empty place
constexpr char PARKED[] = "obj_simon_vid_root";      // his films, while they are not shown

constexpr char FIRST[] = "vid_simon_vid_first";
constexpr char READY[] = "vid_simon_vid_doready", BACK_READY[] = "vid_simon_vid_dobackready";
constexpr char JUMP[] = "vid_simon_vid_dojump", RETURN[] = "vid_simon_vid_doreturn";
constexpr char WAVE_START[] = "vid_simon_start", WAVE[] = "vid_simon_static",
               WAVE_END[] = "vid_simon_end";
constexpr char IDLE_1[] = "vid_simon_vid_static_1", IDLE_3[] = "vid_simon_vid_static_3";
constexpr const char* FILMS[] = {WAVE,  WAVE_END,   WAVE_START, JUMP,  RETURN,
                                 FIRST, BACK_READY, IDLE_3,     READY, IDLE_1};
} // namespace

IntSimon::IntSimon(const Services& services) : Widget(services, "int_simon", Edge::left) {
    rest_in_pauses();
    scene.set(COMPANION, On::mouse_enter, [this] {
        cursor.ShCur(CURSOR_SIMON_USE);
        SimonVidStart();
    });
    scene.set(COMPANION, On::mouse_leave, [this] {
        cursor.ShCur(CURSOR_DEFAULT);
        SimonVidEnd();
    });
    scene.set(COMPANION, On::drag_start, [this] { SimonActiveCursor(); });
    scene.set(COMPANION, On::drag_move, [this] { SimonDrag(); });
}

void IntSimon::Init(double pos_z) {
    Widget::Init(pos_z);
    LoadAnotherPrg();
    SimonStaticStart();
}

// -- what is seen of him

/// Shows one film of him, and ends the one before, whose `end` is not called.
void IntSimon::show(const std::string& film, Action end) {
    motion.stop_video(film_);
    scene.attach(film_, PARKED);
    film_ = film;
    if (film.empty()) return;
    motion.stop_video(film);
    scene.attach(film, look);
    motion.play_video(film, std::move(end));
}

void IntSimon::LoadAnotherPrg(const std::string& person) {
    struct Form {
        std::string folder;
        std::string missed; // what the hero says of his empty place
    };
    const Form forms[] = {
        {"", "no_simonbbt"}, {"mouse/", "no_mousebbt"}, {"fairyext/", "no_fairyextbbt"}};
    const Form& form = forms[person == "simon" ? Cursor::ELF : cursor.companion().form];
    const std::string folder = "assets/interface/simon/" + form.folder;
    scene.set(IN_HAND, Words::res, folder + "cursor_state");
    scene.set("spr_simon_no_simon", Words::res, folder + "doready");
    for (const char* film : FILMS) {
        scene.set(film, Words::res, folder + film);
        scene.set(film, frame, 0);
    }
    scene.set(AWAY, On::mouse_down, [this, remark = form.missed] { remarks.ShowBbt(remark); });
}

void IntSimon::play_form_sound(const std::string& name) {
    constexpr const char* SUFFIXES[] = {"", "2", "3"};
    sound.SoundSfx(name + SUFFIXES[cursor.companion().form]);
}

// -- in his place

void IntSimon::SimonFirstVid() {
    show(FIRST, [this] { SimonStaticStart(); });
}

void IntSimon::SimonStaticStart() {
    show(IDLE_1, [this] { show(IDLE_3, [this] { SimonStaticStart(); }); });
}

/// Lets him wave, but only if he is idle: at work, a step waits for the end of his film.
void IntSimon::SimonVidStart() {
    if (film_ != IDLE_1 && film_ != IDLE_3) return;
    show(WAVE_START, [this] { show(WAVE); });
}

void IntSimon::SimonVidEnd() {
    if (film_ != WAVE_START && film_ != WAVE) return;
    show(WAVE_END, [this] { SimonStaticStart(); });
}

void IntSimon::SimonSetVisible(bool flag) {
    if (flag)
        SimonStaticStart();
    else
        show("");
    scene.set(COMPANION, {{visible, flag}, {input, flag}});
    scene.set(AWAY, {{visible, !flag}, {input, !flag}});
}

// -- carried

void IntSimon::SimonActiveCursor() {
    drag_simon = true;
    show(READY);
    play_form_sound("aud_doready");
    cursor.ShCur(CURSOR_SIMON_DRAG);
    scene.attach(COMPANION, InterfaceWidget_Top_Name);
    // Where he is dropped is decided by the tip of the pointer alone.
    scene.set(COMPANION,
              {{inputrect_x, -1}, {inputrect_y, -1}, {inputrect_w, 2}, {inputrect_h, 2}});
    scene.attach(IN_HAND, COMPANION);
}

void IntSimon::put_back() {
    drag_simon = false;
    cursor.ShCur(CURSOR_DEFAULT);
    scene.attach(COMPANION, look);
    scene.set(COMPANION,
              {{inputrect_x, -55}, {inputrect_y, -109}, {inputrect_w, 107}, {inputrect_h, 214}});
    scene.attach(IN_HAND, PARKED);
}

void IntSimon::SimonDeActiveCursor() {
    put_back();
    show(BACK_READY, [this] { SimonStaticStart(); });
}

void IntSimon::SimonCursorEnterZone() {
    cursor.ShCur(CURSOR_SIMON_HOWER);
}

void IntSimon::SimonCursorLeaveZone() {
    cursor.ShCur(CURSOR_SIMON_DRAG);
}

// -- the arrow

/// Turns the arrow towards the place that needs him. At an angle of 0 it points to the left.
void IntSimon::SimonDrag() {
    const std::string target = place_that_needs_him();
    scene.set(ARROW, alp, !target.empty());
    const Vec way = scene.place(target) - engine.pointer.place();
    if (!target.empty()) scene.set(ARROW, ang, std::atan2(way.y, -way.x));
}

/// The place of the first step that he can make in this room or close-up, or the gate that leads to
/// it.
std::string IntSimon::place_that_needs_him() const {
    if (item_use.UseItemLock()) return "";
    const auto takes_input = [this](const std::string& object) {
        return scene.get(object, input) != 0;
    };
    const std::string here = whereabouts.GetNearest();
    const std::string around =
        interface.GetCurrentComplexInv().empty() ? room.GetCurrent() : "inv_complex_inv";
    for (const std::string& step : tables.progress_names) {
        const HintRecord* record = hint.find(step);
        if (!record || record->inv_obj != COMPANION || progress.IsEventDone(step) ||
            !takes_input(record->use_place) ||
            !(record->zz_gate.empty() || takes_input(record->zz_gate)) ||
            (record->room != around && record->zz != around))
            continue;
        if (here == (record->zz.empty() ? record->room : record->zz)) return record->use_place;
        return here == record->room ? record->zz_gate : "";
    }
    return "";
}

// -- at work

/// He stays invisible until SimonReturn().
void IntSimon::SimonJump(Action func) {
    put_back();
    scene.set(COMPANION, {{visible, 0}, {input, 0}});
    play_form_sound("aud_dojump");
    show(JUMP, [this, func = std::move(func)] {
        show("");
        if (func) func();
    });
}

void IntSimon::SimonReturn(bool flew) {
    put_back();
    scene.set(COMPANION, {{visible, 1}, {input, 1}});
    scene.set(AWAY, {{visible, 0}, {input, 0}});
    play_form_sound("aud_doreturn");
    show(flew ? BACK_READY : RETURN, [this] { SimonStaticStart(); });
}

} // namespace game
