// Draws a scene of the 3D world as the game would, without a display, and tells how long a frame takes:
//
//     bench_world_frames [--scene World] [--frames 300] [--width 1280] [--height 720] [--picture FILE.png]
//
// On a busy machine the fastest tenth comes closest to what players see. Processor time is that of all
// threads, which also do the painting where there is no graphics card.
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Window.h"
#include "platform/ui/UserInterface.h"
#include "platform/ui/Widgets.h"
#include "platform/world/World.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <string_view>

using namespace platform;

namespace {

using Milliseconds = std::chrono::duration<double, std::milli>;

std::string_view option(int count, char** arguments, std::string_view name, std::string_view usual) {
    for (int i = 1; i + 1 < count; i++)
        if (arguments[i] == name) return arguments[i + 1];
    return usual;
}

} // namespace

int main(int count, char** arguments) {
    const std::string scene(option(count, arguments, "--scene", "World"));
    const std::string picture(option(count, arguments, "--picture", ""));
    const auto number = [&](std::string_view name, std::string_view usual) {
        return std::stoi(std::string(option(count, arguments, name, usual)));
    };
    const int frames = number("--frames", "300");

    zub::LogConsole::PrintToStandardError();
    zub::StepClock clock;
    clock.SetFrameLength(1 / 60.);
    Random::Seed(7);
    Window window({.Title = "World",
                   .Width = number("--width", "1280"),
                   .Height = number("--height", "720"),
                   .IsOffscreen = true});
    Renderer renderer(window);
    FrameLoop loop;
    UserInterface screen(loop, window);
    DrawList list;
    std::vector<double> times, preparing;
    loop.Join(Stage::Drawing, [&] {
        list.Begin(window.Size());
        if (DrawWorld(list)) screen.DrawWorld(list, list.View());
        screen.DrawScreen(list);
    });
    RegisterWorld();
    RegisterWidgets();
    loop.Scenes().Load(scene);

    std::clock_t processor = 0;
    for (int frame = 0; frame < frames; frame++) {
        auto begin = std::chrono::steady_clock::now();
        loop.RunFrame();
        auto prepared = std::chrono::steady_clock::now();
        renderer.Show(list);
        // Software OpenGL goes on drawing after the call; a frame ends when its pixels are there.
        renderer.Finish();
        preparing.push_back(Milliseconds(prepared - begin).count());
        times.push_back(Milliseconds(std::chrono::steady_clock::now() - begin).count());
        if (frame == 0) processor = std::clock();
    }
    processor = std::clock() - processor;
    if (!picture.empty()) renderer.ReadScreen()->SavePng(picture);

    double first = times.front();
    std::sort(times.begin(), times.end());
    std::sort(preparing.begin(), preparing.end());
    std::printf(
        "first %.1f ms; then a tenth below %.2f, median %.2f, 95%% below %.2f ms (%.2f before drawing), "
        "processor %.2f ms a frame\n",
        first, times[times.size() / 10], times[times.size() / 2], times[times.size() * 95 / 100],
        preparing[preparing.size() / 2],
        1000. * double(processor) / CLOCKS_PER_SEC / std::max(1, frames - 1));
}
