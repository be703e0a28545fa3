/*
 * Keeps an effect, its source and its player together while it waits in a queue, and carries it on
 * once the player has answered. Contexts in a state are not changed, so the With and Set methods
 * return altered copies. A targeted context works out what it can offer from the state it is
 * given, and a choice turns the chosen alternative into a new queued effect.
 */
#include "engine/effects/EffectContext.h"

#include "engine/effects/Ability.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/TargetedEffect.h"
#include "foundation/Errors.h"

#include <fmt/core.h>

namespace QueltServerCore {

// Copies the source card, so the context does not depend on the caller's pointer afterwards. The
// effect must not be null, as it is asked at once whether it looks back.
EffectContext::EffectContext(int playerId, std::shared_ptr<const QueltServerCore::Effect> effect,
                             const GameCard* source, EffectQueueEnum queue, const GameState& state)
    : Effect(std::move(effect)), PlayerId(playerId), Queue(queue) {
    if (source) Source = *source;
    // Copies the whole state, which is why it is done just for effects that ask for it.
    if (Effect->LooksBack()) State = std::make_shared<const GameState>(state);
}

void EffectContext::Execute(GameContext& context) const {
    Effect->Execute(context, *this);
}

EffectInfoPtr EffectContext::GetEffectInfo(const GameState&) const {
    return std::make_shared<EffectInfo>(*this);
}

// Copy is virtual, so a targeted or choice context keeps its kind and its own fields here.
EffectContextPtr EffectContext::WithQueue(EffectQueueEnum queue) const {
    const std::shared_ptr<EffectContext> copy = Copy();
    copy->Queue = queue;
    return copy;
}

EffectContextPtr EffectContext::WithId(int id) const {
    const std::shared_ptr<EffectContext> copy = Copy();
    copy->Id = id;
    return copy;
}

// The order matters: the base takes its own reference to the effect before it is moved into
// Targeted, and the later members read Targeted. Members are initialised as declared in the class,
// so Targeted must stay declared ahead of them.
TargetedEffectContext::TargetedEffectContext(int playerId, std::shared_ptr<const TargetedEffect> effect,
                                             const GameCard* source, EffectQueueEnum queue,
                                             const GameState& state)
    : EffectContext(playerId, effect, source, queue, state), Targeted(std::move(effect)),
      CanCancel(Targeted->CanCancel), Optional(Targeted->Optional),
      Targets(Targeted->GetTargets({SourceCard(), state}, playerId)), MaxTargets(Targeted->MaxTargets),
      MinTargets(Targeted->MinTargets) {}

// Takes the targets as given, without comparing them with the legal ones.
TargetedEffectContext::TargetedEffectContext(int playerId, std::shared_ptr<const TargetedEffect> effect,
                                             const GameCard* source, EffectQueueEnum queue,
                                             const GameState& state, std::vector<EffectTarget> targets)
    : EffectContext(playerId, effect, source, queue, state), Targeted(std::move(effect)),
      CanCancel(Targeted->CanCancel), Optional(Targeted->Optional), Targets(std::move(targets)),
      MaxTargets(Targeted->MaxTargets), MinTargets(Targeted->MinTargets) {}

// Copying the base keeps the id, source and queue, so it remains the same waiting effect.
TargetedEffectContext::TargetedEffectContext(const TargetedEffectContext& other,
                                             std::vector<EffectTarget> targets)
    : EffectContext(other), Targeted(other.Targeted), CanCancel(other.CanCancel), Optional(other.Optional),
      Targets(std::move(targets)), MaxTargets(other.MaxTargets), MinTargets(other.MinTargets) {}

bool TargetedEffectContext::IsPublic() const {
    return !Targeted || Targeted->Public;
}

// Asks for the legal targets again instead of using Targets, which may be older than `state`. Take
// a minimum of 2: with one target on offer, an effect that can be cancelled becomes optional and
// keeps the 2, while another has its minimum lowered to 1. With none on offer, the latter becomes
// optional.
TargetOffer TargetedEffectContext::GetOffer(const GameState& state) const {
    TargetOffer offer{Targeted->GetTargets({SourceCard(), state}, PlayerId), Targeted->MinTargets, Optional};
    const int offered = static_cast<int>(offer.Targets.size());
    if (Optional) return offer;
    if (CanCancel) {
        offer.Optional = offered < MinTargets;
    } else if (offered == 0) {
        offer.Optional = Targeted->MinTargets > 0;
    } else if (offered < MinTargets) {
        offer.MinTargets = offered;
    }
    return offer;
}

std::shared_ptr<const TargetedEffectContext>
TargetedEffectContext::SetTargets(std::vector<EffectTarget> targets) const {
    return std::make_shared<TargetedEffectContext>(*this, std::move(targets));
}

// The limits, flags and targets of the old effect stay in the copy.
std::shared_ptr<const TargetedEffectContext>
TargetedEffectContext::SetEffect(std::shared_ptr<const TargetedEffect> effect) const {
    auto copy = std::make_shared<TargetedEffectContext>(*this);
    copy->Targeted = std::move(effect);
    return copy;
}

EffectInfoPtr TargetedEffectContext::GetEffectInfo(const GameState& state) const {
    return std::make_shared<TargetedEffectInfo>(*this, GetOffer(state));
}

ChoiceEffectContext::ChoiceEffectContext(int playerId, std::shared_ptr<const ChoiceEffect> effect,
                                         const GameCard* source, EffectQueueEnum queue,
                                         const GameState& state)
    : EffectContext(playerId, std::move(effect), source, queue, state) {}

// The cast is unchecked and relies on the constructor, which accepts nothing but a ChoiceEffect.
const std::vector<EffectPtr>& ChoiceEffectContext::Choices() const {
    return static_cast<const ChoiceEffect&>(*Effect).Choices;
}

void ChoiceEffectContext::Execute(GameContext& context, int choiceIdx) const {
    // The test for negative numbers must come first, as the cast would turn them into huge ones.
    if (choiceIdx < 0 || static_cast<std::size_t>(choiceIdx) >= Choices().size())
        throw zub::OutOfRangeError(fmt::format("There is no choice {}", choiceIdx));
    const EffectPtr& choice = Choices()[static_cast<std::size_t>(choiceIdx)];
    // Settled before the costs are paid, so that paying cannot change who resolves the choice.
    const int playerId = choice->ExecutingPlayerId(context.State, SourceCard());
    // Checked ahead of the loop, so nothing has been paid when it throws.
    if (!choice->Costs.empty() && !Source) throw zub::InvalidOperationError("No card can pay for the choice");
    for (const PowerCostPtr& cost : choice->Costs) cost->Pay(context, *Source);
    EffectsExtension::AddEffect(context, choice, SourceCard(), playerId, EffectQueueEnum::Normal);
}

EffectInfoPtr ChoiceEffectContext::GetEffectInfo(const GameState& state) const {
    return std::make_shared<ChoiceEffectInfo>(*this, state);
}

} // namespace QueltServerCore
