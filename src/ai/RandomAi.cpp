/*
 * Plays by chance: it answers a random prompt while triggers are resolving, and otherwise takes a
 * random action. NextMove looks at the kind of the prompt and leaves the answer to one helper for
 * each kind, with a plain resolve for the rest. Without prompts, `act` first gathers the options
 * as small pairs and then builds a move for the one that is drawn. All draws come from the same
 * generator, so their order is part of the result.
 */
#include "ai/RandomAi.h"

#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "foundation/ListExtensions.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

template <class List>
const auto& pickOne(const List& list, zub::ZubRandom& random) {
    // The list must not be empty. The result refers into it, so the list has to outlive the use.
    return list[static_cast<std::size_t>(random.Range(static_cast<int>(list.size())))];
}

GameMovePtr chooseTargets(const TargetedEffectInfo& prompt, zub::ZubRandom& random) {
    std::vector<EffectTarget> targets = prompt.Targets;
    zub::ShuffleList(targets, random);
    const int offered = static_cast<int>(targets.size());
    const int least = std::min(prompt.Optional ? 0 : prompt.MinTargets, offered);
    // Never below `least`, so Range gets at least 1 even if the prompt has a maximum under its
    // minimum. With a minimum of 1, a maximum of 3 and two targets offered, one or two remain of
    // the shuffled list.
    const int most = std::max(std::min(prompt.MaxTargets, offered), least);
    targets.resize(static_cast<std::size_t>(least + random.Range(most - least + 1)));
    return std::make_shared<ResolveTargetedEffectMove>(prompt.Id, std::move(targets));
}

GameMovePtr chooseAlternative(const ChoiceEffectInfo& prompt, zub::ZubRandom& random) {
    std::vector<int> available;
    for (std::size_t i = 0; i < prompt.Choices.size(); ++i)
        if (prompt.Choices[i].Available) available.push_back(static_cast<int>(i));
    // Falls back to the first choice, as pickOne needs something to pick from.
    if (available.empty()) available = {0};
    return std::make_shared<ResolveChoiceEffectMove>(prompt.Id, pickOne(available, random));
}

GameMovePtr splitDamage(const AssignDamageEffectInfo& prompt) {
    // Nothing is random here: the first source goes to the first target, the second to the second,
    // and what is left over on either side stays out.
    std::vector<DamageAssignment> answer = prompt.Assignments;
    if (prompt.EventEffect)
        for (std::size_t i = 0; i < std::min(prompt.Sources.size(), prompt.Targets.size()); ++i)
            answer.push_back({prompt.Sources[i].CardId, prompt.Targets[i].Id, prompt.Targets[i].Type,
                              prompt.Sources[i].Damage, prompt.Sources[i].DamageType});
    return std::make_shared<ResolveAssignDamageEffectMove>(prompt.Id, std::move(answer));
}

} // namespace

GameMovePtr RandomAi::NextMove(const GameContext& context) {
    if (!context.State.ResolvingTriggers()) return act(context);
    const EffectInfoPtr& prompt = pickOne(context.State.EffectsQueue(), random_);
    if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(prompt.get()))
        return chooseTargets(*targeted, random_);
    if (const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(prompt.get()))
        return chooseAlternative(*choice, random_);
    if (const auto* split = dynamic_cast<const AssignDamageEffectInfo*>(prompt.get()))
        return splitDamage(*split);
    return std::make_shared<ResolveEffectMove>(prompt->Id);
}

GameMovePtr RandomAi::act(const GameContext& context) {
    // Only the move that is taken gets made: games of random players consist of little else.
    enum class Kind { Pass, Play, UsePower, Attack, Block };
    zub::ShortList<std::pair<Kind, int>, 16> options{{Kind::Pass, 0}};
    std::vector<int> attackers, blockers;
    context.VisitActions([&](const GameCard& card, CardActions can) {
        if (can.Play) options.push_back({Kind::Play, card.Id});
        if (can.UsePowers)
            for (const CardPower& power : card.GetAvailablePowers(context.State))
                options.push_back({Kind::UsePower, power.Id});
        // A coin is tossed for each champion, but the group that results is a single option. Two
        // playable cards, one power and some attackers make five options together with the pass,
        // which is always there and keeps the list from being empty.
        if (can.Attack && random_.Range(2)) attackers.push_back(card.Id);
        if (can.Block && random_.Range(2)) blockers.push_back(card.Id);
    });
    const bool isSeparate = !attackers.empty() && random_.Range(3) == 0;
    if (!attackers.empty()) options.push_back({Kind::Attack, 0});
    if (!blockers.empty()) options.push_back({Kind::Block, 0});
    const auto [kind, id] = pickOne(options, random_);
    switch (kind) {
    case Kind::Play:
        return std::make_shared<PlayCardMove>(id, EffectInputs{}, false);
    case Kind::UsePower:
        return std::make_shared<PlayPowerMove>(id, nullptr);
    case Kind::Attack:
        return std::make_shared<DeclareAttackersMove>(std::move(attackers), isSeparate);
    case Kind::Block:
        return std::make_shared<DeclareBlockersMove>(std::move(blockers));
    default:
        return std::make_shared<PassMove>();
    }
}

} // namespace QueltServerCore
