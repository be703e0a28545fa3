/*
 * Tells the search where a game stands: whether its phase counts as one with declared attackers or
 * blockers, and which input the game wants from a player.
 */
#include "ai/VaskAi2Extensions.h"

#include "ai/AiGameExtensions.h"
#include "engine/GameContext.h"
#include "engine/GamePhase.h"

namespace QueltServerCore {

using enum GamePhaseEnum;

bool VaskAi2Extensions::IsAttackersDeclared(const GamePhase& phase) {
    return phase.Is({Attack_Cur_Events, Block_Cur_Events, Block});
}

bool VaskAi2Extensions::IsBlockersDeclared(const GamePhase& phase) {
    return phase.Is({Block_Cur_Events, Block_Opp_Events, Assign_Damage_Cur, Assign_Damage_Opp,
                     Deal_Damage_ResolveEffects});
}

GameContextInputPtr VaskAi2Extensions::GetInput(const GameContext& context, int playerId) {
    const GameState& state = context.State;
    // Resolving triggers go before the initiative: whoever resolves them must answer, even if the
    // other player holds the initiative.
    const int actingId = state.ResolvingTriggers() ? state.ResolvingPlayerId() : state.InitiativePlayerId();
    return actingId == playerId ? AiGameExtensions::GetInput(context, true) : nullptr;
}

} // namespace QueltServerCore
