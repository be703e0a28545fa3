/*
 * Reports what a game is waiting for and answers it with passes. GetInput asks first whether the
 * game has ended, then whether triggers resolve, and otherwise offers cards; PassPhase tests in
 * the same order, so a pass answers the very input that GetInput would report. The getters for one
 * kind of input build on GetInput and hand back a mismatch as a failure value. The passes change
 * the game only by executing moves on it.
 */
#include "ai/AiGameExtensions.h"

#include "ai/AiScriptUtil.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "engine/GamePhase.h"
#include "foundation/ListExtensions.h"
#include "foundation/Logging.h"

namespace QueltServerCore {

namespace {

// The dynamic type decides, not InputType. A finished game yields a plain GameContextInput, which
// is neither of the derived kinds and so ends up as a failure naming GameEnded.
template <class Kind>
zub::Exceptional<std::shared_ptr<const Kind>> inputOfKind(const GameContext& game, const char* expected) {
    const GameContextInputPtr input = AiGameExtensions::GetInput(game, false);
    if (auto found = std::dynamic_pointer_cast<const Kind>(input))
        return zub::Exceptional<std::shared_ptr<const Kind>>(std::move(found));
    return zub::Exceptional<std::shared_ptr<const Kind>>::Raise(std::make_exception_ptr(
        zub::InvalidOperationError(zub::Format(expected, zub::ToText(input->InputType)))));
}

} // namespace

zub::EnumNames NamesOf(GameContextInputType) {
    using enum GameContextInputType;
    static constexpr zub::EnumName names[] = {{"ResolveTrigger", int(ResolveTrigger)},
                                              {"CardInput", int(CardInput)},
                                              {"GameEnded", int(GameEnded)}};
    return names;
}

GameContextInputPtr AiGameExtensions::GetInput(const GameContext& game, bool fast) {
    const GameState& state = game.State;
    if (state.GameEnded())
        return std::make_shared<GameContextInput>(GameContextInputType::GameEnded, state.Phase());
    if (state.ResolvingTriggers())
        return std::make_shared<GameContextEffectInput>(
            state.Phase(), state.GetPlayer(state.ResolvingPlayerId()), state.EffectsQueue());
    std::vector<ActionCard> cards = game.GetActionCards(fast);
    // Each evaluation of the card's definition runs with the card itself as target. The loop takes
    // the cards by reference, so the results land in the list that is moved into the input below.
    if (!fast)
        for (ActionCard& card : cards)
            for (const auto& eval : state.GetCard(card.Id).Definition->Evals)
                card.Evals.push_back(eval->GetResult(EffectTarget(card.Id, TargetType::Card), state));
    return std::make_shared<GameContextCardInput>(state.Phase(), state.InitiativePlayer(), std::move(cards));
}

zub::Exceptional<std::shared_ptr<const GameContextCardInput>>
AiGameExtensions::GetCardInput(const GameContext& game) {
    return inputOfKind<GameContextCardInput>(game, "Expected card input, got {0}");
}

zub::Exceptional<std::shared_ptr<const GameContextEffectInput>>
AiGameExtensions::GetEffectInput(const GameContext& game) {
    return inputOfKind<GameContextEffectInput>(game, "Expected effect input, got {0}");
}

zub::Exceptional<ActionCard>
AiGameExtensions::GetFirstActionCard(const GameContext& game,
                                     const std::function<bool(const ActionCard&)>& test) {
    // This fails in two ways: the game is not waiting for a card, or no card passes the test.
    return GetCardInput(game).SelectMany(
        [&](const auto& input) { return AiScriptUtil::SelectFirst(input->Actions, test); });
}

void AiGameExtensions::PassEffect(GameContext& game, const EffectInfo* prompt) {
    // The cast gives null for a null prompt as well as for one without targets, so both throw.
    const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(prompt);
    if (!targeted) throw zub::InvalidOperationError("");
    // A prompt that accepts zero targets can be passed even if it cannot be cancelled; one that
    // needs a target must allow cancelling.
    if (targeted->MinTargets >= 1 && !targeted->CanCancel)
        throw zub::InvalidOperationError("Unable to pass effect " + targeted->Description);
    const ResolveTargetedEffectMove pass(targeted->Id, {});
    pass.Execute(game);
}

void AiGameExtensions::PassPhase(GameContext& game) {
    const GameState& state = game.State;
    if (state.GameEnded()) throw zub::InvalidOperationError("Unable to pass as game has ended");
    if (state.ResolvingTriggers()) {
        const EffectInfoPtr prompt = state.EffectsQueue().front();
        PassEffect(game, prompt.get());
    } else {
        PassMove().Execute(game);
    }
}

void AiGameExtensions::PassTillPhase(GameContext& game, int initiativePlayerId, GamePhaseEnum phase) {
    const GameState& state = game.State;
    // A finished game keeps the loop going on purpose: PassPhase then throws, so the caller never
    // takes an ended game for the wanted phase. A prompt that cannot be passed leaves the loop the
    // same way. If the goal is already reached, nothing is passed.
    while (state.GameEnded() || state.ResolvingTriggers() || !state.Phase().Is(phase) ||
           state.InitiativePlayerId() != initiativePlayerId)
        PassPhase(game);
}

zub::Option<CardEvalResult> AiGameExtensions::GetCardEvalResult(const GameContext& game, int cardId,
                                                                AiActionType actionType) {
    const GameCard card = game.State.GetCard(cardId);
    try {
        std::vector<CardEvalResult> results;
        for (const auto& eval : card.Definition->Evals)
            if (eval->Type == actionType)
                results.push_back(eval->GetResult(EffectTarget(cardId, TargetType::Card), game.State));
        // A card without an evaluation for this action is no error; the caller gets an empty
        // option.
        if (results.empty()) return {};
        return zub::Some(zub::MaxBy(results, [](const CardEvalResult& result) { return result.Weight; }));
    } catch (...) {
        zub::ZubLogger::LogError(
            zub::Format("Error getting eval for card {0}, action {1}", card.Name(), zub::ToText(actionType)));
        // The log adds the card and the action; the caller still gets the original exception.
        throw;
    }
}

} // namespace QueltServerCore
