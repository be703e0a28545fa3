#include "online/arena/ArenaWaitingScreenView.h"

#include "online/queue/QueueTipsManager.h"

namespace quelt {

const zub::MemberTable ArenaWaitingScreenView::Members{"ArenaWaitingScreenView",
                                                       &RealtimeQueueScreenView::Members};

void ArenaWaitingScreenView::Setup(const std::string& joinPath,
                                   std::function<void(const RealtimeQueueStatus&)> onStatus,
                                   std::function<void()> onCancel) {
    Begin("Arena", RandomTip(), std::move(onStatus), std::move(onCancel)).Join(joinPath);
}

} // namespace quelt
