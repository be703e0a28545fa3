#pragma once

#include <string>
#include <vector>

namespace QueltServerCore {

class GameState;
struct GameCard;

// A champion reduced to what counts in a fight.
struct Combatant {
    Combatant(const GameCard& champion, const GameState& state);
    Combatant(int id, int offense, int defense, bool deathTouch, bool breakthrough, bool unbreakable)
        : Id(id), Offense(offense), Defense(defense), DeathTouch(deathTouch), Breakthrough(breakthrough),
          Unbreakable(unbreakable) {}

    int Id;
    int Offense;
    int Defense; // what it can still take before it breaks
    bool DeathTouch, Breakthrough, Unbreakable;
    bool Unblockable = false, Airborne = false;

    bool CanBeBlockedBy(const Combatant& blocker) const {
        return !Unblockable && (!Airborne || blocker.Airborne);
    }
    std::string ToString() const;
};

// A quick estimate of a combat, without effects and triggers.
struct CombatExtensions {
    struct CombatResolutionResult {
        std::vector<Combatant> Survivors, Dead; // of the side under attack, in the given order
        int Breakthrough = 0;                   // what that side deals past the other one
    };
    // What happens to `myChampions`, whom the damage of the others reaches in this order.
    static CombatResolutionResult ResolveCombatDamage(const std::vector<Combatant>& myChampions,
                                                      const std::vector<Combatant>& oppChampions);
};

} // namespace QueltServerCore
