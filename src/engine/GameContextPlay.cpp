// What players do: cards, powers, attacks, blocks, answers to waiting effects.
#include "engine/effects/Ability.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/MovementEffects.h"
#include "engine/GameContext.h"
#include "engine/QueltLogger.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

void mark(GameContext& context, const GameCard& card, PropertyId property, BuffTiming timing) {
    // Writes to the store without recording anything; what the board should see of it is up to the
    // caller.
    context.AddCardProperty(CardProperties::Get(card.Id, property, false, timing, nullptr));
}

// The cards of these ids in the order of the game, not that of the list.
CardList championsOf(const GameState& state, const std::vector<int>& cardIds) {
    // Unknown ids are passed over and repeated ones count once: 7, 3, 7, 99, with no card 99 and
    // card 3 earlier in the game's order, gives 3, 7. A card that is no champion throws, and as
    // the callers come here before they change anything, the state is then untouched.
    CardList champions;
    for (int id : cardIds)
        if (const GameCard* card = state.FindCard(id);
            card && std::ranges::find(champions, *card) == champions.end())
            champions.push_back(*card);
    std::ranges::sort(champions, {}, &GameCard::Order);
    for (const GameCard& card : champions)
        if (!card.IsChampion())
            throw zub::InvalidOperationError(fmt::format("{} is not a champion", card.Name()));
    return champions;
}

void showAnswers(GameContext& context, const GameCard& card, const EffectInputs& inputs) {
    // Recorded in the order of the inputs. An input of another kind than these three leaves no
    // trace on the board.
    for (const EffectInputPtr& input : inputs) {
        if (const auto* split = dynamic_cast<const AssignDamageEffectInput*>(input.get()))
            context.Show([&] { return DamageAssignedAction(split->Assignments); });
        else if (const auto* targets = dynamic_cast<const TargetedEffectInput*>(input.get()))
            context.Show([&] { return TargetsSelectedAction(targets->Targets); });
        else if (const auto* choice = dynamic_cast<const ChoiceEffectInput*>(input.get()))
            context.Show([&] { return ChoiceSelectedAction(card.Id, choice->ChoiceIndex); });
    }
}

void deploy(GameContext& context, GameCard card) {
    // Set on the copy before the move, so the card enters play already under the initiative
    // player's control and prepared.
    card.BaseControllerId = context.State.InitiativePlayerId();
    card.Position = CardPosition::Prepared;
    context.MoveCard(card, CardLocation::InPlay, MoveCardReason::Play, false, false);
}

void store(GameContext& context, GameCard champion, CardPosition position) {
    champion.Position = position;
    // The whole card is replaced, not just its position: the other fields are those of the copy
    // that the caller passed.
    context.State.SetCard(champion);
    context.ShowCard(champion.Id);
}

void showProperty(GameContext& context, const GameCard& card, const char* property) {
    context.Show([&] { return PropertyChangedAction(card.Id, property, true); });
}

LogViewAction describeAttack(const GameState& state, const CardList& attackers) {
    std::vector<std::string> links;
    for (const GameCard& card : attackers) links.push_back(QueltLogger::CreateCardLink(card.Name()));
    return LogViewAction(state.InitiativePlayer().Name() + " declares attackers " +
                         QueltLogger::JoinString(links));
}

void resolveAll(GameContext& context) {
    // Continuous effects come first, so that waiting effects are carried out on values that are up
    // to date.
    EffectsExtension::ResolveContinuousEffects(context);
    EffectsExtension::ResolveEffectsQueue(context);
}

} // namespace

