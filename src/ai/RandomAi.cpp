#include "ai/RandomAi.h"

#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "foundation/ListExtensions.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

template <class T>
const T& pickOne(const std::vector<T>& list, zub::ZubRandom& random) {
    return list[static_cast<std::size_t>(random.Range(static_cast<int>(list.size())))];
}

GameMovePtr chooseTargets(const TargetedEffectInfo& prompt, zub::ZubRandom& random) {
    std::vector<EffectTarget> targets = prompt.Targets;
    zub::ShuffleList(targets, random);
    const int offered = static_cast<int>(targets.size());
    const int least = std::min(prompt.Optional ? 0 : prompt.MinTargets, offered);
    const int most = std::max(std::min(prompt.MaxTargets, offered), least);
    targets.resize(static_cast<std::size_t>(least + random.Range(most - least + 1)));
    return std::make_shared<ResolveTargetedEffectMove>(prompt.Id, std::move(targets));
}

GameMovePtr chooseAlternative(const ChoiceEffectInfo& prompt, zub::ZubRandom& random) {
    std::vector<int> available;
    for (std::size_t i = 0; i < prompt.Choices.size(); ++i)
        if (prompt.Choices[i].Available) available.push_back(static_cast<int>(i));
    if (available.empty()) available = {0};
    return std::make_shared<ResolveChoiceEffectMove>(prompt.Id, pickOne(available, random));
}

GameMovePtr splitDamage(const AssignDamageEffectInfo& prompt) {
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
    std::vector<GameMovePtr> moves{std::make_shared<PassMove>()};
    std::vector<int> attackers, blockers;
    context.VisitActions([&](const GameCard& card, CardActions can) {
        if (can.Play) moves.push_back(std::make_shared<PlayCardMove>(card.Id, EffectInputs{}, false));
        if (can.UsePowers)
            for (const CardPower& power : card.GetAvailablePowers(context.State))
                moves.push_back(std::make_shared<PlayPowerMove>(power.Id, nullptr));
        if (can.Attack && random_.Range(2)) attackers.push_back(card.Id);
        if (can.Block && random_.Range(2)) blockers.push_back(card.Id);
    });
    if (!attackers.empty())
        moves.push_back(std::make_shared<DeclareAttackersMove>(attackers, random_.Range(3) == 0));
    if (!blockers.empty()) moves.push_back(std::make_shared<DeclareBlockersMove>(blockers));
    return pickOne(moves, random_);
}

} // namespace QueltServerCore
