#include "board/input/QueltClickHandler.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&QueltClickHandler::battleboard>("battleboard"),
};

} // namespace

const zub::MemberTable QueltClickHandler::Members{"QueltClickHandler", &ClickHandler::Members, members};

void QueltClickHandler::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void QueltClickHandler::OnLeftClick(platform::PointerRecord& record) {
    // The pile itself is laid out only for who may choose from it.
    const QueltServerCore::PhaseInfo* phase = battleboard->LastPhaseInfo();
    const bool isActing = phase && phase->ActingPlayerId() == battleboard->GameDetails()->localPlayerId;
    if (!battleboard->uiController->ZoomCardsList(record.Pressed, !isActing)) LeftClick.Raise(record.Pressed);
}

} // namespace quelt
