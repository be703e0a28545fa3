/*
 * Runs effects that are made of other effects. Depending on the class, a child is executed at once
 * with targets found or passed on here, queued as an effect of its own, or put off until a later
 * queue. Definitions are shared between cards, so whatever must be narrowed or fixed for one use
 * is copied first. Effects that compute their successor call a generator and queue its result with
 * high priority. The helpers at the end assemble common steps and selectors.
 */
#include "engine/effects/CompositeEffects.h"

#include "cards/CardRepository.h"
#include "engine/effects/Ability.h"
#include "engine/effects/DamageEffects.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/MovementEffects.h"
#include "engine/EngineLog.h"
#include "foundation/Errors.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

using zub::Field;
using zub::Member;
using zub::MemberTable;

// Lets effects that work on chosen targets reject a plain context with a clear error.
const TargetedEffectContext& targeted(const EffectContext& instance) {
    if (auto* context = dynamic_cast<const TargetedEffectContext*>(&instance)) return *context;
    throw zub::InvalidOperationError("The effect needs targets");
}

// The id is taken at the moment of queueing, so a context built beforehand needs none of its own.
void addWithNewId(GameContext& context, const EffectContext& effect) {
    context.AddEffect(effect.WithId(context.State.NextEffectId()));
}

// The queue in which an effect waits for its time.
EffectQueueEnum queueFor(DelayedEffectTime time) {
    // Normal is not a waiting time and ends in the exception, so callers must handle it before
    // they ask for a queue.
    switch (time) {
    case DelayedEffectTime::Next:
        return EffectQueueEnum::Normal;
    case DelayedEffectTime::EndOfTurnTrigger:
        return EffectQueueEnum::DelayedEndOfTurnTrigger;
    case DelayedEffectTime::EndOfTurnEffect:
        return EffectQueueEnum::DelayedEndOfTurnEffect;
    default:
        throw zub::OutOfRangeError("Time " + zub::ToText(time));
    }
}

// Queues a child of a targeted sequence for the end of the turn.
void delayChild(GameContext& context, const TargetedSeqEffect& sequence, const EffectPtr& child,
                const TargetedEffectContext& instance) {
    const GameCard& source = SourceOf(instance);
    const int player = child->ExecutingPlayerId(context.State, &source);
    const EffectQueueEnum queue = child->Time == DelayedEffectTime::EndOfTurnTrigger
                                      ? EffectQueueEnum::DelayedEndOfTurnTrigger
                                      : EffectQueueEnum::DelayedEndOfTurnEffect;
    if (auto* selector = dynamic_cast<const SelectorEffect*>(child.get())) {
        // The child belongs to the shared definition, so the targets are fixed in a copy.
        // SelectorEffect::Execute prefers fixed targets to a search, and the delayed effect
        // therefore hits what was chosen now.
        auto fixed = std::make_shared<SelectorEffect>(*selector);
        fixed->Targets = instance.Targets;
        // A single chosen card that still exists becomes the source of the delayed effect. With
        // several targets, a player, or a card that is gone, the source of the sequence stays.
        const GameCard* chosen =
            instance.Targets.size() == 1 && instance.Targets[0].TargetType == TargetType::Card
                ? context.State.FindCard(instance.Targets[0].Id)
                : nullptr;
        addWithNewId(context, EffectContext(player, std::move(fixed), chosen ? chosen : &source, queue,
                                            context.State));
        return;
    }
    const auto effect = std::dynamic_pointer_cast<const TargetedEffect>(child);
    if (!effect) throw zub::CastError("A delayed child must be a targeted effect");
    // Unlike a selector child, this one carries the selector of the sequence and not the targets
    // already chosen.
    addWithNewId(context, TargetedEffectContext(player, effect->SetTargetSelector(sequence.TargetSelector),
                                                &source, queue, context.State));
}

// The selector of a player-driven effect, narrowed to the chosen player.
std::shared_ptr<TargetSelector> narrowed(const PlayerDrivenEffect& effect, const GameState& state,
                                         const GameCard& source, int chosenPlayer) {
    // The search below walks the original selector while this copy is changed, so replacing
    // entries does not disturb the loops.
    auto working = std::make_shared<TargetSelector>(*effect.TargetSelector);
    TargetSelectorPlayerEnum word = TargetSelectorPlayerEnum::Current;
    for (const auto& location : effect.TargetSelector->Locs)
        for (const auto& players : effect.TargetSelector->TargetPlayers)
            for (TargetSelectorPlayerEnum value : players->Player) {
                // Each word is resolved to a player as seen from the source card. If a list
                // resolves to players 1 and 2 and player 2 was chosen, only the second word is
                // kept.
                if (GameState_TargetSelectorPlayer::GetPlayerFor(state, value, &source).PlayerId() !=
                    chosenPlayer)
                    continue;
                // Swaps the location for a copy limited to the matching word. If a second word
                // also means the chosen player, the erase finds nothing and one more copy is
                // added.
                std::erase(working->Locs, location);
                auto copy = std::make_shared<TargetSelectorLoc>(*location);
                copy->Player = {value};
                working->Locs.push_back(std::move(copy));
                word = value;
            }
    // The players named so far only served the choice. Without IncludePlayer the result finds
    // cards only; with it, the chosen player is a target too.
    working->TargetPlayers.clear();
    if (effect.IncludePlayer) working->TargetPlayers = PlayerSelector(word)->TargetPlayers;
    return working;
}

} // namespace

