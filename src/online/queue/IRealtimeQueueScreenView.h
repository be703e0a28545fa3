#pragma once

#include "client/OnlineGameType.h"
#include "online/queue/QueueScreenController.h"

#include <optional>

namespace quelt {

class IRealtimeQueueScreenView : public IQueueScreenView {
public:
    // Joins the queue, and tells what the game server says of it from then on.
    virtual void Setup(OnlineGameType gameType, std::optional<int> deckId,
                       std::function<void(const RealtimeQueueStatus&)> onStatus,
                       std::function<void()> onCancel) = 0;
};

} // namespace quelt
