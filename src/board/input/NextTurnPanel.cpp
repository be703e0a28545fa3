/*
 * Asks the board for the next turn on a click and then hides the panel, provided clicks are
 * allowed at that moment.
 */
#include "board/input/NextTurnPanel.h"

#include "board/Battleboard.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&NextTurnPanel::battleboard>("battleboard"),
                               platform::Operation<&NextTurnPanel::OnNextButtonClick>("OnNextButtonClick")};

} // namespace

const zub::MemberTable NextTurnPanel::Members{"NextTurnPanel", &PanelBase::Members, members};

void NextTurnPanel::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void NextTurnPanel::OnNextButtonClick() {
    // A click that comes too early leaves the panel open, so the player can click again once
    // panelClickAllowed is set.
    if (!panelClickAllowed) return zub::ZubLogger::LogWarning("[NextTurnPanel] click is not allowed yet!");
    battleboard->NextTurn();
    HideInstantly();
}

} // namespace quelt
