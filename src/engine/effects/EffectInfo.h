#pragma once

#include "engine/Damage.h"
#include "engine/effects/EffectTarget.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace QueltServerCore {

class AssignDamageEffectContext;
class ChoiceEffectContext;
class EffectContext;
class GameMove;
class GameState;
class TargetedEffectContext;
struct EffectInfo;
struct InitUiAction;
struct ViewAction;

using EffectInfoPtr = std::shared_ptr<const EffectInfo>;
// The prompts that follow once this one is answered by the given move on the given state.
using NextEffectInfoFunction = std::function<std::vector<EffectInfoPtr>(const GameState&, const GameMove&)>;

// What a player needs to look ahead in a play in progress and to back out of it.
struct CancelData {
    std::shared_ptr<const InitUiAction> ResetAction; // the full views from before the play
    std::shared_ptr<const GameState> State;          // after the play so far
    std::vector<std::shared_ptr<const ViewAction>> Actions;
};

// The prompt that a waiting effect puts to the player who must resolve it.
struct EffectInfo {
    EffectInfo() = default;
    explicit EffectInfo(const EffectContext& effect);
    virtual ~EffectInfo() = default;

    int Id = 0; // of the waiting effect
    bool Stackable = false;
    std::string Description, StringId;
    std::string SourceName, SourceStringId;
    int SourceId = -1;
    // Set on the prompts of a play in progress only.
    NextEffectInfoFunction NextEffectInfo;
    std::shared_ptr<const QueltServerCore::CancelData> CancelData;

    // Copies of the same kind with one field replaced.
    EffectInfoPtr SetNextEffectInfo(NextEffectInfoFunction next) const;
    EffectInfoPtr SetCancelData(std::shared_ptr<const QueltServerCore::CancelData> data) const;

protected:
    virtual std::shared_ptr<EffectInfo> Copy() const { return std::make_shared<EffectInfo>(*this); }
};

// What an effect may act on in one state, and how many of them the player must pick.
struct TargetOffer {
    std::vector<EffectTarget> Targets;
    int MinTargets = 0;
    bool Optional = false; // may be left without targets
};

// Asks for targets.
struct TargetedEffectInfo : EffectInfo {
    TargetedEffectInfo() = default;
    TargetedEffectInfo(const TargetedEffectContext& effect, TargetOffer offer);

    bool CanCancel = false, Optional = false;
    std::vector<EffectTarget> Targets; // the legal ones
    int MaxTargets = 0, MinTargets = 0;
    std::string TargetEffectType;
    QueltServerCore::AiTargetMode AiTargetMode = QueltServerCore::AiTargetMode::Opponent;

    std::shared_ptr<const TargetedEffectInfo> SetTargets(std::vector<EffectTarget> targets) const;

protected:
    std::shared_ptr<EffectInfo> Copy() const override { return std::make_shared<TargetedEffectInfo>(*this); }
};

// What the player sees of one alternative of a choice.
struct ChoiceInfo {
    NextEffectInfoFunction NextEffectInfo;
    std::shared_ptr<const QueltServerCore::CancelData> CancelData;
    std::string Description, StringId;
    std::vector<PowerCostEnum> Costs;
    bool Available = false;
};

// Asks for one of several alternatives.
struct ChoiceEffectInfo : EffectInfo {
    ChoiceEffectInfo() = default;
    ChoiceEffectInfo(const ChoiceEffectContext& effect, const GameState& state);

    std::vector<ChoiceInfo> Choices;

protected:
    std::shared_ptr<EffectInfo> Copy() const override { return std::make_shared<ChoiceEffectInfo>(*this); }
};

// Asks for a split of damage, with a proposal.
struct AssignDamageEffectInfo : EffectInfo {
    AssignDamageEffectInfo() = default;
    AssignDamageEffectInfo(const AssignDamageEffectContext& effect, std::vector<DamageAssignment> proposal,
                           bool isAuto);

    bool CanCancel = false;
    std::vector<DamageSource> Sources;
    std::vector<DamageTarget> Targets;
    std::vector<DamageAssignment> Assignments; // the proposal
    bool Auto = false;                         // nothing is left to decide
    bool EventEffect = false;

protected:
    std::shared_ptr<EffectInfo> Copy() const override {
        return std::make_shared<AssignDamageEffectInfo>(*this);
    }
};

} // namespace QueltServerCore
