#pragma once

#include "engine/effects/CardProcessRequest.h"
#include "engine/Enums.h"
#include "engine/GameCard.h"
#include "foundation/Members.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class Condition;
class EffectContext;
class GameContext;
class GameState;
class PowerCost;

using ConditionPtr = std::shared_ptr<const Condition>;
using PowerCostPtr = std::shared_ptr<const PowerCost>;

// What one rule text of a card does. Built once from the card's definition, or by another effect while the
// game runs, and never changed afterwards: all states that refer to it share it, also across threads.
class Effect : public zub::Bindable {
public:
    // The factory by element name; throws "Can't find type {0} of Effect".
    static std::shared_ptr<Effect> GetInstance(std::string_view type);

    DelayedEffectTime Time = DelayedEffectTime::Normal;
    // Who resolves it, relative to its card.
    TargetSelectorPlayerEnum ExecutingPlayer = TargetSelectorPlayerEnum::Controller;
    bool Stackable = false; // triggers that all are stackable resolve together without a question
    std::vector<ConditionPtr> Conditions;
    std::vector<PowerCostPtr> Costs;
    std::vector<std::shared_ptr<const Effect>> Effects; // the children of a composite effect
    std::string Text, StringId;

    virtual void Execute(GameContext&, const EffectContext&) const {}
    virtual std::string Description() const;
    // Whether the effect needs the state as it was when it was queued.
    virtual bool LooksBack() const { return false; }
    // How many cards it makes its player discard.
    virtual int Discards() const { return 0; }
    // For continuous abilities: gives the cards and players what the effect keeps on them as long as its card
    // is in play. False for an effect that must be executed instead.
    virtual bool Keep(GameContext&, const GameCard* /*source*/, const CardList&, const PlayerIds&) const {
        return false;
    }
    bool Available(const CardProcessRequest& request) const;
    // The player who resolves it when the card causes it. `source` may be null where no card is needed to
    // tell.
    int ExecutingPlayerId(const GameState& state, const GameCard* source, int queuePlayerId = -1) const;

    // The waiting entry of the kind that this effect needs; `self` is the effect itself, `source` may be
    // null.
    virtual std::shared_ptr<EffectContext> MakeContext(const std::shared_ptr<const Effect>& self,
                                                       int playerId, const GameCard* source,
                                                       EffectQueueEnum queue, const GameState& state) const;
    // Appends the effects that are found inside this one: see ReflectionExtension. Composite effects override
    // it, and call that of their base as well.
    virtual void ListNested(std::vector<const Effect*>&) const {}

    const zub::MemberTable& GetMembers() const override;
};

using EffectPtr = std::shared_ptr<const Effect>;

// The alternative of a choice that does nothing.
class EmptyEffect : public Effect {
public:
    std::string Description() const override;
    const zub::MemberTable& GetMembers() const override;
};

} // namespace QueltServerCore
