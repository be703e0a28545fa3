/*
 * Serves queued effects one at a time until a player has to answer, the game ends or the queue is
 * empty, and keeps continuous abilities up to date. Each step picks the best-ranked batch afresh
 * from the state, because resolving one effect can add or remove others. A step uses a prepared
 * answer if there is one, settles the question itself where the rules leave nothing open, or
 * stores prompts in the state and rests. Stacked effects are a second source of work, taken up
 * when the ordinary steps have come to rest.
 */
#include "engine/effects/EffectsExtension.h"

#include "engine/effects/Ability.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/Mulligan.h"
#include "engine/effects/TargetSelector.h"
#include "engine/GamePhase.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <typeinfo>

namespace QueltServerCore {

namespace {

// The waiting effects of one player in one queue: those that are served next.
struct Batch {
    EffectQueueEnum Queue = EffectQueueEnum::Normal;
    int PlayerId = -1;
    // These pointers share ownership, so a context stays alive here while it is taken out of the
    // state and executed.
    zub::ShortList<EffectContextPtr, 4> Effects; // in the order in which they were queued
};

bool isMulligan(const Effect& effect) {
    // Compares the exact type: a class derived from Mulligan would not count.
    return typeid(effect) == typeid(Mulligan);
}

// The initiative player is served first, but exchanges the opening hand last.
int firstServed(const GameState& state) {
    const int initiative = state.InitiativePlayerId();
    // Only a hand exchange of the initiative player that still waits turns the order round. Once
    // it is resolved, the next call names the initiative player again.
    const bool exchanges = std::ranges::any_of(state.Effects(), [&](const EffectContextPtr& effect) {
        return effect->PlayerId == initiative && effect->Wants() == EffectAnswer::Targets &&
               isMulligan(*effect->Effect);
    });
    return exchanges ? state.OtherPlayer(initiative).PlayerId() : initiative;
}

Batch nextBatch(const GameState& state) {
    Batch batch;
    if (state.Effects().empty()) return batch;
    const int first = firstServed(state);
    const auto rank = [&](const EffectContext& effect) {
        // The lowest rank is served first, and the queue outweighs the player: in queue 1 the
        // first player has rank 2 and the other 3, while queue 2 starts at 4.
        return static_cast<int>(effect.Queue) * 2 + (effect.PlayerId == first ? 0 : 1);
    };
    // One more than the highest rank that Trigger2 can give. If only effects in queues beyond it
    // wait, nothing gets below this value and the batch stays empty.
    constexpr int none = (static_cast<int>(EffectQueueEnum::Trigger2) + 1) * 2;
    int best = none;
    for (const EffectContextPtr& effect : state.Effects()) best = std::min(best, rank(*effect));
    if (best == none) return batch;
    for (const EffectContextPtr& effect : state.Effects())
        if (rank(*effect) == best) batch.Effects.push_back(effect);
    // A rank stands for one queue and one player, so all collected effects agree in both and the
    // first can speak for the batch.
    batch.Queue = batch.Effects.front()->Queue;
    batch.PlayerId = batch.Effects.front()->PlayerId;
    return batch;
}

bool endOnZeroHealth(GameContext& context) {
    GameState& state = context.State;
    const std::vector<GamePlayer>& players = state.Players();
    if (std::ranges::none_of(players, [](const GamePlayer& player) { return player.Health < 1; }))
        return false;
    // More health wins even if both players have dropped below 1: 0 beats -3. On equal health the
    // next player wins, since the current one needs a strict lead.
    int winner = state.NextPlayerId();
    if (state.CurrentPlayer().Health > state.NextPlayer().Health) winner = state.CurrentPlayerId();
    state.EndGame(winner, EndGameReason::ZeroHealth);
    context.Show([&] { return EndGameAction(winner, state); });
    return true;
}

void ask(GameContext& context, const Batch& batch) {
    std::vector<EffectInfoPtr> prompts;
    for (const EffectContextPtr& effect : batch.Effects)
        prompts.push_back(effect->GetEffectInfo(context.State));
    // All prompts of the batch are stored together, so the player can pick among them. Queue and
    // player are stored too, and askAnew reuses them when it rebuilds the prompts.
    context.State.SetResolvingTriggers(batch.Queue, batch.PlayerId, std::move(prompts));
}

template <class Kind>
const Kind& as(const EffectInput& input) {
    // A prepared answer of the wrong kind ends the resolution with an exception; it is not skipped
    // in favour of the one after it.
    if (const auto* answer = dynamic_cast<const Kind*>(&input)) return *answer;
    throw zub::CastError("The answer does not fit the question");
}

// Whether the effect still waits and can be resolved without an answer.
bool canStack(const GameState& state, int effectId) {
    const EffectContextPtr& effect = state.GetEffectContext(effectId);
    // A null context means that the effect has gone since its id was noted.
    return effect && effect->Wants() != EffectAnswer::Choice && effect->Wants() != EffectAnswer::Damage;
}

// Resolves waiting effects one after the other until a player must decide something or nothing is left.
class Resolution {
public:
    Resolution(GameContext& context, bool askAlways, EffectInputs inputs)
        : context_(context), askAlways_(askAlways), inputs_(std::move(inputs)) {}

