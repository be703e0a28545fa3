#pragma once

#include "engine/effects/Effect.h"
#include "engine/effects/EffectTarget.h"
#include "engine/GameCard.h"

#include <memory>
#include <string>
#include <vector>

namespace QueltServerCore {

class GamePlayer;
class TargetSelector;
class TargetedEffectContext;
struct CardEval;

using TargetSelectorPtr = std::shared_ptr<const TargetSelector>;

// The base of every effect that acts on chosen cards and players. Subclasses say what happens to them; how
// targets are offered, checked and handed over is settled here.
class TargetedEffect : public Effect {
public:
    int MaxTargets = 1, MinTargets = 1;
    bool Optional = false; // the player may leave it without targets
    bool CanCancel = true; // the player may back out of the play that caused it
    bool Shuffle = false;  // handle the cards in random order
    bool Mass = false;     // acts on everything its selector offers
    QueltServerCore::AiTargetMode AiTargetMode = QueltServerCore::AiTargetMode::Opponent;
    bool Public = true; // the opponent may see the targets
    std::vector<std::shared_ptr<const CardEval>> Evals;
    std::string TargetEffectType;
    TargetSelectorPtr TargetSelector; // without one there are no targets
    EffectPtr NextEffect;             // follows when exactly MaxTargets were chosen

    // Throws "Invalid target" when a chosen target is no longer offered.
    void Execute(GameContext& context, const EffectContext& instance) const override;

    virtual void ApplyPlayerEffect(const GamePlayer&, GameContext&, const TargetedEffectContext&) const {}
    // All cards at once, also when there are none.
    virtual void ApplyCardEffect(const CardList&, GameContext&, const TargetedEffectContext&) const {}
    virtual void ProcessNextEffect(GameContext& context, const TargetedEffectContext& instance) const;
    // A copy that uses the selector. Here a plain TargetedEffect; some effects copy themselves.
    virtual std::shared_ptr<TargetedEffect> SetTargetSelector(TargetSelectorPtr selector) const;
    // The legal targets; `queuePlayerId` is the player who resolves the effect.
    virtual std::vector<EffectTarget> GetTargets(const CardProcessRequest& request, int queuePlayerId) const;

    std::shared_ptr<EffectContext> MakeContext(const EffectPtr& self, int playerId, const GameCard* source,
                                               EffectQueueEnum queue, const GameState& state) const override;
    void ListNested(std::vector<const Effect*>& found) const override;
    const zub::MemberTable& GetMembers() const override;

protected:
    // What SetTargetSelector returns for effects that copy themselves.
    template <class Kind>
    static std::shared_ptr<TargetedEffect> copyWith(const Kind& effect, TargetSelectorPtr selector) {
        auto copy = std::make_shared<Kind>(effect);
        copy->TargetSelector = std::move(selector);
        copy->cloneConditions();
        return copy;
    }

private:
    void cloneConditions();
};

} // namespace QueltServerCore
