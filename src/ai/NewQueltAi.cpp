/*
 * Chooses a move by letting OldQueltAi propose and then trying the proposals on copies of the
 * game. In the Block phase NextMove takes the proposed block or the default move; in other phases
 * an attack is taken unweighed, and only a power and a card compete. EvaluateMoveResult plays such
 * a proposal to the end of its prompts and scores the position with EvaluateState, which also sets
 * the mark that the best one must reach.
 */
#include "ai/NewQueltAi.h"

#include "ai/ABLogic.h"
#include "ai/OldQueltAi.h"
#include "ai/TargetEvaluators.h"
#include "engine/GameMove.h"
#include "engine/GamePhase.h"

#include <algorithm>
#include <cstdlib>

namespace QueltServerCore {

namespace {

constexpr float won = 10'000'000;

int cardsValue(const GameState& state, int playerId) {
    // Cards in play count for less the more cards are in hand; the lower bound of 1 keeps an empty
    // hand from dividing by zero.
    static const auto board = BaseTargetEvaluator::GetInstance("Board");
    const int hand = state.CountCards(CardLocation::Hand, playerId);
    int value = hand + state.CountCards(CardLocation::Discard, playerId) / 2;
    for (const GameCard& card : state.GetCards(CardLocation::InPlay, playerId))
        value += board->Evaluate(EffectTarget(card.Id, TargetType::Card), state) / std::max(hand, 1);
    return value;
}

} // namespace

GameMovePtr NewQueltAi::NextMove(const GameContext& context) {
    const GameContextInputPtr input = AiGameExtensions::GetInput(context, false);
    // Each rule gets a fresh player, so that a move found by one cannot influence the next.
    const auto found = [&](void (OldQueltAi::*rule)()) {
        OldQueltAi player(context, input);
        (player.*rule)();
        return player.Move();
    };
    const auto byDefault = [&] { return OldQueltAi(context, input).GetDefaultMove(); };
    if (context.State.Phase().Is(GamePhaseEnum::Block)) {
        const GameMovePtr block = found(&OldQueltAi::BlockAi);
        return block ? block : byDefault();
    }
    if (GameMovePtr attack = found(&OldQueltAi::AttackAi)) return attack;

    GameMovePtr best;
    float highest = 0;
    const auto consider = [&](const GameMovePtr& move) {
        const float value = EvaluateMoveResult(*move, context);
        if (best && value <= highest) return;
        best = move;
        highest = value;
    };
    const GameMovePtr power = found(&OldQueltAi::PlayPower), card = found(&OldQueltAi::Play);
    if (power) consider(power);
    // The rule may also return a power, which is left to the line above.
    if (dynamic_cast<const PlayCardMove*>(card.get())) consider(card);
    return best && highest >= EvaluateState(context.State) ? best : byDefault();
}

float NewQueltAi::EvaluateMoveResult(const GameMove& move, const GameContext& context) {
    GameContext game = context;
    game.RecordsActions = false;
    game.ClearActions();
    move.Execute(game);
    while (game.State.ResolvingTriggers() && !game.State.GameEnded())
        OldQueltAi(game).GetDefaultMove()->Execute(game);
    return EvaluateState(game.State);
}

float NewQueltAi::EvaluateState(const GameState& state) {
    const GamePlayer &own = state.ActingPlayer(), &other = state.OtherPlayer(own.PlayerId());
    if (other.Health < 1) return won;
    const auto health = static_cast<float>(own.Health), otherHealth = static_cast<float>(other.Health);
    using ABLogic2::ABSetup;
    return ABSetup::fx(health) * static_cast<float>(cardsValue(state, own.PlayerId())) + health -
           ABSetup::fx(otherHealth) * static_cast<float>(std::abs(cardsValue(state, other.PlayerId()))) -
           otherHealth;
}

} // namespace QueltServerCore
