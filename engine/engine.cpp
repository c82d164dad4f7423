#include "engine/engine.h"

#include "engine/safe_file.h"

#include <utility>

namespace engine {

namespace {

std::filesystem::path next_screenshot(const std::filesystem::path& folder) {
    return first_free(
        [&](int number) { return folder / ("screenshot_" + std::to_string(number) + ".png"); });
}

} // namespace

using enum Property;

Engine::Engine(const Folders& folders, std::uint64_t seed)
    : folders(folders),
      random(seed),
      profiles(folders.player, bus, journal),
      settings(folders.player / "settings.json", sounds, bus, journal) {
    scene.measure = [this](const Object& text) { return texts.measure(text); };
    scene.before_remove = [this](const Object& object) { pointer.let_go(object); };
    scene.on_remove = [this](Object& object) {
        pointer.removed(object);
        transporter.let_go(object);
        motion.removed(object);
    };
    scene.before_detach = [this](Object& object) {
        motion.detached(object);
        if (pointer.dragged() == object.name) pointer.end_drag();
    };
    scene.on_switch = [this](Object& player, bool plays) { motion.switched(player, plays); };
    motion.on_moved = [this] { transporter.update(); };
    // The picture is taken at once, but its file is announced one update later.
    screenshots_ = bus.subscribe(message::SCREENSHOT, [this](const auto&, const auto&) {
        if (save_screen && !save_screen(next_screenshot(this->folders.output)))
            return journal.trace("the screenshot could not be saved");
        motion.wait("a screenshot", 0, [this] { bus.send(message::SCREENSHOT_SAVED); });
    });
    set_width(platform.application_width);
}

std::filesystem::path Engine::asset(std::string_view path) const {
    constexpr std::string_view ROOT = "assets/";
    if (path.starts_with(ROOT)) path.remove_prefix(ROOT.size());
    if (!folders.more_assets.empty())
        if (const auto file = folders.more_assets / path; std::filesystem::exists(file))
            return file;
    return folders.assets / path;
}

// -- time

void Engine::advance(double seconds) {
    if (in_background_) return;
    unspent_ += seconds * time_scale_;
    while (unspent_ >= in_seconds(STEP) - 1e-9 && !closed_ && !in_background_) {
        unspent_ -= in_seconds(STEP);
        step();
    }
}

template<class Work>
void Engine::turn(Work work) {
    ++turns_;
    work();
    while (turns_ == 1 && next_ && !quits_) run_level(*std::exchange(next_, std::nullopt));
    --turns_;
    if (turns_ == 0 && quits_) close();
}

void Engine::step() {
    turn([&] {
        motion.update();
        pointer.refresh();
    });
    // Saves every second, so that even a crash costs no more than an unfinished step of the story.
    if (now_ % SECOND == 0) {
        profiles.save_changes();
        settings.save_changes();
    }
}

// -- the player

void Engine::mouse_move(Vec to) {
    turn([&] { pointer.move(to); });
}

void Engine::mouse_down(Vec at) {
    turn([&] {
        const bool in_pause = in_background_ || motion.level_paused;
        if (press(at, clock())) bus.send(message::MOUSE_DOWN, {{"in_pause", in_pause}});
    });
}

/// Many players double-click everything and mean one click. Two quick presses always count as one,
/// two slow ones only if the first has changed what lies there: the second would click whatever lay
/// below a thing that is gone, or undo the first.
bool Engine::ends_double_click(Vec at, double moment) const {
    constexpr double QUICK = 0.25, SLOW = 0.5; // seconds
    const double passed = moment - last_press_.time;
    if (passed >= SLOW || distance(at, last_press_.at) > Pointer::STRAY) return false;
    if (passed < QUICK) return true;
    const Object* there = pointer.hit(last_press_.at);
    if (!there) return !last_press_.on.empty();
    if (there->is(repeats)) return false; // such as a lock, which keeps the press for later
    return there->name != last_press_.on || there->is(toggles);
}

bool Engine::press(Vec at, double moment) {
    if (ends_double_click(at, moment)) {
        pointer.hold(at);
        return false;
    }
    const Object* under = pointer.hit(at);
    const std::string name = under ? under->name : "";
    pointer.press(at);
    const Object* pressed = scene.find(name);
    // The player may click a thing and drag it right after, or click where nothing lay yet: the
    // second press has to count.
    const bool each_counts =
        name == hub::TOP ||
        (pressed && (pressed->is(repeats) || (pressed->is(realdrag) && pointer.dragged() == name)));
    if (!each_counts) last_press_ = {moment, at, name};
    return true;
}

void Engine::mouse_up(Vec at) {
    turn([&] { pointer.release(at); });
    if (distance(at, last_press_.at) > Pointer::STRAY) last_press_ = {}; // a drag is no click
}

void Engine::mouse_leave() {
    turn([&] { pointer.leave(); });
}

void Engine::key(int code) {
    turn([&] {
        if (const Object* edit = pointer.text_edit()) {
            if (code == ENTER)
                pointer.send(*edit, On::enter_key);
            else if (code == BACKSPACE)
                erase_last(*edit);
        }
        if (!configuration.edition.cheats) return;
        bus.send(message::CHEAT_KEY, {{"key", code}});
        bus.send(message::CONSOLE_KEY, {{"code", code}});
    });
}

void Engine::type(std::string_view text) {
    const Object* edit = pointer.text_edit();
    if (!edit) return;
    std::string typed = unmark(*edit).append(text);
    if (edit->is(limit)) typed = first_characters(typed, static_cast<std::size_t>((*edit)[limit]));
    scene.set(edit->name, Words::text, std::move(typed));
}

void Engine::erase_last(const Object& edit) {
    const std::string text = unmark(edit);
    const std::size_t rest = std::max<std::size_t>(characters(text), 1) - 1;
    scene.set(edit.name, Words::text, std::string(first_characters(text, rest)));
}

/// Ends the selection, and returns the text that is left: "" if it was selected.
std::string Engine::unmark(const Object& edit) {
    const bool replaced = edit.is(marked);
    scene.set(edit.name, marked, 0);
    return replaced ? std::string() : edit.properties[Words::text];
}

void Engine::set_width(double application_width) {
    platform.application_width = application_width;
    scene.set(hub::TOP, {{inputrect_init, 1},
                         {inputrect_x, (1024 - application_width) / 2},
                         {inputrect_y, 0},
                         {inputrect_w, application_width},
                         {inputrect_h, 768}});
    bus.send(message::INTERFACE_UPDATE);
}

void Engine::to_background() {
    turn([&] {
        bus.send(message::APPLICATION_PAUSED);
        bus.send(message::ENGINE_PAUSE, {{"pause", 1}});
    });
    sounds.hush(true);
    profiles.save(); // the game may never come back: the battery may run out
    settings.save();
    in_background_ = true;
}

void Engine::to_foreground() {
    in_background_ = false;
    turn([&] {
        bus.send(message::ENGINE_PAUSE, {{"pause", 0}});
        bus.send(message::APPLICATION_UNPAUSED);
    });
    sounds.hush(false); // sounds that the game has paused stay paused
}

void Engine::quit() {
    turn([&] { quits_ = true; });
}

void Engine::close() {
    if (std::exchange(closed_, true)) return;
    quits_ = true;
    turn([&] { bus.send(message::APPLICATION_CLOSING); });
    profiles.save();
    settings.save();
}

// -- levels

void Engine::start() {
    turn([&] { next_ = LevelStart{}; });
}

void Engine::switch_level(LevelStart next) {
    turn([&] {
        profiles.carry_over();
        next_ = std::move(next);
    });
}

void Engine::run_level(const LevelStart& start) {
    journal.write("level", start.level + (start.param.empty() ? "" : " " + start.param));
    sounds.stop_all();
    loading_ = true;
    on_start(start);
    loading_ = false;
}

void Engine::reset() {
    pointer.reset();
    transporter.reset();
    motion.reset();
    scene.reset();
    calls.clear();
    cursors.reset();
    set_width(platform.application_width);
}

void Engine::pause_level(bool paused) {
    motion.level_paused = paused;
    bus.send(message::LEVEL_PAUSE, {{"pause", paused ? 1 : 0}});
}

} // namespace engine
