#include "board/input/BoardActions.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "platform/core/scene/Object.h"

using platform::Operation;

namespace quelt {

template <auto Operation>
void BoardActions::Call() {
    ((*board_).*Operation)();
}

void BoardActions::Escape() {
    board_->uiController->Escape();
}

template <auto Operation>
void BoardActions::CallFor(platform::Handle<platform::Object> card) {
    ((*board_).*Operation)(card);
}

const zub::Member BoardActions::members_[] = {
    Operation<&BoardActions::Call<&Battleboard::NextTurn>>("NextTurn"),
    Operation<&BoardActions::Call<&Battleboard::NextTurnCombatPass>>("NextTurnCombatPass"),
    Operation<&BoardActions::Call<&Battleboard::NextTurnForcePass>>("NextTurnForcePass"),
    Operation<&BoardActions::Call<&Battleboard::ApplyAttack>>("ApplyAttack"),
    Operation<&BoardActions::Call<&Battleboard::ApplyAttackSeparately>>("ApplyAttackSeparately"),
    Operation<&BoardActions::Call<&Battleboard::CancelAttack>>("CancelAttack"),
    Operation<&BoardActions::Call<&Battleboard::ApplyBlock>>("ApplyBlock"),
    Operation<&BoardActions::Call<&Battleboard::CancelBlock>>("CancelBlock"),
    Operation<&BoardActions::CallFor<&Battleboard::DragAndDropInPlayCard>>("DragAndDropInPlayCard"),
    Operation<&BoardActions::CallFor<&Battleboard::DragAndDropInDiscardPileCard>>(
        "DragAndDropInDiscardPileCard"),
    Operation<&BoardActions::CallFor<&Battleboard::DragAndDropInCombatCard>>("DragAndDropInCombatCard"),
    Operation<&BoardActions::CallFor<&Battleboard::DragAndDropInPlayFromCombat>>(
        "DragAndDropInPlayFromCombat"),
    Operation<&BoardActions::CallFor<&Battleboard::ResetDragAction>>("ResetDragAction"),
    Operation<&BoardActions::Escape>("Escape"),
};
const zub::MemberTable BoardActions::Members{"BoardActions", &Component::Members, BoardActions::members_};

void BoardActions::OnWake() {
    board_ = Owner().InParents<Battleboard>(platform::Search::All);
}

} // namespace quelt
