// The phases of a turn outside combat.
#include "engine/effects/Ability.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/MovementEffects.h"
#include "engine/Phases.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

using enum TargetSelectorPlayerEnum;

// EndPhaseResolve compares the current player's hand with this: nine cards mean two to discard,
// seven mean none.
constexpr int handLimit = 7;

// Looks at plain gold only; leftover faction gold raises no warning.
bool hasGoldLeft(const GameState& state) {
    return state.ActingPlayer().Gold > 0;
}

// Effects that waited for this moment join those that are resolved now. False when there are none.
bool wakeEffects(GameContext& context, EffectQueueEnum delayed) {
    // Works on a copy, because the loop below removes from and adds to the state's own list.
    std::vector<EffectContextPtr> effects = context.State.Effects();
    std::erase_if(effects, [&](const EffectContextPtr& effect) { return effect->Queue != delayed; });
    for (const EffectContextPtr& effect : effects) {
        context.RemoveEffect(effect->Id);
        context.AddEffect(effect->WithQueue(EffectQueueEnum::Normal));
    }
    return !effects.empty();
}

// Triggers run first, so cards about to break or move away still get their end-of-turn abilities.
// The delayed triggers are woken last, and the new phase then resolves whatever has been queued.
void endTurn(GameContext& context) {
    const GameState& state = context.State;
    for (int playerId : {state.CurrentPlayerId(), state.NextPlayerId()})
        context.DoTriggers(CardLocation::InPlay, playerId, TriggerTime::EndOfTurn);
    context.Break(state.GetCards(
        CardLocation::InPlay, [&](const GameCard& card) { return card.Is(state, PropertyId::FinalTasked); }));
    // Queried anew after the break, and as a copy, so moving cards doesn't disturb the loop.
    for (const GameCard& card : state.GetCards(CardLocation::InPlay))
        if (card.Is(state, PropertyId::Turned))
            context.MoveCard(card, CardLocation::InPlay, MoveCardReason::Move, false, true);
    wakeEffects(context, EffectQueueEnum::DelayedEndOfTurnTrigger);
    context.SetPhase(GamePhase::Get(GamePhaseEnum::EndPhase_ResolveEffects, true));
}

void askToDiscard(GameContext& context, int count) {
    const int playerId = context.State.CurrentPlayerId();
    const GameCard source = GameCard::EventCard("End of turn", -1, playerId);
    const auto discard = std::make_shared<DiscardCardEffect>(count, count, true);
    discard->Text = "Hand size too big";
    EffectsExtension::AddEffect(context, discard, &source, playerId, EffectQueueEnum::Normal);
}

void startNextTurn(GameContext& context) {
    GameState& state = context.State;
    // The old player's pass must be cleared before the switch, because afterwards CurrentPlayerId
    // names the other player.
    state.EditPlayer(state.CurrentPlayerId()).PassType = PassEnum::Normal;
    state.SetCurrentPlayer(state.NextPlayerId());
    GamePlayer& player = state.EditPlayer(state.CurrentPlayerId());
    ++player.TurnNumber;
    player.PassType = PassEnum::Normal;
    context.SetPhase(GamePhase::Get(GamePhaseEnum::Cur_MainPhase, true));
    state.IsAttacking = false;
    // Comes last, so that the start of the turn already sees the new current player, the raised
    // turn number and the main phase.
    context.StartTurn();
}

} // namespace

AfterPass MainPhase::Process(GameContext& context) const {
    GameState& state = context.State;
    // A pass for the whole turn stays in force; other passes of the next player lapse here, unless
    // declared attackers still wait.
    if (state.NextPlayer().PassType != PassEnum::Turn && !state.HasAttackers())
        state.EditPlayer(state.NextPlayerId()).PassType = PassEnum::Normal;
    if (state.IsAttacking) return Enter(context, GamePhaseEnum::Attack_Cur_Events, true, Current);
    // Back from the response and nothing done: there is nothing to respond to once more.
    const bool nothingNew = state.LastGamePhase() == GamePhaseEnum::Opp_EndPhase && !state.ActionTaken;
    return Enter(context, GamePhaseEnum::Opp_EndPhase, true, Next, nothingNew);
}

std::vector<std::string> MainPhase::GetWarnings(const GameState& state) const {
    std::vector<std::string> warnings;
    if (hasGoldLeft(state)) warnings.push_back("Gold not spent");
    AddPropertyWarning(warnings, state, state.CurrentPlayerId(), PropertyId::CannotAttack, "Can't attack");
    AddPropertyWarning(warnings, state, state.CurrentPlayerId(), PropertyId::MustAttack, "You must attack");
    // Asks about the acting player's opponent, while the two attack warnings above concern the
    // current player.
    if (state.OtherPlayer(state.ActingPlayer().PlayerId()).Is(state, PropertyId::Untargetable))
        warnings.push_back("Opponent is untargetable");
    return warnings;
}

// The turn ends only if nothing was done in this phase. A played card or used power leads back to
// the main phase instead.
AfterPass EndPhase::Process(GameContext& context) const {
    if (!context.State.ActionTaken) {
        endTurn(context);
        return AfterPass::ResolveEffects;
    }
    return ReturnToMainPhase(context, false);
}

std::vector<std::string> EndPhase::GetWarnings(const GameState& state) const {
    if (!hasGoldLeft(state)) return {};
    return {"Gold not spent"};
}

// Runs in steps and may be entered repeatedly: each ResolveEffects return leaves the turn
// unfinished, and the next call checks again from the top. With nine cards in hand the first call
// asks for two discards; once seven remain, a later call gets past that check.
AfterPass EndPhaseResolve::Process(GameContext& context) const {
    GameState& state = context.State;
    if (state.ResolvingTriggers()) return AfterPass::ResolveEffects;
    const int tooMany = state.CountCards(CardLocation::Hand, state.CurrentPlayerId()) - handLimit;
    if (tooMany > 0) {
        askToDiscard(context, tooMany);
        return AfterPass::ResolveEffects;
    }
    state.PrepareCards([](const GameCard& card) { return card.Position == CardPosition::Flipped; });
    context.ExpireProperties(BuffTiming::TillEndOfTurn);
    // Properties that last till end of turn have expired before these effects resolve. Woken
    // effects have left the delayed queue, so the next call doesn't find them again and can start
    // the next turn.
    if (wakeEffects(context, EffectQueueEnum::DelayedEndOfTurnEffect)) return AfterPass::ResolveEffects;
    startNextTurn(context);
    return AfterPass::Wait;
}

} // namespace QueltServerCore
