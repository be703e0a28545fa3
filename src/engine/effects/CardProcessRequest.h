#pragma once

#include "foundation/ShortList.h"

namespace QueltServerCore {

class GamePlayer;
class GameState;
struct GameCard;

// Players that were selected; good until the state changes.
using PlayerTargets = zub::ShortList<const GamePlayer*, 2>;
// The same for whoever changes the state.
using PlayerIds = zub::ShortList<int, 2>;

// The question that selectors, filters, conditions and costs answer: about which card (if any), in which
// state. Lives as long as the call it is made for.
struct CardProcessRequest {
    const GameCard* Card;
    const GameState& State;
    // Look at the state's acting player instead of the card's controller or the initiative player.
    bool UseActingPlayer = false;

    // Throws an InvalidOperationError when the question is about no card.
    const GameCard& RequiredCard() const;
    CardProcessRequest WithCard(const GameCard& card) const { return {&card, State, UseActingPlayer}; }
    CardProcessRequest NullCard() const { return {nullptr, State, UseActingPlayer}; }
};

} // namespace QueltServerCore
