/*
 * Estimates a fight from numbers alone. Combatant takes a champion's values out of the game state
 * once, and ResolveCombatDamage works on those without asking the state again. It pools the damage
 * of the other side and spends it in the order given, so that order decides who dies.
 */
#include "ai/Combatant.h"

#include "engine/GameState.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

// Defense can be zero or less when the damage has caught up with it.
Combatant::Combatant(const GameCard& champion, const GameState& state)
    : Id(champion.Id), Offense(champion.Offense(state, true)),
      Defense(champion.Defense(state) - champion.Damage(state)),
      DeathTouch(champion.Is(state, PropertyId::DeathTouch)),
      Breakthrough(champion.Is(state, PropertyId::Breakthrough)),
      Unbreakable(champion.Is(state, PropertyId::Unbreakable)),
      Unblockable(champion.Is(state, PropertyId::Unblockable)),
      Airborne(champion.Is(state, PropertyId::Airborne)) {}

std::string Combatant::ToString() const {
    return fmt::format("{}:{}", Offense, Defense);
}

CombatExtensions::CombatResolutionResult
CombatExtensions::ResolveCombatDamage(const std::vector<Combatant>& myChampions,
                                      const std::vector<Combatant>& oppChampions) {
    int deadlyTouches = 0, damage = 0, oppDefense = 0;
    for (const Combatant& opponent : oppChampions) {
        if (opponent.DeathTouch) deadlyTouches += opponent.Offense;
        damage += opponent.Offense;
        oppDefense += opponent.Defense;
    }
    CombatResolutionResult result;
    int breakthrough = 0;
    // Damage 5 against defenses 3, 4 and 2 breaks the first; the 2 left over break neither of the
    // others.
    for (const Combatant& champion : myChampions) {
        if (champion.Breakthrough) breakthrough += champion.Offense;
        bool survives = champion.Unbreakable;
        // One point of deadly damage breaks one champion whatever its defense. An unbreakable
        // champion uses up none.
        if (!survives && deadlyTouches >= 1) {
            --deadlyTouches;
        } else if (!survives) {
            survives = damage < champion.Defense;
            damage -= champion.Defense;
        }
        (survives ? result.Survivors : result.Dead).push_back(champion);
    }
    const bool breaksThrough = std::ranges::any_of(myChampions, &Combatant::Breakthrough);
    // The defense of the others may be negative, so without the check a side that has no such
    // champion could seem to break through. Offense 5 against defense 3 gives 2.
    if (breaksThrough) result.Breakthrough = std::max(breakthrough - oppDefense, 0);
    return result;
}

} // namespace QueltServerCore
