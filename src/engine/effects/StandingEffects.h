#pragma once

#include "engine/effects/TargetedEffect.h"

#include <functional>
#include <string>
#include <vector>

namespace QueltServerCore {

// The base of effects that act on cards in some zones only.
class LocationRestrictedTargetedEffect : public TargetedEffect {
public:
    std::vector<CardLocation> AllowedLocations{CardLocation::InPlay};

    // The targets that lie in an allowed zone.
    CardList Allowed(const CardList& targets) const;
    const zub::MemberTable& GetMembers() const override;
};

// Changes offense and defense, wherever the card is. For continuous abilities.
class Buff : public TargetedEffect {
public:
    int Offense = 0, Defense = 0;
    BuffTiming Timing = BuffTiming::Continuous;

    bool Keep(GameContext& context, const GameCard* source, const CardList& cards,
              const PlayerIds& players) const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Changes offense, defense and controller for a time.
class BuffEffect : public LocationRestrictedTargetedEffect {
public:
    int Offense = 0, Defense = 0;
    TargetSelectorPlayerEnum Controller = TargetSelectorPlayerEnum::None;
    BuffTiming Timing = BuffTiming::TillEndOfTurn;

    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Gives a property to cards and players. For continuous abilities.
class Grant : public TargetedEffect {
public:
    PropertyId Property = PropertyId::Unknown;
    BuffTiming Timing = BuffTiming::Continuous;

    bool Keep(GameContext& context, const GameCard* source, const CardList& cards,
              const PlayerIds& players) const override;
    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Gives a property for a time; to players always until the end of the turn.
class GrantEffect : public LocationRestrictedTargetedEffect {
public:
    PropertyId Property = PropertyId::Unknown;
    BuffTiming Timing = BuffTiming::TillEndOfTurn;

    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

class AddCounterEffect : public LocationRestrictedTargetedEffect {
public:
    int Offense = 0, Defense = 0; // what each counter adds
    TargetSelectorPlayerEnum Controller = TargetSelectorPlayerEnum::None;
    BuffTiming Timing = BuffTiming::TillEndOfTurn;
    int Count = 1;
    bool UseDamageTakenAsCount = false;
    std::string CounterId;

    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

class PositionTargetEffect : public TargetedEffect {
public:
    CardPosition Position = CardPosition::Prepared;

    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    std::shared_ptr<TargetedEffect> SetTargetSelector(TargetSelectorPtr selector) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Makes the targets' triggered abilities act as if the moment had come.
class PullTriggerEffect : public TargetedEffect {
public:
    std::string Property;
    TriggerTime Trigger = TriggerTime::EntersPlay;

    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Reveals cards of the same faction from the hand; the next effect is the reward.
class LoyaltyEffect : public TargetedEffect {
public:
    LoyaltyEffect() { Optional = true; }

    std::string Description() const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    std::vector<EffectTarget> GetTargets(const CardProcessRequest& request, int queuePlayerId) const override;
    const zub::MemberTable& GetMembers() const override;
};

class Loyalty2Effect : public LoyaltyEffect {
public:
    Loyalty2Effect() { MinTargets = MaxTargets = 2; }
    const zub::MemberTable& GetMembers() const override;
};

// The reward depends on how many cards were revealed.
class LoyaltyXEffect : public LoyaltyEffect {
public:
    using Generator = std::function<EffectPtr(int revealedCards)>;
    explicit LoyaltyXEffect(Generator generator = {});

    std::string Description() const override;
    void ProcessNextEffect(GameContext& context, const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;

private:
    Generator generator_;
};

} // namespace QueltServerCore
