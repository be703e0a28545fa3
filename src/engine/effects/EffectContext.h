#pragma once

#include "engine/Damage.h"
#include "engine/effects/EffectInfo.h"
#include "engine/GameCard.h"

#include <memory>
#include <optional>
#include <vector>

namespace QueltServerCore {

class AssignDamageEffect;
class ChoiceEffect;
class Effect;
class GameContext;
class GameState;
class TargetedEffect;
class EffectContext;

using EffectContextPtr = std::shared_ptr<const EffectContext>;

// What a player must tell before a waiting effect can be carried out, and with that the kind of its context.
enum class EffectAnswer : int { None, Targets, Choice, Damage };

// One effect waiting in the game: which effect, caused by which card, resolved by which player, in which
// queue. Never changed once it is in a state.
class EffectContext {
public:
    // `source` may be null: then no card caused the effect.
    EffectContext(int playerId, std::shared_ptr<const QueltServerCore::Effect> effect, const GameCard* source,
                  EffectQueueEnum queue, const GameState& state);
    virtual ~EffectContext() = default;

    int Id = -1; // given when the effect is queued
    std::shared_ptr<const QueltServerCore::Effect> Effect;
    std::optional<GameCard> Source;
    int PlayerId;
    EffectQueueEnum Queue;
    // The state when the effect was queued; kept only for effects that look back (Effect::LooksBack).
    std::shared_ptr<const GameState> State;

    const GameCard* SourceCard() const { return Source ? &*Source : nullptr; }
    virtual EffectAnswer Wants() const { return EffectAnswer::None; }

    virtual void Execute(GameContext& context) const;
    virtual EffectInfoPtr GetEffectInfo(const GameState& state) const;
    EffectContextPtr WithQueue(EffectQueueEnum queue) const;
    EffectContextPtr WithId(int id) const;

protected:
    virtual std::shared_ptr<EffectContext> Copy() const { return std::make_shared<EffectContext>(*this); }
};

// A waiting effect that acts on targets: first the legal ones, after the answer the chosen ones.
class TargetedEffectContext : public EffectContext {
public:
    // Works out the legal targets now.
    TargetedEffectContext(int playerId, std::shared_ptr<const TargetedEffect> effect, const GameCard* source,
                          EffectQueueEnum queue, const GameState& state);
    // With these targets, for effects that act at once.
    TargetedEffectContext(int playerId, std::shared_ptr<const TargetedEffect> effect, const GameCard* source,
                          EffectQueueEnum queue, const GameState& state, std::vector<EffectTarget> targets);
    // The same effect with other targets.
    TargetedEffectContext(const TargetedEffectContext& other, std::vector<EffectTarget> targets);

    // The effect as a targeted one. SetEffect changes only this, not the Effect that Execute runs.
    std::shared_ptr<const TargetedEffect> Targeted;
    bool CanCancel = false, Optional = false;
    std::vector<EffectTarget> Targets;
    int MaxTargets = 0, MinTargets = 0;

    EffectAnswer Wants() const override { return EffectAnswer::Targets; }
    bool IsPublic() const;
    TargetOffer GetOffer(const GameState& state) const;
    std::shared_ptr<const TargetedEffectContext> SetTargets(std::vector<EffectTarget> targets) const;
    std::shared_ptr<const TargetedEffectContext>
    SetEffect(std::shared_ptr<const TargetedEffect> effect) const;
    EffectInfoPtr GetEffectInfo(const GameState& state) const override;

protected:
    std::shared_ptr<EffectContext> Copy() const override {
        return std::make_shared<TargetedEffectContext>(*this);
    }
};

// A waiting choice. Executed as a plain effect it does nothing: it wants an index.
class ChoiceEffectContext : public EffectContext {
public:
    ChoiceEffectContext(int playerId, std::shared_ptr<const ChoiceEffect> effect, const GameCard* source,
                        EffectQueueEnum queue, const GameState& state);

    EffectAnswer Wants() const override { return EffectAnswer::Choice; }
    const std::vector<std::shared_ptr<const QueltServerCore::Effect>>& Choices() const;
    using EffectContext::Execute;
    // Pays for the alternative and queues it. Throws an OutOfRangeError for an index outside the choices.
    void Execute(GameContext& context, int choiceIdx) const;
    EffectInfoPtr GetEffectInfo(const GameState& state) const override;

protected:
    std::shared_ptr<EffectContext> Copy() const override {
        return std::make_shared<ChoiceEffectContext>(*this);
    }
};

// A waiting split of damage: of a combat, or of an event's damage among chosen targets.
class AssignDamageEffectContext : public EffectContext {
public:
    AssignDamageEffectContext(int playerId, std::shared_ptr<const AssignDamageEffect> effect,
                              const GameCard* source, EffectQueueEnum queue, const GameState& state);

    bool EventEffect = false;
    bool CanCancel = true;
    std::vector<DamageSource> Sources;
    std::vector<DamageTarget> Targets;
    std::vector<DamageAssignment> Assignments; // the answer

    EffectAnswer Wants() const override { return EffectAnswer::Damage; }
    struct Proposal {
        std::vector<DamageAssignment> Assignments;
        bool Auto = false; // nothing is left to decide
    };
    // The split that the rules propose for a combat.
    Proposal GetAssignments(const GameState& state) const;
    std::shared_ptr<const AssignDamageEffectContext>
    SetAssignments(std::vector<DamageAssignment> assignments) const;
    using EffectContext::Execute;
    // Carries out the answer. Throws an InvalidOperationError when it names a card or player that the split
    // does not concern; amounts are taken as they are.
    void Execute(GameContext& context, std::vector<DamageAssignment> assignments) const;
    EffectInfoPtr GetEffectInfo(const GameState& state) const override;

protected:
    std::shared_ptr<EffectContext> Copy() const override {
        return std::make_shared<AssignDamageEffectContext>(*this);
    }
};

} // namespace QueltServerCore
