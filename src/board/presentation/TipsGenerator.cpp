/*
 * Picks short advice for the player from the phase and the game state. GetPhaseTips sends each
 * phase to its own method, and within a method the first condition that fits decides the tip, so
 * the order of the tests is their priority. The block phases also resolve the combat as an
 * estimate and put its losses into words. BlockOppEvents shares the work of Block by passing it
 * the blockers that already stand in the state.
 */
#include "board/presentation/TipsGenerator.h"

#include "ai/Combatant.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/Mulligan.h"
#include "engine/GameContext.h"
#include "engine/GamePhase.h"
#include "engine/GameState.h"
#include "engine/PhaseInfo.h"
#include "foundation/Format.h"

#include <algorithm>

using namespace QueltServerCore;

namespace quelt {

namespace {

using Lines = TipsGenerator::Lines;

// An empty list has nothing that all could share.
bool every(const CardList& cards, const GameState& state, PropertyId property) {
    return !cards.empty() &&
           std::ranges::all_of(cards, [&](const GameCard& card) { return card.Is(state, property); });
}

// The current player is taken as the attacker and the next player as the defender, throughout
// these tips.
CardList attackers(const GameState& state) {
    return state.GetCombatants(state.CurrentPlayerId());
}

CardList defenders(const GameState& state) {
    return state.GetCombatants(state.NextPlayerId());
}

int totalOffense(const CardList& cards, const GameState& state) {
    int sum = 0;
    for (const GameCard& card : cards) sum += card.Offense(state, true);
    return sum;
}

// The callers read Survivors and Dead as those of the first list. To learn the losses of the other
// side, call it again with the lists swapped.
CombatExtensions::CombatResolutionResult estimate(const CardList& ours, const CardList& theirs,
                                                  const GameState& state) {
    const auto reduced = [&state](const CardList& cards) {
        std::vector<Combatant> combatants;
        for (const GameCard& card : cards) combatants.emplace_back(card, state);
        return combatants;
    };
    return CombatExtensions::ResolveCombatDamage(reduced(ours), reduced(theirs));
}

// How many of a side are left, as a word: "No", "All", "Some".
std::string howManyBreak(const CombatExtensions::CombatResolutionResult& result, std::size_t count) {
    // The word stands for the dead: of three cards, three survivors give "No", three dead give
    // "All", and one dead gives "Some".
    if (result.Survivors.size() == count) return "No";
    return result.Dead.size() == count ? "All" : "Some";
}

// Looks for the effect by its type among those in the state. An entry whose Effect is null does
// not count, as the cast then gives null.
bool hasMulligan(const GameState& state) {
    return std::ranges::any_of(state.Effects(), [](const EffectContextPtr& waiting) {
        return dynamic_cast<const Mulligan*>(waiting->Effect.get()) != nullptr;
    });
}

std::string damageLine(int damage) {
    return zub::Format("You will receive {0} damage.", damage);
}

} // namespace

TipsGenerator::PhaseTipsResult TipsGenerator::GetPhaseTips(GamePhaseEnum phase, const State& state,
                                                           const Ids& blockerIds) {
    switch (phase) {
    case GamePhaseEnum::Cur_MainPhase:
        return {Main(state)};
    case GamePhaseEnum::Opp_EndPhase:
        return {End(state)};
    case GamePhaseEnum::Attack_Cur_Events:
        return {AttackCurEvents()};
    case GamePhaseEnum::Attack_Opp_Events:
        return {AttackOppEvents(state)};
    case GamePhaseEnum::Block:
        return {Block(state, blockerIds)};
    case GamePhaseEnum::Block_Cur_Events:
        return {BlockCurEvents(state)};
    case GamePhaseEnum::Block_Opp_Events:
        return {BlockOppEvents(state)};
    default:
        return {};
    }
}

Lines TipsGenerator::Main(const State& state) {
    // Comes before the test for triggers, so a waiting mulligan gets its tip even while triggers
    // resolve.
    if (hasMulligan(state)) return {"Mulligan to ensure you can spend your gold for the next few turns"};
    if (state.ResolvingTriggers()) return {};
    if (state.ActingPlayer().Gold != 0)
        return {"Your main phase is the only time you can play champions without Ambush."};
    return {"When you pass, your opponent will either make a play or start their turn."};
}

// The advice is for the next player, whose turn is about to start, while the current player is the
// opponent who ends theirs.
Lines TipsGenerator::End(const State& state) {
    if (state.ActionTaken) return {"Since you made a play, your opponent may respond or end the turn."};
    const PhaseInfo phase(GameContext(state), true);
    // Also true when there are no action cards at all, so the player gets no advice to play
    // something they cannot.
    if (std::ranges::none_of(phase.ActionCards, &ActionCard::CanPlay)) return {};
    // Asks for gold on the player's side, none on the opponent's, and a way to spend it. If one is
    // lacking, the general tip follows.
    if (state.NextPlayer().Gold >= 1 && state.CurrentPlayer().Gold == 0 && phase.CanSpendGold())
        return {"You should spend your gold now before starting your turn."};
    return {"Play any ambush champions or events."};
}

Lines TipsGenerator::AttackCurEvents() {
    return {"We recommend you skip this phase - you can respond to your opponent later."};
}

Lines TipsGenerator::AttackOppEvents(const State& state) {
    const CardList attacking = attackers(state);
    // Without this, an empty attack would fall through to the last tip, which speaks of an
    // attacker.
    if (attacking.empty()) return {};
    // Unblockable and Airborne must hold for all attackers, since one ordinary attacker can still
    // be blocked as usual. For Breakthrough below, a single one is enough to matter.
    if (every(attacking, state, PropertyId::Unblockable))
        return {"Unblockable attack, consider removing the attacker."};
    if (every(attacking, state, PropertyId::Airborne))
        return {"Airborne champions can only be blocked by other airborne champions."};
    if (std::ranges::any_of(
            attacking, [&state](const GameCard& card) { return card.Is(state, PropertyId::Breakthrough); }))
        return {"Breakthrough champions deal excess damage to you when blocked."};
    return {"You may play an event to remove the attacker, or an ambush champion to block."};
}

// With blockers given it forecasts the losses of both sides, without them the damage to the
// player.
Lines TipsGenerator::Block(const State& state, const Ids& blockerIds) {
    CardList attacking = attackers(state);
    if (!blockerIds.empty()) {
        CardList blocking;
        // Ids that the state does not know are skipped, which is why the counts below use the size
        // of blocking and not that of blockerIds.
        for (int id : blockerIds)
            if (const GameCard* card = state.FindCard(id)) blocking.push_back(*card);
        const auto attack = estimate(attacking, blocking, state);
        // The first line counts attackers, the second blockers, each from an estimate with that
        // side in front.
        Lines lines{howManyBreak(attack, attacking.size()) + " attackers broken",
                    howManyBreak(estimate(blocking, attacking, state), blocking.size()) + " blockers broken"};
        if (attack.Breakthrough > 0)
            lines.push_back(zub::Format("Breakthrough damage: {0}", attack.Breakthrough));
        return lines;
    }
    // Full damage is the answer unless the opponent's events after the block are on and all
    // attackers count as blocked. With no attackers the sum is 0, and the line says 0 damage.
    if (!state.Phase().Is(GamePhaseEnum::Block_Opp_Events) || !every(attacking, state, PropertyId::Blocked))
        return {damageLine(totalOffense(attacking, state))};
    // Attackers can stay blocked though no blocker is left, and then only those with Breakthrough
    // do damage. With one of offense 5 that has it and one of 3 that has not, the player receives
    // 5.
    erase_if(attacking, [&state](const GameCard& card) { return !card.Is(state, PropertyId::Breakthrough); });
    const int damage = totalOffense(attacking, state);
    return {damage < 1 ? "Attack blocked. You will receive no damage." : damageLine(damage)};
}

Lines TipsGenerator::BlockCurEvents(const State& state) {
    const CardList attacking = attackers(state);
    const auto isUnblocked = [&state](const GameCard& card) { return !card.Is(state, PropertyId::Blocked); };
    // The test for an empty list is needed because all_of is true for one.
    if (!attacking.empty() && std::ranges::all_of(attacking, isUnblocked))
        return {"Now is a good time to increase your champion's offense as there are no blockers."};
    return {howManyBreak(estimate(attacking, defenders(state), state), attacking.size()) +
            " attackers will be broken"};
}

// Passes the defenders on as ids, which Block looks up again. If there are none, Block tells the
// damage instead.
Lines TipsGenerator::BlockOppEvents(const State& state) {
    Ids blockers;
    for (const GameCard& card : defenders(state)) blockers.push_back(card.Id);
    return Block(state, blockers);
}

} // namespace quelt
