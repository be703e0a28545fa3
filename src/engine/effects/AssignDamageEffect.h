#pragma once

#include "engine/Damage.h"
#include "engine/effects/Effect.h"
#include "engine/effects/TargetedEffect.h"

#include <memory>
#include <string>
#include <vector>

namespace QueltServerCore {

// Lets a player split damage: that of a combat among the champions in it, or an event's amounts among chosen
// targets.
class AssignDamageEffect : public Effect {
public:
    // An event's amounts, one for each source; empty for a combat.
    std::vector<int> Sources;
    std::string UiEffectId, TargetEffectType;
    bool CanCancel = true;
    std::vector<std::shared_ptr<const CardEval>> Evals;
    TargetSelectorPtr TargetSelector;        // of an event
    std::vector<DamageSource> DamageSources; // of a combat
    std::vector<DamageTarget> DamageTargets;

    void Execute(GameContext& context, const EffectContext& instance) const override;
    std::string Description() const override;
    std::shared_ptr<EffectContext> MakeContext(const EffectPtr& self, int playerId, const GameCard* source,
                                               EffectQueueEnum queue, const GameState& state) const override;
    const zub::MemberTable& GetMembers() const override;
};

} // namespace QueltServerCore
