/*
 * Moves a list of cards to another zone by the rules. Move picks the leave step by the zone of the
 * first card, and Execute then sends the cards one by one through ProcessCard: Leave takes from
 * the card what it loses, the state gets it at its destination, and triggers follow. Views of the
 * moved cards gather in MovedCardsData on the way. GenerateActions turns them into actions once
 * the last card has moved, so the zone contents it shows are the final ones.
 */
#include "engine/CardTransit.h"

#include "engine/effects/EffectContext.h"
#include "engine/GameContext.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

// Nothing is recalculated here. Both flags just mark the work as due, so setting them again for
// the next card of the same move does no harm.
void flagContinuous(GameState& state) {
    state.CardContinuousNeedUpdate = state.PlayerContinuousNeedUpdate = true;
}

MoveCardsAction::ZoneCards contentOf(const GameState& state, CardLocation zone) {
    MoveCardsAction::ZoneCards content{zone, {}};
    for (const GameCard& card : state.AllCards(zone)) content.second.push_back(card.Id);
    return content;
}

// A continuous ability has come into play or left it.
void updateContinuous(GameState& state, CardLocation from, CardLocation to) {
    // An arrival settles the flag at once, but a departure has to look for another such card in
    // play. That look is right only after SetCard has moved the card, or the card would still
    // count itself.
    if (to == CardLocation::InPlay)
        state.HasContinuousInGame = true;
    else if (from == CardLocation::InPlay && !state.HasContinuousCardInPlay())
        state.HasContinuousInGame = false;
    flagContinuous(state);
}

} // namespace

// The list must not be empty, since its first card is read. A temporary object does the move, so
// MovedCardsData starts empty. A card played from the hand takes the default case and leaves
// without any loss.
void CardTransit::Move(GameContext& context, const CardList& cards, CardLocation destination,
                       MoveCardReason reason, bool bottom, bool ignoreInPlayTriggers) {
    const auto moveBy = [&]<class Transit>(std::type_identity<Transit>) {
        Transit(destination, reason, bottom, ignoreInPlayTriggers).Execute(context, cards);
    };
    switch (cards.front().Location) {
    case CardLocation::Discard:
        return moveBy(std::type_identity<DiscardTransit>());
    case CardLocation::SpellCast:
        return moveBy(std::type_identity<SpellCastTransit>());
    case CardLocation::InPlay:
        return moveBy(std::type_identity<InPlayTransit>());
    default:
        return moveBy(std::type_identity<CardTransit>());
    }
}

void CardTransit::Execute(GameContext& context, const CardList& cards) {
    for (const GameCard& card : cards) ProcessCard(context, card);
    // The caller's list still holds the cards as they were, so its first card names the source
    // zone even after the move.
    if (context.RecordsActions)
        GenerateActions(context, contentOf(context.State, cards.front().Location),
                        contentOf(context.State, Destination));
}

// The view is taken at the moment of the call. A token must therefore be collected before it is
// removed from the state.
void CardTransit::collect(const GameContext& context, MoveCardReason reason, const GameCard& card) {
    if (context.RecordsActions) MovedCardsData.emplace_back(reason, card.CardData(context.State));
}

