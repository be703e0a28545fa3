#pragma once

#include "ai/IQueltAi.h"
#include "engine/Damage.h"
#include "engine/effects/EffectTarget.h"

#include <vector>

namespace QueltServerCore {

struct AssignDamageEffectInfo;
struct ChoiceEffectInfo;
struct EffectInfo;
struct TargetedEffectInfo;

// What a computer player does when it has no better idea: it passes if it may, and answers prompts in the
// simplest way. Players change the answers that they care about.
class DefaultAnswers {
public:
    virtual ~DefaultAnswers() = default;

    // For the player who must act. Throws an InvalidOperationError when nobody must any more.
    GameMovePtr GetDefaultMove(const GameState& state);
    GameMovePtr GetDefaultMove(const EffectInfo& prompt, const GameState& state);

protected:
    // The index of an available choice; here the first one. Throws an InvalidOperationError without any.
    virtual int choose(const ChoiceEffectInfo& prompt);
    // Here the fewest that may be chosen, in the order offered.
    virtual std::vector<EffectTarget> pickTargets(const TargetedEffectInfo& prompt, const GameState& state);
    // Here what the rules propose.
    virtual std::vector<DamageAssignment> splitDamage(const AssignDamageEffectInfo& prompt,
                                                      const GameState& state);

    static bool isMulligan(const EffectInfo& prompt, const GameState& state);
    // The damage of "lightning_storm": the weakest champions of the opponent first, and the rest to himself.
    static std::vector<DamageAssignment> splitLightningStorm(const AssignDamageEffectInfo& prompt,
                                                             const GameState& state);
};

// The damage of one source of an event, all on this target.
DamageAssignment Assign(const DamageSource& source, const DamageTarget& target);

} // namespace QueltServerCore