void GameContext::PlayCard(int cardId, EffectInputs inputs, bool allowEffectsWithNoTargets) {
    const GameCard* found = State.FindCard(cardId);
    // All checks stand before the first change, so a refused card leaves the context as it was.
    if (!found || found->Location != CardLocation::Hand ||
        found->ControllerId(State) != State.InitiativePlayerId())
        throw zub::InvalidOperationError(fmt::format("No such card in hand. Id = {}", cardId));
    // Card and controller are copied, because `found` points into a state that the next steps
    // change, and the card is about to leave the hand.
    const GameCard card = *found;
    const int controllerId = card.ControllerId(State);
    mark(*this, card, PropertyId::PlayedThisTurn, BuffTiming::TillEndOfTurn);
    State.ActionTaken = true;
    // A card that costs nothing skips the allies as well as the payment.
    if (card.GoldCost() > 0) {
        PayForCard(*this, card);
        TriggerAllies(*this, card);
    }
    if (card.IsChampion()) {
        deploy(*this, card);
    } else {
        CastEvent(*this, card);
        // Has to happen before the inputs are moved into the queue at the end. For a champion no
        // answers are shown here.
        if (RecordsActions) showAnswers(*this, card, inputs);
    }
    // Credited to the player who controlled the card in hand, whatever its effects do with control
    // later.
    ++State.EditPlayer(controllerId).CardsPlayed;
    EffectsExtension::ResolveContinuousEffects(*this);
    EffectsExtension::ResolveEffectsQueue(*this, allowEffectsWithNoTargets, std::move(inputs));
}

void GameContext::EnqueuePowerEffect(int powerId) {
    for (const GameCard& card : State.AllCards()) {
        // A card's powers have consecutive ids from FirstPowerId on. With 40 and three powers, id
        // 41 gives index 1, while 43 gives 3 and the search goes on. Negative indexes are sorted
        // out before the cast, which would turn them into huge numbers.
        const int index = powerId - card.FirstPowerId;
        const std::vector<const Power*>& powers = card.Definition->Powers;
        if (index < 0 || static_cast<std::size_t>(index) >= powers.size()) continue;
        State.ActionTaken = true;
        // Activate can change the state that is being walked through, hence the copy and the
        // return right after it.
        const GameCard source = card;
        powers[static_cast<std::size_t>(index)]->Activate(*this, source);
        return;
    }
    throw zub::InvalidOperationError("Can't find power by id");
}

void GameContext::PlayPower(int powerId, EffectInputPtr input, bool allowEffectsWithNoTargets) {
    EnqueuePowerEffect(powerId);
    // The effect has only been queued so far; the input, if there is one, goes to the queue as its
    // answer. A null input means an empty list.
    EffectInputs inputs;
    if (input) inputs.push_back(std::move(input));
    EffectsExtension::ResolveEffectsQueue(*this, allowEffectsWithNoTargets, std::move(inputs));
}

void GameContext::DeclareAttackers(const std::vector<int>& cardIds, bool separate) {
    if (separate) {
        championsOf(State, cardIds); // a wrong one must not come to light when its turn comes
        // The full list is stored before the first attacker is asked for. Only that one attacks
        // now; the others wait in the state for their turns.
        State.SetAttackers(cardIds);
        const int first = State.NextAttacker();
        State.EditPlayer(State.CurrentPlayerId()).PassType = PassEnum::Combat;
        Attack({first});
    } else {
        Attack(cardIds);
    }
    Pass();
}

void GameContext::Attack(const std::vector<int>& cardIds) {
    const CardList attackers = championsOf(State, cardIds);
    for (const GameCard& attacker : attackers) {
        // Triggers come before the marks, so an attacker does not yet count as one when its own
        // abilities react. With A and B attacking, A's react while neither is marked, B's when A
        // is already marked and expended.
        DoTriggers(attacker, TriggerTime::ThisCardAttacks);
        mark(*this, attacker, PropertyId::Attacker, BuffTiming::TillEndOfCombat);
        // Outlasts the combat, unlike the mark above, so it can still be asked later in the turn
        // whether the card has attacked.
        mark(*this, attacker, PropertyId::AttackedThisTurn, BuffTiming::TillEndOfTurn);
        showProperty(*this, attacker, "Attacker");
        store(*this, attacker, CardPosition::Expended);
    }
    Show([&] { return describeAttack(State, attackers); });
    // A declaration without attackers is still logged and resolved, but does not open an attack.
    if (!attackers.empty()) State.IsAttacking = true;
    resolveAll(*this);
}

