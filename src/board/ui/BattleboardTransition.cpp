/*
 * Decides whether a card animation fits a given move, by its target, its reason, its player and
 * the number of cards.
 */
#include "board/ui/BattleboardTransition.h"

using QueltServerCore::MoveCardReason;
using zub::Field;

namespace quelt {

namespace {

// The numbers must stay those of TransitionPlayer.
constexpr zub::EnumName playerNames[] = {{"Me", 0}, {"Opponent", 1}, {"Any", 2}};

const zub::Member members[] = {
    Field<&BattleboardTransition::reason>("reason"),
    Field<&BattleboardTransition::player>("player"),
    Field<&BattleboardTransition::maxCardCount>("maxCardCount"),
};

} // namespace

zub::EnumNames NamesOf(TransitionPlayer) {
    return playerNames;
}

const zub::MemberTable BattleboardTransition::Members{"BattleboardTransition",
                                                      &ZubScrollerTransition::Members, members};

bool BattleboardTransition::IsApplicable(const platform::Handle<ZubBaseScroller>& to, MoveCardReason why,
                                         TransitionPlayer mover, int cardCount) const {
    // All conditions must hold. With a maxCardCount of 2, a move of three cards is refused; with
    // 0, it may pass.
    return Contains(toScroller, to) && why == reason &&
           (player == TransitionPlayer::Any || player == mover) &&
           (maxCardCount == 0 || cardCount <= maxCardCount);
}

} // namespace quelt