void SelectorEffect::Execute(GameContext& context, const EffectContext& instance) const {
    if (!FinalEffect) throw zub::InvalidOperationError("The selector effect has nothing to apply");
    std::vector<EffectTarget> targets;
    // Fixed targets win even when the list is empty; the selector is asked only if none were
    // fixed. With neither, the final effect still runs, without targets.
    if (Targets)
        targets = *Targets;
    else if (TargetSelector)
        targets = TargetSelector->GetEffectTargets({instance.SourceCard(), context.State}, false,
                                                   instance.PlayerId);
    TargetedEffectContext applied(0, FinalEffect, instance.SourceCard(), EffectQueueEnum::Normal,
                                  context.State, std::move(targets));
    // The final effect runs right here and not from a queue, but under an id of its own.
    applied.Id = context.State.NextEffectId();
    FinalEffect->Execute(context, applied);
}

void SelectorEffect::ListNested(std::vector<const Effect*>& found) const {
    Effect::ListNested(found);
    if (FinalEffect) FinalEffect->ListNested(found);
}

const MemberTable& SelectorEffect::GetMembers() const {
    static const MemberTable table{"SelectorEffect", &Effect::GetMembers()};
    return table;
}

void SequenceEffect::Execute(GameContext& context, const EffectContext& instance) const {
    const GameCard& source = SourceOf(instance);
    // Children are only queued here, and whether one is available is settled at this point, not
    // when its turn comes.
    for (const EffectPtr& child : Effects)
        if (child->Available({&source, context.State}))
            EffectsExtension::AddEffect(context, child, &source, EffectQueueEnum::Normal);
}

void SequenceEffect::ListNested(std::vector<const Effect*>& found) const {
    Effect::ListNested(found);
    // Adds the direct children as they are and does not descend into them.
    for (const EffectPtr& child : Effects) found.push_back(child.get());
}

const MemberTable& SequenceEffect::GetMembers() const {
    static const MemberTable table{"SequenceEffect", &Effect::GetMembers()};
    return table;
}

void TargetedSeqEffect::Execute(GameContext& context, const EffectContext& instance) const {
    const TargetedEffectContext& chosen = targeted(instance);
    for (const EffectPtr& child : Effects) {
        // Tested just before each child, so a condition sees what the earlier children have
        // already changed.
        if (!AllMet(child->Conditions, {instance.SourceCard(), context.State})) continue;
        if (child->Time == DelayedEffectTime::Normal)
            child->Execute(context, instance);
        else
            delayChild(context, *this, child, chosen);
    }
}

void TargetedSeqEffect::ListNested(std::vector<const Effect*>& found) const {
    for (const EffectPtr& child : Effects) found.push_back(child.get());
    TargetedEffect::ListNested(found);
}

const MemberTable& TargetedSeqEffect::GetMembers() const {
    static const MemberTable table{"TargetedSeqEffect", &TargetedEffect::GetMembers()};
    return table;
}

void PlayerDrivenEffect::Execute(GameContext& context, const EffectContext& instance) const {
    LogInfo(context, "Executing player-driven effect {}", GetMembers().ClassName);
    const TargetedEffectContext& chosen = targeted(instance);
    // The first player among the targets counts; any others are ignored.
    const auto player = std::ranges::find(chosen.Targets, TargetType::Player, &EffectTarget::TargetType);
    if (player == chosen.Targets.end()) throw zub::InvalidOperationError("A player must be chosen");
    const GameCard& source = SourceOf(instance);
    // The chosen player decides where to look, and the final effect's real targets are then found
    // in the current state.
    const auto selector = narrowed(*this, context.State, source, player->Id);
    std::vector<EffectTarget> targets =
        selector->GetEffectTargets({&source, context.State}, true, instance.PlayerId);

    if (FinalEffect->Time == DelayedEffectTime::Normal) {
        // Reuses the context of the choice with effect and targets replaced, so the player and
        // source carry over. The original is left alone.
        const auto applied = chosen.SetEffect(FinalEffect)->SetTargets(std::move(targets));
        FinalEffect->Execute(context, *applied);
        return;
    }
    // The delayed effect waits for the chosen player or for the owner of the source card, who need
    // not be its controller.
    const int waiting = UseTargetForQueue ? player->Id : source.OwnerId;
    // Carries the targets found now as well as the narrowed selector.
    addWithNewId(context,
                 TargetedEffectContext(waiting, FinalEffect->SetTargetSelector(selector), &source,
                                       queueFor(FinalEffect->Time), context.State, std::move(targets)));
    context.ShowPlayer(waiting);
}

