/*
 * Deals the damage assigned in the state. ApplyDamage first copies the assignments that count,
 * split by kind of target, then fires the triggers of the dealing champions, hits players and
 * champions, and clears the state's list. Each hit leaves a buff, and a player's health falls at
 * once. Log entries and actions are made only while the context records actions; the hits
 * themselves are the same without it.
 */
#include "engine/DamageExtension.h"

#include "engine/effects/DamageEffects.h"
#include "engine/GameContext.h"
#include "foundation/ListExtensions.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

using Assignments = std::vector<DamageAssignment>;

int sumOf(const Assignments& assignments) {
    int sum = 0;
    for (const DamageAssignment& assignment : assignments) sum += assignment.Damage;
    return sum;
}

// What really hits: something, by a card and to a target that are still in the game.
Assignments takeAssignments(const GameState& state, TargetType type) {
    Assignments result;
    // A player target is not looked up, because its id is no card id. The result is a copy, so it
    // outlasts changes that triggers make to the state.
    for (const DamageAssignment& assignment : state.DamageAssignments())
        if (assignment.Damage > 0 && assignment.TargetType == type && state.FindCard(assignment.SourceId) &&
            (type == TargetType::Player || state.FindCard(assignment.TargetId)))
            result.push_back(assignment);
    return result;
}

// The champions are gathered first and triggered afterwards, so that a trigger cannot disturb the
// loop over the assignments. A champion that hits three targets still triggers once.
void triggerSources(GameContext& context) {
    const GameState& state = context.State;
    CardList sources;
    for (const DamageAssignment& assignment : state.DamageAssignments()) {
        const GameCard* card = assignment.Damage > 0 ? state.FindCard(assignment.SourceId) : nullptr;
        if (card && card->IsChampion() && card->Offense(state) > 0 &&
            std::ranges::find(sources, *card) == sources.end())
            sources.push_back(*card);
    }
    for (const GameCard& card : sources) context.DoTriggers(card, TriggerTime::DealsDamage);
}

// Fills the source's half of an entry. The target's half is left to the callers, who know the
// health after the hit.
DamageLogData describe(const GameCard& source, const DamageAssignment& assignment) {
    DamageLogData data;
    data.SourceName = source.Name();
    data.SourceStringId = source.StringId();
    data.Damage = assignment.Damage;
    return data;
}

void hitPlayer(GameContext& context, const DamageAssignment& assignment, std::vector<DamageLogData>& log) {
    const GameCard source = context.State.GetCard(assignment.SourceId);
    const int playerId = assignment.TargetId;
    context.AddPlayerBuff(PlayerDamageBuff(assignment.Damage, playerId, &source, BuffTiming::TillEndOfTurn));
    context.DoTriggers(source,
                       TriggerTime::DamagesAnOpponent); // its conditions see the health before the hit
    // Fetched only after the triggers, which may have changed the player. Two hits of 3 and 4 on a
    // health of 20 are logged with 17 and then 13.
    GamePlayer& player = context.State.EditPlayer(playerId);
    player.AddHealth(-assignment.Damage);
    if (context.RecordsActions) {
        DamageLogData& data = log.emplace_back(describe(source, assignment));
        data.TargetName = player.Name();
        data.TargetHealth = player.Health;
    }
    // The heal is as large as the assigned damage, even where that is more than the player had
    // left.
    if (source.Is(context.State, PropertyId::Righteous))
        QueueRighteousHeal(context, source, assignment.Damage);
}

void dealPlayerDamage(GameContext& context, const std::string& uiEffectId, const Assignments& assignments) {
    for (const auto& group : zub::GroupBy(assignments, &DamageAssignment::TargetId)) {
        const int playerId = group.first;
        std::vector<DamageLogData> log;
        for (const DamageAssignment& assignment : group.second) hitPlayer(context, assignment, log);
        // One action per player shows the sum, 7 for hits of 3 and 4, while the log keeps the
        // single hits.
        context.Show([&] {
            const EffectTarget target(context.State.GetPlayer(playerId));
            return DealDamageAction({{target, sumOf(group.second)}}, log, uiEffectId);
        });
        context.ShowPlayer(playerId);
    }
}

void hitCard(GameContext& context, const DamageAssignment& assignment, std::vector<DamageLogData>& log) {
    const GameState& state = context.State;
    const GameCard champion = state.GetCard(assignment.TargetId);
    // Nothing of the hit remains for such a champion: no buff, no log entry, no death touch and no
    // heal for the source.
    if (champion.Is(state, PropertyId::Undamageable)) return;
    const GameCard source = state.GetCard(assignment.SourceId);
    // Added before the log entry is made, so the health read there counts this hit.
    context.AddCardBuff(DamageBuff(assignment.Damage, champion.Id, &source, BuffTiming::TillEndOfTurn));
    if (context.RecordsActions) {
        DamageLogData& data = log.emplace_back(describe(source, assignment));
        data.TargetName = champion.Name();
        data.TargetStringId = champion.StringId();
        data.TargetHealth = champion.Health(state);
    }
    // The amount does not matter, a single point marks the champion. The mark lasts through
    // ResolveDamageResults and ends in DealDamageResolve.
    if (std::ranges::find(assignment.DamageType, DamageType::DeathTouch) != assignment.DamageType.end())
        context.AddCardProperty(CardProperties::Get(champion.Id, PropertyId::DeathTouched, false,
                                                    BuffTiming::TillEndOfCombat, nullptr));
    if (source.Is(context.State, PropertyId::Righteous))
        QueueRighteousHeal(context, source, assignment.Damage);
}

void dealCardDamage(GameContext& context, const std::string& uiEffectId, const Assignments& assignments) {
    std::vector<DamageLogData> log;
    for (const DamageAssignment& assignment : assignments) hitCard(context, assignment, log);
    // The hits are done by now; what follows is only for showing them. Unlike players, the
    // champions share one action.
    if (!context.RecordsActions) return;
    std::vector<std::pair<EffectTarget, int>> damage;
    std::vector<int> champions;
    for (const auto& [championId, group] : zub::GroupBy(assignments, &DamageAssignment::TargetId)) {
        champions.push_back(championId);
        damage.emplace_back(EffectTarget(championId, TargetType::Card), sumOf(group));
    }
    context.Show([&] { return DealDamageAction(std::move(damage), std::move(log), uiEffectId); });
    context.ShowCards(champions);
}

} // namespace

void DamageExtension::ApplyDamage(GameContext& context, const std::string& uiEffectId) {
    // Both lists are taken before the triggers run, so an assignment that a trigger adds is not
    // dealt in this pass.
    const Assignments toPlayers = takeAssignments(context.State, TargetType::Player),
                      toCards = takeAssignments(context.State, TargetType::Card);
    triggerSources(context);
    dealPlayerDamage(context, uiEffectId, toPlayers);
    dealCardDamage(context, uiEffectId, toCards);
    // What stayed in the list would be dealt again at the next call.
    context.State.ClearDamageAssignments();
}

} // namespace QueltServerCore
