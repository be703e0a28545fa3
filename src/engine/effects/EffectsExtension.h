#pragma once

#include "engine/effects/Effect.h"
#include "engine/GameContext.h"
#include "foundation/Errors.h"

#include <memory>
#include <optional>
#include <string>

namespace QueltServerCore {

// Queues effects and resolves them until the game must ask a player something, has ended, or nothing is left.
// The game server runs the same rules: order and automatic decisions are part of them.
struct EffectsExtension {
    // `source` may be null. Without an id the effect gets the state's next one.
    static void AddEffect(GameContext& context, const EffectPtr& effect, const GameCard* source, int playerId,
                          EffectQueueEnum queue, std::optional<int> effectId = {});
    // For the player whom the effect itself names.
    static void AddEffect(GameContext& context, const EffectPtr& effect, const GameCard* source,
                          EffectQueueEnum queue);
    // `allowEffectsWithNoTargets` puts every prompt to the player, also those that the engine could settle.
    static void ResolveEffectsQueue(GameContext& context, bool allowEffectsWithNoTargets = false,
                                    EffectInputs inputs = {});
    // The same, but when nothing is left in a phase that then ends by itself, the pass is left to the caller:
    // returns whether it must follow.
    static bool ResolveUpToPass(GameContext& context, bool allowEffectsWithNoTargets, EffectInputs inputs);
    // Resolves these waiting effects one after the other, each on the targets it was queued with. Choices and
    // damage splits are left out.
    static void ResolveStackedEffects(GameContext& context, const std::vector<int>& effectContextIds);
    // Works out continuous abilities anew when something they depend on may have changed. Returns how many
    // effect ids that took. To do it again at once would only take as many more.
    static int ResolveContinuousEffects(GameContext& context);
};

// The question that the game has put to the resolving player about the effect of that id. Throws an
// InvalidOperationError when there is none.
const EffectInfo& WaitingPrompt(const GameState& state, int effectContextId);

// The waiting effect of that id, as the kind that it must be. Throws an InvalidOperationError when there is
// none.
template <class Kind>
std::shared_ptr<const Kind> WaitingEffect(const GameState& state, int effectContextId) {
    if (auto effect = std::dynamic_pointer_cast<const Kind>(state.GetEffectContext(effectContextId)))
        return effect;
    throw zub::InvalidOperationError("No such effect waits. Id = " + std::to_string(effectContextId));
}

} // namespace QueltServerCore
