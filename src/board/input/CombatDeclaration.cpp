/*
 * Gathers cards that the player picks for combat, one at a time, and hands them over as one
 * answer. Declare and TakeBack change the list, move the card and then push, refresh or pop the
 * input mode to match. CancelAll sends every card back, while TakeCards gives the list to the
 * caller. The differences between kinds of declaration, such as states, reasons and the flag that
 * allows a pick, come from GetKind.
 */
#include "board/input/CombatDeclaration.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BoardRow.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputStateEvaluator.h"

#include <algorithm>

using QueltServerCore::MoveCardReason;

namespace quelt {

const zub::MemberTable CombatDeclaration::Members{"CombatDeclaration", &BoardInputMode::Members, {}};

InputModeEnd CombatDeclaration::Initialize(ZubCardSystem& cardSystem) {
    zub::ZubLogger::Log(std::string("#inputs# [") + GetKind().Name + "] <<<");
    return Refresh(cardSystem);
}

InputModeEnd CombatDeclaration::Refresh(ZubCardSystem& cardSystem) {
    Ui().SetInputStatus(true);
    battleboard->Answers.Open(AnswerGate::Question::Fighters);
    ShowGathered(cards_);
    return Activate(cardSystem, [this](const Object& object) { return EvaluateStateCard(object); });
}

std::string CombatDeclaration::EvaluateStateCard(const Object& card) const {
    const ViewCard* view = KnownCard(card);
    if (!view) return NotViewable;
    const std::string zone = ZubInputStateEvaluator::ZoneName(card);
    // CanPick is a pointer to a member, so the kind decides which flag of the action card is read
    // here and in Declare.
    if (view->ActionCard && view->ActionCard.get()->*GetKind().CanPick) {
        if (zone == "Player.InPlay") return GetKind().PickState;
        if (zone == "Player.Combat") return GetKind().CancelState;
    }
    return zone == "Opp.Hand" ? NotViewable : Default;
}

// Ignores a card that is not offered, one already gathered (compared by Id) and any pick made
// while input is off or the gate does not take fighters.
void CombatDeclaration::Declare(const CardData& card) {
    const auto isSame = [&card](const CardData& other) { return other.Id == card.Id; };
    const platform::Handle<ViewCard> view = battleboard->GetViewCard(card.Id);
    const bool isOffered = view && view->ActionCard && view->ActionCard.get()->*GetKind().CanPick;
    if (!isOffered || !Ui().InputStatus() || !battleboard->Answers.TakesFighters() ||
        std::any_of(cards_.begin(), cards_.end(), isSame))
        return;
    cards_.push_back(card);
    // Else the next one slips from under the pointer.
    if (const auto row = Row()) row->KeepGaps();
    battleboard->Answers.Open(AnswerGate::Question::Fighters); // no pass from now on
    Move(card, GetKind().PickReason, true);
    ZubCardSystem& cardSystem = *battleboard->cardSystem;
    // The first card pushes the mode and later ones refresh it; TakeBack pops it with the last
    // card.
    if (cards_.size() == 1)
        cardSystem.PushInputMode([this, &cardSystem] { return Initialize(cardSystem); }, GetKind().Name);
    else
        cardSystem.RefreshInputMode([this, &cardSystem] { return Refresh(cardSystem); });
    EnableButtonsLater();
}

void CombatDeclaration::Move(const CardData& card, MoveCardReason reason, bool dontRestack) {
    ++underWay_;
    MovePicked({card}, reason, dontRestack);
    // Added after the move so that the count falls behind it. Two quick picks raise it to 2, and
    // until it is back at 0, CancelAll and TakeCards refuse.
    battleboard->Queue().Add([this] { --underWay_; });
}

void CombatDeclaration::TakeBack(const CardData& card) {
    if (!Ui().InputStatus()) return;
    if (std::erase_if(cards_, [&card](const CardData& other) { return other.Id == card.Id; }) == 0) return;
    Move(card, MoveCardReason::Play, false);
    ZubCardSystem& cardSystem = *battleboard->cardSystem;
    if (cards_.empty()) {
        // No Refresh follows when the list is empty, so the display has to be cleared here.
        ShowGathered({});
        CloseGaps();
        cardSystem.PopInputMode();
    } else {
        cardSystem.RefreshInputMode([this, &cardSystem] { return Refresh(cardSystem); });
    }
    EnableButtonsLater();
}

void CombatDeclaration::CancelAll() {
    // Keys also come while a picked card is on its way.
    if (cards_.empty() || underWay_ > 0 || !Ui().InputStatus()) return;
    // Declare, TakeBack and TakeCards return early from here on, until a Refresh turns input on
    // again.
    Ui().SetInputStatus(false);
    SendBack();
    battleboard->cardSystem->PopInputMode();
    EnableButtonsLater();
}

void CombatDeclaration::SendBack() {
    if (cards_.empty()) return;
    // The list is emptied as the cards are handed over, in a single move that does not count in
    // underWay_.
    battleboard->MoveCards(std::exchange(cards_, {}), GetKind().CancelReason);
    ShowGathered({});
    CloseGaps();
}

CombatDeclaration::Cards CombatDeclaration::TakeCards() {
    // An empty result means that nothing was taken. The filter is asked before the gate, so a
    // refused answer leaves the question open and the cards gathered.
    if (cards_.empty() || underWay_ > 0 || !Ui().InputStatus() || !Accepts(cards_)) return {};
    if (!battleboard->Answers.Take()) return {};
    CloseGaps();
    // The input mode is not popped here, unlike in CancelAll.
    return std::exchange(cards_, {});
}

platform::Handle<BoardRow> CombatDeclaration::Row() const {
    return battleboard->table->Zone("Player.InPlay")->Owner().Get<BoardRow>();
}

void CombatDeclaration::CloseGaps() {
    // The row is looked up now but closed when the queue gets there, so the handle is tested
    // again.
    battleboard->Queue().Add([row = Row()] {
        if (row) row->CloseGaps();
    });
}

} // namespace quelt
