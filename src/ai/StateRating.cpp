/*
 * Rates a position as the points of one player less those of the other. The constructor works out
 * each champion in play once; Score then adds hands, champions outside combat and discard piles,
 * and for both players gold, health and the combat. Gold and combat go through virtual methods,
 * for which the protected helpers supply the fighters and rough forecasts. The totals are not set
 * back, so an object is good for one call of Score or Describe.
 */
#include "ai/StateRating.h"

#include "ai/VaskAi2Extensions.h"
#include "ai/VaskAi2StateEval.h"
#include "engine/effects/Ability.h"
#include "engine/effects/MovementEffects.h"

#include <algorithm>

namespace QueltServerCore {

// The buff's OwnerId is compared with the id of the card it lies on, not with a player. A champion
// controlled by its owner is not borrowed, whatever buffs it has.
bool IsBorrowed(const GameCard& champion, int controllerId, const GameState& state) {
    if (controllerId == champion.OwnerId) return false;
    return std::ranges::any_of(state.CardBuffs.All(), [&](const BuffBase& buff) {
        return buff.OwnerId == champion.Id && buff.Kind == BuffKind::ControllerBuff &&
               buff.Duration == BuffTiming::TillEndOfTurn;
    });
}

bool IsToBreak(const GameCard& card, const GameState& state) {
    return std::ranges::any_of(state.Effects(), [&](const EffectContextPtr& effect) {
        if (effect->Queue != EffectQueueEnum::DelayedEndOfTurnTrigger ||
            !dynamic_cast<const BreakTargetChampionEffect*>(effect->Effect.get()))
            return false;
        // The cast is unchecked: it relies on this kind of effect coming in a
        // TargetedEffectContext.
        const auto& targets = static_cast<const TargetedEffectContext&>(*effect).Targets;
        return std::ranges::any_of(targets, [&](const EffectTarget& target) {
            // The type is compared as well because a target's id may be that of a player.
            return target.TargetType == TargetType::Card && target.Id == card.Id;
        });
    });
}

namespace {

// The base value decides, and the fine steps order champions of equal base. A prepared gold
// champion with 5/5 and 2 damage has stats 8 and gets POINTS_GOLD_PLAY + 0.08, or 0.01 more with
// Blitz.
float pointsInPlay(const VaskAi2StateEval& weights, const Fighter& champion, const GameState& state) {
    const GameCard& card = *champion.Card;
    const bool isGold = card.GoldCost() == 1;
    const float fine = isGold ? 0.01f : 0.001f;
    const int stats = champion.Offense + champion.Defense - champion.Damage;
    const bool isUnbreakable = champion.Is(PropertyId::Unbreakable);
    // Gold comes before Token, so the token formula holds only for tokens whose gold cost is not
    // 1. One with defense 3 starts at 6.
    float points = isGold                           ? weights.POINTS_GOLD_PLAY
                   : champion.Is(PropertyId::Token) ? static_cast<float>(2 * champion.Defense)
                                                    : weights.POINTS_FREE_PLAY;
    points += fine * static_cast<float>(stats);
    if (champion.Is(PropertyId::Blitz)) points += fine;
    if (champion.Is(PropertyId::Unbanishable)) points += fine;
    if (isUnbreakable) points += fine;
    if (card.Position != CardPosition::Prepared) points -= fine;
    // Unbreakable keeps a champion from being lost by breaking, but not from going back to its
    // owner.
    const bool isLostAtEndOfTurn =
        IsBorrowed(card, champion.ControllerId, state) ||
        (!isUnbreakable && (champion.Is(PropertyId::FinalTasked) || IsToBreak(card, state)));
    // What is about to leave counts the other way round: the more it would be worth to keep, the
    // less it gets. A prepared 3/3 token without further properties has 6.006 points and ends at 6
    // - 6.006 = -0.006.
    return isLostAtEndOfTurn ? static_cast<float>(stats) - points : points;
}

} // namespace

// Keeps a pointer to the card, which must outlive the Fighter.
Fighter::Fighter(const GameCard& card, const GameState& state, const VaskAi2StateEval& weights)
    : Card(&card) {
    const GameCard buffed = card.GetBuffedCard(state);
    // An offense pushed below zero counts as 0, so that it cannot lessen a sum. Defense is taken
    // as it is.
    Offense = std::max(buffed.OriginalOffense, 0);
    Defense = buffed.OriginalDefense;
    Damage = buffed.MarkedDamage;
    ControllerId = buffed.BaseControllerId;
    Properties = card.Properties(state);
    // Must come last: pointsInPlay reads the fields set above.
    Points = pointsInPlay(weights, *this, state);
}

int SumOffense(const Fighters& fighters) {
    int sum = 0;
    for (const Fighter& fighter : fighters) sum += fighter.Offense;
    return sum;
}

// Marked damage is not taken off: defense 5 with 3 damage still counts 5.
int SumDefense(const Fighters& fighters) {
    int sum = 0;
    for (const Fighter& fighter : fighters) sum += fighter.Defense;
    return sum;
}

// Weights and state are kept by reference and have to outlive the rating. Cards in play that are
// no champions earn nothing here.
StateRating::StateRating(const VaskAi2StateEval& weights, const GameState& state, int playerId)
    : weights_(weights), state_(state), mine_{playerId}, theirs_{state.OtherPlayer(playerId).PlayerId()} {
    for (const GameCard& card : state.AllCards(CardLocation::InPlay))
        if (card.IsChampion()) inPlay_.emplace_back(card, state, weights);
}

float StateRating::Score() {
    addHands();
    addIdleChampions();
    addDiscardPiles();
    addPlayer(mine_.PlayerId);
    addPlayer(theirs_.PlayerId);
    return mine_.Total - theirs_.Total;
}

std::string StateRating::Describe() {
    // Must be set before Score, since terms are written down only while they are added.
    keepsLog_ = true;
    const float score = Score();
    return fmt::format("my:{:.2f}\n{}\n\nopp:{:.2f}\n{}\n\nfinal:{:.2f}\n", mine_.Total, mine_.Log,
                       theirs_.Total, theirs_.Log, score);
}

void StateRating::addPlayer(int playerId) {
    const GamePlayer& player = state_.GetPlayer(playerId);
    addGold(player);
    // A dead player's health is replaced by a value so low that the other terms hardly matter.
    add(player.Health < 1 ? deadPlayer : static_cast<float>(player.Health), playerId,
        [] { return "Health"; });

    const Fighters fighting = combatants(playerId);
    // The current player's combatants are taken as attackers, the other's as blockers. A block is
    // rated even without blockers, because an attack that nobody stops costs health; without
    // attackers there is nothing to rate.
    if (playerId != state_.CurrentPlayerId())
        addBlock(fighting, player);
    else if (!fighting.empty())
        addAttack(fighting, player);
}

void StateRating::addHands() {
    for (const GameCard& card : state_.AllCards(CardLocation::Hand)) {
        float points = card.GoldCost() != 0 ? weights_.POINTS_GOLD_HAND : weights_.POINTS_FREE_HAND;
        // A free champion with Ambush counts as two free cards. One that costs gold keeps the
        // plain gold value.
        if (card.IsChampion() && card.GoldCost() == 0 && card.Is(state_, PropertyId::Ambush))
            points = 2 * weights_.POINTS_FREE_HAND;
        add(points, card.ControllerId(state_),
            [&] { return fmt::format("Hand:{} gold:{}", card.Name(), card.GoldCost()); });
    }
}

void StateRating::addIdleChampions() {
    // Combatants are passed over because addAttack and addBlock have to account for them; here
    // they would count twice.
    for (const Fighter& champion : inPlay_)
        if (!champion.IsCombatant())
            add(champion.Points, champion.ControllerId,
                [&] { return "Noncombat: " + champion.Card->Name(); });
}

void StateRating::addDiscardPiles() {
    for (const GameCard& card : state_.AllCards(CardLocation::Discard)) {
        float points = weights_.POINTS_DISCARD;
        // A champion that acts from the discard pile is rated as if it were in play, anything else
        // that acts there gets a fixed value.
        if (card.Definition->ActsFromDiscard)
            points =
                card.IsChampion() ? Fighter(card, state_, weights_).Points : weights_.POINTS_DISCARD_ABILITY;
        add(points, card.ControllerId(state_), [&] { return "Discard:" + card.Name(); });
    }
}

void StateRating::addFighters(const Fighters& fighters, int playerId, const char* label) {
    for (const Fighter& fighter : fighters)
        add(fighter.Points, playerId, [&] { return label + fighter.Card->Name(); });
}

// True for an empty list, so callers that need a fighter must check for one.
bool StateRating::areAllUnbreakable(const Fighters& fighters) {
    return std::ranges::all_of(fighters,
                               [](const Fighter& fighter) { return fighter.Is(PropertyId::Unbreakable); });
}

bool StateRating::areBlockersDeclared() const {
    return VaskAi2Extensions::IsBlockersDeclared(state_.Phase());
}

Fighters StateRating::combatants(int playerId) const {
    Fighters result;
    for (const Fighter& champion : inPlay_)
        if (champion.ControllerId == playerId && champion.IsCombatant()) result.push_back(champion);
    return result;
}

int StateRating::strongestBlocker(const Fighters& attackers, int blockingPlayerId) const {
    const bool isDeclared = areBlockersDeclared();
    const auto blocks = [&](const Fighter& champion) {
        // Once blocks are declared, only champions in combat count. Before that, each prepared one
        // that could block at least one attacker does.
        if (isDeclared) return champion.IsCombatant();
        return champion.Card->Position == CardPosition::Prepared &&
               std::ranges::any_of(attackers, [&](const Fighter& attacker) {
                   return attacker.Card->CanBeBlockedBy(state_, *champion.Card);
               });
    };
    int strongest = 0;
    for (const Fighter& champion : inPlay_)
        if (champion.ControllerId == blockingPlayerId && blocks(champion))
            strongest = std::max(strongest, champion.Offense);
    // The strongest single blocker and not a sum: offenses 3 and 5 give 5, no blocker gives 0.
    return strongest;
}

// With attackers of defense 4 and 3 the bar is 7, so hand champions of offense 6, 8 and 9 give 8 +
// 9 = 17. Their cost is not looked at.
int StateRating::ambush(const Fighters& attackers, int blockingPlayerId) const {
    const int defense = SumDefense(attackers);
    int sum = 0;
    for (const GameCard& card : state_.AllCards(CardLocation::Hand)) {
        if (card.ControllerId(state_) != blockingPlayerId || !card.IsChampion() ||
            !card.Is(state_, PropertyId::Ambush))
            continue;
        const int offense = card.Offense(state_, true);
        if (offense > defense) sum += offense;
    }
    return sum;
}

int StateRating::healthLost(const Fighters& blockers, int playerId) const {
    Fighters attackers = combatants(state_.OtherPlayer(playerId).PlayerId());
    // Has to stand before the filter below, since unblocked attackers deal their offense with or
    // without Breakthrough.
    if (blockers.empty() && areBlockersDeclared()) return SumOffense(attackers);
    erase_if(attackers, [](const Fighter& attacker) { return !attacker.Is(PropertyId::Breakthrough); });
    const int breakthrough = SumOffense(attackers);
    // An attacker with Breakthrough and offense 5 against blockers of defense 3 costs 2 health.
    // Before blocks are declared an empty list takes nothing off, and attackers without
    // Breakthrough are not counted.
    return breakthrough < 1 ? 0 : std::max(0, breakthrough - SumDefense(blockers));
}

} // namespace QueltServerCore