void PlayerDrivenEffect::ListNested(std::vector<const Effect*>& found) const {
    TargetedEffect::ListNested(found);
    if (FinalEffect) FinalEffect->ListNested(found);
}

const MemberTable& PlayerDrivenEffect::GetMembers() const {
    static const Member members[] = {Field<&PlayerDrivenEffect::IncludePlayer>("IncludePlayer"),
                                     Field<&PlayerDrivenEffect::UseTargetForQueue>("UseTargetForQueue")};
    static const MemberTable table{"PlayerDrivenEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

void CalculatedEffect::Execute(GameContext& context, const EffectContext& instance) const {
    const GameCard& source = SourceOf(instance);
    // Called when the effect executes, so the result can depend on the state at that time. Null is
    // an error here, not a way to say that nothing happens.
    const EffectPtr effect = generator_(context, source);
    if (!effect) throw zub::InvalidOperationError("The card's script returned no effect");
    EffectsExtension::AddEffect(context, effect, &source, EffectQueueEnum::High);
}

const MemberTable& CalculatedEffect::GetMembers() const {
    static const MemberTable table{"CalculatedEffect", &Effect::GetMembers()};
    return table;
}

TargetDependentEffect::TargetDependentEffect(Generator generator, int maxTargets, bool canCancel)
    : generator_(std::move(generator)) {
    MaxTargets = maxTargets;
    // An effect that can be cancelled accepts no targets at all; otherwise the full number is
    // required. With maxTargets 2 that means 0 to 2, or exactly 2.
    MinTargets = canCancel ? 0 : maxTargets;
    CanCancel = canCancel;
}

void TargetDependentEffect::Execute(GameContext& context, const EffectContext& instance) const {
    // The base class goes first, and the generator is asked only after it has finished.
    TargetedEffect::Execute(context, instance);
    const TargetedEffectContext& chosen = targeted(instance);
    // No target is a valid answer when the choice can be cancelled, and then nothing follows.
    if (chosen.Targets.empty()) return;
    const GameCard& source = SourceOf(instance);
    // The generator sees only the first target, even if more were allowed.
    const EffectPtr effect = generator_(chosen.Targets.front());
    if (!effect) throw zub::InvalidOperationError("The card's script returned no effect");
    EffectsExtension::AddEffect(context, effect, &source, EffectQueueEnum::High);
}

const MemberTable& TargetDependentEffect::GetMembers() const {
    static const MemberTable table{"TargetDependentEffect", &TargetedEffect::GetMembers()};
    return table;
}

// The selector has no card locations, so it names a player and nothing else.
TargetSelectorPtr PlayerSelector(TargetSelectorPlayerEnum player) {
    auto entry = std::make_shared<TargetSelectorPlayer>();
    entry->Player = {player};
    auto selector = std::make_shared<TargetSelector>();
    selector->TargetPlayers = {std::move(entry)};
    return selector;
}

// The banishing applies to everything the parsed selector finds when the step executes, with no
// choice by a player.
std::shared_ptr<SelectorEffect> BanishStep(std::string_view selectorText) {
    auto banish = std::make_shared<BanishTargetEffect>();
    banish->Shuffle = banish->Mass = true;
    return std::make_shared<SelectorEffect>(std::move(banish),
                                            CardRepository::ParseCardsTargetSelector(selectorText, false));
}

std::shared_ptr<SelectorEffect> TokenStep(std::string_view tokenType, std::size_t count,
                                          TargetSelectorPlayerEnum player) {
    auto token = std::make_shared<PutTokenIntoPlay>();
    token->TokenType = tokenType;
    // The effect keeps its count as text, so 2 is stored as "2".
    token->Count = std::to_string(count);
    return std::make_shared<SelectorEffect>(std::move(token), PlayerSelector(player));
}

// For effects that cannot work without a source card: it turns a missing one into an error before
// anything is dereferenced.
const GameCard& SourceOf(const EffectContext& instance) {
    if (!instance.Source) throw zub::InvalidOperationError("No card caused the effect");
    return *instance.Source;
}

} // namespace QueltServerCore
