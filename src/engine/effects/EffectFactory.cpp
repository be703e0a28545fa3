/*
 * Turns the name of an effect into a new object of that class. A table pairs names with functions
 * that build the object; names it lacks are passed on to the single card effects, and a name
 * unknown there as well is an error. Each call gives a fresh object, which can still be filled in
 * before it is shared.
 */
#include "engine/effects/AssignDamageEffect.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/DamageEffects.h"
#include "engine/effects/LuaEffects.h"
#include "engine/effects/MovementEffects.h"
#include "engine/effects/Mulligan.h"
#include "engine/effects/SingleCardEffects.h"
#include "engine/effects/StandingEffects.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

// Holds just a name and a function address, so the table can be constexpr and no effect is built
// before it is asked for.
struct EffectKind {
    std::string_view Name;
    std::shared_ptr<Effect> (*Make)();
};

// Needs a class that can be built without arguments. GainHealthEffect qualifies through its
// default argument and starts with 1 health to gain.
template <class Kind>
std::shared_ptr<Effect> make() {
    return std::make_shared<Kind>();
}

// The effects that any card definition can name.
constexpr EffectKind effectKinds[] = {
    {"AddCounterEffect", make<AddCounterEffect>},
    {"AssignDamageEffect", make<AssignDamageEffect>},
    {"BanishTargetEffect", make<BanishTargetEffect>},
    {"BreakTargetChampionEffect", make<BreakTargetChampionEffect>},
    {"Buff", make<Buff>},
    {"BuffEffect", make<BuffEffect>},
    {"ChoiceEffect", make<ChoiceEffect>},
    {"DealDamageToTargetEffect", make<DealDamageToTargetEffect>},
    {"DiscardCardEffect", make<DiscardCardEffect>},
    {"DrawCardsEffect", make<DrawCardsEffect>},
    {"EmptyEffect", make<EmptyEffect>},
    {"GainGoldEffect", make<GainGoldEffect>},
    {"GainHealthEffect", make<GainHealthEffect>},
    {"Grant", make<Grant>},
    {"GrantEffect", make<GrantEffect>},
    {"LocationRestrictedTargetedEffect", make<LocationRestrictedTargetedEffect>},
    {"LoseHealthForTargetEffect", make<LoseHealthForTargetEffect>},
    {"Loyalty2Effect", make<Loyalty2Effect>},
    {"LoyaltyEffect", make<LoyaltyEffect>},
    {"LoyaltyXEffect", make<LoyaltyXEffect>},
    {"MoveCardEffect", make<MoveCardEffect>},
    {"Mulligan", make<Mulligan>},
    {"PlayerDrivenEffect", make<PlayerDrivenEffect>},
    {"PositionTargetEffect", make<PositionTargetEffect>},
    {"PullTriggerEffect", make<PullTriggerEffect>},
    {"PutIntoPlayEffect", make<PutIntoPlayEffect>},
    {"PutTokenIntoPlay", make<PutTokenIntoPlay>},
    {"Recall", make<Recall>},
    {"SelectorEffect", make<SelectorEffect>},
    {"SequenceEffect", make<SequenceEffect>},
    {"TargetedEffect", make<TargetedEffect>},
    {"TargetedLuaEffect", make<TargetedLuaEffect>},
    {"TargetedSeqEffect", make<TargetedSeqEffect>},
    {"TransformEffect", make<TransformEffect>},
    {"WinGameEffect", make<WinGameEffect>},
};

} // namespace

// Names must match exactly, including case: "Buff" is found, "buff" is not. The search goes from
// top to bottom, so the alphabetical order of the table is for readers only.
std::shared_ptr<Effect> Effect::GetInstance(std::string_view type) {
    const auto kind = std::ranges::find(effectKinds, type, &EffectKind::Name);
    if (kind != std::end(effectKinds)) return kind->Make();
    // Reached only for names outside the table, so a table entry wins over a single card effect of
    // the same name. A null result means that the name is unknown there too.
    if (std::shared_ptr<Effect> effect = MakeSingleCardEffect(type)) return effect;
    throw zub::ArgumentError(fmt::format("Can't find type {} of Effect", type));
}

} // namespace QueltServerCore
