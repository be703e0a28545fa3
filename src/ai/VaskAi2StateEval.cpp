#include "ai/VaskAi2StateEval.h"

#include "ai/VaskAi2Extensions.h"
#include "engine/effects/Ability.h"
#include "engine/effects/MovementEffects.h"
#include "engine/GamePhase.h"
#include "engine/GameState.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

constexpr float goldInPool = 1000;
constexpr float deadPlayer = -100000000;
constexpr int safeHealth = 10; // below it every point lost in combat counts a lot

// A card with its values after buffs, which are worked out once.
struct Fighter {
    Fighter(const GameCard& card, const GameState& state) : Card(&card) {
        const GameCard buffed = card.GetBuffedCard(state);
        Offense = std::max(buffed.OriginalOffense, 0);
        Defense = buffed.OriginalDefense;
        Damage = buffed.MarkedDamage;
        ControllerId = buffed.BaseControllerId;
    }

    const GameCard* Card;
    int Offense, Defense, Damage, ControllerId;
    float Points = 0;
};

using Fighters = std::vector<Fighter>;

template <class Test>
int sumOffense(const Fighters& fighters, Test test) {
    int sum = 0;
    for (const Fighter& fighter : fighters)
        if (test(fighter)) sum += fighter.Offense;
    return sum;
}

int sumOffense(const Fighters& fighters) {
    return sumOffense(fighters, [](const Fighter&) { return true; });
}

int sumDefense(const Fighters& fighters) {
    int sum = 0;
    for (const Fighter& fighter : fighters) sum += fighter.Defense;
    return sum;
}

bool hasDiscardAbility(const GameCard& card) {
    const auto worksThere = [](const Ability* ability) { return ability->ActiveInDiscardOnly; };
    return std::ranges::any_of(card.Definition->TriggeredAbilities, worksThere) ||
           std::ranges::any_of(card.Definition->Powers, worksThere);
}

bool isBorrowed(const Fighter& champion, const GameState& state) {
    if (champion.ControllerId == champion.Card->OwnerId) return false;
    return std::ranges::any_of(state.CardBuffs.All(), [&](const BuffBase& buff) {
        return buff.OwnerId == champion.Card->Id && buff.Kind == BuffKind::ControllerBuff &&
               buff.Duration == BuffTiming::TillEndOfTurn;
    });
}

bool isToBreak(const GameCard& card, const GameState& state) {
    return std::ranges::any_of(state.Effects(), [&](const EffectContextPtr& effect) {
        if (effect->Queue != EffectQueueEnum::DelayedEndOfTurnTrigger ||
            !dynamic_cast<const BreakTargetChampionEffect*>(effect->Effect.get()))
            return false;
        const auto& targets = static_cast<const TargetedEffectContext&>(*effect).Targets;
        return std::ranges::any_of(targets, [&](const EffectTarget& target) {
            return target.TargetType == TargetType::Card && target.Id == card.Id;
        });
    });
}

float pointsInPlay(const VaskAi2StateEval& weights, const Fighter& champion, const GameState& state) {
    const GameCard& card = *champion.Card;
    const bool isGold = card.GoldCost() == 1;
    const float fine = isGold ? 0.01f : 0.001f;
    const int stats = champion.Offense + champion.Defense - champion.Damage;
    const bool isUnbreakable = card.Is(state, PropertyId::Unbreakable);
    float points = isGold                              ? weights.POINTS_GOLD_PLAY
                   : card.Is(state, PropertyId::Token) ? static_cast<float>(2 * champion.Defense)
                                                       : weights.POINTS_FREE_PLAY;
    points += fine * static_cast<float>(stats);
    if (card.Is(state, PropertyId::Blitz)) points += fine;
    if (card.Is(state, PropertyId::Unbanishable)) points += fine;
    if (isUnbreakable) points += fine;
    if (card.Position != CardPosition::Prepared) points -= fine;
    const bool isLostAtEndOfTurn = isBorrowed(champion, state) || (!isUnbreakable && isToBreak(card, state));
    return isLostAtEndOfTurn ? static_cast<float>(stats) - points : points;
}

// Adds up the terms of a position. `Sink` takes a value, the player it counts for, and a maker of its label.
template <class Sink>
class Rating {
public:
    Rating(const VaskAi2StateEval& weights, const GameState& state, Sink sink)
        : weights_(weights), state_(state), add_(sink) {
        for (const GameCard& card : state.AllCards(CardLocation::InPlay)) {
            if (card.Location != CardLocation::InPlay || !card.IsChampion()) continue;
            Fighter& champion = inPlay_.emplace_back(card, state);
            champion.Points = pointsInPlay(weights, champion, state);
        }
    }