    // Returns whether the phase must be passed now.
    bool Run() {
        while (true) {
            const Outcome outcome = step();
            if (outcome == Outcome::Resolved) continue;
            // Stacked effects get their turn only here, when the queue has come to rest, so what
            // the last one led to is worked off before the next one starts.
            if (!stackedWait()) return outcome == Outcome::Pass;
            // The pass comes before the next stacked effect, and resolveStacked looks again in
            // case the pass has changed what waits. If nothing is left by then, the false below
            // keeps the caller from passing a second time.
            if (outcome == Outcome::Pass) context_.Pass();
            if (!resolveStacked()) return false;
        }
    }

    // Starts to resolve these effects together: each one, with all that it leads to, before the next. False
    // when none of them can be resolved so.
    bool StartStacked(const std::vector<int>& effectIds) {
        // One effect that can be stacked is enough. The others are put on the stack as well, and
        // stackedWait drops them when their turn comes.
        if (std::ranges::none_of(effectIds, [&](int id) { return canStack(context_.State, id); }))
            return false;
        // Mostly these are the ones that come next anyway, and perhaps some more: they need not be listed
        // twice.
        const auto next =
            std::mismatch(effectIds.begin(), effectIds.end(), stacked_.rbegin(), stacked_.rend()).first;
        // The stack is read from its end. With 9, 8, 7 stored and 7, 8, 5 asked for, the first two
        // agree, so only 5 is inserted, two places before the end: 9, 5, 8, 7. They are then
        // served as 7, 8, 5, 9.
        stacked_.insert(stacked_.end() - (next - effectIds.begin()), effectIds.rbegin(),
                        std::make_reverse_iterator(next));
        // From here on the engine settles by itself what it can. The remaining answers are
        // skipped, so that none of them reaches a question for which it was not prepared.
        askAlways_ = false;
        nextInput_ = inputs_.size();
        return resolveStacked();
    }

private:
    enum class Outcome { Resolved, Rest, Pass };

    GameContext& context_;
    bool askAlways_;
    EffectInputs inputs_;
    std::size_t nextInput_ = 0;
    std::vector<int> stacked_; // the next one last

    // The next prepared answer, or null.
    EffectInputPtr takeInput() { return nextInput_ < inputs_.size() ? inputs_[nextInput_++] : nullptr; }

    // Copies only what takeInput has not handed out yet, for a nested run that counts from zero
    // again.
    EffectInputs remainingInputs() const {
        return {inputs_.begin() + static_cast<std::ptrdiff_t>(nextInput_), inputs_.end()};
    }

    Outcome step() {
        // Health is looked at before an effect is picked, so the damage of the last effect can end
        // the game while others are still queued.
        if (endOnZeroHealth(context_)) return Outcome::Rest;
        Batch batch = nextBatch(context_.State);
        if (batch.Effects.empty()) {
            // Clears the prompts of an earlier rest; the player -1 stands for nobody.
            context_.State.SetResolvingTriggers(EffectQueueEnum::Normal, -1, {});
            const bool endsByItself = context_.State.Phase().Is(
                {GamePhaseEnum::Deal_Damage_ResolveEffects, GamePhaseEnum::EndPhase_ResolveEffects});
            return endsByItself ? Outcome::Pass : Outcome::Rest;
        }
        // Only the state changes: batch itself still says Trigger2 and holds the old contexts.
        // From the next step on, these effects rank with those of Trigger1.
        if (batch.Queue == EffectQueueEnum::Trigger2) moveToFirstTriggers(batch);
        // Up to Low, the order of queueing decides and the first effect is simply taken. In the
        // queues above it, several effects of one player need somebody to choose the order.
        if (batch.Effects.size() > 1 && batch.Queue > EffectQueueEnum::Low) return resolveTriggers(batch);

        const EffectContextPtr& next = batch.Effects.front();
        switch (next->Wants()) {
        case EffectAnswer::Targets:
            return resolveTargeted(static_cast<const TargetedEffectContext&>(*next), batch);
        case EffectAnswer::Choice:
            return resolveChoice(static_cast<const ChoiceEffectContext&>(*next), batch);
        case EffectAnswer::Damage:
            return resolveSplit(static_cast<const AssignDamageEffectContext&>(*next), batch);
        default:
            context_.ExecuteEffect(*next);
            return Outcome::Resolved;
        }
    }