void CardTransit::ProcessCard(GameContext& context, const GameCard& originalCard) {
    GameState& state = context.State;
    // This goes for any moving card, even one without a continuous ability: the abilities in play
    // may depend on it.
    if (state.HasContinuousInGame) flagContinuous(state);
    GameCard newCard = originalCard;
    Leave(context, originalCard, newCard);
    const bool intoPlay = Destination == CardLocation::InPlay;
    if (intoPlay && !IgnoreInPlayTriggers)
        context.AddCardProperty(CardProperties::Get(newCard.Id, PropertyId::Deploying, false,
                                                    BuffTiming::TillStartOfTurn, nullptr));

    if (!intoPlay && newCard.Is(state, PropertyId::Token)) {
        // A token is nowhere but in play. One that was to be added elsewhere never came into the game.
        newCard.Location = CardLocation::RemovedFromGame;
        collect(context, MoveCardReason::RemoveToken, newCard);
        // A token that was to be added elsewhere is not in the state, and CardsMap::Remove throws
        // for an id it does not hold.
        if (state.FindCard(newCard.Id)) state.RemoveCard(newCard.Id);
        return;
    }
    newCard.Location = Destination;
    // A new card has no old place to be moved from, so it is added instead of set. It ends here,
    // before the triggers for arriving cards.
    if (Reason == MoveCardReason::AddCard || Reason == MoveCardReason::AddToken) {
        state.AddCard(newCard);
        collect(context, Reason, newCard);
        return;
    }
    context.SetCard(newCard, Bottom);
    collect(context, Reason, newCard);
    if (Destination == CardLocation::Discard) context.DoTriggers(newCard, TriggerTime::EntersDiscardPile);
    if (newCard.Definition->HasContinuousAbility) updateContinuous(state, originalCard.Location, Destination);
    // The arrival triggers need a real arrival: a card that was in play before and stays there
    // does not fire them again.
    if (!intoPlay || originalCard.Location == CardLocation::InPlay || IgnoreInPlayTriggers) return;
    for (TriggerTime time : {TriggerTime::EntersPlay, TriggerTime::Tribute, TriggerTime::Loyalty})
        context.DoTriggers(newCard, time);
}

void CardTransit::GenerateActions(GameContext& context, const MoveCardsAction::ZoneCards& source,
                                  const MoveCardsAction::ZoneCards& target) const {
    std::vector<std::pair<MoveCardReason, std::vector<CardData>>> groups;
    for (const auto& [reason, view] : MovedCardsData) {
        // Groups stand in the order in which their reasons first appear. Moves for Discard,
        // RemoveToken, Discard give two groups: the first and third card, then the second.
        auto group = std::ranges::find(groups, reason, [](const auto& g) { return g.first; });
        if (group == groups.end()) group = groups.insert(group, {reason, {}});
        group->second.push_back(view);
    }
    for (const auto& group : groups) {
        context.Show([&] { return MoveCardsAction(group.second, group.first, source, target); });
        context.Show([&] { return SetCardsAction(group.second); });
    }
}

void CardTransit::Leave(GameContext&, const GameCard&, GameCard&) {}

// The trigger runs while the card still lies in the discard pile, because the state is changed
// only after Leave.
void DiscardTransit::Leave(GameContext& context, const GameCard& originalCard, GameCard&) {
    context.DoTriggers(originalCard, TriggerTime::CardLeavesDiscardPile);
}

void SpellCastTransit::Leave(GameContext& context, const GameCard& originalCard, GameCard& newCard) {
    // A card that stays in its zone is read anew from the state, as the caller's copy may be out
    // of date. Otherwise its buffs end here.
    if (originalCard.Location == Destination)
        newCard = context.State.GetCard(originalCard.Id);
    else
        context.State.CardBuffs.RemoveAll(originalCard.Id);
}

void InPlayTransit::Leave(GameContext& context, const GameCard& originalCard, GameCard& newCard) {
    GameState& state = context.State;
    const int id = originalCard.Id;
    // This comes before the test for staying, so combat properties end either way and the card
    // read below is without them.
    context.ExpireCardProperties(id, BuffTiming::TillEndOfCombat);
    if (originalCard.Location == Destination) {
        newCard = state.GetCard(id);
        return;
    }
    newCard.Position = CardPosition::Prepared;
    // The card is still located in play at this point; ProcessCard gives it the new zone later.
    context.SetCard(newCard);
    const auto isDelayed = [&](const EffectContextPtr& effect) {
        return effect->Source && effect->Source->Id == id &&
               (effect->Queue == EffectQueueEnum::DelayedEndOfTurnEffect ||
                effect->Queue == EffectQueueEnum::DelayedEndOfTurnTrigger);
    };
    // The search comes first so that EditEffects is called only when there is something to erase.
    // Effects in other queues stay, even if this card is their source.
    if (std::ranges::any_of(state.Effects(), isDelayed)) std::erase_if(state.EditEffects(), isDelayed);
    context.ExpireLifeTime(id, PropertyLifeTime::InPlay);
    context.ExpireCardProperties(id, BuffTiming::Continuous);
    state.Counters.RemoveAll(id);
    state.CardBuffs.RemoveAll(id);
}

} // namespace QueltServerCore
