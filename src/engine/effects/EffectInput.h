#pragma once

#include "engine/Damage.h"
#include "engine/effects/EffectTarget.h"

#include <memory>
#include <string>
#include <vector>

namespace QueltServerCore {

// An answer that a move carries for an effect which the play will put to the player.
struct EffectInput {
    explicit EffectInput(int effectId) : EffectId(effectId) {}
    virtual ~EffectInput() = default;

    int EffectId; // the queued effect that it answers; 0 where the order alone tells
};

using EffectInputPtr = std::shared_ptr<const EffectInput>;
// Waiting answers, the next one first.
using EffectInputs = std::vector<EffectInputPtr>;

struct TargetedEffectInput : EffectInput {
    TargetedEffectInput(std::vector<EffectTarget> targets, int effectId)
        : EffectInput(effectId), Targets(std::move(targets)) {}
    std::vector<EffectTarget> Targets;
};

struct ChoiceEffectInput : EffectInput {
    ChoiceEffectInput(int choiceIndex, int effectId) : EffectInput(effectId), ChoiceIndex(choiceIndex) {}
    int ChoiceIndex;
};

struct AssignDamageEffectInput : EffectInput {
    explicit AssignDamageEffectInput(std::vector<DamageAssignment> assignments)
        : EffectInput(0), Assignments(std::move(assignments)) {}
    std::vector<DamageAssignment> Assignments;
};

// Asks that this pending effect be resolved next.
struct ResolveEffectInput : EffectInput {
    ResolveEffectInput(int effectId, std::string description)
        : EffectInput(effectId), Description(std::move(description)) {}
    std::string Description; // of the effect that the player picked, for the battle log
};

// Asks that these pending effects be resolved together.
struct ResolveStackedEffectInput : EffectInput {
    ResolveStackedEffectInput(std::vector<int> effectIds, std::string description)
        : EffectInput(0), EffectIds(std::move(effectIds)), Description(std::move(description)) {}
    std::vector<int> EffectIds;
    std::string Description;
};

} // namespace QueltServerCore
