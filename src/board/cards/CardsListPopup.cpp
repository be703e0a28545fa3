/*
 * Frames a list of cards with two tabs that choose between a main and an additional list.
 * SetupTabs stores both lists and shows the tabs; a tab that is switched on then goes through
 * Choose to listCardsManager, which gets both lists and the word which of them to show. Disabling
 * the popup hides the tabs again, so SetupTabs has to run for each showing that needs them.
 */
#include "board/cards/CardsListPopup.h"

#include "board/Battleboard.h"
#include "board/input/InputModesManager.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Focus.h"
#include "platform/ui/Input.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"
#include "platform/ui/UserInterface.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&CardsListPopup::title>("title")),
    Required(Field<&CardsListPopup::emptyNote>("emptyNote")),
    Required(Field<&CardsListPopup::topButton>("topButton")),
    Required(Field<&CardsListPopup::bottomButton>("bottomButton")),
    Required(Field<&CardsListPopup::listCardsManager>("listCardsManager")),
    Required(Field<&CardsListPopup::tabsRoot>("tabsRoot")),
    Required(Field<&CardsListPopup::tabMain>("tabMain")),
    Required(Field<&CardsListPopup::tabAdditional>("tabAdditional")),
};

} // namespace

const zub::MemberTable CardsListPopup::Members{"CardsListPopup", &PopupBase::Members, members};

void CardsListPopup::SetupTabs(const CardList& main, const CardList& additional, bool mainActive) {
    main_ = main;
    additional_ = additional;
    tabMain->Owner().InChildren<Label>(Search::All)->SetText(main.Title);
    tabAdditional->Owner().InChildren<Label>(Search::All)->SetText(additional.Title);
    tabMain->SetOnQuietly(mainActive);
    tabAdditional->SetOnQuietly(!mainActive);
    tabsRoot->SetActive(true);
    // Listeners are added once, however often SetupTabs runs. They read main_ and additional_ when
    // a tab changes, so later lists need no new ones.
    if (std::exchange(hasListeners_, true)) return;
    tabMain->OnValueChanged.Add(*this, [this](bool isOn) {
        if (isOn) Choose(false);
    });
    tabAdditional->OnValueChanged.Add(*this, [this](bool isOn) {
        if (isOn) Choose(true);
    });
}

void CardsListPopup::OnFrame() {
    // While something in the interface is selected, Return is left alone here and does not finish
    // the choice of targets.
    if (!UserInterface::Current().Focus().Selected() && Input::KeysFor(Owner()).WentDown(Key::Return))
        listCardsManager->battleboard->inputModes->selectTargetForEffectInput->ClickDone();
}

void CardsListPopup::Choose(bool additional) {
    listCardsManager->ShowCards(main_, additional_, additional);
}

void CardsListPopup::OnDisabled() {
    if (tabsRoot) tabsRoot->SetActive(false);
}

} // namespace quelt
