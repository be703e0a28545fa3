// What the scene engine costs in every frame: searches by class, empty frames, moving cards.
#include "foundation/Clock.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Tween.h"

#include <benchmark/benchmark.h>

using namespace platform;

namespace {

template <int Number>
class Filler : public Component {};
class Wanted : public Component {};

template <int... Numbers>
void fill(Handle<Object> object, std::integer_sequence<int, Numbers...>) {
    (object->Add<Filler<Numbers>>(), ...);
}

// A screen of 3000 components of 100 classes on 30 objects.
struct Screen {
    Screen() {
        for (int i = 0; i < 30; ++i) fill(Object::Make("filler"), std::make_integer_sequence<int, 100>());
        Object::Make("wanted")->Add<Wanted>();
        Loop.RunFrame();
    }

    zub::StepClock Clock;
    FrameLoop Loop;
};

void FindByClass(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) benchmark::DoNotOptimize(Find<Wanted>());
}
BENCHMARK(FindByClass);

void FrameOf3000Components(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) screen.Loop.RunFrame();
}
BENCHMARK(FrameOf3000Components)->Unit(benchmark::kMicrosecond);

// 60 cards of ten objects each, all moving, and every place read once as for drawing.
void FrameOf60MovingCards(benchmark::State& state) {
    zub::StepClock clock;
    FrameLoop loop;
    std::vector<Handle<Object>> all;
    for (int i = 0; i < 60; ++i) {
        Handle<Object> card = Object::Make("card");
        all.push_back(card);
        for (int part = 0; part < 9; ++part)
            all.push_back(Object::Make("part", all[all.size() - 1 - part % 3]));
        Animate(Move(*card, {1, 2, 3}), 1, {.Loops = Endless});
        Animate(Turn(*card, Quaternion::FromEuler({0, 90, 0})), 1, {.Loops = Endless});
    }
    for (auto _ : state) {
        loop.RunFrame();
        for (const Handle<Object>& object : all)
            benchmark::DoNotOptimize(object->Place().LocalToWorld().Origin.x);
    }
}
BENCHMARK(FrameOf60MovingCards)->Unit(benchmark::kMicrosecond);

} // namespace

BENCHMARK_MAIN();
