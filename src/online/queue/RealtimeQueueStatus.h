#pragma once

#include "foundation/Members.h"

#include <optional>
#include <string>

namespace quelt {

enum class RtQueueStatusEnum : int { InQueue, InGame, LeftQueue, JoiningQueue };
zub::EnumNames NamesOf(RtQueueStatusEnum);

// What the game server says to whoever waits for an opponent, or wants to wait no longer.
struct RealtimeQueueStatus : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    RtQueueStatusEnum Status = RtQueueStatusEnum::InQueue;
    // One of the two when an opponent has been found.
    std::optional<int> GameId;
    std::optional<int> DraftId;
    std::string Message;
};

} // namespace quelt
