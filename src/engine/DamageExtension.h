#pragma once

#include "engine/Damage.h"

#include <string>

namespace QueltServerCore {

class GameContext;

// Deals the damage that players have assigned. It is recorded, not taken off the cards: whether champions
// break is settled afterwards (GameContext::ResolveDamageResults).
struct DamageExtension {
    // Deals everything that is assigned in the state, players first, and clears it. `uiEffectId` names the
    // visual effect to show; empty for a combat.
    static void ApplyDamage(GameContext& context, const std::string& uiEffectId);
};

} // namespace QueltServerCore
