#pragma once

#include "ai/IVaskAiEval.h"

namespace QueltServerCore {

// The evaluator of the search player: a player's points less the opponent's. Points come from cards, gold,
// health and an estimate of the combat under way.
class VaskAi2StateEval : public IVaskAiEval {
public:
    float POINTS_GOLD_HAND = 2900;      // a card in hand that costs gold
    float POINTS_FREE_HAND = 400;       // another one; twice for a champion that can be an ambush
    float POINTS_GOLD_PLAY = 10000;     // a champion in play that costs gold
    float POINTS_FREE_PLAY = 1000;      // another one that is no token
    float POINTS_HEALTH = 1;            // each point lost in combat while enough remain
    float POINTS_GOLD = 7150;           // each gold, for evaluators that count it
    float POINTS_DISCARD = 10;          // a card in the discard pile
    float POINTS_DISCARD_ABILITY = 100; // an event card that can still act from there

    float GetInPlayCardPoints(const GameCard& champion, const GameState& state) override;
    float EvalState(const GameState& state, int playerId) override;
    std::string DebugEvalState(const GameState& state, int playerId) override;
};

} // namespace QueltServerCore
