// What happens to cards: triggers, breaking, banishing, the end of properties and buffs, moves between zones.
#include "engine/CardTransit.h"
#include "engine/effects/Ability.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/GameContext.h"
#include "foundation/ListExtensions.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

bool canReact(const GameState& state, const GameCard& card, TriggerTime time) {
    // The look at the definition comes first because it spares most cards the conditions, which
    // have to be judged against the state.
    return card.Definition->ReactsTo(time) &&
           std::ranges::any_of(card.Definition->TriggeredAbilities, [&](const TriggeredAbility* ability) {
               return ability->Reacts(time) && ability->ConditionsMet(state, card);
           });
}

constexpr CardLocation expiryZones[] = {CardLocation::Hand, CardLocation::InPlay, CardLocation::Discard,
                                        CardLocation::Deck};

using CardIds = zub::ShortList<int, 16>;

// The player's cards that have something of that timing to lose, some of them more than once.
CardIds holdersOf(const GameState& state, int playerId, BuffTiming timing) {
    // An id can name a card that is gone, lies in another zone or obeys the other player; such ids
    // are left out. Repeated ids do no harm, as expire only asks whether an id is among them.
    CardIds ids;
    const auto add = [&](int id) {
        const GameCard* card = state.FindCard(id);
        if (card && card->ControllerId(state) == playerId &&
            std::ranges::find(expiryZones, card->Location) != std::end(expiryZones))
            ids.push_back(id);
    };
    for (const CardProperty& property : state.CardProperties.Temporary())
        if (property.Duration == timing) add(property.OwnerId);
    for (const BuffBase& buff : state.CardBuffs.All())
        if (buff.Duration == timing) add(buff.OwnerId);
    return ids;
}

std::vector<int> shownIdsOf(const CardList& cards) {
    std::vector<int> ids;
    // Cards in the deck lose their properties like the others, but no refresh is recorded for
    // them.
    for (const GameCard& card : cards)
        if (card.Location != CardLocation::Deck) ids.push_back(card.Id);
    return ids;
}

void expire(GameState& state, const CardIds& cardIds, BuffTiming timing) {
    if (cardIds.empty()) return;
    const auto isAmong = [&](int id) { return std::ranges::find(cardIds, id) != cardIds.end(); };
    state.CardProperties.RemoveAll(timing, isAmong);
    state.CardBuffs.RemoveAll(timing, isAmong);
}

} // namespace

void GameContext::DoTriggers(const GameCard& card, TriggerTime time, const CardData* source) {
    if (!card.Definition->ReactsTo(time)) return;
    // The caller's card may be out of date, so the state's own decides. A card that has gone
    // triggers nothing.
    const GameCard* found = State.FindCard(card.Id);
    if (!found) return;
    // A copy, since activating an ability can change the state that `found` points into. The zone
    // test below therefore keeps to where the card was at the start, even if an earlier ability of
    // it has moved it.
    const GameCard current = *found;
    for (const TriggeredAbility* ability : current.Definition->TriggeredAbilities) {
        const CardLocation zone = ability->ActiveInDiscardOnly ? CardLocation::Discard : CardLocation::InPlay;
        if (current.Location == zone && ability->Reacts(time)) ability->Activate(*this, current, source);
    }
}

void GameContext::DoTriggers(const CardList& cards, TriggerTime time, const CardData* source) {
    // Conditions are checked here and not in the overload for one card. Each card is judged just
    // before its own turn, so it meets what the triggers of the cards before it have changed.
    for (const GameCard& card : cards)
        if (canReact(State, card, time)) DoTriggers(card, time, source);
}

void GameContext::DoTriggers(CardLocation zone, int playerId, TriggerTime time) {
    const auto isConcerned = [&](const GameCard& card) {
        return card.Definition->ReactsTo(time) && card.ControllerId(State) == playerId;
    };
    // The list is settled before the first trigger runs; cards that come to the zone through a
    // trigger are not added to it.
    DoTriggers(State.GetCards(zone, isConcerned), time);
}

void GameContext::DoTriggers(TriggerTime time) {
    DoTriggers(State.GetCards({CardLocation::InPlay, CardLocation::Discard},
                              [&](const GameCard& card) { return card.Definition->ReactsTo(time); }),
               time);
}

void GameContext::Break(const CardList& cards) {
    // Copies of the cards as they are before anything happens to them. The later steps work on
    // these, although the cards have changed zones by then.
    CardList broken;
    for (const GameCard& card : cards)
        if (!card.Is(State, PropertyId::Unbreakable))
            if (const GameCard* current = State.FindCard(card.Id)) broken.push_back(*current);
    if (broken.empty()) return;
    // All marks are set before the first trigger, so abilities find the whole group marked as
    // broken, not just the cards before their own.
    for (const GameCard& card : broken)
        AddCardProperty(CardProperties::Get(card.Id, PropertyId::BrokenThisTurn, false,
                                            BuffTiming::TillEndOfTurn, nullptr));
    // Must come before the move: abilities that are active in play react only while the card is
    // found there, and after the move it lies in the discard.
    for (const GameCard& card : broken) DoTriggers(card, TriggerTime::ThisChampionBroken);
    // One move for each owner: three broken cards, two of them owned by the same player, make two
    // moves.
    for (const auto& [owner, group] : zub::GroupBy(broken, &GameCard::OwnerId))
        MoveCards(group, CardLocation::Discard, MoveCardReason::Break, false);
    // Runs when the whole group has been moved. A broken wolf that is no zombie sets off
    // NonZombieIsBroken in play and in the discard, then WolfBroken for the cards in play, which
    // get the wolf's view as source.
    for (const GameCard& card : broken) {
        const bool zombie = card.Is(State, PropertyId::Zombie);
        DoTriggers(zombie ? TriggerTime::ChampionIsBroken : TriggerTime::NonZombieIsBroken);
        if (!card.Is(State, PropertyId::Wolf)) continue;
        const CardData view = card.CardData(State);
        DoTriggers(State.GetCards(CardLocation::InPlay), TriggerTime::WolfBroken, &view);
    }
}

