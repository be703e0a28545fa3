#pragma once

#include "engine/effects/TargetedEffect.h"

namespace QueltServerCore {

// Once, at the start of a game: cards of the opening hand go under the deck, as many are drawn, and each
// costs health. The deciding player is the owner of the source card.
class Mulligan final : public TargetedEffect {
public:
    static constexpr int HealthForEach = 1;

    Mulligan();

    std::string Description() const override;
    std::vector<EffectTarget> GetTargets(const CardProcessRequest& request, int queuePlayerId) const override;
    // Throws "Invalid target" for a card that is not in the player's hand.
    void Execute(GameContext& context, const EffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

} // namespace QueltServerCore
