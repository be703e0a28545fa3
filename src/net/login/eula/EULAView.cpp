#include "net/login/eula/EULAView.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&EULAView::EULAText>("EULAText")),
    Required(Field<&EULAView::toggle>("toggle")),
    Required(Field<&EULAView::continueBtn>("continueBtn")),
    Required(Field<&EULAView::infoPopup>("infoPopup")),
    Required(Field<&EULAView::loadingSpinner>("loadingSpinner")),
};

} // namespace

const zub::MemberTable EULAView::Members{"EULAView", &Component::Members, members};

void EULAView::Setup(EULAViewModel model) {
    loadingSpinner->SetActive(model.IsLoading);
    EULAText->SetText(std::move(model.EULAText));
    toggle->OnValueChanged.ReplaceAll(std::move(model.OnToggleChanged));
    continueBtn->SetInteractable(model.IsContinueButtonInteractable);
    FlexEvents::SetAction(continueBtn->OnClick, std::move(model.OnContinueClick));
}

void EULAView::ShowInfoPopup(PopupMessage message) {
    infoPopup->Show(std::move(message));
}

void EULAView::CloseInfoPopup() {
    infoPopup->Close();
}

} // namespace quelt
