#pragma once

#include "engine/effects/Ability.h"

#include <string>

namespace QueltServerCore {

// The card itself is broken. Only as the last cost: the card leaves its zone.
struct BreakPowerCost : PowerCost {
    bool IsPayable(const CardProcessRequest& request) const override;
    void Pay(GameContext& context, const GameCard& card) const override;
    PowerCostEnum CostType() const override { return PowerCostEnum::Break; }
    const zub::MemberTable& GetMembers() const override;
};

// One gold, faction gold first. The request may ask whether the acting player could pay; the card's
// controller does.
struct CoinPowerCost : PowerCost {
    bool IsPayable(const CardProcessRequest& request) const override;
    void Pay(GameContext& context, const GameCard& card) const override;
    PowerCostEnum CostType() const override { return PowerCostEnum::Coin; }
    const zub::MemberTable& GetMembers() const override;
};

// The champion is expended.
struct ExpendPowerCost : PowerCost {
    bool IsPayable(const CardProcessRequest& request) const override;
    void Pay(GameContext& context, const GameCard& card) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Health of the controller, who may pay with the last of it.
struct HealthPowerCost : PowerCost {
    int Health = 1;

    bool IsPayable(const CardProcessRequest& request) const override;
    void Pay(GameContext& context, const GameCard& card) const override;
    PowerCostEnum CostType() const override { return PowerCostEnum::Health; }
    const zub::MemberTable& GetMembers() const override;
};

// Counters of one kind are taken from the card.
struct RemoveCounter : PowerCost {
    int Count = 1;
    std::string CounterId;

    bool IsPayable(const CardProcessRequest& request) const override;
    void Pay(GameContext& context, const GameCard& card) const override;
    const zub::MemberTable& GetMembers() const override;
};

} // namespace QueltServerCore
