/*
 * Collects effects into one flat list of plain pointers, which own nothing and are valid only as
 * long as the ability or effect itself.
 */
#include "engine/effects/ReflectionExtension.h"

#include "engine/effects/Ability.h"

namespace QueltServerCore {

namespace {

void list(const Effect& effect, std::vector<const Effect*>& found) {
    // An effect comes before those nested in it.
    found.push_back(&effect);
    effect.ListNested(found);
}

} // namespace

std::vector<const Effect*> ReflectionExtension::GetEffects(const Ability& ability) {
    std::vector<const Effect*> found;
    if (ability.Effect) list(*ability.Effect, found);
    if (const auto* continuous = dynamic_cast<const ContinuousAbility*>(&ability))
        for (const EffectPtr& effect : continuous->Effects) list(*effect, found);
    return found;
}

std::vector<const Effect*> ReflectionExtension::GetEffects(const Effect* effect) {
    std::vector<const Effect*> found;
    // Null gives an empty list.
    if (effect) effect->ListNested(found);
    return found;
}

} // namespace QueltServerCore
