#pragma once

#include "engine/effects/TargetedEffect.h"

#include <string>

namespace QueltServerCore {

// Deals the same damage to every target. Champions keep it until the end of the turn.
class DealDamageToTargetEffect : public TargetedEffect {
public:
    int Damage = 0;
    std::string UiEffectId; // the visual effect that the board plays

    void Execute(GameContext& context, const EffectContext& instance) const override;
    std::string Description() const override;
    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    std::shared_ptr<TargetedEffect> SetTargetSelector(TargetSelectorPtr selector) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Takes health without dealing damage: nothing that watches damage reacts.
class LoseHealthForTargetEffect : public TargetedEffect {
public:
    int Health = 0;
    std::string UiEffectId;

    void Execute(GameContext& context, const EffectContext& instance) const override;
    std::string Description() const override;
    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

class GainHealthEffect : public TargetedEffect {
public:
    explicit GainHealthEffect(int healthToGain = 1) : HealthToGain(healthToGain) {}
    int HealthToGain;

    std::string Description() const override;
    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Gives one gold.
class GainGoldEffect : public TargetedEffect {
public:
    std::string Alignment; // "Evil", "Sage", "Good" or "Wild"; anything else means general gold

    std::string Description() const override;
    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

class WinGameEffect : public TargetedEffect {
public:
    std::string Description() const override;
    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Gives the player health, records it and shows it.
void HealPlayer(GameContext& context, int playerId, int amount, const GameCard& source);
// Queues the health that a righteous card's controller gains for damage it dealt.
void QueueRighteousHeal(GameContext& context, const GameCard& source, int damage);

} // namespace QueltServerCore
