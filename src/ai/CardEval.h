#pragma once

#include "engine/effects/Condition.h"
#include "engine/effects/EffectTarget.h"
#include "engine/Enums.h"
#include "foundation/Members.h"

#include <memory>
#include <string>
#include <vector>

namespace QueltServerCore {

// One weighted part of an evaluation rule, decided by conditions or by a script.
struct PriorityModifier : zub::Bindable {
    int Value = 0; // added to the weight when met; a script may change it
    std::vector<ConditionPtr> Conditions;
    std::string Script, Text;
    bool Met = false;

    bool IsMet(const EffectTarget& target, const GameState& state);
    const zub::MemberTable& GetMembers() const override;
};

struct ModifierResult {
    bool Met = false;
    std::string Text;
    int Value = 0;
};

// The outcome of one rule for one target.
struct CardEvalResult {
    CardEvalResult(AiActionType type, int choiceIndex, std::vector<ModifierResult> modifiers,
                   EffectTarget target);

    AiActionType Type;
    int ChoiceIndex;
    int Weight; // the sum of the met modifiers
    std::vector<ModifierResult> Modifiers;
    EffectTarget Target;

    void AddModifier(const PriorityModifier& modifier);
};

// Advice for computer players on one kind of action with a card, read from the card's evaluation file.
struct CardEval : zub::Bindable {
    AiActionType Type = AiActionType::Play;
    int ChoiceIndex = -1; // of a choice effect; -1 for none
    TriggerTime AllyTrigger = TriggerTime::EntersPlay;
    std::vector<PriorityModifier> Modifiers;

    CardEvalResult GetResult(const EffectTarget& target, const GameState& state) const;
    const zub::MemberTable& GetMembers() const override;
};

} // namespace QueltServerCore
