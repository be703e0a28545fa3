#include "board/input/CombatDeclaration.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/ViewCard.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"
#include "uikit/cards/ZubInputStateEvaluator.h"

#include <algorithm>

using QueltServerCore::MoveCardReason;

namespace quelt {

const zub::MemberTable CombatDeclaration::Members{"CombatDeclaration", &BoardInputMode::Members, {}};

void CombatDeclaration::OnWake() {
    BoardInputMode::OnWake();
    // Also a pass leaves the mode; the next declaration begins with nothing.
    inputMode->OnDeactivated.Add(*this, [this] { cards_.clear(); });
}

InputModeEnd CombatDeclaration::Initialize(ZubCardSystem& cardSystem, const Cards& cards) {
    zub::ZubLogger::Log(std::string("#inputs# [") + GetKind().Name + "] <<<");
    return Refresh(cardSystem, cards);
}

InputModeEnd CombatDeclaration::Refresh(ZubCardSystem& cardSystem, const Cards& cards) {
    Ui().SetInputStatus(true);
    cards_ = cards;
    ShowCount(cards_.size());
    return Activate(cardSystem, [this](const Object& object) { return EvaluateStateCard(object); });
}

std::string CombatDeclaration::EvaluateStateCard(const Object& card) const {
    const ViewCard* view = KnownCard(card);
    if (!view) return NotViewable;
    const std::string zone = ZubInputStateEvaluator::ZoneName(card);
    if (view->ActionCard && view->ActionCard.get()->*GetKind().CanPick) {
        if (zone == "Player.InPlay") return GetKind().PickState;
        if (zone == "Player.Combat") return GetKind().CancelState;
    }
    return zone == "Opp.Hand" ? NotViewable : Default;
}

void CombatDeclaration::Declare(const CardData& card) {
    const auto isSame = [&card](const CardData& other) { return other.Id == card.Id; };
    const platform::Handle<ViewCard> view = battleboard->GetViewCard(card.Id);
    const bool isOffered = view && view->ActionCard && view->ActionCard.get()->*GetKind().CanPick;
    if (!isOffered || !Ui().InputStatus() || !battleboard->Answers.IsPhase() ||
        std::any_of(cards_.begin(), cards_.end(), isSame))
        return;
    const bool isFirst = cards_.empty();
    MovePicked({card}, GetKind().PickReason, true);
    ZubCardSystem& cardSystem = *battleboard->cardSystem;
    if (isFirst) {
        cardSystem.PushInputMode([this, &cardSystem, card] { return Initialize(cardSystem, {card}); },
                                 GetKind().Name);
    } else {
        Cards more = cards_;
        more.push_back(card);
        cardSystem.RefreshInputMode([this, &cardSystem, more] { return Refresh(cardSystem, more); });
    }
    EnableButtonsLater();
}

void CombatDeclaration::TakeBack(const CardData& card) {
    if (!Ui().InputStatus()) return;
    Cards rest = cards_;
    if (std::erase_if(rest, [&card](const CardData& other) { return other.Id == card.Id; }) == 0) return;
    MovePicked({card}, MoveCardReason::Play, false);
    ZubCardSystem& cardSystem = *battleboard->cardSystem;
    if (rest.empty()) {
        cards_.clear();
        cardSystem.PopInputMode();
    } else {
        cardSystem.RefreshInputMode([this, &cardSystem, rest] { return Refresh(cardSystem, rest); });
    }
    EnableButtonsLater();
}

void CombatDeclaration::CancelAll() {
    // Keys also come while a picked card is on its way, before the mode knows of it.
    if (cards_.empty() || !Ui().InputStatus()) return;
    MovePicked(std::exchange(cards_, {}), GetKind().CancelReason, false);
    battleboard->cardSystem->PopInputMode();
    EnableButtonsLater();
    ShowCount(0);
}

CombatDeclaration::Cards CombatDeclaration::TakeCards() {
    if (cards_.empty() || !Ui().InputStatus() || !battleboard->Answers.Take()) return {};
    return std::exchange(cards_, {});
}

} // namespace quelt