    void AddPlayer(int playerId) {
        addHand(playerId);
        for (const Fighter& champion : inPlay_)
            if (champion.ControllerId == playerId && !champion.Card->IsCombatant(state_))
                add_(champion.Points, playerId, [&] { return "Noncombat: " + champion.Card->Name(); });
        addDiscardPile(playerId);
        const GamePlayer& player = state_.GetPlayer(playerId);
        add_(player.Gold > 0 ? goldInPool : 0.0f, playerId, [] { return "Gold"; });
        add_(player.Health < 1 ? deadPlayer : static_cast<float>(player.Health), playerId,
             [] { return "Health"; });
        if (playerId == state_.CurrentPlayerId())
            addAttack(playerId);
        else
            addBlock(player);
    }

private:
    const VaskAi2StateEval& weights_;
    const GameState& state_;
    Sink add_;
    Fighters inPlay_;

    template <class Visit>
    void forCards(CardLocation zone, int playerId, Visit visit) const {
        for (const GameCard& card : state_.AllCards(zone))
            if (card.Location == zone && state_.ControllerOf(card) == playerId) visit(card);
    }

    Fighters combatants(int playerId) const {
        Fighters result;
        for (const Fighter& champion : inPlay_)
            if (champion.ControllerId == playerId && champion.Card->IsCombatant(state_))
                result.push_back(champion);
        return result;
    }

    void addHand(int playerId) {
        forCards(CardLocation::Hand, playerId, [&](const GameCard& card) {
            float points = card.GoldCost() != 0 ? weights_.POINTS_GOLD_HAND : weights_.POINTS_FREE_HAND;
            if (card.IsChampion() && card.GoldCost() == 0 && card.Is(state_, PropertyId::Ambush))
                points = 2 * weights_.POINTS_FREE_HAND;
            add_(points, playerId,
                 [&] { return fmt::format("Hand:{} gold:{}", card.Name(), card.GoldCost()); });
        });
    }

    void addDiscardPile(int playerId) {
        forCards(CardLocation::Discard, playerId, [&](const GameCard& card) {
            float points = weights_.POINTS_DISCARD;
            if (hasDiscardAbility(card))
                points = card.IsChampion() ? pointsInPlay(weights_, Fighter(card, state_), state_)
                                           : weights_.POINTS_DISCARD_ABILITY;
            add_(points, playerId, [&] { return "Discard:" + card.Name(); });
        });
    }

    void addFighters(const Fighters& fighters, int playerId, const char* label) {
        for (const Fighter& fighter : fighters)
            add_(fighter.Points, playerId, [&] { return label + fighter.Card->Name(); });
    }

    void addDead(const Fighters& dead, int playerId, const char* label) {
        for (const Fighter& fighter : dead) {
            float points = weights_.POINTS_DISCARD;
            if (hasDiscardAbility(*fighter.Card))
                points = fighter.Points;
            else if (fighter.Card->Is(state_, PropertyId::Token))
                points = 0;
            add_(points, playerId, [&] { return label + fighter.Card->Name(); });
        }
    }

    struct Outcome {
        Fighters Alive, Dead;
    };
    // The damage meets the most valuable champions first; each one takes up its defense, dead or not.
    Outcome resolveCombatDamage(int damage, Fighters champions) const {
        std::ranges::stable_sort(champions, std::greater(), &Fighter::Points);
        Outcome outcome;
        for (const Fighter& champion : champions) {
            const bool lives =
                damage < champion.Defense || champion.Card->Is(state_, PropertyId::Unbreakable);
            (lives ? outcome.Alive : outcome.Dead).push_back(champion);
            damage -= champion.Defense;
        }
        return outcome;
    }

    void addAttack(int playerId) {
        const Fighters attackers = combatants(playerId);
        if (attackers.empty()) return;
        const auto addSurvivors = [&](const Fighters& alive) {
            addFighters(alive, playerId, "Attack: ");
            add_(static_cast<float>(sumOffense(alive)), playerId, [] { return "Attack bonus"; });
        };
        if (std::ranges::all_of(attackers, [&](const Fighter& attacker) {
                return attacker.Card->Is(state_, PropertyId::Unbreakable);
            }))
            return addSurvivors(attackers);
        const Outcome outcome = resolveCombatDamage(threatTo(attackers, playerId), attackers);
        addSurvivors(outcome.Alive);
        addDead(outcome.Dead, playerId, "AttackDead: ");
    }

