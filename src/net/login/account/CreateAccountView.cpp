#include "net/login/account/CreateAccountView.h"

#include "net/login/verification/Verificators.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Toggle.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = CreateAccountView;

const zub::Member members[] = {
    Required(Field<&This::RegisterationBtn>("RegisterationBtn")),
    Required(Field<&This::email>("email")),
    Required(Field<&This::username>("username")),
    Required(Field<&This::password>("password")),
    Required(Field<&This::emaailUpdatesToggle>("emaailUpdatesToggle")),
    Required(Field<&This::infoPopup>("infoPopup")),
};

} // namespace

const zub::MemberTable This::Members{"CreateAccountView", &Component::Members, members};

std::string This::Email() const {
    return email->InputField->Text();
}
std::string This::Username() const {
    return username->InputField->Text();
}
std::string This::Password() const {
    return password->InputField->Text();
}
bool This::IsEmailToggleOn() const {
    return emaailUpdatesToggle->IsOn();
}

void This::SetScreen(CreateAccountScreenViewModel model) {
    FlexEvents::SetAction(RegisterationBtn->OnClick, std::move(model.RegisterationBtnHandler));
}

void This::ShowInfoPopup(PopupMessage message) {
    infoPopup->Ask(std::move(message));
}

} // namespace quelt
