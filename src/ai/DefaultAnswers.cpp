/*
 * Builds an answer for whoever must act without weighing one against another. The prompt at the
 * head of the queue is told apart by its type and handed to choose, pickTargets or splitDamage,
 * which derived players can override. Without a prompt, LegalMoves::First finds the move. Answers
 * to prompts are not tried out here, whereas First executes a move on a copy of the game before it
 * returns it.
 */
#include "ai/DefaultAnswers.h"

#include "ai/LegalMoves.h"
#include "engine/effects/Mulligan.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "foundation/Errors.h"

#include <algorithm>

namespace QueltServerCore {

GameMovePtr DefaultAnswers::GetDefaultMove(const GameState& state) {
    if (state.GameEnded()) throw zub::InvalidOperationError("The game has ended");
    if (state.ResolvingTriggers()) return GetDefaultMove(*state.EffectsQueue().front(), state);
    return LegalMoves::First(GameContext(state)); // some effects forbid to pass
}

GameMovePtr DefaultAnswers::GetDefaultMove(const EffectInfo& prompt, const GameState& state) {
    if (const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(&prompt))
        return std::make_shared<ResolveChoiceEffectMove>(prompt.Id, choose(*choice));
    if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt))
        return std::make_shared<ResolveTargetedEffectMove>(prompt.Id, pickTargets(*targeted, state));
    if (const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(&prompt))
        return std::make_shared<ResolveAssignDamageEffectMove>(prompt.Id, splitDamage(*damage, state));
    // Prompts of none of the types above are answered with no more than their id.
    return std::make_shared<ResolveEffectMove>(prompt.Id);
}

int DefaultAnswers::choose(const ChoiceEffectInfo& prompt) {
    const auto choice = std::ranges::find(prompt.Choices, true, &ChoiceInfo::Available);
    if (choice == prompt.Choices.end())
        throw zub::InvalidOperationError("Sequence contains no matching element");
    // The index counts unavailable choices too: if the first is unavailable and the second is not,
    // the answer is 1.
    return static_cast<int>(choice - prompt.Choices.begin());
}

std::vector<EffectTarget> DefaultAnswers::pickTargets(const TargetedEffectInfo& prompt, const GameState&) {
    // The minimum may be higher than the number offered, and the copy below must not run past the
    // end: a minimum of 3 with two targets gives 2.
    const int count = std::clamp(prompt.MinTargets, 0, static_cast<int>(prompt.Targets.size()));
    return {prompt.Targets.begin(), prompt.Targets.begin() + count};
}

std::vector<DamageAssignment> DefaultAnswers::splitDamage(const AssignDamageEffectInfo& prompt,
                                                          const GameState&) {
    return prompt.Assignments;
}

bool DefaultAnswers::isMulligan(const EffectInfo& prompt, const GameState& state) {
    const EffectContextPtr effect = state.GetEffectContext(prompt.Id);
    // An effect that the state does not find counts as no mulligan.
    return effect && dynamic_cast<const Mulligan*>(effect->Effect.get());
}

std::vector<DamageAssignment> DefaultAnswers::splitLightningStorm(const AssignDamageEffectInfo& prompt,
                                                                  const GameState& state) {
    int rest = 6;
    const int playerId = state.ActingPlayer().PlayerId();
    std::vector<DamageAssignment> split;
    const auto assign = [&](int damage, int id, TargetType type) {
        split.push_back({prompt.SourceId, id, type, damage, {DamageType::Normal}});
    };
    std::vector<DamageTarget> champions = prompt.Targets;
    std::erase_if(champions, [&](const DamageTarget& target) {
        return target.Type != TargetType::Card || target.ControllerId == playerId;
    });
    // The lowest MaxDamage comes first, so that the six points cover as many champions in full as
    // they can. Equal ones keep the order offered.
    std::ranges::stable_sort(champions, {}, &DamageTarget::MaxDamage);
    for (const DamageTarget& champion : champions) {
        if (rest < 1) break;
        assign(std::min(champion.MaxDamage, rest), champion.Id, TargetType::Card);
        // Takes off the full MaxDamage, so rest falls below zero when a champion could take more
        // than was left. With 3, 1 and 4 the split is 1, 3 and 2, and the player gets nothing;
        // with just 3 and 1, the player gets 2.
        rest -= champion.MaxDamage;
    }
    if (rest > 0) assign(rest, state.OtherPlayer(playerId).PlayerId(), TargetType::Player);
    return split;
}

// The damage is not capped by what the target can take.
DamageAssignment Assign(const DamageSource& source, const DamageTarget& target) {
    return {source.CardId, target.Id, target.Type, source.Damage, {DamageType::Normal}};
}

} // namespace QueltServerCore
