// What players feel of the game as a whole: how soon it is there, how smoothly its title moves, and what a
// screen costs on which nothing happens. Build the target quelt first.
#include "foundation/QueltPlayerPrefsUtils.h"
#include "foundation/Settings.h"
#include "platform/core/Folders.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace {

struct Run {
    double Seconds;
    double ProcessorSeconds;
    double Megabytes;
};

// The data of a player who has been here before: a new one would be led to the tutorials.
class KnownPlayer {
public:
    KnownPlayer() {
        std::filesystem::create_directories(folder_);
        zub::Settings::Open(folder_);
        zub::QueltPlayerPrefsUtils::SavePrefValue("IsFirstTime", false);
        zub::Settings::Close();
        setenv("QUELT_DATA", folder_.c_str(), 1);
    }
    ~KnownPlayer() { std::filesystem::remove_all(folder_); }

private:
    const std::filesystem::path folder_ = std::filesystem::temp_directory_path() / "quelt-bench-player";
};

[[noreturn]] void become(std::vector<std::string> words) {
    const int nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDOUT_FILENO);
    std::vector<char*> pointers;
    for (std::string& word : words) pointers.push_back(word.data());
    pointers.push_back(nullptr);
    execv(pointers.front(), pointers.data());
    _exit(127);
}

double secondsOf(const timeval& time) {
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_usec) / 1e6;
}

// Starts the game without a display and waits for its end.
Run run(benchmark::State& state, const std::string& arguments) {
    static const KnownPlayer player;
    std::vector<std::string> words{(platform::Folders::Program() / "quelt").string(), "--offscreen"};
    std::istringstream rest(arguments);
    for (std::string word; rest >> word;) words.push_back(word);

    const auto start = std::chrono::steady_clock::now();
    const pid_t child = fork();
    if (child == 0) become(std::move(words));
    int status = 0;
    rusage usage{};
    wait4(child, &status, 0, &usage);
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
    if (status != 0) state.SkipWithError("the game did not run");
    const Run cost{passed.count(), secondsOf(usage.ru_utime) + secondsOf(usage.ru_stime),
                   usage.ru_maxrss / 1024.};
    state.counters["memory_MB"] = cost.Megabytes;
    return cost;
}

void StartToTitle(benchmark::State& state) {
    for (auto _ : state) state.SetIterationTime(run(state, "--frames 1").Seconds);
}
BENCHMARK(StartToTitle)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

// A scene on which nothing happens, as long as this lives.
class StillScene {
public:
    StillScene() {
        std::filesystem::create_directories(folder_ / "scenes");
        std::ofstream(folder_ / "scenes/Still.xml")
            << R"(<Scene><Canvas><button text="Play"/></Canvas></Scene>)";
        setenv("QUELT_RESOURCES", folder_.c_str(), 1);
    }
    ~StillScene() {
        unsetenv("QUELT_RESOURCES");
        std::filesystem::remove_all(folder_);
    }

private:
    const std::filesystem::path folder_ = std::filesystem::temp_directory_path() / "quelt-still-scene";
};

// With a picture to save, frames come as fast as they can be made. What the title adds to each, on average:
// it is not painted anew in every one.
void PaintTitle(benchmark::State& state) {
    const StillScene still;
    const auto secondsFor600 = [&state](const std::string& scene) {
        const std::string arguments = "--screenshot /dev/null --scene " + scene + " --frames ";
        return run(state, arguments + "800").Seconds - run(state, arguments + "200").Seconds;
    };
    for (auto _ : state)
        state.SetIterationTime((secondsFor600("LobbyScreen") - secondsFor600("Still")) / 600);
}
BENCHMARK(PaintTitle)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);

// The card table, where 80 cards lie: each frame while hands are dealt, and each one when all is still.
void DrawCardTable(benchmark::State& state) {
    const auto costOf = [&state](int from, int to) {
        const std::string arguments = "--screenshot /dev/null --scene CardTable --frames ";
        const Run few = run(state, arguments + std::to_string(from)),
                  many = run(state, arguments + std::to_string(to));
        state.counters["processor_ms"] = 1000 * (many.ProcessorSeconds - few.ProcessorSeconds) / (to - from);
        return (many.Seconds - few.Seconds) / (to - from);
    };
    for (auto _ : state) state.SetIterationTime(state.range(0) ? costOf(20, 80) : costOf(300, 900));
}
BENCHMARK(DrawCardTable)
    ->ArgName("moving")
    ->Arg(0)
    ->Arg(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1)
    ->Repetitions(3)
    ->ReportAggregatesOnly();

// How much of one processor a still screen takes. Without a display SDL looks for events a thousand times a
// second; in a real window it is a tenth of this.
void RestOnStillScreen(benchmark::State& state) {
    const StillScene still;
    for (auto _ : state) {
        const Run few = run(state, "--scene Still --frames 60"),
                  many = run(state, "--scene Still --frames 210");
        const double seconds = many.Seconds - few.Seconds,
                     busy = many.ProcessorSeconds - few.ProcessorSeconds;
        state.SetIterationTime(seconds);
        state.counters["processor_percent"] = 100 * busy / seconds;
    }
}
BENCHMARK(RestOnStillScreen)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1);

} // namespace

BENCHMARK_MAIN();
