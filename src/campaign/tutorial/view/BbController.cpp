/*
 * Runs game moves against the stored state and passes the cards they touch to the card map, which
 * asks the view for a shown card when it needs one. Input for a card goes through one screen that
 * is kept between calls. Moves and card lookups need the state and view that Start stores. The
 * callbacks given to the view hold this controller, so it must outlive them.
 */
#include "campaign/tutorial/view/BbController.h"

#include "engine/GameContext.h"
#include "foundation/Errors.h"

namespace quelt {

using namespace QueltServerCore;

namespace {

// Takes the card by value, so the added property stays on a copy and the caller's data keeps its
// list.
CardData with(CardData card, const char* property) {
    PropertyData added;
    added.Name = property;
    card.PropertiesData.push_back(added);
    return card;
}

} // namespace

void BbController::Start(IBbView& view, StartBattleboardDetails details) {
    view_ = &view;
    startDetails_ = std::move(details);
    state_ = startDetails_->ReplayData.State;
    FromState(*state_);
}

void BbController::FromState(const GameState&) {
    throw zub::NotImplementedError("A game cannot be shown on this board yet");
}

CardData BbController::CardOf(int cardId) const {
    return GameContext(*state_).GetCardData(cardId);
}

void BbController::UpdateCard(const CardData& card) {
    // Holds the card by reference, which is enough because Update calls the factory before it
    // returns and does not store it.
    const auto makeCard = [this, &card] {
        const std::string id(card.StringId);
        return card.Type == CardType::Champion ? view_->CreateChampion(id, card.Offense, card.Defense)
                                               : view_->CreateEvent(id);
    };
    const auto nothing = [](BbCardRef, int, BbCardRef) {};
    // All cards look the same so far.
    cardMap_ = cardMap_.Update(card.Id, "", makeCard, nothing, nothing);
}

void BbController::ExecuteMove(const GameMove& move) {
    const GameContext result = move.ProcessMove(GameContext(*state_));
    for (const ViewActionPtr& action : result.Actions()) {
        if (const auto* moved = dynamic_cast<const MoveCardsAction*>(action.get())) {
            // Throws std::out_of_range when the move action lists no cards; an empty
            // SetCardsAction below is skipped instead.
            UpdateCard(moved->Cards.at(0));
        } else if (const auto* changed = dynamic_cast<const SetCardsAction*>(action.get())) {
            if (!changed->Cards.empty()) UpdateCard(changed->Cards[0]);
        } else if (const auto* hit = dynamic_cast<const DealDamageAction*>(action.get())) {
            const EffectTarget& target = hit->DamageData.at(0).first;
            // Targets other than cards have nothing in the card map to update.
            if (target.TargetType == TargetType::Card) UpdateCard(CardOf(target.Id));
        }
    }
    state_ = result.State;
}

void BbController::ShowInputs(int cardId, CardInputs inputs) {
    // GetCard throws for an id that was not recorded, and then the screen is not sent. Ids that
    // share a shown card share this entry, so the latest inputs replace the earlier ones.
    screen_.CardInputs[cardMap_.GetCard(cardId)] = std::move(inputs);
    view_->SetScreen(screen_);
}

void BbController::SetMainPhase(int cardId) {
    // The callback keeps the id and not the card data, so a drop reads the card from the state of
    // that moment.
    ShowInputs(cardId, CardInputs::Drag(BbCardHighlight::Normal, BbCardDropZone::Attack,
                                        [this, cardId] { UpdateCard(with(CardOf(cardId), "Attacker")); }));
}

void BbController::OnCardSelected(int cardId) {
    ShowInputs(cardId, CardInputs::LeftClick(BbCardHighlight::Selected, [this, cardId] {
                   UpdateCard(with(CardOf(cardId), "Selected"));
               }));
}

void BbController::OnCardUnselected(int cardId) {
    ShowInputs(cardId, CardInputs::LeftClick(BbCardHighlight::Selected,
                                             [this, cardId] { UpdateCard(CardOf(cardId)); }));
}

} // namespace quelt
