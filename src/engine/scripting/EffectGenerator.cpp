/*
 * Gives Lua card scripts a table of functions that build effects without running them. Small
 * helpers fill in one effect object each, and applyTo joins such an effect to a selector when the
 * targets need no choice by a player. Functions registers the helpers, and a few lambdas that
 * combine them, under the names that scripts call. Effects travel as shared pointers, so a script
 * can nest one inside another before it returns the result. The helpers keep no state between
 * calls; the table itself is built once and shared.
 */
#include "engine/scripting/EffectGenerator.h"

#include "cards/CardRepository.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/DamageEffects.h"
#include "engine/effects/MovementEffects.h"
#include "engine/effects/StandingEffects.h"
#include "engine/scripting/GameContextProxy.h"

namespace QueltServerCore {

namespace {

using platform::LuaStatic;
using Text = const std::string&;
using AnyEffect = std::shared_ptr<Effect>;
using Targeted = std::shared_ptr<TargetedEffect>;
using Selector = std::shared_ptr<TargetSelector>;
using EffectList = std::vector<AnyEffect>;

// The true is the flag that GameContextProxy calls excludeUntargetable, so untargetable cards are
// left out.
Selector cards(Text text) {
    return CardRepository::ParseCardsTargetSelector(text, true);
}
Selector players(Text text) {
    return CardRepository::ParsePlayerTargetSelector(text, true);
}

// Turns an effect that still needs targets into one that takes them from the selector.
// SelectorEffect expects the effect first, the reverse of the order here.
AnyEffect applyTo(Selector selector, Targeted effect) {
    return std::make_shared<SelectorEffect>(std::move(effect), std::move(selector));
}

// Returns the concrete type instead of Targeted, because damageCard goes on to fill in the same
// object.
std::shared_ptr<DealDamageToTargetEffect> damage(int amount) {
    auto effect = std::make_shared<DealDamageToTargetEffect>();
    effect->Damage = amount;
    return effect;
}

Targeted heal(int amount) {
    return std::make_shared<GainHealthEffect>(amount);
}

Targeted token(int count, Text type) {
    auto effect = std::make_shared<PutTokenIntoPlay>();
    // Count is held as text, so 2 is stored as "2".
    effect->Count = std::to_string(count);
    effect->TokenType = type;
    return effect;
}

Targeted grantTillEndOfCombat(Text property) {
    auto effect = std::make_shared<GrantEffect>();
    effect->Property = CardProperties::Find(property);
    effect->Timing = BuffTiming::TillEndOfCombat;
    return effect;
}

// The target is found again by its id within the discard piles of both players: a target with id
// 42 gives "Current+Next.Discard.Id(Id:42)".
AnyEffect banishTarget(const EffectTarget& target) {
    return applyTo(cards("Current+Next.Discard.Id(Id:" + std::to_string(target.Id) + ")"),
                   std::make_shared<BanishTargetEffect>());
}

// Changes the effect it was given and hands back the same object, so other holders of that pointer
// see the new type too.
Targeted setTargetType(Text type, Targeted effect) {
    effect->TargetEffectType = type;
    return effect;
}

// Unlike damage, this carries its own selector, so it can be used without applyTo.
Targeted damageCard(int amount, Text selector, bool canCancel) {
    auto effect = damage(amount);
    effect->TargetSelector = cards(selector);
    effect->CanCancel = canCancel;
    return effect;
}

// With MinTargets at 0, backToHand(2) accepts none, one or two targets. The card goes to its
// owner, who need not be the player controlling it.
Targeted backToHand(int maxTargets) {
    auto effect = std::make_shared<MoveCardEffect>();
    effect->Loc = CardLocation::Hand;
    effect->Player = TargetSelectorPlayerEnum::Owner;
    effect->Optional = true;
    effect->MinTargets = 0;
    effect->MaxTargets = maxTargets;
    effect->TargetSelector = cards("Opponent.InPlay");
    effect->TargetEffectType = "Erase";
    effect->Text = "Return a target opposing champion to its owner's hand";
    return effect;
}

// Stores generate for LoyaltyXEffect, which supplies the number from which the script then builds
// the actual effect.
Targeted loyaltyX(Text description, std::function<AnyEffect(int)> generate) {
    auto effect = std::make_shared<LoyaltyXEffect>(std::move(generate));
    effect->Text = description;
    return effect;
}

// The target reaches the script as an EffectTarget, the type that banishTarget takes, so generate
// can pass it straight on.
Targeted targetDependent(Text description, std::function<AnyEffect(const EffectTarget&)> generate,
                         Text selector) {
    auto effect = std::make_shared<TargetDependentEffect>(std::move(generate), 1, true);
    effect->Text = description;
    effect->TargetSelector = cards(selector);
    return effect;
}

// Lets a script work out its effect from the state of the game. The proxy holds its own copy of
// the context and is passed as const, so the script's answer is the effect it returns, not a
// change to the game.
AnyEffect calculatedEffect(Text description, std::function<AnyEffect(const GameContextProxy&)> generate) {
    auto effect = std::make_shared<CalculatedEffect>(
        [generate = std::move(generate)](const GameContext& context, const GameCard& source) -> EffectPtr {
            return generate(GameContextProxy(context, source));
        });
    effect->Text = description;
    return effect;
}

// The selector covers cards in play on both sides, and IncludePlayer adds the players themselves.
// finalEffect is what the chosen target then receives.
Targeted describedPlayerDrivenEffect(Text description, Targeted finalEffect) {
    auto effect = std::make_shared<PlayerDrivenEffect>();
    effect->IncludePlayer = true;
    effect->TargetEffectType = "Player";
    effect->FinalEffect = std::move(finalEffect);
    effect->TargetSelector = CardRepository::ParseTargetSelector(".InPlay", "Current+Next", false);
    effect->Text = description;
    return effect;
}

Targeted playerDrivenEffect(Targeted finalEffect) {
    return describedPlayerDrivenEffect("", std::move(finalEffect));
}

// Fills any composite that has an Effects list, keeping the order of the children. The pointers
// are copied, not the effects, and assign converts them one by one, so Effects need not have
// exactly the type of EffectList.
template <class Composite>
std::shared_ptr<Composite> withChildren(const EffectList& children) {
    auto effect = std::make_shared<Composite>();
    effect->Effects.assign(children.begin(), children.end());
    return effect;
}

Targeted transformWolf(const EffectList& children) {
    auto effect = withChildren<TransformEffect>(children);
    effect->TokenType = "wolf";
    return effect;
}

Targeted flip() {
    auto effect = std::make_shared<PositionTargetEffect>();
    effect->Position = CardPosition::Flipped;
    return effect;
}

} // namespace

const platform::LuaType& EffectGenerator::Functions() {
    // Built on the first call and reused afterwards. A name may be listed twice when the
    // parameters differ, as playerDrivenEffect is with and without a description. LoyaltyX and
    // LoyaltyXEffect are two names for one function. loseHealthOpponent(3) is a heal of -3, so it
    // does not pass through the damage effect as damageOpponent(3) does.
    static const platform::LuaType type{
        "EffectGenerator",
        {LuaStatic("targetCards", cards),
         LuaStatic("targetPlayers", players),
         LuaStatic("target",
                   [](Text cardsText, Text playersText) {
                       // Passes false as the last argument, where targetCards and targetPlayers
                       // pass true.
                       return CardRepository::ParseTargetSelector(cardsText, playersText, false);
                   }),
         LuaStatic("selector", [](Targeted effect, Selector selector) { return applyTo(selector, effect); }),
         LuaStatic("grantTillEndOfCombat", grantTillEndOfCombat),
         LuaStatic("heal", heal),
         LuaStatic("healController", [](int x) { return applyTo(players("Controller"), heal(x)); }),
         LuaStatic("banishTarget", banishTarget),
         LuaStatic("damage", damage),
         LuaStatic("setTargetType", setTargetType),
         LuaStatic("emptyEffect", [] { return std::make_shared<EmptyEffect>(); }),
         LuaStatic("damageCard", damageCard),
         LuaStatic("loseHealthOpponent", [](int x) { return applyTo(players("Opponent"), heal(-x)); }),
         LuaStatic("damageOpponent", [](int x) { return applyTo(players("Opponent"), damage(x)); }),
         LuaStatic("token", token),
         LuaStatic("tokenForController",
                   [](int x, Text type) { return applyTo(players("Controller"), token(x, type)); }),
         LuaStatic("backToHand", backToHand),
         LuaStatic("LoyaltyXEffect", loyaltyX),
         LuaStatic("LoyaltyX", loyaltyX),
         LuaStatic("TargetDependent", targetDependent),
         LuaStatic("CalculatedEffect", calculatedEffect),
         LuaStatic("playerDrivenEffect", playerDrivenEffect),
         LuaStatic("playerDrivenEffect", describedPlayerDrivenEffect),
         LuaStatic("seq", withChildren<SequenceEffect>),
         LuaStatic("transformWolf", transformWolf),
         LuaStatic("flip", flip)}};
    return type;
}

} // namespace QueltServerCore
