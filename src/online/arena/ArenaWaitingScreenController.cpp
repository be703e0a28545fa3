#include "online/arena/ArenaWaitingScreenController.h"

namespace quelt {

void ArenaWaitingScreenController::SetUp(platform::Handle<IArenaWaitingScreenView> view,
                                         const std::string& joinPath, const std::string& leavePath,
                                         GameFoundAction gameFound) {
    Follow(view, std::move(gameFound));
    view->Setup(
        joinPath, [this](const RealtimeQueueStatus& status) { ProcessJoinResult(status); },
        [view, leavePath] { view->LeaveQueue(leavePath); });
}

} // namespace quelt