    void moveToFirstTriggers(const Batch& batch) {
        for (const EffectContextPtr& effect : batch.Effects) {
            context_.RemoveEffect(effect->Id);
            context_.AddEffect(effect->WithQueue(EffectQueueEnum::Trigger1));
        }
    }

    Outcome rest(const Batch& batch) {
        ask(context_, batch);
        return Outcome::Rest;
    }

    Outcome resolved() {
        // The wish to be asked about everything lasts until one question has been answered or
        // settled. Effects that are dropped, or that need no answer at all, leave it standing.
        askAlways_ = false;
        return Outcome::Resolved;
    }

    Outcome drop(const EffectContext& effect) {
        context_.RemoveEffect(effect.Id);
        return Outcome::Resolved;
    }

    // Several triggers of one player: the player says which one comes next, unless the order does not matter.
    Outcome resolveTriggers(const Batch& batch) {
        if (std::ranges::all_of(batch.Effects,
                                [](const EffectContextPtr& e) { return e->Effect->Stackable; })) {
            std::vector<int> ids;
            for (const EffectContextPtr& effect : batch.Effects) ids.push_back(effect->Id);
            // StartStacked refuses when each of these effects wants a choice or a damage split;
            // then the player has to pick after all.
            return StartStacked(ids) ? Outcome::Resolved : rest(batch);
        }
        // One answer is used up here, and its kind tells what happens: it names the effect to run
        // next, names several to stack, or carries targets or a choice and so picks the effect and
        // answers it at once. With no answer, or one of another kind, the prompts go out.
        const EffectInputPtr input = takeInput();
        const GameState& state = context_.State;
        if (const auto* pick = dynamic_cast<const ResolveEffectInput*>(input.get())) {
            context_.ExecuteEffect(*WaitingEffect<EffectContext>(state, pick->EffectId));
            return resolved();
        }
        if (const auto* stack = dynamic_cast<const ResolveStackedEffectInput*>(input.get()))
            return StartStacked(stack->EffectIds) ? Outcome::Resolved : rest(batch);
        if (const auto* targets = dynamic_cast<const TargetedEffectInput*>(input.get())) {
            const auto effect = WaitingEffect<TargetedEffectContext>(state, targets->EffectId);
            context_.ExecuteEffect(*effect->SetTargets(targets->Targets));
            return resolved();
        }
        if (const auto* choice = dynamic_cast<const ChoiceEffectInput*>(input.get())) {
            choose(*WaitingEffect<ChoiceEffectContext>(state, choice->EffectId), choice->ChoiceIndex);
            return resolved();
        }
        return rest(batch);
    }

    // Forgets the stacked effects that are gone; whether one is left.
    bool stackedWait() {
        while (!stacked_.empty() && !canStack(context_.State, stacked_.back())) stacked_.pop_back();
        return !stacked_.empty();
    }

    bool resolveStacked() {
        if (!stackedWait()) return false;
        // A copy of the pointer, not a reference into the state, keeps the effect alive while it
        // is executed.
        const EffectContextPtr effect = context_.State.GetEffectContext(stacked_.back());
        stacked_.pop_back();
        context_.ExecuteEffect(*effect);
        return true;
    }

    Outcome resolveTargeted(const TargetedEffectContext& effect, const Batch& batch) {
        if (const EffectInputPtr input = takeInput()) {
            context_.ExecuteEffect(*effect.SetTargets(as<TargetedEffectInput>(*input).Targets));
            return resolved();
        }
        if (askAlways_) return rest(batch);
        TargetOffer offer = effect.GetOffer(context_.State);
        const int offered = static_cast<int>(offer.Targets.size());
        // Too few targets and free to go without them: the effect is removed without being
        // executed. One that is not optional goes on to the prompt below, even with 1 target on
        // offer and a minimum of 2.
        if (offered < offer.MinTargets && offer.Optional) return drop(effect);
        // The engine decides alone only when everything on offer must be taken: with a minimum of
        // 2, two targets are both taken, but three lead to a question. None on offer with a
        // minimum of 0 runs the effect on an empty list.
        if (effect.CanCancel || offer.Optional || offered != offer.MinTargets) {
            if (batch.Effects.size() > 1) return rest(batch);
            // For a single effect the offer that has just been worked out goes into the prompt.
            // For several, ask builds a prompt for each.
            context_.State.SetResolvingTriggers(
                batch.Queue, batch.PlayerId,
                {std::make_shared<TargetedEffectInfo>(effect, std::move(offer))});
            return Outcome::Rest;
        }
        context_.ExecuteEffect(*effect.SetTargets(std::move(offer.Targets)));
        return resolved();
    }

