#include "engine/effects/TargetedEffect.h"

#include "engine/effects/Condition.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/TargetSelector.h"
#include "engine/GameContext.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

void requireLegal(const std::vector<EffectTarget>& chosen, const std::vector<EffectTarget>& legal) {
    for (const EffectTarget& target : chosen)
        if (std::ranges::none_of(legal, [&](const EffectTarget& other) { return other.IsSameAs(target); }))
            throw zub::InvalidOperationError("Invalid target");
}

CardList cardsOf(const std::vector<EffectTarget>& targets, const GameState& state) {
    CardList cards;
    for (const EffectTarget& target : targets)
        if (const GameCard* card = state.FindCard(target.Id)) cards.push_back(*card);
    return cards;
}

} // namespace

void TargetedEffect::Execute(GameContext& context, const EffectContext& instance) const {
    const auto* chosen = dynamic_cast<const TargetedEffectContext*>(&instance);
    if (!chosen) throw zub::CastError("A targeted effect needs targets");
    const CardProcessRequest request{instance.SourceCard(), context.State};
    if (!AllMet(Conditions, request)) return;
    if (TargetSelector && !chosen->Targets.empty())
        requireLegal(chosen->Targets, TargetSelector->GetEffectTargets(request, true, instance.PlayerId));

    std::vector<EffectTarget> cards, players;
    for (const EffectTarget& target : chosen->Targets)
        (target.TargetType == TargetType::Card ? cards : players).push_back(target);
    if (Shuffle) zub::ShuffleList(cards, context.State.Random);
    ApplyCardEffect(cardsOf(cards, context.State), context, *chosen);
    for (const EffectTarget& target : players) {
        const GamePlayer player = context.State.GetPlayer(target.Id);
        ApplyPlayerEffect(player, context, *chosen);
    }
    ProcessNextEffect(context, *chosen);
}

void TargetedEffect::ProcessNextEffect(GameContext& context, const TargetedEffectContext& instance) const {
    if (!NextEffect || static_cast<int>(instance.Targets.size()) != MaxTargets) return;
    EffectsExtension::AddEffect(context, NextEffect, instance.SourceCard(), EffectQueueEnum::High);
}

std::shared_ptr<TargetedEffect> TargetedEffect::SetTargetSelector(TargetSelectorPtr selector) const {
    return copyWith(*this, std::move(selector));
}

void TargetedEffect::cloneConditions() {
    for (ConditionPtr& condition : Conditions) condition = Condition::Clone(condition);
}

std::vector<EffectTarget> TargetedEffect::GetTargets(const CardProcessRequest& request,
                                                     int queuePlayerId) const {
    return TargetSelector ? TargetSelector->GetEffectTargets(request, true, queuePlayerId)
                          : std::vector<EffectTarget>{};
}

std::shared_ptr<EffectContext> TargetedEffect::MakeContext(const EffectPtr& self, int playerId,
                                                           const GameCard* source, EffectQueueEnum queue,
                                                           const GameState& state) const {
    return std::make_shared<TargetedEffectContext>(
        playerId, std::static_pointer_cast<const TargetedEffect>(self), source, queue, state);
}

void TargetedEffect::ListNested(std::vector<const Effect*>& found) const {
    if (NextEffect) NextEffect->ListNested(found);
}

const zub::MemberTable& TargetedEffect::GetMembers() const {
    using zub::Field;
    using Self = TargetedEffect;
    static const zub::Member members[] = {Field<&Self::AiTargetMode>("AiTargetMode"),
                                          Field<&Self::CanCancel>("CanCancel"),
                                          Field<&Self::Mass>("Mass"),
                                          Field<&Self::MaxTargets>("MaxTargets"),
                                          Field<&Self::MinTargets>("MinTargets"),
                                          Field<&Self::Public>("Public"),
                                          Field<&Self::Shuffle>("Shuffle"),
                                          Field<&Self::TargetEffectType>("TargetEffectType"),
                                          Field<&Self::Optional>("Optional")};
    static const zub::MemberTable table{"TargetedEffect", &Effect::GetMembers(), members};
    return table;
}

} // namespace QueltServerCore
