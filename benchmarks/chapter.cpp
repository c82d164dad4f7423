// Measures a whole chapter: loading a game near its end, an update in its fullest room, and one in
// the last battle, where the most objects move.
#include "game/core/common.h"
#include "game/core/game.h"
#include "game/core/level.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/rules/progress.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <filesystem>

namespace {

class Chapter {
  public:
    explicit Chapter(std::string name) : name_(std::move(name)) {
        game_.start();
        game_.engine.profiles.add("Guest");
        level().profile.ProfileSet("Guest", true);
        load();
        for (const std::string& step : level().tables.progress_names)
            (*level().profile.track(level().progress.current))[step] = {
                {"done", int{step != "clk_outro3" && step != "clk_outroext"}}, {"start", 1}};
        level().profile.track_common()["currentroom"] = fullest_room();
        load();
        game_.engine.advance(3);
    }
    ~Chapter() {
        game_.engine.close(); // or it could still be saving there
        std::filesystem::remove_all(folder_);
    }

    void load() {
        level().common.LevelSwitch(name_);
        update();
    }
    void update() { game_.engine.advance(1.0 / 60); }

    /// The round with the longest track, a few seconds before it is full.
    void enter_battle() {
        engine::Value& battle = (*level().profile.track("ext"))["win_fightext"];
        battle = {{"done", 0}, {"start", 1}, {"skiptimer", 1}, {"state", 2}};
        level().profile.track_common()["currentroom"] = "mg_fightext";
        load();
        game_.engine.mouse_move({512, 384});
        game_.engine.advance(90);
    }
    std::size_t balls() { return level().scene.children("obj_fightext_balls_root").size(); }

  private:
    const game::Services& level() { return game_.level().services(); }

    static std::size_t count(const engine::Object& object) {
        std::size_t all = 1;
        for (const engine::Object* child : object.children) all += count(*child);
        return all;
    }
    std::string fullest_room() {
        return std::ranges::max(level().tables.room_names, {}, [this](const std::string& room) {
            const engine::Object* object = level().scene.find(room);
            return object && room.starts_with("rm_") ? count(*object) : 0;
        });
    }

    const std::string name_;
    const std::filesystem::path folder_ =
        std::filesystem::temp_directory_path() / "lanternfall-bench-chapter";
    game::Game game_{{ASSETS, folder_, folder_ / "given"}};
};

void chapter_load(benchmark::State& state, const char* level) {
    Chapter chapter(level);
    for (auto _ : state) chapter.load();
}
BENCHMARK_CAPTURE(chapter_load, main, "level")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chapter_load, bonus, "levelext")->Unit(benchmark::kMillisecond);

void chapter_frame(benchmark::State& state, const char* level) {
    Chapter chapter(level);
    for (auto _ : state) chapter.update();
}
BENCHMARK_CAPTURE(chapter_frame, main, "level")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(chapter_frame, bonus, "levelext")->Unit(benchmark::kMicrosecond);

void battle_frame(benchmark::State& state) {
    Chapter chapter("levelext");
    chapter.enter_battle();
    for (auto _ : state) chapter.update();
    state.counters["balls"] = static_cast<double>(chapter.balls());
}
BENCHMARK(battle_frame)->Iterations(240)->Unit(benchmark::kMicrosecond);

} // namespace
