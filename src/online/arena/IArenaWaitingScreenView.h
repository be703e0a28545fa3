#pragma once

#include "online/queue/QueueScreenController.h"

namespace quelt {

class IArenaWaitingScreenView : public IQueueScreenView {
public:
    // Joins the queue at this path, and tells what the game server says of it from then on.
    virtual void Setup(const std::string& joinPath, std::function<void(const RealtimeQueueStatus&)> onStatus,
                       std::function<void()> onCancel) = 0;
};

} // namespace quelt
