// What a game on the board costs: every frame of a recorded game, and one while nothing happens.
#include "board/Battleboard.h"
#include "board/BoardComponents.h"
#include "board/RecordedGame.h"
#include "client/ClientComponents.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "net/NetComponents.h"
#include "online/OnlineComponents.h"
#include "platform/core/Pump.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Window.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/UserInterface.h"
#include "platform/ui/Widgets.h"
#include "platform/world/World.h"
#include "shell/ShellComponents.h"
#include "uikit/anim/AnimComponents.h"
#include "uikit/cards/CardComponents.h"
#include "uikit/input/InputComponents.h"
#include "uikit/markup/MarkupComponents.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <chrono>
#include <ctime>
#include <thread>

using namespace quelt;
using namespace platform;

namespace {

double seconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

double processorSeconds() {
    return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}

// The game as the program runs it, on a clock of its own.
class Show {
public:
    Show() {
        zub::LogConsole::PrintFrom(zub::LogLevel::Exception);
        RegisterWorld();
        RegisterWidgets();
        RegisterSound();
        RegisterClientComponents();
        RegisterAnimComponents();
        RegisterCardComponents();
        RegisterInputComponents();
        RegisterMarkupComponents();
        RegisterShellComponents();
        RegisterNetComponents();
        RegisterBoard();
        RegisterOnlineComponents();
        interface_.FindInWorld = FindUnderPointer;
        loop_.Join(Stage::Input, [this] { interface_.TakeInput(window_.TakeEvents()); });
        loop_.Join(Stage::Drawing, [this] { Draw(); });
        loop_.Scenes().Load("PlayScreen");
        while (!Game || !Game->battleboard->GameDetails()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            loop_.RunFrame();
            Game = Find<RecordedGame>();
        }
        Game->pauseSeconds = 0.1f;
    }
    // Whether the screen has changed.
    bool Frame() {
        wasDrawn_ = false;
        loop_.RunFrame();
        return wasDrawn_;
    }

    Handle<RecordedGame> Game;

private:
    void Draw() {
        list_.Begin(window_.Size());
        if (DrawWorld(list_)) interface_.DrawWorld(list_, list_.View());
        interface_.DrawScreen(list_);
        wasDrawn_ = renderer_.Show(list_);
        // Else frames that wait to be painted would pile up, and the next one would pay for them.
        renderer_.Finish();
    }

    zub::StepClock clock_;
    FrameLoop loop_;
    Window window_{{.Title = "Benchmark", .HasVerticalSync = false, .IsOffscreen = true}};
    Renderer renderer_{window_};
    UserInterface interface_{loop_, window_};
    DrawList list_;
    bool wasDrawn_ = false;
};

// So many frames of the game, from its first card on.
void PlayRecordedGame(benchmark::State& state) {
    Show show;
    std::vector<double> times;
    for (auto _ : state) {
        const double start = seconds();
        show.Frame();
        times.push_back(seconds() - start);
        state.SetIterationTime(times.back());
    }
    std::ranges::sort(times);
    state.counters["moves"] = show.Game->MovesMade();
    state.counters["median_ms"] = 1000 * times[times.size() / 2];
    state.counters["p99_ms"] = 1000 * times[times.size() * 99 / 100];
    state.counters["worst_ms"] = 1000 * times.back();
}
BENCHMARK(PlayRecordedGame)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(4000);

// Nobody moves: what 60 frames a second take of one processor.
void WaitForMove(benchmark::State& state) {
    Show show;
    while (show.Game->MovesMade() < 30) show.Frame();
    show.Game->pauseSeconds = 1e9f;
    for (int i = 0; i < 300; ++i) show.Frame();
    int drawn = 0;
    const double start = processorSeconds();
    for (auto _ : state) drawn += show.Frame();
    const double frames = static_cast<double>(state.iterations());
    state.counters["painted"] = drawn / frames;
    state.counters["processor_percent"] = 100 * 60 * (processorSeconds() - start) / frames;
}
BENCHMARK(WaitForMove)->Unit(benchmark::kMillisecond)->Iterations(300);

} // namespace

BENCHMARK_MAIN();
