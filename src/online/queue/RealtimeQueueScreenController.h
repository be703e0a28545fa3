#pragma once

#include "online/queue/IRealtimeQueueScreenView.h"
#include "platform/core/scene/Handle.h"

namespace quelt {

// What becomes of a player who waits on the screen of the queue.
class RealtimeQueueScreenController {
public:
    // The number of a game or of a draft.
    using GameFoundAction = std::function<void(int id, bool isDraft)>;

    // Lasts as long as the scene.
    void SetUp(platform::Handle<IRealtimeQueueScreenView> view, OnlineGameType gameType,
               std::optional<int> deckId, GameFoundAction gameFound);

private:
    void ProcessJoinResult(const RealtimeQueueStatus& result);

    platform::Handle<IRealtimeQueueScreenView> _view;
    GameFoundAction _gameFound;
    // Answers to earlier questions may still come.
    bool isOver_ = false;
};

} // namespace quelt
