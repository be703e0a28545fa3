/*
 * Decides what happens when a card's ability fires. A triggered ability puts its effect into one
 * of two trigger queues, a power collects its costs and then queues its effect, and a continuous
 * ability runs its effects on the spot. Each first tests the shared conditions against the card as
 * source and quietly does nothing when they fail. The factories turn an element name into an empty
 * object, and the member tables, chained from derived to base class, name the fields to be filled
 * in.
 */
#include "engine/effects/Ability.h"

#include "engine/CardData.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/PowerCosts.h"
#include "engine/effects/TargetedEffect.h"
#include "engine/effects/TargetSelector.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

// The name must match exactly, case included. The caller gets an object with default members,
// never null: an unknown name throws.
std::shared_ptr<Ability> Ability::GetInstance(std::string_view type) {
    if (type == "TriggeredAbility") return std::make_shared<TriggeredAbility>();
    if (type == "Power") return std::make_shared<Power>();
    if (type == "ContinuousAbility") return std::make_shared<ContinuousAbility>();
    throw zub::ArgumentError(fmt::format("Can't find type {} of Ability", type));
}

bool Ability::ConditionsMet(const GameState& state, const GameCard& source) const {
    return AllMet(Conditions, {&source, state});
}

const zub::MemberTable& Ability::GetMembers() const {
    static const zub::Member members[] = {zub::Field<&Ability::ActiveInDiscardOnly>("ActiveInDiscardOnly")};
    // The null parent ends the chain of tables. Derived classes pass Ability's table by a
    // qualified call, which avoids virtual dispatch; an unqualified one would re-enter the derived
    // function while its static is still being initialised.
    static const zub::MemberTable table{"Ability", nullptr, members};
    return table;
}

bool TriggeredAbility::Reacts(QueltServerCore::TriggerTime time) const {
    return std::ranges::find(TriggerTime, time) != TriggerTime.end();
}

void TriggeredAbility::Activate(GameContext& context, const GameCard& source,
                                const CardData* triggerSource) const {
    const GameState& state = context.State;
    if (!ConditionsMet(state, source)) return;
    // A trigger that no card caused has no controller to compare, so with SameController it never
    // activates the ability.
    if (SameController && (!triggerSource || triggerSource->ControllerId != source.ControllerId(state)))
        return;
    // While a batch of triggers resolves and part of it still waits in Trigger1, new triggers go
    // to Trigger2 and so stay apart from that batch. Once Trigger1 is empty, or outside such a
    // resolution, they go to Trigger1.
    const bool othersWait =
        state.ResolvingTriggers() && std::ranges::any_of(state.Effects(), [](const EffectContextPtr& effect) {
            return effect->Queue == EffectQueueEnum::Trigger1;
        });
    EffectsExtension::AddEffect(context, Effect, &source,
                                othersWait ? EffectQueueEnum::Trigger2 : EffectQueueEnum::Trigger1);
}

const zub::MemberTable& TriggeredAbility::GetMembers() const {
    using zub::Field;
    static const zub::Member members[] = {Field<&TriggeredAbility::SameController>("SameController"),
                                          Field<&TriggeredAbility::TriggerTime>("TriggerTime")};
    static const zub::MemberTable table{"TriggeredAbility", &Ability::GetMembers(), members};
    return table;
}

