#pragma once

#include "engine/effects/TargetedEffect.h"

#include <memory>
#include <string>
#include <string_view>

namespace QueltServerCore {

struct PriorityModifier;

// A targeted effect whose script says what happens to the targets.
class TargetedLuaEffect : public TargetedEffect {
public:
    std::string LuaScript;

    void Execute(GameContext& context, const EffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Runs a card's script, which builds and returns an effect. Throws what the script threw, after logging it.
std::shared_ptr<Effect> GenerateEffect(std::string_view script);

// Runs the script of an evaluation rule's modifier, which may change the modifier's value.
void RunModifierScript(PriorityModifier& modifier, const EffectTarget& target, const GameState& state);

} // namespace QueltServerCore
