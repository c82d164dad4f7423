#include "game/places/ho_scene.h"

#include "game/core/events.h"
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/places/loose.h"
#include "game/places/sequence.h"
#include "game/places/way_back.h"
#include "game/presentation/cursor.h"
#include "game/presentation/effects.h"
#include "game/presentation/sound.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/hint_table.h"
#include "game/rules/locks.h"
#include "game/rules/progress.h"

#include <algorithm>
#include <set>

namespace game {

namespace {

/// "aaa", "bbb", "ccc".
std::vector<std::string> letters(int count, const std::string& last) {
    std::vector<std::string> names;
    for (int i = 0; i < count; ++i) names.emplace_back(3, static_cast<char>('a' + i));
    if (!last.empty()) names.push_back(last);
    return names;
}

} // namespace

HoScene::HoScene(const Services& services, std::string name, Setting setting)
    : Steps(services, std::move(name)),
      ho(short_name(this->name)),
      tasks(letters(setting.things, setting.last)),
      setting_(std::move(setting)) {
    offer("TaskComplete", &HoScene::TaskComplete);
    if (setting_.panel == Panel::pictures)
        offer("HoComplete", [this] { hidden_objects.DialogHo_Show(); });
}

void HoScene::Init() {
    tables.exitroom[name] = "rm_" + setting_.host;
    in_scene(setting_.host);
    listen(message::INTERFACE_UPDATE, signpost_way_back(*this, name));
    const std::string prize = "spr_" + ho + "_win";
    scene.set(prize, Words::text, "pop_" + setting_.reward);
    step("win_" + ho)
        .item(setting_.reward)
        .flies(prize)
        .opens(remove({"gho_" + setting_.host + "_" + ho}));
    const bool outlines = setting_.panel == Panel::pictures;
    if (outlines) scene.create("obj_" + ho + "_items", Kind::group, name);
    for (const std::string& task : tasks) {
        const std::string object = thing(task);
        if (!scene.exists(object)) continue;
        if (outlines)
            draw_outline(object, "itm_" + ho + "_" + task);
        else
            scene.set(object, Words::text, "tsk_" + original(ho) + "_" + task);
        scene.set(object, On::mouse_down,
                  engine.calls.binding(name + ".TaskComplete(" + task + ")"));
        scene.set(object, input, 1);
    }
}

/// Makes the outline of a thing for the panel: dark, upright, and as large as the others.
void HoScene::draw_outline(const std::string& object, const std::string& outline) {
    constexpr double SIZE = 100;
    scene.copy(object, outline, "obj_" + ho + "_items");
    const double scale = SIZE / std::max(scene.get(object, width), scene.get(object, height));
    scene.set(outline, {{visible, 1}, {ang, 0}, {scale_x, scale}, {scale_y, scale}});
    scene.set_color(outline, {0.25, 0.2, 0.35});
}

// -- the player comes and goes

HoTask HoScene::task(const std::string& name) const {
    HoTask task{.name = name, .hint = {{thing(name)}}};
    const auto cover = covers_.find(name);
    if (cover == covers_.end()) return task;
    task.marked = true;
    task.hint.push_back({cover->second.place});
    if (!cover->second.part.empty()) task.hint.back().push_back(cover->second.part);
    return task;
}

void HoScene::PreOpen() {
    const bool other = replayed() && !setting_.ambience_again.empty();
    sound.SoundEnv(other ? setting_.ambience_again : setting_.ambience);
    // The game was quit between the last find of a replay and its end.
    if (replayed() && progress.IsEventDone("win_" + ho)) profile.RenewReplay(ho);
    if (!progress.IsEventDone("opn_" + ho)) {
        hidden_objects.InitHo(ho);
        for (const auto& [task, cover] : covers_) hidden_objects.SetMarkedTask(ho, task);
        if (const Value fresh = fresh_state(); !fresh.is_null()) save(fresh);
        progress.SetEventDone("opn_" + ho);
    }
    if (setting_.own_music) sound.SoundHoTheme();
    interface.DialogTaskMakeWay(); // it would cover things to find
    mend_finds();
    show_panel();
    hidden_objects.ProcessHoStart(ho);
    for (const auto& [task, cover] : covers_)
        if (hidden_objects.IsUnmarkedTask(ho, task)) uncover(task);
    restore();
}

void HoScene::show_panel() {
    if (setting_.panel == Panel::none) return show_inventory(false);
    std::vector<HoTask> list;
    for (const std::string& name : tasks) list.push_back(task(name));
    interface.TaskPanelSetTaskDoneSpecial(setting_.done_suffix);
    if (setting_.panel == Panel::pictures) {
        std::vector<HoItem> items;
        for (const HoTask& task : list) {
            items.push_back({task.name});
            for (const auto& group : task.hint)
                items.back().hint.insert(items.back().hint.end(), group.begin(), group.end());
        }
        interface.ItemPanelShow(std::move(items));
    } else {
        interface.TaskPanelShow(std::move(list));
    }
    if (setting_.panel == Panel::own) interface.TaskPanelHideTextPanel(ho);
}

void HoScene::show_inventory(bool shown) {
    if (replayed()) return;
    interface.WidgetSetVisible(InterfaceWidget_Inventory, shown);
    interface.WidgetSetInput(InterfaceWidget_Inventory, shown);
}

void HoScene::PreClose() {
    if (setting_.own_music) sound.SoundHoTheme(false);
    if (setting_.panel == Panel::none)
        show_inventory(true);
    else if (setting_.panel == Panel::pictures)
        interface.ItemPanelHide();
    else
        interface.TaskPanelHide();
}

void HoScene::Close() {
    if (setting_.panel == Panel::own) interface.TaskPanelShowTextPanel();
}

// -- what is kept of it

Value HoScene::state() const {
    Value kept = progress.get("win_" + ho, "state"), fresh = fresh_state();
    return kept.type() == fresh.type() && kept.size() == fresh.size() ? kept : fresh;
}

void HoScene::save(Value state) {
    progress.set("win_" + ho, "state", std::move(state));
}

int HoScene::found() const {
    return static_cast<int>(progress.get("win_" + ho, "found").size());
}

bool HoScene::is_found(const std::string& task) const {
    return std::ranges::any_of(progress.get("win_" + ho, "found"),
                               [&](const Value& find) { return task_of(find) == task; });
}

/// The task that a saved find belongs to; "" for a find that is not possible in this scene.
std::string HoScene::task_of(const Value& find) const {
    const auto is_of = [&](const std::string& name) {
        if (setting_.panel == Panel::pictures) return find == Value{{"item", thing(name)}};
        if (find.value("task", "") != name) return false;
        const std::string object = find.value("object", "");
        return !object.starts_with(thing("")) ||
               std::ranges::any_of(task(name).hint, [&](const auto& group) {
                   return std::ranges::find(group, object) != group.end();
               });
    };
    const auto found = std::ranges::find_if(tasks, is_of);
    return setting_.panel == Panel::none || found == tasks.end() ? "" : *found;
}

/// Drops saved finds that are not possible: half of a find, one before its time, or the last one,
/// which ends the scene at once. They would remove things that are still sought, or leave a scene
/// that never ends.
void HoScene::mend_finds() {
    const Value kept = progress.get("win_" + ho, "found");
    Value finds = Value::array();
    progress.set("win_" + ho, "found", finds);
    std::map<std::string, std::set<Value>> pieces;
    auto left = std::ssize(tasks);
    for (const Value& find : kept) {
        const std::string name = task_of(find);
        if (name.empty() || !pieces[name].insert(find).second) continue;
        if (std::ssize(pieces[name]) != task(name).count || !comes_now(name) || left == 1) continue;
        for (const Value& piece : pieces[name]) finds.push_back(piece);
        progress.set("win_" + ho, "found", finds);
        --left;
    }
}

void HoScene::ask_for_last(const std::string& text) {
    scene.set(counter(), Words::text, text);
    scene.set("txt_" + ho + "_advice", visible, 0);
}

// -- finds

int HoScene::number_of(const std::string& task) const {
    return static_cast<int>(std::ranges::find(tasks, task) - tasks.begin()) + 1;
}

void HoScene::find(const std::string& task, const std::string& object) {
    if (setting_.panel == Panel::pictures)
        hidden_objects.HoItemFind(object, "itm_" + ho + "_" + task);
    else
        hidden_objects.HoTaskFind(object, task);
}

void HoScene::dissolve(const std::string& object, Action gone) {
    scene.set(object, input, 0);
    effects.Sparkle(object);
    run(*this, {fade(object, 1, 0, 0.5), change(remove({object}))}, std::move(gone));
}

void HoScene::carry(const std::string& object, const InHand& how, Action drop) {
    scene.set(object, drag, 1);
    scene.set(object, On::mouse_down, nullptr);
    scene.set(object, On::drag_start, [this, object, how] {
        sound.SoundSfx(how.sound);
        scene.set(object, pos_z, how.depth);
        if (how.hides_pointer) cursor.ShCur(CURSOR_NULL);
        if (!how.sparkles.empty()) motion.stop_particles(how.sparkles);
    });
    on_drop(object, std::move(drop));
    scene.set(object, On::drag_end, [this, object, how, depth = scene.get(object, pos_z)] {
        if (!motion.animating(object, pos_xy)) scene.set(object, pos_z, depth); // or it flies back
        if (scene.exists(how.sparkles)) motion.restart_particles(how.sparkles);
        cursor.ShCur(CURSOR_DEFAULT);
    });
}

/// Calls `drop` when the player drops the thing. If that leaves it in their hand, it flies back.
void HoScene::on_drop(const std::string& object, Action drop) {
    scene.set(object, On::drop,
              [this, object, drop = std::move(drop), depth = scene.get(object, pos_z)] {
                  drop();
                  const engine::Object* left = scene.find(object);
                  if (left && left->carried && left->is(visible))
                      fly_home(*this, object, scene.get_place(object),
                               [this, object, depth] { scene.set(object, pos_z, depth); });
              });
}

// -- covers

void HoScene::cover(const std::string& task, Cover cover) {
    if (cover.place.empty()) cover.place = "obj_" + ho + "_unmark_" + task;
    scene.set(thing(task), {{visible, 0}, {input, 0}});
    offer("unmark_" + task, [this, task] { open_cover(task); });
    if (cover.part.empty()) {
        scene.set(cover.place, On::mouse_down, engine.calls.binding(name + ".unmark_" + task));
    } else {
        offer("drop_" + task, [this, task] { drop_part(task); });
        on_drop(cover.part, [this, task] { drop_part(task); });
        scene.set(cover.part, {{drag, 1}, {input, 1}});
        // In the hand it passes in front of all things. The scene data may bind drag_start.
        const std::string& part = cover.part;
        scene.set(part, On::drag_move, [this, part] { scene.set(part, pos_z, 60); });
        scene.set(part, On::drag_end, [this, part, depth = scene.get(part, pos_z)] {
            if (!motion.animating(part, pos_xy)) scene.set(part, pos_z, depth); // or it flies back
        });
    }
    events.AddSubscriber(ho + "_unmark_" + task, [this, task] { uncover(task); }, name);
    covers_[task] = std::move(cover);
}

void HoScene::drop_part(const std::string& task) {
    const Cover& cover = covers_[task];
    if (!engine.pointer.overlap(cover.part, cover.place)) return;
    scene.remove(cover.part);
    motion.dropped_at = motion.moment();
    open_cover(task);
}

void HoScene::open_cover(const std::string& task) {
    const Cover& cover = covers_[task];
    run(*this, {lock(), play(cover.sprite, cover.function, cover.sound)}, [this, task] {
        hidden_objects.UnmarkTask(ho, task);
        events.CallEventHandler(ho + "_unmark_" + task);
        locks.Lock(0);
    });
}

void HoScene::uncover(const std::string& task) {
    const Cover& cover = covers_[task];
    scene.set(thing(task), {{visible, 1}, {input, 1}});
    scene.remove(cover.place);
    if (cover.left.empty())
        scene.remove(cover.sprite);
    else
        motion.pose(cover.sprite, cover.left, 0);
    if (!cover.part.empty()) scene.remove(cover.part);
}

} // namespace game
