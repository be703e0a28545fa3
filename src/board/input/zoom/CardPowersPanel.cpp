/*
 * Puts the powers of one offered card on buttons at that card and runs the one that is clicked.
 * SetAction places the panel and fills the buttons through actions_, and OnClick gives the index
 * back to the same helper. The blocker is switched along with the panel, in PanelOpened and
 * PanelClosed.
 */
#include "board/input/zoom/CardPowersPanel.h"

#include "board/Battleboard.h"
#include "board/input/ButtonWithCostsManager.h"
#include "board/input/zoom/CardActionsManager.h"
#include "board/ViewCard.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Transform.h"

using platform::Operation;
using zub::Field;

namespace quelt {

using Panel = CardPowersPanel;

const zub::Member Panel::members_[] = {
    Field<&Panel::buttons>("buttons"),         Field<&Panel::battleboard>("battleboard"),
    Field<&Panel::cardActions>("cardActions"), Field<&Panel::fullscreenBlocker>("fullscreenBlocker"),
    Operation<&Panel::OnClick>("OnClick"),     Operation<&Panel::CardClick>("CardClick"),
    Operation<&Panel::Close>("Close"),
};
const zub::MemberTable Panel::Members{"CardPowersPanel", &PanelBase::Members, Panel::members_};

void Panel::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void Panel::SetAction(ActionCardPtr actionCard) {
    _actionCard = std::move(actionCard);
    // The offer is read without a check, so it must not be null. If the card has no view, the
    // panel stays where it was but its buttons are still filled.
    _card = battleboard->GetViewCard(_actionCard->Card.Id);
    // On its upper edge, so that the card itself can still be clicked.
    if (_card) Place().SetPosition(_card->Place().Position() + platform::Vector3{0, 0.45f, -0.5f});
    actions_.Clear(buttons);
    actions_.AddPowers(buttons, _actionCard, battleboard);
}

bool Panel::IsSameCard(const ActionCardPtr& actionCard) const {
    // Closing keeps the last _actionCard, so the panel must also be active to count as showing it.
    // Offers match by card id, not by pointer.
    return Owner().IsActive() && _actionCard && actionCard && _actionCard->Card.Id == actionCard->Card.Id;
}

void Panel::OnClick(int buttonIndex) {
    if (!panelClickAllowed) return zub::ZubLogger::LogWarning("click is not allowed yet!");
    Close();
    actions_.Run(buttonIndex);
}

void Panel::CardClick() {
    if (_card) cardActions->CardClick(_card->Owner());
    Close();
}

void Panel::Close() {
    HideInstantly();
}

void Panel::PanelOpened() {
    PanelBase::PanelOpened();
    if (fullscreenBlocker) fullscreenBlocker->SetActive(true);
}

void Panel::PanelClosed() {
    PanelBase::PanelClosed();
    if (fullscreenBlocker) fullscreenBlocker->SetActive(false);
}

} // namespace quelt
