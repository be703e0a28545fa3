/*
 * Scores a position for one player by estimating how combat will end. Rating puts its own attack
 * and block scoring into StateRating; both predict a damage total, let resolveCombatDamage divide
 * the champions into alive and dead, and give champion points for the living alone. EvalState and
 * DebugEvalState each build a fresh Rating from this evaluator, so the number and the text follow
 * the same rules.
 */
#include "ai/VaskAi1StateEval.h"

#include "ai/StateRating.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

float sumPoints(const Fighters& fighters) {
    float sum = 0;
    for (const Fighter& fighter : fighters) sum += fighter.Points;
    return sum;
}

class Rating : public StateRating {
public:
    using StateRating::StateRating;

private:
    // The damage meets the most valuable champions first; only those that it breaks use it up.
    Outcome resolveCombatDamage(int damage, Fighters champions) const {
        std::ranges::stable_sort(champions, std::greater(), &Fighter::Points);
        Outcome outcome;
        for (const Fighter& champion : champions)
            if (champion.Defense > damage || champion.Is(PropertyId::Unbreakable)) {
                outcome.Alive.push_back(champion);
            } else {
                // Damage 5 against Defense 4, 3 and 1, in order of points, breaks the first,
                // leaves 1, passes over the second and breaks the third. Defense equal to the
                // remaining damage breaks, so Defense 0 does so even at damage 0.
                outcome.Dead.push_back(champion);
                damage -= champion.Defense;
            }
        return outcome;
    }

    // The entries are worth 0 points and serve to name the losses.
    void addDead(const Fighters& dead, int playerId, const char* label) {
        for (const Fighter& fighter : dead) add(0, playerId, [&] { return label + fighter.Card->Name(); });
    }

    void addAttack(const Fighters& attackers, const GamePlayer& player) override {
        const int playerId = player.PlayerId();
        Outcome outcome{attackers, {}};
        if (!areAllUnbreakable(attackers))
            outcome = resolveCombatDamage(threatTo(attackers, state_.OtherPlayer(playerId)), attackers);
        addFighters(outcome.Alive, playerId, "Attack: ");
        add(static_cast<float>(SumOffense(outcome.Alive)), playerId, [] { return "Attack bonus"; });
        addDead(outcome.Dead, playerId, "AttackDead: ");
        // Gold counts only if the attack keeps some points: attackers worth 5 and 3 that lose the
        // 5 keep 2, but if both break the gold adds nothing.
        if (sumPoints(attackers) - sumPoints(outcome.Dead) > 0)
            add(weights_.POINTS_GOLD * static_cast<float>(player.Gold), playerId, [] { return "Gold"; });
    }

    // An opponent with gold is expected to bring in champions, and not to rely on blockers.
    int threatTo(const Fighters& attackers, const GamePlayer& opponent) const {
        return opponent.Gold >= 1 ? ambush(attackers, opponent.PlayerId())
                                  : strongestBlocker(attackers, opponent.PlayerId());
    }

    void addBlock(const Fighters& blockers, const GamePlayer& player) override {
        const int playerId = player.PlayerId();
        const int damage = SumOffense(combatants(state_.OtherPlayer(playerId).PlayerId()));
        const Outcome outcome = resolveCombatDamage(damage, blockers);
        addFighters(outcome.Alive, playerId, "Block: ");
        addDead(outcome.Dead, playerId, "BlockDead: ");
        const int left = player.Health - healthLost(blockers, playerId);
        // Health 3 with 3 lost leaves 0, which scores deadPlayer in place of the weighted health.
        add(left < 1 ? deadPlayer : weights_.POINTS_HEALTH * static_cast<float>(left), playerId,
            [] { return "Health"; });
    }
};

} // namespace

float VaskAi1StateEval::EvalState(const GameState& state, int playerId) {
    return Rating(*this, state, playerId).Score();
}

std::string VaskAi1StateEval::DebugEvalState(const GameState& state, int playerId) {
    return Rating(*this, state, playerId).Describe();
}

} // namespace QueltServerCore
