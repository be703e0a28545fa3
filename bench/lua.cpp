/*
 * Times the traffic between C++ and Lua in three ways: a new interpreter for every short script,
 * one ready function called again and again, and a script loop that reads or calls members of a
 * C++ object. The scripts see that object as a Counter, whose two members LuaTypeOf describes.
 */
#include "platform/core/LuaScript.h"

#include <benchmark/benchmark.h>

namespace {

struct Counter {
    int Value = 0;
    int Twice(int number) const { return 2 * number; }
};

const platform::LuaClass<Counter>& LuaTypeOf(const Counter*) {
    static const platform::LuaClass<Counter> type{
        "Counter",
        {platform::LuaField("Value", &Counter::Value), platform::LuaMethod("Twice", &Counter::Twice)}};
    return type;
}

// What a computer player pays for one scripted question about a card.
void NewRun(benchmark::State& state) {
    for (auto _ : state) {
        platform::LuaScript script;
        script.SetGlobal("modifier", Counter{});
        benchmark::DoNotOptimize(script.Run("if modifier.Value == 0 then modifier.Value = 3 end"));
    }
}
BENCHMARK(NewRun);

void CallFunction(benchmark::State& state) {
    platform::LuaScript script;
    const auto function = script.Run("return function(n) return n + 1 end").As<platform::LuaFunction>();
    for (auto _ : state) benchmark::DoNotOptimize(function(1));
}
BENCHMARK(CallFunction);

// The script text is handed over again in each iteration, but its 1000 turns outweigh that, and
// SetItemsProcessed counts turns, not runs, so the rate is per access.
void Loop(benchmark::State& state, const char* body) {
    platform::LuaScript script;
    script.SetGlobal("counter", Counter{});
    const std::string text = "for i = 1, 1000 do local x = " + std::string(body) + " end";
    for (auto _ : state) script.Run(text);
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK_CAPTURE(Loop, ReadMember, "counter.Value");
BENCHMARK_CAPTURE(Loop, DotCall, "counter.Twice(i)");
BENCHMARK_CAPTURE(Loop, ColonCall, "counter:Twice(i)");

} // namespace

BENCHMARK_MAIN();
