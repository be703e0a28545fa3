#include "ai/StateRating.h"
#include "ai/VaskAi.h"
#include "engine/effects/Ability.h"
#include "engine/effects/ReflectionExtension.h"
#include "engine/effects/StandingEffects.h"

#include <algorithm>
#include <array>

namespace QueltServerCore {

namespace {

constexpr float PotentialAttack = 0.9f; // of champions that might attack
constexpr float ShrinkAttack = 0.95f;   // of those in combat
constexpr float FreeChampionBonus = 1, TributeBonus = 3, LoyaltyBonus = 3;
constexpr float TurnGoldPenalty = 10, OppGoldPenalty = 12;
constexpr float DiscardSyngeryBonus = 7;
constexpr float HighHealthDiscount = 0.8f;
// Of the first, the second ... health point.
constexpr std::array HealthPoints{100, 1, 3, 4, 2, 3, 4, 2, 4, 1, 1, 1, 2, 1, 1, 1};
constexpr std::size_t championsLookedAt = 10;

bool reacts(const GameCard& card, TriggerTime time) {
    return card.Definition->ReactsTo(time);
}

bool attacksAtOnceForLoyalty(const GameCard& champion) {
    return std::ranges::any_of(champion.Definition->TriggeredAbilities, [](const TriggeredAbility* ability) {
        return ability->Reacts(TriggerTime::Loyalty) &&
               std::ranges::any_of(ReflectionExtension::GetEffects(*ability), [](const Effect* effect) {
                   const auto* grant = dynamic_cast<const GrantEffect*>(effect);
                   return grant && grant->Property == PropertyId::Blitz;
               });
    });
}

bool expends(const CardPower& power) {
    return power.Definition->HasCost(PowerCostEnum::Expend);
}

// What the champion gives to others as long as it stays.
float boosts(const GameCard& champion, const GameState& state) {
    int offense = 0, defense = 0;
    for (const BuffBase& buff : state.CardBuffs.All())
        if (buff.Duration == BuffTiming::Continuous && buff.SourceId == champion.Id &&
            buff.Kind == BuffKind::ChampionStatsBuff) {
            offense += buff.Offense;
            defense += buff.Defense;
        }
    return static_cast<float>(offense + defense / 2);
}

float statsValue(const GameCard& champion, const GameState& state) {
    const auto is = [&](PropertyId property) { return champion.Is(state, property); };
    const auto counters = static_cast<int>(state.Counters.AllCounters(champion.Id).size());
    const bool isEvasive =
        is(PropertyId::Breakthrough) || is(PropertyId::Airborne) || is(PropertyId::Unblockable);
    return (isEvasive ? 1.5f : 1.0f) * static_cast<float>(counters + champion.OriginalOffense) *
               (is(PropertyId::Righteous) ? 1.5f : 1.0f) +
           (is(PropertyId::Unblockable) ? 1.0f : 0.0f) +
           static_cast<float>(counters + champion.OriginalDefense) * 0.5f + 1;
}

int offenseOf(const CardList& champions, const GameState& state, PropertyId property = PropertyId::Unknown) {
    int sum = 0;
    for (const GameCard& champion : champions)
        if (property == PropertyId::Unknown || champion.Is(state, property))
            sum += champion.Offense(state, true);
    return sum;
}

// What so much damage can break on one side, the best champions first.
float breakableValue(int damage, const CardList& champions, const GameState& state) {
    std::vector<std::pair<float, int>> side; // value and defense
    for (const GameCard& champion : champions)
        side.emplace_back(VaskAi::ChampionValue(champion, state), champion.Defense(state));
    std::ranges::stable_sort(side, std::greater(), &std::pair<float, int>::first);
    if (side.size() > championsLookedAt) side.resize(championsLookedAt);
    float broken = 0;
    for (const auto& [value, defense] : side) {
        damage -= defense;
        if (damage <= 0) break;
        broken += value;
    }
    return std::max(0.0f, broken);
}

// Always seen from the player whose turn it is.
float combatValue(const CardList& attackers, const CardList& blockers, const GameState& state) {
    const int health = state.CurrentPlayer().Health, otherHealth = state.NextPlayer().Health;
    const int offense = offenseOf(attackers, state);
    const float healed = VaskAi::HealthValue(health + offenseOf(attackers, state, PropertyId::Righteous));
    if (blockers.empty()) return healed - VaskAi::HealthValue(otherHealth - offense);
    if (attackers.empty()) return 0;
    int defense = 0;
    for (const GameCard& blocker : blockers) defense += blocker.Defense(state);
    const int through = std::max(0, offenseOf(attackers, state, PropertyId::Breakthrough) - defense);
    return breakableValue(offense, blockers, state) -
           breakableValue(offenseOf(blockers, state), attackers, state) + healed -
           VaskAi::HealthValue(otherHealth + offenseOf(blockers, state, PropertyId::Righteous) - through);
}

// Which of the player's champions can block one of the attackers.
CardList blockersOf(const CardList& attackers, int playerId, const GameState& state) {
    if (attackers.empty()) return {};
    return state.GetCards(CardLocation::InPlay, [&](const GameCard& card) {
        return card.IsChampion() && card.Position == CardPosition::Prepared &&
               card.ControllerId(state) == playerId &&
               std::ranges::any_of(
                   attackers, [&](const GameCard& attacker) { return attacker.CanBeBlockedBy(state, card); });
    });
}

float handValue(const CardList& hand, const GameState& state) {
    float value = 0;
    const auto loyalAllies = [&](const GameCard& champion) {
        const std::vector<PropertyId> factions = champion.Factions(state);
        return std::ranges::count_if(hand, [&](const GameCard& card) { return card.IsAny(state, factions); });
    };
    for (const GameCard& card : hand) {
        if (!card.IsChampion()) continue;
        if (card.GoldCost() > 0) value += FreeChampionBonus;
        if (reacts(card, TriggerTime::Tribute)) value += TributeBonus;
        if (reacts(card, TriggerTime::Loyalty) && loyalAllies(card) > 2) value += LoyaltyBonus;
    }
    return value;
}

// What hand and discard pile are worth, whoever has them.
float cardsValue(const GameState& state, int playerId) {
    const CardList discarded = state.GetCards(CardLocation::Discard, playerId);
    return static_cast<float>(VaskAi::HandSize(state.CountCards(CardLocation::Hand, playerId))) +
           VaskAi::DiscardPileValue(static_cast<int>(discarded.size())) +
           DiscardSyngeryBonus *
               static_cast<float>(std::ranges::count_if(
                   discarded, [](const GameCard& card) { return card.Definition->ActsFromDiscard; }));
}

} // namespace

float VaskAi::HealthValue(int health) {
    if (health < 1) return 0;
    int value = 0;
    for (int i = 0; i < std::min<int>(health, HealthPoints.size()); ++i)
        value += HealthPoints[std::size_t(i)];
    return static_cast<float>(value) +
           (health > 16 ? HighHealthDiscount * static_cast<float>(health - 15) : 0.0f);
}

int VaskAi::HandSize(int cards) {
    constexpr int few[] = {0, 13, 24, 33};
    return cards > 7 ? 56 : cards > 3 ? 5 * cards + 20 : few[std::max(cards, 0)];
}

float VaskAi::DiscardPileValue(int cards) {
    if (cards > 9) return 2.55f;
    return cards < 0 ? 0.0f : static_cast<float>((21 * cards - (cards ^ 2)) / 40);
}

bool VaskAi::CanAttack(const GameCard& champion, const GameState& state) {
    return !state.PlayerProperties.Has(champion.ControllerId(state), PropertyId::CannotAttack) &&
           champion.Position == CardPosition::Prepared && champion.Location == CardLocation::InPlay &&
           (!champion.Is(state, PropertyId::Deploying) || champion.Is(state, PropertyId::Blitz));
}

bool VaskAi::CanBlock(const GameCard& champion, const GameState& state) {
    if (champion.Position != CardPosition::Prepared) return false;
    const int other = state.OtherPlayer(champion.ControllerId(state)).PlayerId();
    return std::ranges::any_of(state.GetCombatants(other), [&](const GameCard& attacker) {
        return attacker.CanBeBlockedBy(state, champion);
    });
}

float VaskAi::ChampionValue(const GameCard& champion, const GameState& state) {
    if (IsBorrowed(champion, champion.ControllerId(state), state)) return 0;
    if (IsToBreak(champion, state) && !champion.Is(state, PropertyId::Unbreakable)) return 0;
    const auto& powers = champion.Definition->Powers;
    const bool isFree = champion.GoldCost() == 0,
               isSpent = reacts(champion, TriggerTime::Tribute) || attacksAtOnceForLoyalty(champion);
    float value = boosts(champion, state);
    if (std::ranges::any_of(powers, [](const Power* p) { return p->HasCost(PowerCostEnum::Coin); }))
        value += 4;
    value += isFree ? (isSpent ? 4.0f : 6.0f) : (isSpent ? 10.0f : 16.0f);
    if (champion.Position == CardPosition::Prepared) value += 1;
    if (!powers.empty() && std::ranges::any_of(champion.GetAvailablePowers(state), expends))
        value += std::max(statsValue(champion, state),
                          isFree ? (isSpent ? 4.0f : 15.0f) : (isSpent ? 10.0f : 40.0f));
    return value;
}

int VaskAi::EfficientAttacker(const GameCard& champion, const GameState& state) {
    const auto is = [&](PropertyId property) { return champion.Is(state, property); };
    const auto makesOthersBlock = [](const ContinuousAbility* ability) {
        return std::ranges::any_of(ability->Effects, [](const EffectPtr& effect) {
            const auto* grant = dynamic_cast<const GrantEffect*>(effect.get());
            return grant && grant->Property == PropertyId::MustBlock;
        });
    };
    return reacts(champion, TriggerTime::ThisCardAttacks) + reacts(champion, TriggerTime::DealsDamage) +
           is(PropertyId::Unblockable) + is(PropertyId::Airborne) +
           std::ranges::any_of(champion.Definition->ContinuousAbilities, makesOthersBlock) +
           std::ranges::none_of(champion.GetAvailablePowers(state), expends) +
           (boosts(champion, state) <= 0) + is(PropertyId::Breakthrough);
}

float VaskAi::EvalState(const GameState& state, int playerId) {
    const GamePlayer &own = state.GetPlayer(playerId), &other = state.OtherPlayer(playerId);
    const bool isOwnTurn = playerId == state.CurrentPlayerId();
    const CardList fighting = state.GetCombatants(playerId), others = state.GetCombatants(other.PlayerId()),
                   blockers = blockersOf(isOwnTurn ? fighting : others, state.NextPlayerId(), state);
    const auto attackValue = [&](CardList attackers) {
        erase_if(attackers, [&](const GameCard& champion) { return !CanAttack(champion, state); });
        return combatValue(attackers, blockers, state);
    };

    float attack = 0;
    if (!fighting.empty() || !others.empty()) attack = attackValue(fighting) * ShrinkAttack;
    std::size_t idle = 0;
    const auto isIdle = [&](const GameCard& card) {
        return card.IsChampion() && card.ControllerId(state) == playerId && !card.IsCombatant(state);
    };
    for (const GameCard& card : state.GetCards(isIdle)) {
        attack += std::max(0.0f, attackValue({card}) * PotentialAttack);
        if (++idle == championsLookedAt) break;
    }

    float value = isOwnTurn ? attack : -attack;
    value += handValue(state.GetCards(CardLocation::Hand, playerId), state);
    value += HealthValue(own.Health) - HealthValue(other.Health);
    for (const GameCard& card : state.AllCards(CardLocation::InPlay))
        if (card.IsChampion())
            value += (card.ControllerId(state) == playerId ? 1.0f : -1.0f) * ChampionValue(card, state);
    if (other.Gold >= 1 && own.Gold == 0) value -= isOwnTurn ? TurnGoldPenalty : OppGoldPenalty;
    return value + cardsValue(state, playerId) - cardsValue(state, other.PlayerId());
}

} // namespace QueltServerCore
