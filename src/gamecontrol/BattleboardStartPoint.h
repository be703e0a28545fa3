#pragma once

#include "board/StartBattleboardDetails.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class OnlineGameItem;

// The way to the board.
class BattleboardStartPoint : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr const char* BoardLevel = "PlayScreen";

    // A game on this device.
    static void PushBoard(StartBattleboardDetails details);
    // A game against another player, with the moves played so far. The level's IOnlineBoard runs it.
    static void PushOnlineBoard(const OnlineGameItem& game, std::vector<QueltServerCore::GameMovePtr> moves,
                                bool streamingMode = false);
    // For a board that was opened by itself: a game against the computer with random cards, which nobody
    // saves.
    void DefaultStartBoard();
};

} // namespace quelt
