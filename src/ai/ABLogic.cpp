/*
 * Searches attacks and blocks by minimax: EvalAttack keeps the set of attackers with the highest
 * value, where the value of a set is the lowest that EvalBlock finds among the answers to it.
 * ResolveCombat makes a new board from each pair tried, and that board is either rated by the
 * setup's EvalFunc or, while depth is left, attacked again. Nothing is kept between calls and the
 * boards passed in stay as they are. Champions are told apart by the address of their definition,
 * so lists of attackers and blockers must point to the same objects as the board.
 */
#include "ai/ABLogic.h"

#include "foundation/Logging.h"

#include <algorithm>
#include <cmath>

namespace QueltServerCore::ABLogic2 {

namespace {

constexpr float won = 10'000'000;

float valueOf(const ChampionState& champion) {
    switch (champion.Position) {
    case CardPosition::Expended:
        return champion.Def->ExpendedChampionValue / 10;
    case CardPosition::Flipped:
        return (champion.Def->ChampionValue - 1) / 10;
    default:
        return champion.Def->ChampionValue / 10;
    }
}

float valueOf(const std::vector<ChampionState>& champions) {
    float value = 0;
    for (const ChampionState& champion : champions) value += valueOf(champion);
    return value;
}

int sum(const ChampionDefs& champions, int ChampionDef::*strength) {
    int total = 0;
    for (const ChampionDef* champion : champions) total += champion->*strength;
    return total;
}

// The order decides ties. For A before B, AllCombinations gives BA, A, B and then nobody, and
// MaxOf keeps the first of equal scores, so larger sets with the more valuable champions win.
ChampionDefs byValue(const std::vector<ChampionState>& champions, auto&& test) {
    ChampionDefs found;
    for (const ChampionState& champion : champions)
        if (test(champion)) found.push_back(champion.Def);
    std::ranges::stable_sort(found, std::greater(), &ChampionDef::ChampionValue);
    return found;
}

std::string textOf(const ChampionDefs& champions) {
    std::vector<std::string> texts;
    for (const ChampionDef* champion : champions) texts.push_back(champion->ToString());
    return ABLogic::tos(texts);
}

// The fighters take the damage, and those who are left are turned. They stay together, before or after the
// others.
std::vector<ChampionState> repositionAndBreak(const std::vector<ChampionState>& champions,
                                              const ChampionDefs& fighters, int damage,
                                              CardPosition position) {
    std::vector<ChampionState> fighting, others;
    for (const ChampionState& champion : champions)
        (std::ranges::find(fighters, champion.Def) != fighters.end() ? fighting : others).push_back(champion);
    // This has to be known before BestBreak, which reorders the fighters and may remove the front
    // one. Of A, B and C, the fighters B and C end up after A, but A and C end up before B.
    const bool fightersFirst = !fighting.empty() && fighting.front().Def == champions.front().Def;
    fighting = ABLogic::BestBreak(std::move(fighting), damage);
    for (ChampionState& survivor : fighting) survivor.Position = position;
    others.insert(fightersFirst ? others.begin() : others.end(), fighting.begin(), fighting.end());
    return others;
}

} // namespace

std::string ChampionDef::ToString() const {
    return zub::Format("({0},{1},V:{2},exV:{3})", Offense, Defense, ChampionValue, ExpendedChampionValue);
}

// The weight of a side's champions drops steeply once health is below 10: it is about 0.79 at 20,
// 0.29 at 10 and 0.03 at 9. For high health it approaches 1.6.
float ABSetup::fx(float health) {
    if (health < 10) return static_cast<float>(std::pow(static_cast<double>(health / 10), 10)) / 12;
    return (health - 15) / (health + 6) + 0.6f;
}

float ABSetup::Evaluate(const BoardState& board) {
    // All boards with a beaten blocker score the same, whatever else is on them, so the search
    // keeps the first attack that forces one.
    if (board.BlockerHealth < 1) return won;
    const auto attacker = static_cast<float>(board.AttackerHealth),
               blocker = static_cast<float>(board.BlockerHealth);
    return valueOf(board.AttackerChampions) * fx(attacker) + attacker -
           valueOf(board.BlockerChampions) * fx(blocker) - blocker;
}

ChampionDefs ABLogic::GetValidAttackers(const BoardState& state) {
    return byValue(state.AttackerChampions, [](const ChampionState& champion) {
        return champion.Position == CardPosition::Prepared &&
               (!champion.Is(PropertyId::Deploying) || champion.Is(PropertyId::Blitz));
    });
}

ChampionDefs ABLogic::GetValidBlockers(const BoardState& state, const ChampionDefs& attackers) {
    const auto allAre = [&](PropertyId property) {
        // all_of is true for an empty list; without the first test, an attack by nobody would
        // count as unblockable and airborne.
        return !attackers.empty() && std::ranges::all_of(attackers, [&](const ChampionDef* attacker) {
            return attacker->Data.Is(property);
        });
    };
    // One attacker without the property makes the whole group blockable. An empty result still
    // leaves one choice, the empty set, so EvalBlock rates the attack as unblocked.
    if (allAre(PropertyId::Unblockable)) return {};
    const bool mustFly = allAre(PropertyId::Airborne);
    return byValue(state.BlockerChampions, [&](const ChampionState& champion) {
        return champion.Position == CardPosition::Prepared && (!mustFly || champion.Is(PropertyId::Airborne));
    });
}

std::vector<ChampionState> ABLogic::BestBreak(std::vector<ChampionState> champions, int damage) {
    // This holds damage by reference and compares with the full amount, so the sort must be done
    // before the loop below lowers it.
    const auto stays = [&](const ChampionState& champion) { return champion.Def->Data.Defense > damage; };
    // Those that the damage could break come first, and within each group the higher CombatValue.
    // With 4 damage on defenses 3, 2 and 6 in that order, the first breaks, the second takes the
    // remaining 1 and moves behind the third.
    std::ranges::stable_sort(champions, [&](const ChampionState& a, const ChampionState& b) {
        if (stays(a) != stays(b)) return stays(b);
        return a.Def->Data.CombatValue > b.Def->Data.CombatValue;
    });
    auto first = champions.begin();
    // The test for zero keeps champions without defense whole when no damage is dealt.
    while (damage != 0 && first != champions.end() && damage >= first->Def->Data.Defense)
        damage -= first++->Def->Data.Defense;
    champions.erase(champions.begin(), first);
    if (damage != 0 && !champions.empty()) { // the next one takes the rest, and goes last
        if (!champions.front().Is(PropertyId::Unbreakable)) champions.front().Damage += damage;
        std::rotate(champions.begin(), champions.begin() + 1, champions.end());
    }
    return champions;
}

BoardState ABLogic::ResolveCombat(const BoardState& start, const ChampionDefs& attackers,
                                  const ChampionDefs& blockers) {
    const int damage = sum(attackers, &ChampionDef::Offense);
    // An attack without offense changes nothing: the attackers are not even turned, and blockers
    // deal no damage back. EvalBlock relies on this when it looks at a single choice.
    if (damage == 0) return start;
    BoardState result = start;
    result.AttackerChampions = repositionAndBreak(
        start.AttackerChampions, attackers, sum(blockers, &ChampionDef::Offense), CardPosition::Expended);
    if (blockers.empty()) {
        result.BlockerHealth -= damage;
        return result;
    }
    result.BlockerChampions =
        repositionAndBreak(start.BlockerChampions, blockers, damage, CardPosition::Flipped);
    // Only attackers with Breakthrough count here, against the defense of all blockers together.
    // If one with offense 5 attacks beside a plain one with 3, and the blockers have defense 4, 1
    // point gets through. The max keeps a negative rest from adding health.
    int breakthrough = 0;
    for (const ChampionDef* attacker : attackers)
        if (attacker->Data.Is(PropertyId::Breakthrough)) breakthrough += attacker->Offense;
    result.BlockerHealth -= std::max(0, breakthrough - sum(blockers, &ChampionDef::Defense));
    return result;
}

// Attacking with nobody is among the choices, so the list is never empty and the result is never
// worse than leaving the board as it is.
ABMove ABLogic::EvalAttack(const ABSetup& setup, int depth, const BoardState& state) {
    return MaxOf(
        AllCombinations(GetValidAttackers(state)),
        [&](const ChampionDefs& attackers) { return EvalBlock(setup, depth, state, attackers).EvalValue; },
        [](float value, const ChampionDefs* best) {
            // The pointer leads into the temporary list of combinations, so the set is copied
            // while that list still exists.
            return ABMove{value, *best};
        });
}

ABMove ABLogic::EvalBlock(const ABSetup& setup, int depth, const BoardState& state,
                          const ChampionDefs& attackers) {
    const auto log = [&](const char* format, const ChampionDefs& blockers, float value) {
        if (setup.LogDebug) zub::ZubLogger::Log(format, textOf(attackers), textOf(blockers), value);
    };
    // Attacking with nobody ends the line of play, even when depth is left.
    if (attackers.empty()) {
        const float value = setup.EvalFunc(state);
        log("EvalBlock att:{0} blo:{1} v:{2}", {}, value);
        return {value, {}};
    }
    std::vector<ChampionDefs> choices = AllCombinations(GetValidBlockers(state, attackers));
    // Without damage nothing changes, whoever blocks. To look at each would take hours.
    if (sum(attackers, &ChampionDef::Offense) == 0) choices.resize(1);
    return MinOf(
        choices,
        [&](const ChampionDefs& blockers) {
            const BoardState after = ResolveCombat(state, attackers, blockers);
            // A depth of 2 allows a second attack. Surviving attackers are expended and surviving
            // blockers flipped by then, so only those that stayed out of the first combat can take
            // part.
            const float value =
                depth > 1 ? EvalAttack(setup, depth - 1, after).EvalValue : setup.EvalFunc(after);
            log("EvalBlock att:{0} blo:{1} v:{2}", blockers, value);
            return value;
        },
        [&](float value, const ChampionDefs* best) {
            log("FINALEvalBlock att:{0} blo:{1} v:{2}", *best, value);
            return ABMove{value, *best};
        });
}

} // namespace QueltServerCore::ABLogic2
