// What a game on the board costs: every frame of a recorded game, and one while nothing happens.
#include "GameWindow.h"

#include "board/Battleboard.h"
#include "board/RecordedGame.h"

#include <ctime>
#include <thread>

using namespace quelt;

namespace {

double processorSeconds() {
    return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}

class Show : public GameWindow {
public:
    Show() : GameWindow("PlayScreen") {
        while (!Game || !Game->battleboard->GameDetails()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame();
            Game = platform::Find<RecordedGame>();
        }
        Game->pauseSeconds = 0.1f;
    }

    platform::Handle<RecordedGame> Game;
};

// So many frames of the game, from its first card on.
void PlayRecordedGame(benchmark::State& state) {
    Show show;
    for (auto _ : state) show.MeasureFrame(state);
    state.counters["moves"] = show.Game->MovesMade();
    show.Report(state);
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
