#pragma once

#include "engine/effects/TargetedEffect.h"
#include "engine/effects/TargetSelector.h"

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

namespace QueltServerCore {

// Effects that do nothing by themselves but run, queue or build others.

// Applies a targeted effect at once to everything that a selector finds, without asking anybody.
class SelectorEffect : public Effect {
public:
    SelectorEffect() = default;
    SelectorEffect(std::shared_ptr<const TargetedEffect> finalEffect, TargetSelectorPtr selector)
        : FinalEffect(std::move(finalEffect)), TargetSelector(std::move(selector)) {}

    std::shared_ptr<const TargetedEffect> FinalEffect;
    TargetSelectorPtr TargetSelector;
    std::optional<std::vector<EffectTarget>> Targets; // used instead of the selector

    void Execute(GameContext& context, const EffectContext& instance) const override;
    void ListNested(std::vector<const Effect*>& found) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Queues each of its children that can be paid and whose conditions hold.
class SequenceEffect : public Effect {
public:
    void Execute(GameContext& context, const EffectContext& instance) const override;
    void ListNested(std::vector<const Effect*>& found) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Its children act one after the other on the targets chosen for it; delayed ones wait for the end of the
// turn.
class TargetedSeqEffect : public TargetedEffect {
public:
    void Execute(GameContext& context, const EffectContext& instance) const override;
    void ListNested(std::vector<const Effect*>& found) const override;
    const zub::MemberTable& GetMembers() const override;
};

// A player is chosen; the final effect acts on that player's cards.
class PlayerDrivenEffect : public TargetedEffect {
public:
    std::shared_ptr<const TargetedEffect> FinalEffect;
    bool UseTargetForQueue = false; // a delayed final effect waits for the chosen player
    bool IncludePlayer = false;     // and acts on the player too

    void Execute(GameContext& context, const EffectContext& instance) const override;
    void ListNested(std::vector<const Effect*>& found) const override;
    const zub::MemberTable& GetMembers() const override;
};

// A function decides, from the game as it stands, which effect to queue.
class CalculatedEffect : public Effect {
public:
    using Generator = std::function<EffectPtr(const GameContext& context, const GameCard& source)>;
    explicit CalculatedEffect(Generator generator) : generator_(std::move(generator)) {}

    void Execute(GameContext& context, const EffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;

private:
    Generator generator_;
};

// A function decides, from the chosen target, which effect to queue.
class TargetDependentEffect : public TargetedEffect {
public:
    using Generator = std::function<EffectPtr(const EffectTarget& target)>;
    TargetDependentEffect(Generator generator, int maxTargets, bool canCancel);

    void Execute(GameContext& context, const EffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;

private:
    Generator generator_;
};

// --- Parts from which rules and single-card effects build others ---

// A selector of one player.
TargetSelectorPtr PlayerSelector(TargetSelectorPlayerEnum player);
// Banishes everything that the card selector text finds.
std::shared_ptr<SelectorEffect> BanishStep(std::string_view selectorText);
// Puts tokens into play for a player, also when there are none to put.
std::shared_ptr<SelectorEffect> TokenStep(std::string_view tokenType, std::size_t count,
                                          TargetSelectorPlayerEnum player);
// The card that caused the effect. Throws an InvalidOperationError when there is none.
const GameCard& SourceOf(const EffectContext& instance);

} // namespace QueltServerCore
