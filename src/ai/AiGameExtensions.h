#pragma once

#include "ai/CardEval.h"
#include "ai/GameContextInput.h"
#include "foundation/Exceptional.h"
#include "foundation/Option.h"

#include <functional>

namespace QueltServerCore {

class GameContext;

// How computer players and scripted games talk to the rules: they ask what the game waits for, and answer.
struct AiGameExtensions {
    // `fast` leaves out the prompts that playing a card would raise, and the advice on the cards.
    static GameContextInputPtr GetInput(const GameContext& game, bool fast);
    // The input when it is of that kind, else a failure that names the kind it is.
    static zub::Exceptional<std::shared_ptr<const GameContextCardInput>>
    GetCardInput(const GameContext& game);
    static zub::Exceptional<std::shared_ptr<const GameContextEffectInput>>
    GetEffectInput(const GameContext& game);
    static zub::Exceptional<ActionCard>
    GetFirstActionCard(const GameContext& game, const std::function<bool(const ActionCard&)>& test);

    // Answers a targeted prompt without targets. Throws an InvalidOperationError when it cannot be passed.
    static void PassEffect(GameContext& game, const EffectInfo* prompt);
    // One pass, of the first prompt or the phase. Throws when the game has ended.
    static void PassPhase(GameContext& game);
    // Passes until the phase is reached in which the player has the initiative and no prompt waits.
    static void PassTillPhase(GameContext& game, int initiativePlayerId, GamePhaseEnum phase);

    // The outcome of the card's evaluation for the kind of action that weighs most. Failures are logged.
    static zub::Option<CardEvalResult> GetCardEvalResult(const GameContext& game, int cardId,
                                                         AiActionType actionType);
};

} // namespace QueltServerCore
