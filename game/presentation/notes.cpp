#include "game/presentation/notes.h"

#include "game/core/hooks.h"
#include "game/core/timers.h"
#include "game/presentation/remarks.h"
#include "game/presentation/sound.h"
#include "game/rules/item_use.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"
#include "game/rules/zones.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {
constexpr char BACK[] = "spr_note_init_black_back"; // dims all but the open note
constexpr double TIME = 0.45, DIM = 0.5;
} // namespace

Notes::Notes(const Services& services) : Module(services, "common_impl") {
    bind(BACK, CURSOR_HAND, [this] { NoteHide(); });
}

void Notes::NoteInit(const std::string& closed, const std::string& opened, Reading reading) {
    Note& note = notes_.emplace_back(Note{closed, opened, zones.ObjGetOwnerZzRmMgHo(closed),
                                          scene.get_place(opened), std::move(reading)});
    bind(closed, CURSOR_LOUPE, [this, &note] { open(note); });
    bind(opened, CURSOR_HAND, [this] { NoteHide(); });
    scene.set(opened, {{input, 0}, {alp, 0}});
    write_in_ink(opened);
}

/// Gives white texts the colour of ink. White is the default, but cannot be read on paper.
void Notes::write_in_ink(const std::string& object) {
    const bool white =
        scene.get(object, text_r) + scene.get(object, text_g) + scene.get(object, text_b) == 3;
    if (object.starts_with("txt_") && white) scene.set_text_color(object, {0.17, 0.13, 0.27});
    for (const std::string& child : scene.children(object)) write_in_ink(child);
}

/// `click` runs after whatever a click on the object did before.
void Notes::bind(const std::string& object, CursorShape shape, Action click) {
    const Handler before = scene.get(object, On::mouse_down);
    scene.set(object, On::mouse_down, [before, click = std::move(click)](const Event& event) {
        before(event);
        click();
    });
    scene.set(object, On::mouse_enter, [this, shape] { cursor.ShCur(shape); });
    scene.set(object, On::mouse_leave, [this] { cursor.ShCur(CURSOR_DEFAULT); });
}

void Notes::open(Note& note) {
    if (progress.is_replay()) return scene.set(note.closed, input, 0); // replays leave them out
    if (moving_ || open_) return;
    open_ = &note;
    if (!std::exchange(note.was_opened, true))
        hooks.ZRMeventAdd("CloseAfter", note.place, [this, &note] { put_back(note); });
    item_use.BlockUse("note", true);
    if (!note.place.starts_with("inv_complex_")) {
        const std::string parent = scene.parent(note.opened);
        scene.attach(BACK, parent);
        scene.set(BACK, pos_z, scene.get(note.opened, pos_z) - 0.01);
        scene.set(BACK, pos_xy, scene.to_object({512, 384}, parent));
        motion.animate(BACK, alp, {{0, linear, 0}, {TIME, linear, DIM}});
    }
    move(note, true, [this, &note] {
        scene.set(note.opened, input, 1);
        if (!note.reading.remark.empty()) remarks.ShowBbt(note.reading.remark);
        if (note.reading.when_read) note.reading.when_read();
    });
}

double Notes::NoteHide() {
    if (moving_ || !open_) return 0;
    const Note& note = *std::exchange(open_, nullptr);
    item_use.BlockUse("note", false);
    motion.animate(BACK, alp, {{TIME, linear, 0}}, [this] { scene.detach(BACK); });
    move(note, false, [this, &note] { put_back(note); });
    return TIME;
}

/// Moves the large note between its own place and that of the small one.
void Notes::move(const Note& note, bool opening, Action end) {
    moving_ = true;
    locks.LockCustom("noteanim", 1);
    if (!note.reading.silent) sound.SoundSfx(opening ? "aud_paperzoom_in" : "aud_paperzoom_out");
    const Vec small = scene.place_in(note.closed, scene.parent(note.opened));
    const Vec from = opening ? small : note.rest, to = opening ? note.rest : small;
    const double shown = opening, hidden = !opening;
    const double size = opening ? 0.5 : 1, end_size = opening ? 1 : 0.5;
    motion.animate(note.closed, alp, {{0, linear, shown}, {TIME, linear, hidden}});
    motion.animate(note.opened, alp, {{0, linear, hidden}, {TIME, linear, shown}});
    motion.animate(note.opened, pos_xy, {{0, linear, from.x, from.y}, {TIME, linear, to.x, to.y}});
    motion.animate(note.opened, scale_xy,
                   {{0, linear, size, size}, {TIME, linear, end_size, end_size}});
    timers.StartTimer(TIME, [this, end = std::move(end)] {
        moving_ = false;
        locks.LockCustom("noteanim", 0);
        end();
    });
}

/// Restores the closed note at once: it has moved back, or its place has closed.
void Notes::put_back(const Note& note) {
    scene.set(note.closed, alp, 1);
    scene.set(note.opened, {{input, 0}, {alp, 0}, {scale_x, 1}, {scale_y, 1}});
    scene.set(note.opened, pos_xy, note.rest);
    if (open_ != &note) return;
    open_ = nullptr;
    item_use.BlockUse("note", false);
    scene.detach(BACK);
}

void Notes::NoteRelaseLock(const std::string& closed) {
    for (Note& note : notes_)
        if (note.closed == closed) note.holds = false;
}

int Notes::count_in(const std::string& place) const {
    return static_cast<int>(std::ranges::count_if(
        notes_, [&](const Note& note) { return note.holds && note.place == place; }));
}

} // namespace game
