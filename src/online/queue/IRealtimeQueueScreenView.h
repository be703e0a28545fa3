#pragma once

#include "client/OnlineGameType.h"
#include "online/queue/RealtimeQueueStatus.h"

#include <functional>
#include <optional>
#include <string>

namespace quelt {

class IRealtimeQueueScreenView {
public:
    virtual ~IRealtimeQueueScreenView() = default;

    // Joins the queue, and tells what the game server says of it from then on.
    virtual void Setup(OnlineGameType gameType, std::optional<int> deckId,
                       std::function<void(const RealtimeQueueStatus&)> onStatus,
                       std::function<void()> onCancel) = 0;
    // Asks the server until it agrees.
    virtual void LeaveQueue(const std::string& path) = 0;
    virtual void GameFound() = 0;
    // Leaves the screen.
    virtual void Back() = 0;
};

} // namespace quelt
