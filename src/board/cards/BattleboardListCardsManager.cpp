#include "board/cards/BattleboardListCardsManager.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/CardsListPopup.h"
#include "board/presentation/CameraManager.h"
#include "board/ViewCard.h"
#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/GridScroller.h"
#include "uikit/cards/ZubCardSystem.h"

#include <utility>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// Until the list takes input.
constexpr float OpeningSeconds = 0.1f;

const zub::Member members[] = {
    Required(Field<&BattleboardListCardsManager::battleboard>("battleboard")),
    Required(Field<&BattleboardListCardsManager::uiController>("uiController")),
    Required(Field<&BattleboardListCardsManager::cardsListPopup>("cardsListPopup")),
    Required(Field<&BattleboardListCardsManager::gridScroller>("gridScroller")),
    Operation<&BattleboardListCardsManager::Close>("Close"),
};

} // namespace

const zub::MemberTable BattleboardListCardsManager::Members{"BattleboardListCardsManager",
                                                            &Component::Members, members};

void BattleboardListCardsManager::ShowCards(const CardList& main, const CardList& additional,
                                            bool additionalActive) {
    if (!battleboard->cardSystem)
        throw zub::ArgumentNullError("cardSystem: ZubCardSystem is not found in ListCardsManager");
    Close();
    wanted_ = {main, additional, additionalActive};
    battleboard->Queue().AnimController().WaitForAnimations(
        [self = Handle<BattleboardListCardsManager>(this)] {
            if (self) self->battleboard->Queue().Add([self] { self->OpenWanted(); });
        });
}

// Nothing else is in the queue by now, so the list is there before anything can close it.
void BattleboardListCardsManager::OpenWanted() {
    if (!wanted_) return;
    const Tabs tabs = *std::exchange(wanted_, {});
    const CardList& list = tabs.Active();
    if (list.Fill) list.Fill();
    listedScroller_ = list.Cards;
    opened_ = true;
    cardsListPopup->title->SetText(list.Title);
    cardsListPopup->emptyNote->SetActive(list.Cards->elements().empty());
    if (tabs.Additional.Cards) cardsListPopup->SetupTabs(tabs.Main, tabs.Additional, !tabs.AdditionalActive);
    uiController->SetInputStatus(false);
    ZubAnimHelper& queue = battleboard->Queue();
    queue.Add([self = Handle<BattleboardListCardsManager>(this)] { self->ShowList(); });
    queue.Add(Animations::WaitForSeconds(*uiController, OpeningSeconds));
    queue.Add([ui = uiController] {
        ui->HideSmallPanels();
        ui->SetInputStatus(true);
    });
}

// The cards themselves lie in the list as long as it is open.
void BattleboardListCardsManager::ShowList() {
    Owner().SetActive(true);
    gridScroller->Owner().SetActive(true);
    gridScroller->scrollLoc = 0;
    gridScroller->ResetElements(listedScroller_->elements());
    for (const Handle<Object>& card : gridScroller->elements())
        if (const Handle<ViewCard> view = card ? card->Get<ViewCard>() : nullptr) view->CleanFromAllPrefabs();
    cardsListPopup->ShowInstantly();
    uiController->SwitchUIStatus(false);
    cardsListPopup->topButton->OnClick.ReplaceAll([this] { ScrollBy(-1); });
    cardsListPopup->bottomButton->OnClick.ReplaceAll([this] { ScrollBy(1); });
    if (uiController->cameraManager) uiController->cameraManager->ResetToDefault();
    InvokeScrollerChanged();
}

void BattleboardListCardsManager::ScrollBy(int rows) {
    gridScroller->ScrollBy(rows);
    InvokeScrollerChanged();
}

void BattleboardListCardsManager::Close() {
    wanted_.reset();
    if (!opened_) return;
    battleboard->Queue().Add([self = Handle<BattleboardListCardsManager>(this)] { self->CloseNow(); });
}

void BattleboardListCardsManager::CloseNow() {
    if (!std::exchange(opened_, false)) return;
    if (const Zone zone = std::exchange(listedScroller_, {}))
        zone->ResetElements(CardObjects(zone->elements()));
    OnScrollerChanged.Raise({});
    gridScroller->SetElements({});
    uiController->SwitchUIStatus(true);
    gridScroller->Owner().SetActive(false);
    Owner().SetActive(false);
}

void BattleboardListCardsManager::OnDisabled() {
    if (cardsListPopup && cardsListPopup->Owner().IsActiveSelf()) cardsListPopup->HideInstantly();
    if (uiController && uiController->cameraManager) uiController->cameraManager->ResetToDefault();
}

void BattleboardListCardsManager::InvokeScrollerChanged() {
    CardObjects hidden;
    for (int i = 0; i < gridScroller->Count(); ++i)
        if (!gridScroller->IsInView(i, true)) hidden.push_back(gridScroller->elements()[i]);
    OnScrollerChanged.Raise(hidden);
}

} // namespace quelt
