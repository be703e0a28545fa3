#pragma once

#include "board/BoardComponents.h"
#include "campaign/CampaignComponents.h"
#include "client/ClientComponents.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "devtools/DevtoolsComponents.h"
#include "gamecontrol/GameControlComponents.h"
#include "net/NetComponents.h"
#include "online/OnlineComponents.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Window.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/UserInterface.h"
#include "platform/ui/Widgets.h"
#include "platform/world/World.h"
#include "screens/ScreenComponents.h"
#include "shell/ShellComponents.h"
#include "uikit/anim/AnimComponents.h"
#include "uikit/cards/CardComponents.h"
#include "uikit/input/InputComponents.h"
#include "uikit/markup/MarkupComponents.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <chrono>
#include <ctime>
#include <string>
#include <vector>

inline double Seconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// The game as the program runs it, on a clock of its own and in a window that nobody sees.
class GameWindow {
public:
    explicit GameWindow(const std::string& scene) {
        zub::LogConsole::PrintFrom(zub::LogLevel::Exception);
        platform::RegisterWorld();
        platform::RegisterWidgets();
        platform::RegisterSound();
        quelt::RegisterClientComponents();
        quelt::RegisterAnimComponents();
        quelt::RegisterCardComponents();
        quelt::RegisterInputComponents();
        quelt::RegisterMarkupComponents();
        quelt::RegisterShellComponents();
        quelt::RegisterNetComponents();
        quelt::RegisterBoard();
        quelt::RegisterScreens();
        quelt::RegisterGameControlComponents();
        quelt::RegisterCampaign();
        quelt::RegisterOnlineComponents();
        quelt::RegisterDevtools();
        interface_.FindInWorld = platform::FindUnderPointer;
        loop_.Join(platform::Stage::Input, [this] { interface_.TakeInput(std::exchange(Input, {})); });
        loop_.Join(platform::Stage::Drawing, [this] { Draw(); });
        loop_.Scenes().Load(scene);
    }

    // Whether the screen has changed.
    bool Frame() {
        wasDrawn_ = false;
        loop_.RunFrame();
        return wasDrawn_;
    }
    // One frame of a benchmark that counts in real time.
    void MeasureFrame(benchmark::State& state) {
        const double start = Seconds();
        const double work = Spent(CLOCK_PROCESS_CPUTIME_ID), mainWork = Spent(CLOCK_THREAD_CPUTIME_ID);
        painted_ += Frame();
        work_.push_back(Spent(CLOCK_PROCESS_CPUTIME_ID) - work);
        mainWork_.push_back(Spent(CLOCK_THREAD_CPUTIME_ID) - mainWork);
        times_.push_back(Seconds() - start);
        state.SetIterationTime(times_.back());
    }
    void Report(benchmark::State& state) {
        state.counters["painted"] = painted_;
        Report(state, "", times_);
        // What counts when the machine does other things, too: processor time of all threads together, most
        // of which paint, and of the main thread alone.
        Report(state, "work_", work_);
        Report(state, "main_", mainWork_);
    }

    // What the player does next.
    std::vector<platform::InputEvent> Input;

private:
    static double Spent(clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
    }
    static void Report(benchmark::State& state, const std::string& name, std::vector<double>& seconds) {
        std::ranges::sort(seconds);
        state.counters[name + "median_ms"] = 1000 * seconds[seconds.size() / 2];
        state.counters[name + "p99_ms"] = 1000 * seconds[seconds.size() * 99 / 100];
        state.counters[name + "worst_ms"] = 1000 * seconds.back();
    }
    void Draw() {
        list_.Begin(window_.Size());
        if (DrawWorld(list_)) interface_.DrawWorld(list_, list_.View());
        interface_.DrawScreen(list_);
        wasDrawn_ = renderer_.Show(list_);
        // Else frames that wait to be painted would pile up, and the next one would pay for them.
        renderer_.Finish();
    }

    zub::StepClock clock_;
    platform::FrameLoop loop_;
    platform::Window window_{{.Title = "Benchmark", .HasVerticalSync = false, .IsOffscreen = true}};
    platform::Renderer renderer_{window_};
    platform::UserInterface interface_{loop_, window_};
    platform::DrawList list_;
    bool wasDrawn_ = false;
    int painted_ = 0;
    std::vector<double> times_, work_, mainWork_;
};
