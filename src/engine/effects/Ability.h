#pragma once

#include "engine/effects/Condition.h"
#include "engine/effects/Effect.h"
#include "engine/GameCard.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

// Behaviour that a card has beyond its main effect. Shared by all copies of the card and never changed.
class Ability : public zub::Bindable {
public:
    // The factory by element name; throws "Can't find type {0} of Ability".
    static std::shared_ptr<Ability> GetInstance(std::string_view type);

    std::vector<ConditionPtr> Conditions;
    EffectPtr Effect;
    bool ActiveInDiscardOnly = false; // works in a discard pile, and not in play

    bool ConditionsMet(const GameState& state, const GameCard& source) const;
    const zub::MemberTable& GetMembers() const override;
};

// Queues its effect at certain moments of the game.
class TriggeredAbility : public Ability {
public:
    std::vector<QueltServerCore::TriggerTime> TriggerTime;
    bool SameController = false; // only for triggers caused by a card of the same controller

    bool Reacts(QueltServerCore::TriggerTime time) const;
    // `triggerSource` is the card that caused the trigger, or null.
    void Activate(GameContext& context, const GameCard& source, const CardData* triggerSource) const;
    const zub::MemberTable& GetMembers() const override;
};

// Keeps its effects on whatever its selector finds, as long as the card is in play.
class ContinuousAbility : public Ability {
public:
    std::string Property; // read from definitions; the effects tell what happens
    int Offense = 0, Defense = 0;
    TargetSelectorPtr TargetSelector;
    std::vector<EffectPtr> Effects;

    void Activate(GameContext& context, const GameCard& source) const;
    const zub::MemberTable& GetMembers() const override;
};

// An ability that its controller uses by a move, and pays for. A card in a game gives it an id (CardPower).
class Power : public Ability {
public:
    std::vector<PowerCostPtr> Costs;
    std::string StringId;

    bool HasCost(PowerCostEnum type) const;
    void Activate(GameContext& context, const GameCard& source) const;
    const zub::MemberTable& GetMembers() const override;
};

// What a power, a choice or a step of a sequence costs.
class PowerCost : public zub::Bindable {
public:
    // The factory by cost name; throws "Can't find type {0} of PowerCost".
    static std::shared_ptr<PowerCost> GetInstance(std::string_view type);

    virtual bool IsPayable(const CardProcessRequest& request) const = 0;
    // Does not test whether it is payable.
    virtual void Pay(GameContext& context, const GameCard& card) const = 0;
    virtual PowerCostEnum CostType() const { return PowerCostEnum::Expend; }
};

} // namespace QueltServerCore
