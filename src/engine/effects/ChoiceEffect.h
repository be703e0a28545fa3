#pragma once

#include "engine/effects/Effect.h"

namespace QueltServerCore {

// Lets the player pick one of several effects, each with its own costs and conditions.
class ChoiceEffect : public Effect {
public:
    std::vector<EffectPtr> Choices;

    const zub::MemberTable& GetMembers() const override;
};

} // namespace QueltServerCore
