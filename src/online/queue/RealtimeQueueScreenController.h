#pragma once

#include "online/queue/IRealtimeQueueScreenView.h"

namespace quelt {

// Waits for a game of a certain kind.
class RealtimeQueueScreenController : public QueueScreenController {
public:
    void SetUp(platform::Handle<IRealtimeQueueScreenView> view, OnlineGameType gameType,
               std::optional<int> deckId, GameFoundAction gameFound);
};

} // namespace quelt
