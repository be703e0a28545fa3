/*
 * Holds what all effects have in common: their description, the check whether they can be used,
 * the player who resolves them and the context in which they wait. Subclasses override Execute
 * and, where the default does not fit, the rest. EmptyEffect keeps the inherited Execute and so
 * does nothing.
 */
#include "engine/effects/Effect.h"

#include "engine/effects/Ability.h"
#include "engine/effects/EffectContext.h"
#include "engine/GameState.h"

#include <algorithm>

namespace QueltServerCore {

// GetMembers is virtual, so the fallback names the class of the actual object: a table called "X"
// gives "QueltServerCore.X". One class name goes without the prefix.
std::string Effect::Description() const {
    if (!Text.empty()) return Text;
    const std::string name(GetMembers().ClassName);
    return name == "LocationRestrictedTargetedEffect" ? name : "QueltServerCore." + name;
}

// An effect without costs passes the first test. If a cost cannot be paid, the conditions are not
// looked at.
bool Effect::Available(const CardProcessRequest& request) const {
    return std::ranges::all_of(Costs, [&](const PowerCostPtr& cost) { return cost->IsPayable(request); }) &&
           AllMet(Conditions, request);
}

int Effect::ExecutingPlayerId(const GameState& state, const GameCard* source, int queuePlayerId) const {
    return GameState_TargetSelectorPlayer::GetPlayerFor(state, ExecutingPlayer, source, queuePlayerId)
        .PlayerId();
}

// `self` is handed in because a shared pointer cannot be had from `this`; the context holds it and
// so keeps the effect alive.
std::shared_ptr<EffectContext> Effect::MakeContext(const EffectPtr& self, int playerId,
                                                   const GameCard* source, EffectQueueEnum queue,
                                                   const GameState& state) const {
    return std::make_shared<EffectContext>(playerId, self, source, queue, state);
}

const zub::MemberTable& Effect::GetMembers() const {
    using zub::Field;
    static const zub::Member members[] = {
        Field<&Effect::ExecutingPlayer>("ExecutingPlayer"), Field<&Effect::Stackable>("Stackable"),
        Field<&Effect::Time>("Time"), Field<&Effect::StringId>("StringId"), Field<&Effect::Text>("Text")};
    static const zub::MemberTable table{"Effect", nullptr, members};
    return table;
}

std::string EmptyEffect::Description() const {
    return Text.empty() ? "Cancel" : Text;
}

const zub::MemberTable& EmptyEffect::GetMembers() const {
    static const zub::MemberTable table{"EmptyEffect", &Effect::GetMembers()};
    return table;
}

} // namespace QueltServerCore
