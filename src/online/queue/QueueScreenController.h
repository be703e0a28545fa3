#pragma once

#include "online/queue/RealtimeQueueStatus.h"
#include "platform/core/scene/Handle.h"

#include <functional>

namespace quelt {

// What every screen can show on which a player waits for an opponent.
class IQueueScreenView {
public:
    virtual ~IQueueScreenView() = default;

    // Asks the server until it agrees.
    virtual void LeaveQueue(const std::string& path) = 0;
    virtual void GameFound() = 0;
    // Leaves the screen.
    virtual void Back() = 0;
};

// What becomes of a player who waits there. Lasts as long as the scene.
class QueueScreenController {
public:
    // The number of a game or of a draft.
    using GameFoundAction = std::function<void(int id, bool isDraft)>;

protected:
    void Follow(platform::Handle<IQueueScreenView> view, GameFoundAction gameFound);
    void ProcessJoinResult(const RealtimeQueueStatus& result);

private:
    platform::Handle<IQueueScreenView> _view;
    GameFoundAction _gameFound;
    // Answers to earlier questions may still come.
    bool isOver_ = false;
};

} // namespace quelt
