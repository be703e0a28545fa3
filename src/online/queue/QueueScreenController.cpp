/*
 * Turns queue answers into one final outcome: back out, or announce the game and pass on its
 * number. Other statuses change nothing.
 */
#include "online/queue/QueueScreenController.h"

namespace quelt {

void QueueScreenController::Follow(platform::Handle<IQueueScreenView> view, GameFoundAction gameFound) {
    _view = std::move(view);
    _gameFound = std::move(gameFound);
}

void QueueScreenController::ProcessJoinResult(const RealtimeQueueStatus& result) {
    const bool isFound = result.Status == RtQueueStatusEnum::InGame;
    if (isOver_ || (!isFound && result.Status != RtQueueStatusEnum::LeftQueue)) return;
    isOver_ = true;
    if (!isFound) return _view->Back();
    _view->GameFound();
    // GameId wins over DraftId for the number, yet isDraft depends on DraftId alone; with neither,
    // the number is 0.
    _gameFound(result.GameId.value_or(result.DraftId.value_or(0)), result.DraftId.has_value());
}

} // namespace quelt
