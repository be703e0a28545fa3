#pragma once

#include "online/arena/IArenaWaitingScreenView.h"
#include "online/queue/RealtimeQueueScreenView.h"

namespace quelt {

// Looks like every other queue.
class ArenaWaitingScreenView : public RealtimeQueueScreenView, public IArenaWaitingScreenView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void Setup(const std::string& joinPath, std::function<void(const RealtimeQueueStatus&)> onStatus,
               std::function<void()> onCancel) override;
    void LeaveQueue(const std::string& path) override { RealtimeQueueScreenView::LeaveQueue(path); }
    void GameFound() override { RealtimeQueueScreenView::GameFound(); }
    void Back() override { RealtimeQueueScreenView::Back(); }
};

} // namespace quelt
