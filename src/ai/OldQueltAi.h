#pragma once

#include "ai/CardEval.h"
#include "ai/RuleBasedAi.h"

#include <vector>

namespace QueltServerCore {

// The rules of the older computer player: an attack, a block, a power or a card, as its search of combats and
// the advice on cards tell. It answers prompts with the targets that are worth the most. `NewQueltAi` decides
// between what the rules find.
class OldQueltAi : public RuleBasedAi {
public:
    using RuleBasedAi::RuleBasedAi;

    void AttackAi() {
        TryMove([this] { return attack(); });
    }
    void BlockAi() {
        TryMove([this] { return block(); });
    }
    void PlayPower() {
        TryMove([this] { return usePower(); });
    }
    void Play() {
        TryMove([this] { return play(); });
    }

    // What each offered target is worth to the player who answers, in their order.
    static std::vector<CardEvalResult> RateTargets(const TargetedEffectInfo& prompt, const GameState& state);

protected:
    std::vector<EffectTarget> pickTargets(const TargetedEffectInfo& prompt, const GameState& state) override;
    std::vector<DamageAssignment> splitDamage(const AssignDamageEffectInfo& prompt,
                                              const GameState& state) override;

private:
    // The card that the advice favours; null when it advises against all.
    const ActionCard* FindCard() const;
    GameMovePtr attack() const;
    GameMovePtr block() const;
    GameMovePtr usePower() const;
    GameMovePtr play() const;
};

} // namespace QueltServerCore
