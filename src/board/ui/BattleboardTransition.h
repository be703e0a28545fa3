#pragma once

#include "engine/Enums.h"
#include "uikit/cards/ZubScrollerTransition.h"

namespace quelt {

// Whose cards move, seen from the local player.
enum class TransitionPlayer : int { Me, Opponent, Any };
zub::EnumNames NamesOf(TransitionPlayer);

// An animation that cards of the board play when they move for a certain reason.
class BattleboardTransition : public ZubScrollerTransition {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    QueltServerCore::MoveCardReason reason = QueltServerCore::MoveCardReason::Draw;
    TransitionPlayer player = TransitionPlayer::Me;
    // The most cards that may move at once; 0 for any number.
    int maxCardCount = 0;

    using ZubScrollerTransition::IsApplicable;
    bool IsApplicable(const platform::Handle<ZubBaseScroller>& to, QueltServerCore::MoveCardReason reason,
                      TransitionPlayer player, int cardCount) const;
};

} // namespace quelt
