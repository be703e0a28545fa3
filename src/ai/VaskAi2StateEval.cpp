/*
 * Rates a position by gold and by a forecast of the coming combat. Attackers and blockers each
 * face an estimated amount of damage, which splits them into survivors and dead, and both groups
 * then add their points to the rating. The public methods build a new Rating for each call, so no
 * score is carried over from one position to the next.
 */
#include "ai/VaskAi2StateEval.h"

#include "ai/StateRating.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

constexpr float goldInPool = 1000;
constexpr int safeHealth = 10; // below it every point lost in combat counts a lot

class Rating : public StateRating {
public:
    using StateRating::StateRating;

private:
    // What counts is having gold, not how much: 1 and 5 both add 1000.
    void addGold(const GamePlayer& player) override {
        add(player.Gold > 0 ? goldInPool : 0.0f, player.PlayerId(), [] { return "Gold"; });
    }

    // The damage meets the most valuable champions first; each one takes up its defense, dead or not.
    Outcome resolveCombatDamage(int damage, Fighters champions) const {
        std::ranges::stable_sort(champions, std::greater(), &Fighter::Points);
        Outcome outcome;
        for (const Fighter& champion : champions) {
            const bool lives = damage < champion.Defense || champion.Is(PropertyId::Unbreakable);
            (lives ? outcome.Alive : outcome.Dead).push_back(champion);
            // With 7 damage and defenses 4 and 5 in order of points, the first dies and leaves 3,
            // so the second lives. An unbreakable champion uses up damage in the same way and
            // shields those after it.
            damage -= champion.Defense;
        }
        return outcome;
    }

    void addSurvivors(const Fighters& alive, int playerId) {
        addFighters(alive, playerId, "Attack: ");
        add(static_cast<float>(SumOffense(alive)), playerId, [] { return "Attack bonus"; });
    }

    void addDead(const Fighters& dead, int playerId, const char* label) {
        for (const Fighter& fighter : dead) {
            // A card that acts from the discard pile keeps its full points, and this is tested
            // before the token rule. Other tokens are worth nothing once dead.
            float points = weights_.POINTS_DISCARD;
            if (fighter.Card->Definition->ActsFromDiscard)
                points = fighter.Points;
            else if (fighter.Is(PropertyId::Token))
                points = 0;
            add(points, playerId, [&] { return label + fighter.Card->Name(); });
        }
    }

    void addAttack(const Fighters& attackers, const GamePlayer& player) override {
        const int playerId = player.PlayerId();
        if (areAllUnbreakable(attackers)) return addSurvivors(attackers, playerId);
        const GamePlayer& opponent = state_.OtherPlayer(playerId);
        int threat = strongestBlocker(attackers, opponent.PlayerId());
        // The larger threat counts, not the sum: a blocker of 4 and an ambush of 6 make 6, or 4 if
        // the opponent has no gold.
        if (opponent.Gold > 0) threat = std::max(threat, ambush(attackers, opponent.PlayerId()));
        const Outcome outcome = resolveCombatDamage(threat, attackers);
        addSurvivors(outcome.Alive, playerId);
        addDead(outcome.Dead, playerId, "AttackDead: ");
    }

    void addBlock(const Fighters& blockers, const GamePlayer& player) override {
        const int playerId = player.PlayerId();
        const Fighters attackers = combatants(state_.OtherPlayer(playerId).PlayerId());
        if (attackers.empty() && blockers.empty()) return;
        // The offense of all attackers is pooled against the blockers, without regard to who
        // blocks whom.
        const Outcome outcome = resolveCombatDamage(SumOffense(attackers), blockers);
        addFighters(outcome.Alive, playerId, "Block: ");
        addDead(outcome.Dead, playerId, "BlockDead: ");

        const int lost = healthLost(blockers, playerId);
        if (lost == 0) return;
        // At 10 or more health left, the loss costs POINTS_HEALTH per point. Below that the health
        // left decides: from 12, a loss of 5 leaves 7 and costs 10000 * 3 = 30000.
        const int left = player.Health - lost;
        const float points = left >= safeHealth ? weights_.POINTS_HEALTH * static_cast<float>(-lost)
                                                : static_cast<float>(-10000 * (safeHealth - left));
        add(points, playerId, [] { return "Health"; });
    }
};

} // namespace

// The same points rank the victims when the search player splits damage.
float VaskAi2StateEval::GetInPlayCardPoints(const GameCard& champion, const GameState& state) {
    return Fighter(champion, state, *this).Points;
}

float VaskAi2StateEval::EvalState(const GameState& state, int playerId) {
    return Rating(*this, state, playerId).Score();
}

std::string VaskAi2StateEval::DebugEvalState(const GameState& state, int playerId) {
    return Rating(*this, state, playerId).Describe();
}

} // namespace QueltServerCore
