#pragma once

#include "online/queue/RealtimeQueueScreenController.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class RealtimeQueueScreenView;

// Opens a screen on which a player does nothing but wait for an opponent. RtQueueMan waits beside everything
// else.
class RealtimeQueueScreenStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<RealtimeQueueScreenView> _view;

    static void Open(OnlineGameType gameType, std::optional<int> deckId, int screensToPop);

private:
    void StartupController(OnlineGameType gameType, std::optional<int> deckId);

    RealtimeQueueScreenController controller_;
};

} // namespace quelt
