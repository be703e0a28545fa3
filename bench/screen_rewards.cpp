// Whether a chest opens as smoothly as it should: every frame from the turn of the key until the last of five
// things lies there.
#include "GameWindow.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/world/Animator.h"
#include "screens/rewards/ChestsScreen.h"
#include "shell/nav/Nav2Manager.h"

#include <thread>

using namespace quelt;

namespace {

RewardsScreenViewModel fiveThings() {
    const std::pair<ArenaRewardType, const char*> things[] = {{ArenaRewardType::Gold, "gold"},
                                                              {ArenaRewardType::Foil, "gold_dragon"},
                                                              {ArenaRewardType::Avatar, "Druid"},
                                                              {ArenaRewardType::Foil, "ice_drake"},
                                                              {ArenaRewardType::Playmat, "wild2"}};
    RewardsScreenViewModel model;
    model.State = RewardsViewStates::Redeem;
    for (const auto& [type, id] : things) {
        ArenaRewardItem item;
        item.ItemType = type;
        item.ItemId = id;
        item.Qty = 1;
        model.RewardChest.Items.push_back(item);
    }
    model.ViewButtonAction = [] {};
    return model;
}

void OpenChest(benchmark::State& state) {
    GameWindow window("RewardsScreen");
    window.Frame();
    Nav2Manager::Instance()->PushScreen(
        "RewardsScreenV2", [](Nav2Screen&) { platform::Find<ChestsScreenView>()->Setup(fiveThings()); });
    // The view is looked up anew on each call, because it may be created only in a later frame.
    // Until it is there, the null test ends the expression before the animator is touched.
    const auto isOpening = [] {
        const auto view = platform::Find<ChestsScreenView>();
        return view && view->chestParent->InChildren<platform::Animator>()->IsIn("ChestOpening");
    };
    // The frames drawn until the animator plays ChestOpening are not measured, so the time it
    // takes to get that far stays out of the result.
    while (!isOpening()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        window.Frame();
    }
    for (auto _ : state) window.MeasureFrame(state);
    const auto view = platform::Find<ChestsScreenView>();
    // An active redeem button is the sign that the opening is over. If 600 frames were too few to
    // get there, the run ends as an error, not as timings of half an opening.
    if (!view->redeemButton->Owner().IsActive()) state.SkipWithError("It is not over yet.");
    window.Report(state);
}
// The count is fixed because the loop follows one single opening; left to itself, the library
// would pick its own number of iterations.
BENCHMARK(OpenChest)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(600);

} // namespace

BENCHMARK_MAIN();