    void choose(const ChoiceEffectContext& effect, int choiceIdx) {
        // Removed first, so that whatever the chosen alternative does meets a state in which this
        // effect no longer waits.
        context_.RemoveEffect(effect.Id);
        effect.Execute(context_, choiceIdx);
    }

    Outcome resolveChoice(const ChoiceEffectContext& effect, const Batch& batch) {
        if (const EffectInputPtr input = takeInput()) {
            choose(effect, as<ChoiceEffectInput>(*input).ChoiceIndex);
            return resolved();
        }
        const CardProcessRequest request{effect.SourceCard(), context_.State};
        // This test comes before askAlways_, so a choice that is not available is dropped even
        // when everything is to be asked. For targets the two tests come in the other order.
        if (!effect.Effect->Available(request)) return drop(effect);
        if (askAlways_) return rest(batch);
        const std::vector<EffectPtr>& choices = effect.Choices();
        const auto nothing = std::ranges::find_if(
            choices, [](const EffectPtr& choice) { return dynamic_cast<const EmptyEffect*>(choice.get()); });
        const auto isAvailable = [&](const EffectPtr& choice) { return choice->Available(request); };
        // If there is an empty alternative, it is taken unasked as soon as one of the choices is
        // not available. With a cost that cannot be paid at index 0 and the empty effect at index
        // 1, choose gets 1.
        if (nothing == choices.end() || std::ranges::all_of(choices, isAvailable)) return rest(batch);
        choose(effect, static_cast<int>(nothing - choices.begin()));
        return resolved();
    }

