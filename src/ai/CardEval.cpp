/*
 * Turns the modifiers of an evaluation rule into a weight for one target. GetResult copies each
 * modifier, has IsMet decide it by script or by conditions, and passes the outcomes to the
 * CardEvalResult constructor, which adds up the met values. The work is done on copies, so one
 * rule can rate many targets in turn.
 */
#include "ai/CardEval.h"

#include "engine/effects/LuaEffects.h"
#include "engine/GameState.h"

namespace QueltServerCore {

using zub::Field;

bool PriorityModifier::IsMet(const EffectTarget& target, const GameState& state) {
    // With a script the conditions are not looked at. The script answers through Value, where 0
    // means not met.
    if (!Script.empty()) {
        RunModifierScript(*this, target, state);
        Met = Value != 0;
    } else {
        // A target that is no card, or a card that the state does not find, leaves the modifier
        // unmet.
        const GameCard* card = target.TargetType == TargetType::Card ? state.FindCard(target.Id) : nullptr;
        Met = card && AllMet(Conditions, {card, state});
    }
    return Met;
}

const zub::MemberTable& PriorityModifier::GetMembers() const {
    static const zub::Member members[] = {Field<&PriorityModifier::Script>("Script"),
                                          Field<&PriorityModifier::Text>("Text"),
                                          Field<&PriorityModifier::Value>("Value")};
    static const zub::MemberTable table{"PriorityModifier", nullptr, members};
    return table;
}

CardEvalResult::CardEvalResult(AiActionType type, int choiceIndex, std::vector<ModifierResult> modifiers,
                               EffectTarget target)
    : Type(type), ChoiceIndex(choiceIndex), Weight(0), Modifiers(std::move(modifiers)),
      Target(std::move(target)) {
    // Reads the member, since the parameter has been moved from. Met values of 5 and -2 beside an
    // unmet 3 give 3.
    for (const ModifierResult& modifier : Modifiers)
        if (modifier.Met) Weight += modifier.Value;
}

void CardEvalResult::AddModifier(const PriorityModifier& modifier) {
    Modifiers.push_back({modifier.Met, modifier.Text, modifier.Value});
}

CardEvalResult CardEval::GetResult(const EffectTarget& target, const GameState& state) const {
    std::vector<ModifierResult> results;
    // Scripts change the modifier they decide, so they get a copy.
    for (PriorityModifier modifier : Modifiers) {
        // The copied modifier still points to the conditions of the rule, so these are cloned as
        // well.
        for (ConditionPtr& condition : modifier.Conditions) condition = Condition::Clone(condition);
        const bool met = modifier.IsMet(target, state);
        // Value is read after IsMet, because a script may just have set it.
        results.push_back({met, modifier.Text, modifier.Value});
    }
    return {Type, ChoiceIndex, std::move(results), target};
}

const zub::MemberTable& CardEval::GetMembers() const {
    static const zub::Member members[] = {Field<&CardEval::ChoiceIndex>("ChoiceIndex"),
                                          Field<&CardEval::AllyTrigger>("AllyTrigger"),
                                          Field<&CardEval::Type>("Type")};
    static const zub::MemberTable table{"CardEval", nullptr, members};
    return table;
}

} // namespace QueltServerCore
