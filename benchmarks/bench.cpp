// Measures the engine in a crowded scene. ./bench prints the results.
#include "engine/engine.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <memory>
#include <string>

extern std::size_t allocations; // since the start

namespace {

using namespace engine;
using enum Easing;
using enum Property;

constexpr int GROUPS = 100, PICTURES = 100; // in each group

std::string picture(int group, int number) {
    return "spr_bench_" + std::to_string(group) + "_" + std::to_string(number);
}

void build(Scene& scene) {
    for (int group = 0; group < GROUPS; ++group) {
        const std::string parent = "obj_bench_" + std::to_string(group);
        scene.create(parent, Kind::group, hub::LEVEL);
        for (int number = 0; number < PICTURES; ++number) {
            const std::string name = picture(group, number);
            scene.create(name, Kind::picture, parent);
            scene.set(name, Words::res, "level/bench/picture");
            scene.set(name, pos_xy, {10.0 * group, 7.0 * number});
        }
    }
}

std::unique_ptr<Engine> engine_without_files() {
    const auto folder = std::filesystem::temp_directory_path() / "lanternfall-bench";
    return std::make_unique<Engine>(Folders{folder, folder, folder});
}

void scene_build(benchmark::State& state) {
    const Moment now = 0;
    const Journal journal(now);
    for (auto _ : state) {
        auto scene = std::make_unique<Scene>(journal);
        build(*scene);
        benchmark::DoNotOptimize(scene->exists(picture(99, 99)));
        state.PauseTiming();
        scene.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(scene_build)->Unit(benchmark::kMicrosecond);

/// An update with 2,000 running animations. Once with the mouse outside the window; once over the
/// scene, where each update also finds out which of the 10,000 pictures lies under it.
void update(benchmark::State& state, bool mouse_over) {
    const auto engine = engine_without_files();
    build(engine->scene);
    if (mouse_over) engine->mouse_move({512, 384});
    for (int i = 0; i < 2000; ++i)
        engine->motion.loop(picture(i % GROUPS, i / GROUPS), i % 2 ? pos_x : alp,
                            {{0, linear, 0}, {1, ease_in_out, 1}, {2, ease_in_out, 0}});
    engine->advance(1);
    const std::size_t before = allocations;
    for (auto _ : state) engine->advance(1.0 / 60);
    state.counters["allocated"] = static_cast<double>(allocations - before);
}
BENCHMARK_CAPTURE(update, frame, false)->Name("frame")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(update, frame_under_mouse, true)
    ->Name("frame_under_mouse")
    ->Unit(benchmark::kMicrosecond);

void find_and_set(benchmark::State& state) {
    const auto engine = engine_without_files();
    build(engine->scene);
    std::vector<std::string> names;
    for (int i = 0; i < 1000; ++i) names.push_back(picture(i * 37 % GROUPS, i * 61 % PICTURES));
    std::size_t next = 0;
    for (auto _ : state) {
        engine->scene.set(names[next], active, static_cast<double>(next % 2));
        next = (next + 1) % names.size();
    }
}
BENCHMARK(find_and_set)->Unit(benchmark::kNanosecond);

} // namespace

BENCHMARK_MAIN();
