/*
 * Carries out an effect on targets that were chosen earlier, then hands on the effect that follows
 * it. GetTargets makes the offer, MakeContext builds the object that carries the choice, and
 * Execute tests conditions and choice before it applies anything. Cards are handled together,
 * players one by one, and the next effect comes last.
 */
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

// The offer is worked out anew, since the state may have changed after the choice. One bad target
// rejects the whole choice before anything has been applied.
void requireLegal(const std::vector<EffectTarget>& chosen, const TargetSelector& selector,
                  const CardProcessRequest& request, int queuePlayerId) {
    const CardList cards = selector.GetCardTargets(request, queuePlayerId);
    const PlayerTargets players = selector.GetPlayerTargets(request, queuePlayerId);
    const auto isLegal = [&](const EffectTarget& target) {
        // The type decides which list is searched, so a card and a player with the same number are
        // not mixed up.
        if (target.TargetType == TargetType::Card)
            return std::ranges::find(cards, target.Id, &GameCard::Id) != cards.end();
        // Repeats the rule of GetTargets, which leaves untargetable players out of the offer.
        return std::ranges::any_of(players, [&](const GamePlayer* player) {
            return player->PlayerId() == target.Id && !player->Is(request.State, PropertyId::Untargetable);
        });
    };
    if (!std::ranges::all_of(chosen, isLegal)) throw zub::InvalidOperationError("Invalid target");
}

} // namespace

void TargetedEffect::Execute(GameContext& context, const EffectContext& instance) const {
    if (instance.Wants() != EffectAnswer::Targets) throw zub::CastError("A targeted effect needs targets");
    // The cast itself checks nothing; the answer kind tested above vouches for the type.
    const auto* chosen = static_cast<const TargetedEffectContext*>(&instance);
    const CardProcessRequest request{instance.SourceCard(), context.State};
    // Leaves before ProcessNextEffect, so unmet conditions stop the following effect too.
    if (!AllMet(Conditions, request)) return;
    if (TargetSelector && !chosen->Targets.empty())
        requireLegal(chosen->Targets, *TargetSelector, request, instance.PlayerId);

    zub::ShortList<int, 8> cardIds, playerIds;
    for (const EffectTarget& target : chosen->Targets)
        (target.TargetType == TargetType::Card ? cardIds : playerIds).push_back(target.Id);
    if (Shuffle) zub::ShuffleList(cardIds, context.State.Random);
    CardList cards;
    // A card that is no longer found is left out without an error.
    for (int id : cardIds)
        if (const GameCard* card = context.State.FindCard(id)) cards.push_back(*card);
    ApplyCardEffect(cards, context, *chosen);
    for (int id : playerIds) {
        // Looked up only now, after the card effect and the players before, so the lookup sees the
        // state they left.
        const GamePlayer player = context.State.GetPlayer(id);
        ApplyPlayerEffect(player, context, *chosen);
    }
    ProcessNextEffect(context, *chosen);
}

void TargetedEffect::ProcessNextEffect(GameContext& context, const TargetedEffectContext& instance) const {
    // With MaxTargets 2, one chosen target ends the chain here and two go on with it. The count is
    // of what was chosen, not of what was affected.
    if (!NextEffect || static_cast<int>(instance.Targets.size()) != MaxTargets) return;
    EffectsExtension::AddEffect(context, NextEffect, instance.SourceCard(), EffectQueueEnum::High);
}

std::shared_ptr<TargetedEffect> TargetedEffect::SetTargetSelector(TargetSelectorPtr selector) const {
    return copyWith(*this, std::move(selector));
}

void TargetedEffect::cloneConditions() {
    // The copied list still points to the conditions of the original effect, so each one is
    // replaced by its clone.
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
    // The cast is unchecked, so self must point to a TargetedEffect.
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
    // The qualified call reaches the base's table; a plain GetMembers would come back into this
    // function while its static is still being set up.
    static const zub::MemberTable table{"TargetedEffect", &Effect::GetMembers(), members};
    return table;
}

} // namespace QueltServerCore
