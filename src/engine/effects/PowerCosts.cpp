/*
 * Tests and takes the prices of using a card's power: breaking it, a gold, expending it, health or
 * counters. Each cost is split into IsPayable, which only reads the state and refuses a request
 * without a card, and Pay, which changes the state. Pay does not report failure, so IsPayable has
 * to be asked first.
 */
#include "engine/effects/PowerCosts.h"

#include "engine/effects/EffectsExtension.h"

#include <algorithm>

namespace QueltServerCore {

bool BreakPowerCost::IsPayable(const CardProcessRequest& request) const {
    return request.Card && request.Card->Location == CardLocation::InPlay &&
           !request.Card->Is(request.State, PropertyId::Unbreakable);
}

void BreakPowerCost::Pay(GameContext& context, const GameCard& card) const {
    context.Break({card});
    // The broken card may have been the source of continuous effects, so these are resolved again.
    EffectsExtension::ResolveContinuousEffects(context);
}

const zub::MemberTable& BreakPowerCost::GetMembers() const {
    static const zub::MemberTable table{"BreakPowerCost"};
    return table;
}

bool CoinPowerCost::IsPayable(const CardProcessRequest& request) const {
    if (!request.Card) return false;
    const GameState& state = request.State;
    const GamePlayer& player =
        request.UseActingPlayer ? state.ActingPlayer() : state.GetPlayer(request.Card->ControllerId(state));
    return player.CanPay(*request.Card, state, true);
}

void CoinPowerCost::Pay(GameContext& context, const GameCard& card) const {
    const int controllerId = card.ControllerId(context.State);
    context.State.EditPlayer(controllerId).PayGold(card, context.State);
    context.ShowPlayer(controllerId);
}

const zub::MemberTable& CoinPowerCost::GetMembers() const {
    static const zub::MemberTable table{"CoinPowerCost"};
    return table;
}

bool ExpendPowerCost::IsPayable(const CardProcessRequest& request) const {
    const GameCard* card = request.Card;
    if (!card || !card->IsChampion()) return false;
    if (card->Position != CardPosition::Prepared && card->Position != CardPosition::Flipped) return false;
    // A deploying champion cannot be expended yet, unless it has blitz.
    return !card->Is(request.State, PropertyId::Deploying) || card->Is(request.State, PropertyId::Blitz);
}

void ExpendPowerCost::Pay(GameContext& context, const GameCard& card) const {
    if (!card.IsChampion()) return;
    // The card comes in as const. A copy gets the new position, and only SetCard makes it count in
    // the game.
    GameCard expended = card;
    expended.Position = CardPosition::Expended;
    context.State.SetCard(expended);
    context.ShowCard(card.Id);
}

const zub::MemberTable& ExpendPowerCost::GetMembers() const {
    static const zub::MemberTable table{"ExpendPowerCost"};
    return table;
}

bool HealthPowerCost::IsPayable(const CardProcessRequest& request) const {
    // Health is compared with zero and not with the price: at 1 health, a price of 3 is still
    // payable.
    return request.Card && request.State.GetPlayer(request.Card->ControllerId(request.State)).Health > 0;
}

void HealthPowerCost::Pay(GameContext& context, const GameCard& card) const {
    const int controllerId = card.ControllerId(context.State);
    context.AddPlayerBuff(PlayerHealBuff(-Health, controllerId, &card, BuffTiming::Permanent));
    context.State.EditPlayer(controllerId).AddHealth(-Health);
    context.ShowPlayer(controllerId);
}

const zub::MemberTable& HealthPowerCost::GetMembers() const {
    static const zub::Member members[] = {zub::Field<&HealthPowerCost::Health>("Health")};
    static const zub::MemberTable table{"HealthPowerCost", nullptr, members};
    return table;
}

bool RemoveCounter::IsPayable(const CardProcessRequest& request) const {
    if (!request.Card) return false;
    const std::vector<CounterPtr> counters = request.State.Counters.AllCounters(request.Card->Id);
    // With Count 2, a card with three matching counters passes and a card with one fails.
    return std::ranges::count(counters, CounterId, [](const CounterPtr& c) { return c->Id.Text(); }) >= Count;
}

void RemoveCounter::Pay(GameContext& context, const GameCard& card) const {
    GameState& state = context.State;
    int left = Count;
    // The kind is tested first, so left goes down only on a match. With Count 2 and three matches,
    // the first two are removed and the third stays.
    for (const CounterPtr& counter : state.Counters.AllCounters(card.Id))
        if (counter->Id.Text() == CounterId && left-- > 0) state.Counters.Remove(counter);
    // Losing counters can change what its damage does to a champion, so the results are resolved
    // again.
    if (card.IsChampion()) context.ResolveDamageResults({card}, false);
    context.ShowCard(card.Id);
}

const zub::MemberTable& RemoveCounter::GetMembers() const {
    using zub::Field;
    static const zub::Member members[] = {Field<&RemoveCounter::Count>("Count"),
                                          Field<&RemoveCounter::CounterId>("CounterId")};
    static const zub::MemberTable table{"RemoveCounter", nullptr, members};
    return table;
}

} // namespace QueltServerCore
