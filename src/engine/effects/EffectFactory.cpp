#include "engine/effects/AssignDamageEffect.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/Mulligan.h"
#include "engine/effects/TargetedEffect.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

struct EffectKind {
    std::string_view Name;
    std::shared_ptr<Effect> (*Make)();
};

template <class Kind>
std::shared_ptr<Effect> make() {
    return std::make_shared<Kind>();
}

// Every effect that card definitions can name.
constexpr EffectKind effectKinds[] = {
    {"AssignDamageEffect", make<AssignDamageEffect>},
    {"ChoiceEffect", make<ChoiceEffect>},
    {"EmptyEffect", make<EmptyEffect>},
    {"Mulligan", make<Mulligan>},
    {"TargetedEffect", make<TargetedEffect>},
};

} // namespace

std::shared_ptr<Effect> Effect::GetInstance(std::string_view type) {
    const auto kind = std::ranges::find(effectKinds, type, &EffectKind::Name);
    if (kind == std::end(effectKinds))
        throw zub::ArgumentError(fmt::format("Can't find type {} of Effect", type));
    return kind->Make();
}

} // namespace QueltServerCore