    // What a blocker is expected to deal, or champions that the opponent has gold to bring in.
    int threatTo(const Fighters& attackers, int playerId) const {
        const GamePlayer& opponent = state_.OtherPlayer(playerId);
        const bool isDeclared = VaskAi2Extensions::IsBlockersDeclared(state_.Phase());
        int threat = 0;
        for (const Fighter& champion : inPlay_)
            if (champion.ControllerId == opponent.PlayerId() &&
                (isDeclared ? champion.Card->IsCombatant(state_) : canBlockOneOf(attackers, champion)))
                threat = std::max(threat, champion.Offense);
        if (opponent.Gold <= 0) return threat;
        const int defense = sumDefense(attackers);
        int ambush = 0;
        forCards(CardLocation::Hand, opponent.PlayerId(), [&](const GameCard& card) {
            if (!card.IsChampion() || !card.Is(state_, PropertyId::Ambush)) return;
            const int offense = card.Offense(state_, true);
            if (offense > defense) ambush += offense;
        });
        return std::max(threat, ambush);
    }

    bool canBlockOneOf(const Fighters& attackers, const Fighter& blocker) const {
        return blocker.Card->Position == CardPosition::Prepared &&
               std::ranges::any_of(attackers, [&](const Fighter& attacker) {
                   return attacker.Card->CanBeBlockedBy(state_, *blocker.Card);
               });
    }

    void addBlock(const GamePlayer& player) {
        const int playerId = player.PlayerId();
        const Fighters blockers = combatants(playerId);
        const Fighters attackers = combatants(state_.OtherPlayer(playerId).PlayerId());
        const int damage = sumOffense(attackers);
        const int breakthrough = sumOffense(attackers, [&](const Fighter& attacker) {
            return attacker.Card->Is(state_, PropertyId::Breakthrough);
        });
        const int defense = sumDefense(blockers);
        const Outcome outcome = resolveCombatDamage(damage, blockers);
        addFighters(outcome.Alive, playerId, "Block: ");
        addDead(outcome.Dead, playerId, "BlockDead: ");

        int lost = breakthrough < 1 ? 0 : std::max(0, breakthrough - defense);
        if (blockers.empty() && VaskAi2Extensions::IsBlockersDeclared(state_.Phase())) lost = damage;
        if (lost == 0) return;
        const int left = player.Health - lost;
        const float points = left >= safeHealth ? weights_.POINTS_HEALTH * static_cast<float>(-lost)
                                                : static_cast<float>(-10000 * (safeHealth - left));
        add_(points, playerId, [] { return "Health"; });
    }
};

struct Side {
    int PlayerId;
    float Total = 0;
    std::string Log;
};

} // namespace

float VaskAi2StateEval::GetInPlayCardPoints(const GameCard& champion, const GameState& state) {
    return pointsInPlay(*this, Fighter(champion, state), state);
}

float VaskAi2StateEval::EvalState(const GameState& state, int playerId) {
    const int opponentId = state.OtherPlayer(playerId).PlayerId();
    float mine = 0, theirs = 0;
    const auto add = [&](float value, int id, auto&&) { (id == playerId ? mine : theirs) += value; };
    Rating<decltype(add)> rating(*this, state, add);
    rating.AddPlayer(playerId);
    rating.AddPlayer(opponentId);
    return mine - theirs;
}

std::string VaskAi2StateEval::DebugEvalState(const GameState& state, int playerId) {
    Side mine{playerId}, theirs{state.OtherPlayer(playerId).PlayerId()};
    const auto add = [&](float value, int id, auto&& label) {
        Side& side = id == playerId ? mine : theirs;
        side.Total += value;
        side.Log += fmt::format("{} {:.2f}\n", label(), value);
    };
    Rating<decltype(add)> rating(*this, state, add);
    rating.AddPlayer(mine.PlayerId);
    rating.AddPlayer(theirs.PlayerId);
    return fmt::format("my:{:.2f}\n{}\n\nopp:{:.2f}\n{}\n\nfinal:{:.2f}\n", mine.Total, mine.Log,
                       theirs.Total, theirs.Log, mine.Total - theirs.Total);
}

} // namespace QueltServerCore
