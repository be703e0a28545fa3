#include "board/input/PassButtonManager.h"

#include "board/Battleboard.h"
#include "board/ViewPlayer.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"
#include "shell/popups/InfoPopupV2.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member buttonMembers[] = {
    Required(Field<&PassButtonManager::button>("button")),
    Field<&PassButtonManager::mainText>("mainText"),
    Field<&PassButtonManager::optionalText>("optionalText"),
    Field<&PassButtonManager::yourTurnColor>("yourTurnColor"),
    Field<&PassButtonManager::battleboard>("battleboard"),
    Field<&PassButtonManager::skipsFight>("skipsFight"),
    Field<&PassButtonManager::informer>("informer"),
    Operation<&PassButtonManager::SetStatus>("SetStatus"),
    Operation<&PassButtonManager::Click>("Click"),
};

const zub::Member informerMembers[] = {
    Required(Field<&PassButtonInformer::canvasGroup>("canvasGroup")),
    Required(Field<&PassButtonInformer::infoPopup>("infoPopup")),
    Operation<&PassButtonInformer::OnClick>("OnClick"),
};

} // namespace

const zub::MemberTable PassButtonManager::Members{"PassButtonManager", &Component::Members, buttonMembers};
const zub::MemberTable PassButtonInformer::Members{"PassButtonInformer", &Component::Members,
                                                   informerMembers};

void PassButtonManager::SetButtonText(const std::string& optionalLine, const std::string& main,
                                      bool isYourTurn) {
    optionalText->Owner().SetActive(!optionalLine.empty());
    optionalText->SetText(optionalLine);
    optionalText->SetColor(isYourTurn ? yourTurnColor : platform::White);
    mainText->SetText(main);
}

void PassButtonManager::SetStatus(bool canBeClicked) {
    canPass_ = canBeClicked;
    ShowStatus();
}

void PassButtonManager::ShowStatus() {
    const bool isAllowed =
        !battleboard || (skipsFight ? battleboard->CanSkipFight() : battleboard->CanPass());
    button->SetInteractable(canPass_ && isAllowed);
    if (!informer || !battleboard->myPlayer->Player()) return;
    const auto& me = *battleboard->myPlayer->Player();
    informer->Init(me.CantPass() && !battleboard->State().GameEnded() ? me.CantPassReason() : "");
}

void PassButtonManager::Click() {
    if (button->IsInteractable())
        button->OnClick.Raise();
    else
        zub::ZubLogger::LogWarning("[PassButtonManager] button is not interactable");
}

void PassButtonInformer::Init(const std::string& info) {
    if (_info == info) return;
    if (infoPopup->_text->Text() == _info) infoPopup->Close();
    _info = info;
    Show(!info.empty());
}

void PassButtonInformer::Show(bool isShown) {
    canvasGroup->SetAlpha(isShown ? 1.f : 0.f);
    canvasGroup->IsInteractable = canvasGroup->BlocksPointer = isShown;
}

void PassButtonInformer::OnClick() {
    infoPopup->Show({.text = _info, .button1Text = "OK"});
}

} // namespace quelt
