/*
 * Joins the queue through a view: Follow gets the view and the game-found action before Setup
 * starts the wait, each status goes to ProcessJoinResult, and a cancel leaves by this screen's own
 * path.
 */
#include "online/queue/RealtimeQueueScreenController.h"

namespace quelt {

namespace {

constexpr const char* leavePath = "/newmatch/LeaveRealTimeQueue3";

}

void RealtimeQueueScreenController::SetUp(platform::Handle<IRealtimeQueueScreenView> view,
                                          OnlineGameType gameType, std::optional<int> deckId,
                                          GameFoundAction gameFound) {
    Follow(view, std::move(gameFound));
    view->Setup(
        gameType, deckId, [this](const RealtimeQueueStatus& status) { ProcessJoinResult(status); },
        [view] { view->LeaveQueue(leavePath); });
}

} // namespace quelt