void GameContext::Banish(const CardList& cards, bool includeUnbanishable) {
    CardList banished = cards;
    if (!includeUnbanishable)
        erase_if(banished, [&](const GameCard& card) { return card.Is(State, PropertyId::Unbanishable); });
    // Noted before the move, while the cards are still where they were. Tokens are moved with the
    // rest but not entered as banished: of three cards of one owner with one token among them, two
    // are entered.
    std::vector<int> tokens;
    for (const GameCard& card : banished)
        if (card.Is(State, PropertyId::Token)) tokens.push_back(card.Id);
    for (const auto& [owner, group] : zub::GroupBy(banished, &GameCard::OwnerId)) {
        // Banished cards go to the bottom of their owner's deck, and the player's list tells that
        // they are banished.
        MoveCards(group, CardLocation::Deck, MoveCardReason::Banish, true);
        // Fetched after the move, which changes the state, so no reference is held across it.
        GamePlayer& player = State.EditPlayer(owner);
        for (const GameCard& card : group)
            if (std::ranges::find(tokens, card.Id) == tokens.end()) player.AddBanished(card.Id);
        ShowPlayer(owner);
    }
    EffectsExtension::ResolveContinuousEffects(*this);
}

void GameContext::ResolveDamageResults(const CardList& champions, bool combatEnd) {
    CardList broken, fighters;
    for (const GameCard& champion : champions) {
        const GameCard* current = State.FindCard(champion.Id);
        if (!current) continue;
        // Whether a champion is broken is judged on the card in the state, and before any combat
        // property ends below. A survivor is not judged again once its buffs are gone.
        if (current->IsBroken(State)) broken.push_back(*current);
        if (combatEnd && !champion.IsBroken(State) && champion.IsCombatant(State))
            fighters.push_back(champion);
    }
    // Survivors alone lose their combat properties here; the broken ones still have theirs when
    // Break sets off the triggers.
    if (combatEnd) ExpireProperties(fighters, BuffTiming::TillEndOfCombat);
    if (broken.empty()) return;
    Break(broken);
    EffectsExtension::ResolveContinuousEffects(*this);
}

void GameContext::ExpireProperties(BuffTiming timing) {
    for (std::size_t seat = 0; seat < State.Players().size(); ++seat)
        ExpireProperties(State.Players()[seat].PlayerId(), timing);
}

void GameContext::ExpireProperties(int playerId, BuffTiming timing) {
    // Who controls a card can depend on a buff that ends now: whose they are is settled before.
    std::vector<std::vector<int>> shown;
    // Four lists, one for each zone, and so four refreshes below. The one for the deck is empty,
    // because shownIdsOf leaves its cards out.
    if (RecordsActions)
        for (CardLocation zone : expiryZones) shown.push_back(shownIdsOf(State.GetCards(zone, playerId)));
    expire(State, holdersOf(State, playerId, timing), timing);
    for (const std::vector<int>& cardIds : shown) ShowCards(cardIds);
    const auto isPlayer = [&](int id) { return id == playerId; };
    State.PlayerProperties.RemoveAll(timing, isPlayer);
    // Player buffs of this timing end whoever has them; only the properties above are tied to the
    // player.
    State.PlayerBuffs.RemoveAll(timing, [](int) { return true; });
}

void GameContext::ExpireProperties(const CardList& cards, BuffTiming timing) {
    CardIds ids;
    for (const GameCard& card : cards) ids.push_back(card.Id);
    expire(State, ids, timing);
    // An empty list expires nothing, but an empty refresh is still recorded.
    if (RecordsActions) ShowCards(shownIdsOf(cards));
}

void GameContext::ExpireCardProperties(int cardId, BuffTiming timing) {
    std::vector<CardProperty> expired;
    // Fetched before they are removed, since the names are needed afterwards to announce each
    // loss. Buffs that end are not announced one by one; the refresh at the end covers them.
    if (RecordsActions) expired = State.CardProperties.AllProperties(cardId, timing);
    expire(State, {cardId}, timing);
    for (const CardProperty& property : expired)
        Show([&] { return PropertyChangedAction(cardId, property.Name(), false); });
    ShowCard(cardId);
}

void GameContext::ExpireLifeTime(int cardId, PropertyLifeTime lifeTime) {
    // Goes by the lifetime in the property's definition, not by its Duration, so a property can go
    // here whatever its timing.
    State.CardProperties.RemoveAll([&](const CardProperty& property) {
        return property.OwnerId == cardId && property.Definition().LifeTime == lifeTime;
    });
    ShowCard(cardId);
}

void GameContext::MoveCards(const CardList& cards, CardLocation dest, MoveCardReason reason, bool bottom) {
    // An empty list ends here and never reaches CardTransit.
    if (!cards.empty()) CardTransit::Move(*this, cards, dest, reason, bottom, false);
}

void GameContext::MoveCard(const GameCard& card, CardLocation dest, MoveCardReason reason, bool bottom,
                           bool ignoreInPlayTriggers) {
    CardTransit::Move(*this, {card}, dest, reason, bottom, ignoreInPlayTriggers);
}

} // namespace QueltServerCore