void GameContext::DeclareBlockers(const std::vector<int>& cardIds) {
    for (const GameCard& blocker : championsOf(State, cardIds)) {
        mark(*this, blocker, PropertyId::Blocker, BuffTiming::TillEndOfCombat);
        store(*this, blocker, CardPosition::Flipped);
        showProperty(*this, blocker, "Blocker");
        // Here the marks come first, the other way round than in Attack: the abilities react when
        // their card is already a flipped blocker.
        DoTriggers(blocker, TriggerTime::ThisCardBlocks);
    }
    // One blocker is enough to block the whole attack.
    std::vector<int> attackerIds;
    // The ids are collected before the marks change the state, and they serve once more for the
    // refresh below.
    for (const GameCard& card : State.GetCombatants(State.CurrentPlayerId())) attackerIds.push_back(card.Id);
    for (int id : attackerIds)
        mark(*this, State.GetCard(id), PropertyId::Blocked, BuffTiming::TillEndOfCombat);
    // Chosen by the mark and not by the ids, so every card in play that counts as blocked at this
    // point is asked.
    DoTriggers(State.GetCards(CardLocation::InPlay,
                              [&](const GameCard& card) { return card.Is(State, PropertyId::Blocked); }),
               TriggerTime::ThisCardBlocked);
    // One refresh after marks and triggers, so the attackers are shown with what both have done to
    // them.
    ShowCards(attackerIds);
    resolveAll(*this);
    Pass();
}

void GameContext::AssignDamage(const std::vector<DamageAssignment>& assignments) {
    // Only notes the assignment. No pass follows, in contrast to the declarations above.
    State.AddDamageAssignments(assignments);
}

void GameContext::ExecuteEffect(const EffectContext& effect) {
    // Taken out first, so that the effect does not count as waiting while it runs. The caller has
    // to hold on to it, because the state gives up its own pointer here.
    RemoveEffect(effect.Id);
    effect.Execute(*this);
    EffectsExtension::ResolveContinuousEffects(*this);
}

void GameContext::ResolveEffect(int contextId, EffectInputs inputs, bool allowEffectsWithNoTargets) {
    ExecuteEffect(*WaitingEffect<EffectContext>(State, contextId));
    EffectsExtension::ResolveEffectsQueue(*this, allowEffectsWithNoTargets, std::move(inputs));
}

void GameContext::ResolveTargetedEffect(int contextId, std::vector<EffectTarget> targets, EffectInputs inputs,
                                        bool allowEmptyTargets) {
    const auto effect = WaitingEffect<TargetedEffectContext>(State, contextId);
    // ExecuteEffect removes by id, so the effect that SetTargets returns must have the id of the
    // waiting one.
    ExecuteEffect(*effect->SetTargets(std::move(targets)));
    EffectsExtension::ResolveEffectsQueue(*this, allowEmptyTargets, std::move(inputs));
}

void GameContext::ResolveChoiceEffect(int contextId, int choiceIdx, bool allowEmptyTargets,
                                      EffectInputs inputs) {
    const auto effect = WaitingEffect<ChoiceEffectContext>(State, contextId);
    // Execute needs the chosen index here, which ExecuteEffect cannot pass on, so the removal is
    // done by hand. The local pointer keeps the effect alive meanwhile.
    RemoveEffect(contextId);
    effect->Execute(*this, choiceIdx);
    EffectsExtension::ResolveEffectsQueue(*this, allowEmptyTargets, std::move(inputs));
}

void GameContext::ResolveAssignDamageEffect(int contextId, std::vector<DamageAssignment> assignments,
                                            EffectInputs inputs) {
    const auto effect = WaitingEffect<AssignDamageEffectContext>(State, contextId);
    RemoveEffect(contextId);
    effect->Execute(*this, std::move(assignments));
    EffectsExtension::ResolveEffectsQueue(*this, false, std::move(inputs));
    // Comes last, when the queue has been worked off. A split that belongs to an event does not
    // pass; any other one ends with a pass.
    if (!effect->EventEffect) Pass();
}

} // namespace QueltServerCore
