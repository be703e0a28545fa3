/*
 * Decides what a click on a card opens and fills the zoom panel. CardClick leads either to
 * ShowCardPowerPanel or through ShowZoomPanel to Show, which calls the virtual Fill and then sets
 * up swiping. CardZoomManager shares that path, but has its own CardClick and a Fill that takes
 * only the card's properties.
 */
#include "board/input/zoom/CardActionsManager.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BattleboardListCardsManager.h"
#include "board/input/zoom/CardActionsPanel.h"
#include "board/input/zoom/CardPowersPanel.h"
#include "board/input/zoom/CardSwipeManager.h"
#include "board/ViewCard.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using Manager = CardActionsManager;

const zub::Member members[] = {
    Field<&Manager::filter>("filter"),
    Field<&Manager::cardSwipeManager>("cardSwipeManager"),
    Field<&Manager::battleboard>("battleboard"),
    Required(Field<&Manager::cardZoomPanel>("cardZoomPanel")),
    Required(Field<&Manager::cardPowersPanel>("cardPowersPanel")),
    Operation<&Manager::CardClick>("CardClick"),
    Operation<&Manager::ShowZoomPanel>("ShowZoomPanel"),
};
// CardClick is not virtual, so the derived class enters its own one under the same name.
const zub::Member zoomMembers[] = {Operation<&CardZoomManager::CardClick>("CardClick")};

} // namespace

const zub::MemberTable Manager::Members{"CardActionsManager", &Component::Members, members};
const zub::MemberTable CardZoomManager::Members{"CardZoomManager", &Manager::Members, zoomMembers};

void Manager::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void Manager::CardClick(Object cardObject) {
    const bool isOn = battleboard->uiController->InputStatus();
    zub::ZubLogger::Log("[CardActionsManager] [CardClick] {0} | uiController.InputStatus = {1}",
                        cardObject->Name(), isOn);
    // While the board takes no input, a click is logged and dropped.
    if (!isOn) return;
    const platform::Handle<ViewCard> view = cardObject->Get<ViewCard>();
    const ActionCardPtr action = view ? view->ActionCard : nullptr;
    // The test for a missing action comes first, as the rest reads from it. Powers count only for
    // a card in play that has at least one it may use, and not while attackers or blockers are
    // declared.
    const bool hasPowers = action && !DeclaresOnly() && action->CanUsePowers && !action->Powers.empty() &&
                           action->Card.Location == QueltServerCore::CardLocation::InPlay;
    // If the powers panel already has this card, the click goes on to the zoom panel.
    if (hasPowers && !cardPowersPanel->IsSameCard(action)) {
        ShowCardPowerPanel(action);
    } else {
        ShowZoomPanel(cardObject);
    }
}

void Manager::ShowZoomPanel(Object cardObject) {
    // Fill needs a ViewCard, so other objects are turned away here.
    if (cardObject->Get<ViewCard>()) Show(cardObject);
}

void Manager::Show(Object cardObject) {
    cardPowersPanel->HideInstantly();
    Fill(cardObject);
    cardZoomPanel->ShowInstantly();
    // Each swipe comes back to Show with the next card, which closes the powers panel, fills the
    // zoom panel and sets up swiping from there.
    if (cardSwipeManager) cardSwipeManager->Init(cardObject, [this](Object next) { Show(next); });
}

void Manager::Fill(const Object& cardObject) {
    const ViewCard& view = cardObject->Need<ViewCard>();
    if (view.ActionCard) {
        cardZoomPanel->SetAction(view.ActionCard, DeclaresOnly());
    } else if (view.Card()) {
        cardZoomPanel->SetPropertiesCard(*view.Card());
    }
}

void Manager::ShowCardPowerPanel(ActionCardPtr actionCard) {
    // An open list of cards is looked for at the click, not again when the queued step runs.
    if (battleboard->uiController->listCardsManager->IsOpened()) return;
    // The action is captured by value, because the queue may run this after the call has returned.
    battleboard->Queue().Add([this, actionCard] {
        cardPowersPanel->SetAction(actionCard);
        cardPowersPanel->ShowInstantly();
    });
}

// Unlike the base class, this one asks neither for the input status nor for powers.
void CardZoomManager::CardClick(Object cardObject) {
    zub::ZubLogger::Log("[CardZoomManager] [CardClick] " + cardObject->Name());
    ShowZoomPanel(cardObject);
}

// Any action the view holds is passed over, so no buttons are offered.
void CardZoomManager::Fill(const Object& cardObject) {
    if (const auto* card = cardObject->Need<ViewCard>().Card()) cardZoomPanel->SetPropertiesCard(*card);
}

} // namespace quelt
