#include "board/flow/CombatDrops.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/input/InputModesManager.h"
#include "board/ViewCard.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/MoveCardAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

using namespace QueltServerCore;
using platform::Handle;

namespace quelt {

namespace {

double now() {
    return zub::Clock::Current().RealTime();
}

} // namespace

Handle<ViewCard> CombatDrops::Dropped(const CardObject& card, const std::string& tag) {
    BoardLog().Log("{0} cardObject = {1}", tag, card->Name());
    if (board_.uiController->IsBlockPanelsOpened()) {
        Refuse(card);
        return {};
    }
    const Handle<ViewCard> view = board_.GetViewCardByGameObject(card);
    if (!view) BoardLog().LogWarning("{0} no ViewCard on '{1}' object", tag, card->Name());
    return view;
}

void CombatDrops::Refuse(const CardObject& card) {
    if (const CardObject parent = card->Parent())
        if (const auto row = parent->Get<ZubBaseScroller>()) row->Refresh();
}

void CombatDrops::Play(const CardObject& card) {
    const Handle<ViewCard> view = Dropped(card, "[DragAndDropPlayCard]");
    if (!view) return;
    // It may have lost its turn while it was dragged.
    view->ActionCard&& board_.Answers.IsPhase() ? board_.PlayCard(view->ActionCard) : Refuse(card);
}

void CombatDrops::Discard(const CardObject& card) {
    const Handle<ViewCard> view = Dropped(card, "[DragAndDropPlayCard]");
    if (!view) return;
    const auto input = board_.inputModes->selectTargetForDiscardInput;
    if (!input->DropCard(card)) return Refuse(card);
    if (input->ClickDone()) return;
    const Handle<ZubBaseScroller> pile = board_.table->Zone("Player.Discard");
    auto move = std::make_shared<MoveCardAnim>();
    move->AddMove(card, pile, pile->Count() + 1, Handle<ZubCardSystem>());
    board_.Queue().Add(move);
    view->HighlightOff();
}

// --- Fights ---

void CombatDrops::Fight(const CardObject& card) {
    board_.uiController->HideSmallPanels();
    Declare(card, "[DragAndDropInCombatCard]", &IDeclareAttakersInput::DeclareCardAttack,
            &IDeclareBlockersInput::DeclareCardBlock);
}

void CombatDrops::LeaveFight(const CardObject& card) {
    Declare(card, "[DragAndDropInPlayFromCombat]", &IDeclareAttakersInput::CancelCardAttack,
            &IDeclareBlockersInput::CancelCardBlock);
}

void CombatDrops::Declare(const CardObject& card, const std::string& tag, AttackOperation attack,
                          BlockOperation block) {
    const Handle<ViewCard> view = Dropped(card, tag);
    if (!view) return;
    const ActionCardPtr action = board_.Answers.TakesFighters() ? view->ActionCard : nullptr;
    if (action && action->CanAttack) {
        ((*board_.inputModes->declareAttakersInput).*attack)(*view->Card());
    } else if (action && action->CanBlock) {
        ((*board_.inputModes->declareBlockersInput).*block)(*view->Card());
    } else {
        BoardLog().LogWarning(tag + " not allowed drag&drop");
        Refuse(card);
    }
}

void CombatDrops::ApplyAttack() {
    BoardLog().Log("[ApplyAttack] {0}", now());
    board_.inputModes->declareAttakersInput->ApplyAttack();
}

void CombatDrops::ApplyAttackSeparately() {
    BoardLog().Log("[ApplyAttackSeparately] {0}", now());
    board_.inputModes->declareAttakersInput->ApplyAttackSeparately();
}

void CombatDrops::CancelAttack() {
    BoardLog().Log("[CancelAttack]");
    board_.inputModes->declareAttakersInput->CancelAttack();
}

void CombatDrops::ApplyBlock() {
    BoardLog().Log("[ApplyBlock]");
    board_.inputModes->declareBlockersInput->ApplyBlock();
}

void CombatDrops::CancelBlock() {
    BoardLog().Log("[CancelBlock]");
    board_.inputModes->declareBlockersInput->CancelBlock();
}

void CombatDrops::AttackSeparately(const std::vector<CardData>& attackers) {
    BoardLog().Log("[AttackSeparatelyExecute] {0}", now());
    if (attackers.size() > 1)
        board_.MoveCards(std::vector(attackers.begin() + 1, attackers.end()), MoveCardReason::Move);
    std::vector<int> ids;
    for (const CardData& attacker : attackers) ids.push_back(attacker.Id);
    board_.ExecuteMove(std::make_shared<DeclareAttackersMove>(std::move(ids), true));
}

} // namespace quelt
