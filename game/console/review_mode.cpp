#include "game/console/review_mode.h"

#include "game/presentation/cursor.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game {

namespace {

constexpr char FIELD[] = "obj_cheater_review_field", CAPTION[] = "txt_cheater_review_field";
constexpr char TEMPLATE[] = "_cheater_default_review_field";
constexpr char COMMAND[] = "ted_cheater_execute"; // takes no keys while a note is typed
constexpr double NOTE_WIDTH = 300, MARK_SIZE = 64, LINK_WIDTH = 18;

std::string mark(int number) {
    return "spr_cheater_review_field_mark_" + std::to_string(number);
}
std::string note_back(int number) {
    return "spr_cheater_review_field_back_" + std::to_string(number);
}
std::string note_edit(int number) {
    return "ted_cheater_review_field_text_" + std::to_string(number);
}
std::string note_text(int number) {
    return "txt_cheater_review_field_text_" + std::to_string(number);
}
std::string link(int number) {
    return "grd_cheater_review_field_link_" + std::to_string(number);
}
std::string timer(int number) {
    return "tmr_cheater_review_field_text_" + std::to_string(number);
}

} // namespace

ReviewMode::ReviewMode(const Services& services) : Module(services, "cheater") {
    scene.set("obj" + std::string(TEMPLATE), On::mouse_down, [this] { ReviewMark(); });
    scene.set("ted" + std::string(TEMPLATE) + "_text", On::enter_key,
              [this] { ReviewTextEditingDone(); });
    listen(message::SCREENSHOT_SAVED, [this](const auto&, const auto&) {
        if (saves_) ReleaseReview();
    });
}

void ReviewMode::switch_mode() {
    if (on_) {
        ReviewTextEditingDone();
        saves_ = true;
        return engine.bus.send(message::SCREENSHOT);
    }
    on_ = true;
    scene.set(hub::LEVEL, active, 0);
    scene.copy("obj" + std::string(TEMPLATE), FIELD, hub::APPLICATION);
    scene.attach(CAPTION, FIELD);
    motion.loop(CAPTION, alp,
                {{0, ease_in_out, 0.5}, {1.5, ease_in_out, 1}, {3, ease_in_out, 0.5}});
}

void ReviewMode::ReleaseReview() {
    ReviewTextEditingDone();
    on_ = saves_ = false;
    scene.detach(CAPTION);
    scene.remove(FIELD);
    scene.set(hub::LEVEL, active, 1);
}

// -- a mark and its note

void ReviewMode::ReviewMark() {
    if (std::exchange(editing_, true)) return;
    scene.set(COMMAND, input, 0);
    const int n = ++marks_;
    const Vec at = engine.pointer.place();
    const double aside = at.x > 512 ? -186 : 186;
    const auto add = [&](const std::string& kind, const std::string& part, const std::string& name,
                         Vec place) {
        scene.copy(kind + TEMPLATE + part, name, FIELD);
        scene.set(name, pos_xy, place);
    };
    add("spr", "_mark", mark(n), at);
    add("spr", "_back", note_back(n), at + Vec{aside, 0});
    add("ted", "_text", note_edit(n), at + Vec{aside, 0});
    add("grd", "_link", link(n), {});
    bind_drag(mark(n), n, true);
    bind_drag(note_back(n), n, false);
    motion.loop(
        mark(n), color,
        {{0, ease_in_out, 1, 0, 0}, {0.3, ease_in_out, 1, 1, 1}, {0.6, ease_in_out, 1, 0, 0}});
    ReviewLinkUpdatePos(n);
    scene.create(timer(n), Kind::timer, FIELD);
    ReviewBackUpdate();
}

/// The note's back is as high as what has been typed.
void ReviewMode::ReviewBackUpdate() {
    if (!editing_) return;
    scene.set(note_back(marks_), scale_y, scene.get(note_edit(marks_), height) / MARK_SIZE);
    motion.start_timer(timer(marks_), 0.01, [this] { ReviewBackUpdate(); });
}

bool ReviewMode::ReviewTextEditingDone() {
    if (!std::exchange(editing_, false)) return false;
    scene.set(COMMAND, input, 1);
    const int n = marks_;
    const std::string edit = note_edit(n);
    scene.remove(timer(n));
    if (scene.get(edit, Words::text).empty()) {
        for (const std::string& part : {mark(n), note_back(n), link(n)}) scene.remove(part);
    } else {
        motion.animate(mark(n), color, {{0.3, ease_in_out, 1, 0, 0}});
        for (const std::string& part : {mark(n), note_back(n)}) scene.set(part, input, 1);
        scene.create(note_text(n), Kind::text, FIELD);
        scene.write(note_text(n), *scene.properties(edit));
        scene.set(note_text(n), {{input, 0}, {disprawtext, 1}});
    }
    scene.remove(edit);
    return true;
}

// -- moving them

void ReviewMode::bind_drag(const std::string& thing, int number, bool is_mark) {
    scene.set(thing, On::drag_start, [=, this] {
        cursor.ShCur(CURSOR_NULL);
        if (is_mark) dragged_mark_ = number;
    });
    scene.set(thing, On::drag_move, [=, this] {
        if (!is_mark) scene.set(note_text(number), pos_xy, engine.pointer.place());
        ReviewLinkUpdatePos(number);
    });
    scene.set(thing, On::drop, [this] {
        cursor.ShCur(CURSOR_DEFAULT);
        dragged_mark_ = 0;
    });
}

void ReviewMode::resize_mark(double by) {
    if (dragged_mark_ == 0) return;
    const double size = std::max(0.1, scene.get(mark(dragged_mark_), scale_x) + by);
    scene.set(mark(dragged_mark_), scale_xy, Vec{size, size});
}

/// Draws the link from the side of the mark that faces the note to the side of the note that faces
/// the mark.
void ReviewMode::ReviewLinkUpdatePos(int number) {
    using std::numbers::pi;
    const Vec from = scene.place(mark(number)), to = scene.place(note_back(number));
    const Vec half_mark =
        Vec{scene.get(mark(number), scale_x), scene.get(mark(number), scale_y)} * (MARK_SIZE / 2);
    const Vec half_note{NOTE_WIDTH / 2, scene.get(note_back(number), scale_y) * MARK_SIZE / 2};
    const double angle = std::atan2(to.y - from.y, to.x - from.x);
    const Vec side = std::abs(angle) < pi / 4        ? Vec{1, 0}
                     : std::abs(angle) >= 3 * pi / 4 ? Vec{-1, 0}
                                                     : Vec{0, angle < 0 ? -1.0 : 1.0};
    const Vec start = from + Vec{side.x * half_mark.x, side.y * half_mark.y};
    const Vec end = to - Vec{side.x * half_note.x, side.y * half_note.y};
    const double way = std::atan2(end.y - start.y, end.x - start.x);
    const Vec across = Vec{std::sin(way), -std::cos(way)} * (LINK_WIDTH / 2);
    const Vec corners[] = {start + across, end + across, start - across, end - across};
    for (std::size_t corner = 0; corner < std::size(corners); ++corner)
        scene.set_corner(link(number), corner, corners[corner]);
}

} // namespace game
