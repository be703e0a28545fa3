#pragma once

#include "ai/CardEval.h"
#include "engine/effects/EffectTarget.h"

#include <memory>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class GamePlayer;
class GameState;
struct GameCard;

// Scores a possible target of an effect: the higher, the better for the player who resolves the effect.
// Effects name the kind that suits them (TargetedEffect::TargetEffectType).
class BaseTargetEvaluator {
public:
    // The factory by kind: "Banish", "BanishDiscard", "Board", "BreakCombat", "Buff", "Damage", "Discard",
    // "Erase", "Player", "PutToPlay", "Recover", "Recycle", "Transform". Throws "Can't find type {0} of
    // BaseTargetEvaluator".
    static std::unique_ptr<BaseTargetEvaluator> GetInstance(std::string_view type);
    virtual ~BaseTargetEvaluator() = default;

    // 0 for a card that is gone. `valueExpended` scores a champion as if it were expended.
    int Evaluate(const EffectTarget& target, const GameState& state, bool valueExpended = false) const;

    // A kind that does not score cards, or players, throws a NotImplementedError.
    virtual int EvaluateCard(const GameCard& card, const GameState& state) const;
    virtual int EvaluatePlayer(const GamePlayer& player, const GameState& state) const;
};

class DamageTargetEvaluator : public BaseTargetEvaluator {
public:
    int Damage = 0; // set it before the first evaluation

    int EvaluateCard(const GameCard& card, const GameState& state) const override;
    int EvaluatePlayer(const GamePlayer& player, const GameState& state) const override;
};

class DiscardTargetEvaluator : public BaseTargetEvaluator {
public:
    // One result for each candidate card; fill it before scoring.
    std::vector<CardEvalResult> Evals;

    int EvaluateCard(const GameCard& card, const GameState& state) const override;
};

} // namespace QueltServerCore
