/*
 * Describes waiting effects for whoever has to show or answer them. Each info copies the values it
 * needs out of its context, and the kinds for targets, choices and damage add their own to the
 * common part. Later additions are made on a copy, so an info already handed out stays as it was.
 */
#include "engine/effects/EffectInfo.h"

#include "engine/effects/Ability.h"
#include "engine/effects/AssignDamageEffect.h"
#include "engine/effects/EffectContext.h"

namespace QueltServerCore {

EffectInfo::EffectInfo(const EffectContext& effect)
    : Id(effect.Id), Stackable(effect.Effect->Stackable), Description(effect.Effect->Description()),
      StringId(effect.Effect->StringId) {
    const GameCard* source = effect.SourceCard();
    // Without a source card the three source fields keep their defaults.
    if (!source) return;
    SourceName = source->Name();
    SourceStringId = source->StringId();
    SourceId = source->Id;
}

// Copy keeps the actual kind of info, so the targets or choices are not lost.
EffectInfoPtr EffectInfo::SetNextEffectInfo(NextEffectInfoFunction next) const {
    const std::shared_ptr<EffectInfo> copy = Copy();
    copy->NextEffectInfo = std::move(next);
    return copy;
}

EffectInfoPtr EffectInfo::SetCancelData(std::shared_ptr<const QueltServerCore::CancelData> data) const {
    const std::shared_ptr<EffectInfo> copy = Copy();
    copy->CancelData = std::move(data);
    return copy;
}

// Optional, the targets and the minimum come from the offer, which is adapted to the state; the
// maximum is that of the context. If the offer lowered a minimum of 2 to 1, the info says 1.
TargetedEffectInfo::TargetedEffectInfo(const TargetedEffectContext& effect, TargetOffer offer)
    : EffectInfo(effect), CanCancel(effect.CanCancel), Optional(offer.Optional),
      Targets(std::move(offer.Targets)), MaxTargets(effect.MaxTargets), MinTargets(offer.MinTargets),
      TargetEffectType(effect.Targeted->TargetEffectType), AiTargetMode(effect.Targeted->AiTargetMode) {}

std::shared_ptr<const TargetedEffectInfo>
TargetedEffectInfo::SetTargets(std::vector<EffectTarget> targets) const {
    auto copy = std::make_shared<TargetedEffectInfo>(*this);
    copy->Targets = std::move(targets);
    return copy;
}

ChoiceEffectInfo::ChoiceEffectInfo(const ChoiceEffectContext& effect, const GameState& state)
    : EffectInfo(effect) {
    // Choices that are not available are listed too, so a position here equals the index that
    // ChoiceEffectContext::Execute expects.
    for (const EffectPtr& choice : effect.Choices()) {
        ChoiceInfo& info = Choices.emplace_back();
        info.Available = choice->Available({effect.SourceCard(), state});
        info.Description = choice->Description();
        info.StringId = choice->StringId;
        for (const PowerCostPtr& cost : choice->Costs) info.Costs.push_back(cost->CostType());
    }
}

AssignDamageEffectInfo::AssignDamageEffectInfo(const AssignDamageEffectContext& effect,
                                               std::vector<DamageAssignment> proposal, bool isAuto)
    : EffectInfo(effect), CanCancel(effect.CanCancel), Sources(effect.Sources), Targets(effect.Targets),
      Auto(isAuto), EventEffect(effect.EventEffect) {
    // For an event's damage the proposal is dropped and Assignments stays empty.
    if (!EventEffect) Assignments = std::move(proposal);
}

} // namespace QueltServerCore
