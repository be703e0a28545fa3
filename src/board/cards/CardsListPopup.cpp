#include "board/cards/CardsListPopup.h"

#include "board/cards/BattleboardListCardsManager.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"
#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&CardsListPopup::title>("title")),
    Required(Field<&CardsListPopup::topButton>("topButton")),
    Required(Field<&CardsListPopup::bottomButton>("bottomButton")),
    Required(Field<&CardsListPopup::listCardsManager>("listCardsManager")),
    Required(Field<&CardsListPopup::tabsRoot>("tabsRoot")),
    Required(Field<&CardsListPopup::tabMain>("tabMain")),
    Required(Field<&CardsListPopup::tabAdditional>("tabAdditional")),
};

} // namespace

const zub::MemberTable CardsListPopup::Members{"CardsListPopup", &PopupBase::Members, members};

void CardsListPopup::SetupTabs(const Zone& scrollerMain, const Zone& scrollerAdditional, bool mainActive) {
    scrollerMain_ = scrollerMain;
    scrollerAdditional_ = scrollerAdditional;
    const auto name = [](const Handle<Toggle>& tab, const Zone& zone) {
        tab->Owner()
            .InChildren<Label>(Search::All)
            ->SetText(BattleboardListCardsManager::BeautifulScrollerName(zone));
    };
    name(tabMain, scrollerMain);
    name(tabAdditional, scrollerAdditional);
    tabMain->SetOnQuietly(mainActive);
    tabAdditional->SetOnQuietly(!mainActive);
    tabsRoot->SetActive(true);
    if (std::exchange(hasListeners_, true)) return;
    tabMain->OnValueChanged.Add(*this, [this](bool isOn) {
        if (isOn) Choose(false);
    });
    tabAdditional->OnValueChanged.Add(*this, [this](bool isOn) {
        if (isOn) Choose(true);
    });
}

void CardsListPopup::Choose(bool additional) {
    listCardsManager->ShowCards(scrollerMain_, scrollerAdditional_, additional);
}

void CardsListPopup::OnDisabled() {
    if (tabsRoot) tabsRoot->SetActive(false);
}

} // namespace quelt
