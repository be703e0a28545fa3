#pragma once

#include "board/StartBattleboardDetails.h"
#include "platform/core/scene/Component.h"

namespace quelt {

// The way to the board for games on this device.
class BattleboardStartPoint : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr const char* BoardLevel = "PlayScreen";

    static void PushBoard(StartBattleboardDetails details);
    // For a board that was opened by itself: a game against the computer with random cards, which nobody
    // saves.
    void DefaultStartBoard();
};

} // namespace quelt
