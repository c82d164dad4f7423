#include "game/interface/int_dialog_task.h"

#include "game/core/modules.h"
#include "game/interface/interface.h"
#include "game/presentation/typewriter.h"

#include <utility>

namespace game {

namespace {
const bool known = Modules::at<IntDialogTask>("assets/interface/int_dialog_task");

constexpr char PANEL[] = "obj_int_dialog_task", TEXT[] = "txt_int_dialog_task_description";
constexpr char TIMER[] = "tmr_int_dialog_task_showing_timer";
constexpr double SHOW_ANIM_TIME = 2, SHOWED_TIME = 3, HIDE_ANIM_TIME = 0.5;
} // namespace

IntDialogTask::IntDialogTask(const Services& services) : Widget(services, "int_dialog_task") {
    interface.FrameGridSet(name);
    rest_in_pauses();
    scene.set(PANEL, On::mouse_down, [this] { Hide(); });
}

void IntDialogTask::Show(const std::string& task, const std::string& state, Action func_end) {
    state_ = State::showing;
    func_end_ = std::move(func_end);
    scene.set(TIMER, playing, 0);
    scene.set("txt_int_dialog_task_header", Words::text, "str_dialog_task_header_" + state);
    scene.set(PANEL, input, 1);
    motion.animate(PANEL, alp, {{SHOW_ANIM_TIME, ease_in_out, 1}});
    motion.animate(TEXT, alp, {{0, linear, 0}, {0.5, linear, 1}});
    typewriter.PrintText(TEXT, "str_dialog_task_" + task, SHOWED_TIME, [this] {
        if (state_ != State::showing) return; // clicked away
        state_ = State::shown;
        motion.start_timer(TIMER, SHOWED_TIME, [this] { Hide(); });
    });
}

void IntDialogTask::Hide() {
    state_ = State::hiding;
    scene.set(TIMER, playing, 0);
    scene.set(PANEL, input, 0);
    motion.animate(PANEL, alp, {{HIDE_ANIM_TIME, ease_in_out, 0}}, [this] {
        state_ = State::hidden;
        if (const Action end = std::exchange(func_end_, nullptr)) end();
    });
}

} // namespace game