void ContinuousAbility::Activate(GameContext& context, const GameCard& source) const {
    if (!TargetSelector || !ConditionsMet(context.State, source)) return;
    const CardProcessRequest request{&source, context.State};
    // All effects get the same, whatever the first ones change.
    const CardList cards = TargetSelector->GetCardTargets(request);
    // Ids rather than player pointers, because the pointers are good only until the state changes,
    // and the first effect may change it.
    PlayerIds players;
    for (const GamePlayer* player : TargetSelector->GetPlayerTargets(request))
        players.push_back(player->PlayerId());
    if (cards.empty() && players.empty()) return;
    for (const EffectPtr& effect : Effects) {
        const int id = context.State.NextEffectId();
        // Keep comes after the effect's own conditions; when it returns true the effect counts as
        // handled and Execute is skipped.
        if (!AllMet(effect->Conditions, request) || effect->Keep(context, &source, cards, players)) continue;
        std::shared_ptr<EffectContext> instance;
        if (const auto targeted = std::dynamic_pointer_cast<const TargetedEffect>(effect)) {
            std::vector<EffectTarget> targets;
            // Built anew for each effect from the current state, cards before players, although
            // the set of cards and players stays fixed.
            for (const GameCard& card : cards) targets.emplace_back(card, context.State);
            for (int playerId : players) targets.emplace_back(context.State.GetPlayer(playerId));
            instance = std::make_shared<TargetedEffectContext>(0, targeted, &source, EffectQueueEnum::Normal,
                                                               context.State, std::move(targets));
        } else
            instance =
                std::make_shared<EffectContext>(0, effect, &source, EffectQueueEnum::Normal, context.State);
        instance->Id = id;
        effect->Execute(context, *instance);
    }
    for (const GameCard& card : cards) context.ShowCard(card.Id);
}

const zub::MemberTable& ContinuousAbility::GetMembers() const {
    using zub::Field;
    static const zub::Member members[] = {Field<&ContinuousAbility::Defense>("Defense"),
                                          Field<&ContinuousAbility::Offense>("Offense"),
                                          Field<&ContinuousAbility::Property>("Property")};
    static const zub::MemberTable table{"ContinuousAbility", &Ability::GetMembers(), members};
    return table;
}

bool Power::HasCost(PowerCostEnum type) const {
    return std::ranges::any_of(Costs, [=](const PowerCostPtr& cost) { return cost->CostType() == type; });
}

void Power::Activate(GameContext& context, const GameCard& source) const {
    const GameState& state = context.State;
    if (!ConditionsMet(state, source)) return;
    // Settled before any cost is paid, since paying may move the card or change who controls it.
    const int playerId = Effect->ExecutingPlayerId(state, &source);
    // A copy, so that the loop can compare the card with how it looked before the previous cost.
    GameCard payer = source;
    for (const PowerCostPtr& cost : Costs) {
        // The cost before may have changed the card; one that moved it must have been the last.
        const GameCard* card = state.FindCard(payer.Id);
        // For example, a cost that takes the card out of play may come last, but a further cost
        // after it finds another location and throws here. Nothing is tested after the last cost.
        if (!card || card->Location != payer.Location ||
            card->ControllerId(state) != payer.ControllerId(state))
            throw zub::InvalidOperationError("Sequence contains no matching element");
        payer = *card;
        cost->Pay(context, payer);
    }
    // The effect's source is the card as it was just before the last cost, so it is still known
    // when that cost removed it.
    EffectsExtension::AddEffect(context, Effect, &payer, playerId, EffectQueueEnum::Normal);
}

const zub::MemberTable& Power::GetMembers() const {
    static const zub::Member members[] = {zub::Field<&Power::StringId>("StringId")};
    static const zub::MemberTable table{"Power", &Ability::GetMembers(), members};
    return table;
}

std::shared_ptr<PowerCost> PowerCost::GetInstance(std::string_view type) {
    if (type == "BreakPowerCost") return std::make_shared<BreakPowerCost>();
    if (type == "CoinPowerCost") return std::make_shared<CoinPowerCost>();
    if (type == "ExpendPowerCost") return std::make_shared<ExpendPowerCost>();
    if (type == "HealthPowerCost") return std::make_shared<HealthPowerCost>();
    if (type == "RemoveCounter") return std::make_shared<RemoveCounter>();
    throw zub::ArgumentError(fmt::format("Can't find type {} of PowerCost", type));
}

} // namespace QueltServerCore