    Outcome resolveSplit(const AssignDamageEffectContext& effect, const Batch& batch) {
        AssignDamageEffectContext::Proposal proposal;
        // No proposal is worked out for an event effect.
        if (!effect.EventEffect) proposal = effect.GetAssignments(context_.State);
        if (proposal.Auto) {
            nextInput_ = inputs_.size(); // what was prepared for later questions is dropped
        } else if (const EffectInputPtr input = takeInput()) {
            proposal.Assignments = as<AssignDamageEffectInput>(*input).Assignments;
        } else {
            return rest(batch);
        }
        context_.RemoveEffect(effect.Id);
        effect.Execute(context_, std::move(proposal.Assignments));
        if (effect.EventEffect) return resolved();
        // A nested run with the answers still left works on what the damage has caused, before
        // this run reports that the phase must be passed. The damage of an event returned above
        // and goes on in the ordinary loop.
        EffectsExtension::ResolveEffectsQueue(context_, false, remainingInputs());
        return Outcome::Pass;
    }
};

} // namespace

void EffectsExtension::AddEffect(GameContext& context, const EffectPtr& effect, const GameCard* source,
                                 int playerId, EffectQueueEnum queue, std::optional<int> effectId) {
    std::shared_ptr<EffectContext> entry =
        effect->MakeContext(effect, playerId, source, queue, context.State);
    // The state's counter is asked only when no id was given, so a given id uses up none.
    entry->Id = effectId ? *effectId : context.State.NextEffectId();
    context.AddEffect(std::move(entry));
}

void EffectsExtension::AddEffect(GameContext& context, const EffectPtr& effect, const GameCard* source,
                                 EffectQueueEnum queue) {
    AddEffect(context, effect, source, effect->ExecutingPlayerId(context.State, source), queue);
}

void EffectsExtension::ResolveEffectsQueue(GameContext& context, bool allowEffectsWithNoTargets,
                                           EffectInputs inputs) {
    if (ResolveUpToPass(context, allowEffectsWithNoTargets, std::move(inputs))) context.Pass();
}

bool EffectsExtension::ResolveUpToPass(GameContext& context, bool allowEffectsWithNoTargets,
                                       EffectInputs inputs) {
    return Resolution(context, allowEffectsWithNoTargets, std::move(inputs)).Run();
}

void EffectsExtension::ResolveStackedEffects(GameContext& context, const std::vector<int>& effectContextIds) {
    Resolution resolution(context, false, {});
    // StartStacked has already executed the first effect when Run begins. If nothing could be
    // stacked, the queue is left as it is and no pass follows.
    if (resolution.StartStacked(effectContextIds) && resolution.Run()) context.Pass();
}

namespace {

void showPlayers(GameContext& context) {
    if (!context.RecordsActions) return;
    for (const GamePlayer& player : context.State.Players()) context.ShowPlayer(player.PlayerId());
}

// Takes back what continuous abilities have given.
void cleanUpContinuous(GameContext& context) {
    GameState& state = context.State;
    // The owners must be noted before the removal, since afterwards nothing tells whose cards had
    // a bonus. The cards are shown after it, so that their views carry the values without the
    // bonuses.
    std::vector<int> propertyOwners, buffOwners;
    if (context.RecordsActions) {
        for (const CardProperty& property : state.CardProperties.AllProperties(BuffTiming::Continuous))
            propertyOwners.push_back(property.OwnerId);
        for (const BuffBase& buff : state.CardBuffs.AllBuffs(BuffTiming::Continuous))
            buffOwners.push_back(buff.OwnerId);
    }
    const auto anybody = [](int) { return true; };
    state.CardBuffs.RemoveAll(BuffTiming::Continuous, anybody);
    state.CardProperties.RemoveAll(BuffTiming::Continuous, anybody);
    state.PlayerProperties.RemoveAll(BuffTiming::Continuous, anybody);
    showPlayers(context);
    context.ShowCards(propertyOwners);
    context.ShowCards(buffOwners);
}

void applyContinuous(GameContext& context) {
    // Gathered before the first ability is activated, so the choice of sources does not depend on
    // what the abilities do.
    const CardList sources = context.State.GetCards(
        CardLocation::InPlay, [](const GameCard& card) { return card.Definition->HasContinuousAbility; });
    for (const GameCard& source : sources) {
        for (const ContinuousAbility* ability : source.Definition->ContinuousAbilities)
            ability->Activate(context, source);
    }
    showPlayers(context);
}

// The waiting questions as the game stands now.
void askAnew(GameState& state) {
    // A prompt whose effect has gone is left out. The others are built again in the same order,
    // for the same queue and player.
    std::vector<EffectInfoPtr> prompts;
    for (const EffectInfoPtr& prompt : state.EffectsQueue())
        if (const EffectContextPtr effect = state.GetEffectContext(prompt->Id))
            prompts.push_back(effect->GetEffectInfo(state));
    state.SetResolvingTriggers(state.ResolvingQueue(), state.ResolvingPlayerId(), std::move(prompts));
}

} // namespace

int EffectsExtension::ResolveContinuousEffects(GameContext& context) {
    GameState& state = context.State;
    int taken = 0;
    bool hasBroken = false;
    while (state.PlayerContinuousNeedUpdate || state.CardContinuousNeedUpdate) {
        // Each round takes everything back before it is given again, so bonuses do not add up from
        // one round to the next.
        cleanUpContinuous(context);
        // The counter before is subtracted and the counter after is added: -40 + 43 gives 3 ids.
        // Each round starts this sum again, so the result is that of the last round alone.
        taken = -state.PeekNextEffectId();
        if (state.HasContinuousInGame) applyContinuous(context);
        taken += state.PeekNextEffectId();
        // Cleared after the abilities have run, so their own changes do not start another round,
        // but before Break, so that a flag raised by the breaking champions does.
        state.PlayerContinuousNeedUpdate = state.CardContinuousNeedUpdate = false;
        // Champions that lived by a bonus which has gone break, and that may change the rest again.
        const CardList broken = state.GetCards(CardLocation::InPlay, [&](const GameCard& card) {
            return card.IsChampion() && card.IsBroken(state);
        });
        if (broken.empty()) break;
        context.Break(broken);
        hasBroken = true;
    }
    // Waiting prompts may still offer a champion that has just been broken. Without a break they
    // are kept as they are.
    if (hasBroken && state.ResolvingTriggers()) askAnew(state);
    return taken;
}

const EffectInfo& WaitingPrompt(const GameState& state, int effectContextId) {
    // The caller gets a reference to a prompt that the state holds, so it should not be kept
    // across a call that replaces the prompts.
    for (const EffectInfoPtr& prompt : state.EffectsQueue())
        if (prompt->Id == effectContextId) return *prompt;
    throw zub::InvalidOperationError("No prompt waits for the effect " + std::to_string(effectContextId));
}

} // namespace QueltServerCore
