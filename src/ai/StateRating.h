#pragma once

#include "engine/GameState.h"

#include <fmt/core.h>
#include <string>
#include <vector>

namespace QueltServerCore {

class VaskAi2StateEval;

// A champion with its values after buffs, which are worked out once.
struct Fighter {
    Fighter(const GameCard& card, const GameState& state, const VaskAi2StateEval& weights);

    const GameCard* Card;
    int Offense, Defense, Damage, ControllerId;
    PropertySet Properties;
    float Points; // what it is worth in play

    bool Is(PropertyId property) const { return Properties[static_cast<std::size_t>(property)]; }
    bool IsCombatant() const { return Is(PropertyId::Attacker) || Is(PropertyId::Blocker); }
};

using Fighters = zub::ShortList<Fighter, 12>;

// Whether the champion goes back to its owner at the end of the turn, or breaks then.
bool IsBorrowed(const GameCard& champion, int controllerId, const GameState& state);
bool IsToBreak(const GameCard& card, const GameState& state);

int SumOffense(const Fighters& fighters);
int SumDefense(const Fighters& fighters);

// Adds up the terms of one position for both players. Evaluators agree on what cards and health are worth;
// each has its own estimate of the combat under way.
class StateRating {
public:
    StateRating(const VaskAi2StateEval& weights, const GameState& state, int playerId);
    virtual ~StateRating() = default;

    // The player's points less the opponent's.
    float Score();
    // The same, told term by term.
    std::string Describe();

protected:
    static constexpr float deadPlayer = -100000000;

    struct Outcome {
        Fighters Alive, Dead;
    };

    const VaskAi2StateEval& weights_;
    const GameState& state_;

    virtual void addGold(const GamePlayer&) {}
    virtual void addAttack(const Fighters& attackers, const GamePlayer& player) = 0;
    virtual void addBlock(const Fighters& blockers, const GamePlayer& player) = 0;

    // `label` makes the term's name; it is asked only when somebody reads it.
    template <class Label>
    void add(float value, int playerId, Label label) {
        Side& side = playerId == mine_.PlayerId ? mine_ : theirs_;
        side.Total += value;
        if (keepsLog_) side.Log += fmt::format("{} {:.2f}\n", label(), value);
    }
    void addFighters(const Fighters& fighters, int playerId, const char* label);

    static bool areAllUnbreakable(const Fighters& fighters);
    bool areBlockersDeclared() const;
    Fighters combatants(int playerId) const;
    // The most that one blocker, declared or possible, deals to the attackers of the other player.
    int strongestBlocker(const Fighters& attackers, int blockingPlayerId) const;
    // What champions in hand can bring in that are stronger than all attackers together.
    int ambush(const Fighters& attackers, int blockingPlayerId) const;
    // The health that the combat will cost the player.
    int healthLost(const Fighters& blockers, int playerId) const;

private:
    struct Side {
        int PlayerId;
        float Total = 0;
        std::string Log;
    };

    Side mine_, theirs_;
    bool keepsLog_ = false;
    Fighters inPlay_;

    void addHands();
    void addIdleChampions();
    void addDiscardPiles();
    void addPlayer(int playerId);
};

} // namespace QueltServerCore
