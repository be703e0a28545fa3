#include "online/queue/RealtimeQueueScreenController.h"

namespace quelt {

namespace {

constexpr const char* leavePath = "/newmatch/LeaveRealTimeQueue3";

}

void RealtimeQueueScreenController::SetUp(platform::Handle<IRealtimeQueueScreenView> view,
                                          OnlineGameType gameType, std::optional<int> deckId,
                                          GameFoundAction gameFound) {
    _view = std::move(view);
    _gameFound = std::move(gameFound);
    _view->Setup(
        gameType, deckId, [this](const RealtimeQueueStatus& status) { ProcessJoinResult(status); },
        [this] { _view->LeaveQueue(leavePath); });
}

void RealtimeQueueScreenController::ProcessJoinResult(const RealtimeQueueStatus& result) {
    const bool isFound = result.Status == RtQueueStatusEnum::InGame;
    if (isOver_ || (!isFound && result.Status != RtQueueStatusEnum::LeftQueue)) return;
    isOver_ = true;
    if (!isFound) return _view->Back();
    _view->GameFound();
    _gameFound(result.GameId.value_or(result.DraftId.value_or(0)), result.DraftId.has_value());
}

} // namespace quelt
