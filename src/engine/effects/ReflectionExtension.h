#pragma once

#include <vector>

namespace QueltServerCore {

class Ability;
class Effect;

// Lists the effects that are found inside an ability or another effect: children of sequences, reached
// through alternatives, next effects and final effects.
struct ReflectionExtension {
    static std::vector<const Effect*> GetEffects(const Ability& ability);
    // Without the effect itself.
    static std::vector<const Effect*> GetEffects(const Effect* effect);
};

} // namespace QueltServerCore
