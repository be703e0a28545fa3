// Whether the missions of a campaign come and slide smoothly: every frame from the moment at which the player
// asks for them.
#include "GameWindow.h"

#include "campaign/core/CampaignState.h"
#include "campaign/missions/CampaignMission.h"
#include "campaign/missions/CampaignPreBattleStartPoint.h"
#include "campaign/missions/CampaignSynchronizator.h"
#include "platform/ui/Button.h"
#include "shell/nav/Nav2Manager.h"

#include <filesystem>
#include <thread>
#include <unistd.h>

using namespace quelt;

namespace {

constexpr int missions = 15;

class Campaign : public GameWindow {
public:
    Campaign() : GameWindow("CampaignSelection") {
        QueltCampaignCore::CampaignStorage().Save(
            CampaignSynchronizator::IntermediateCampaign,
            QueltCampaignCore::CampaignState(nullptr).SetCurrentLevel(missions).SetCurrentLevel(1));
        for (int i = 0; i < 60; ++i) Frame();
    }

    void Open() { CampaignPreBattleStartPoint::Open(CampaignSynchronizator::IntermediateCampaign); }
    // Presses an arrow unless missions still slide, or there is none.
    bool Slide(bool isForward) {
        // Looked up anew on each call, because the page may not be there yet. The result false
        // lets SlideMissions wait for it and count only real slides.
        const auto page = platform::Find<CampaignMissionsSliderPage>();
        if (!page) return false;
        const auto& button = (isForward ? page->nextBtn : page->prevBtn)->Button;
        if (!button->Owner().IsActive() || !button->IsInteractable()) return false;
        button->OnClick.Raise();
        return true;
    }
};

void EnterMissions(benchmark::State& state) {
    Campaign campaign;
    int frame = 0;
    for (auto _ : state) {
        // A cycle takes 200 frames: missions open at frame 0, close at frame 150, and 50 frames
        // are left for the way back, so 1000 iterations make five cycles. Both calls run before
        // MeasureFrame starts its clock; only the work they leave to the frames is counted.
        if (frame % 200 == 0) campaign.Open();
        if (frame % 200 == 150) Nav2Manager::Instance()->PopScreen();
        ++frame;
        campaign.MeasureFrame(state);
        // Pictures are read meanwhile.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    campaign.Report(state);
}
BENCHMARK(EnterMissions)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1000);

// To the last one and back.
void SlideMissions(benchmark::State& state) {
    Campaign campaign;
    campaign.Open();
    // Frames run unmeasured until the first slide succeeds. That one is why slides starts at 1.
    while (!campaign.Slide(true)) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        campaign.Frame();
    }
    int slides = 1, frame = 0;
    for (auto _ : state) {
        // One attempt every 60 frames. With 15 missions, slides 2 to 14 go forward and later ones
        // back. The 1800 iterations allow 30 attempts: 13 forward, 14 back and three to spare.
        if (++frame % 60 == 0) slides += campaign.Slide(slides < missions - 1);
        campaign.MeasureFrame(state);
    }
    state.counters["slides"] = slides;
    campaign.Report(state);
}
BENCHMARK(SlideMissions)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(60 * 2 * missions);

} // namespace

// The player's own campaign stays as it is.
int main(int argc, char** argv) {
    const std::filesystem::path data =
        std::filesystem::temp_directory_path() / ("quelt-bench-" + std::to_string(getpid()));
    // Has to come before the benchmarks run, since each Campaign saves a state of its own. The
    // process id in the name keeps runs at the same time apart.
    setenv("QUELT_DATA", data.c_str(), 1);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    std::filesystem::remove_all(data);
}
