/*
 * Offers the player several effects to pick from. The effect itself only supplies the context that
 * carries the choice, and passes a search for nested effects on to its options.
 */
#include "engine/effects/ChoiceEffect.h"

#include "engine/effects/EffectContext.h"

namespace QueltServerCore {

std::shared_ptr<EffectContext> ChoiceEffect::MakeContext(const EffectPtr& self, int playerId,
                                                         const GameCard* source, EffectQueueEnum queue,
                                                         const GameState& state) const {
    return std::make_shared<ChoiceEffectContext>(playerId, std::static_pointer_cast<const ChoiceEffect>(self),
                                                 source, queue, state);
}

// Each choice lists itself and its own children; nothing is added for this effect.
void ChoiceEffect::ListNested(std::vector<const Effect*>& found) const {
    for (const EffectPtr& choice : Choices) choice->ListNested(found);
}

const zub::MemberTable& ChoiceEffect::GetMembers() const {
    static const zub::MemberTable table{"ChoiceEffect", &Effect::GetMembers()};
    return table;
}

} // namespace QueltServerCore
