#pragma once

#include "engine/effects/Effect.h"

namespace QueltServerCore {

// Lets the player pick one of several effects, each with its own costs and conditions.
class ChoiceEffect : public Effect {
public:
    std::vector<EffectPtr> Choices;

    std::shared_ptr<EffectContext> MakeContext(const EffectPtr& self, int playerId, const GameCard* source,
                                               EffectQueueEnum queue, const GameState& state) const override;
    void ListNested(std::vector<const Effect*>& found) const override;
    const zub::MemberTable& GetMembers() const override;
};

} // namespace QueltServerCore
