#include "net/login/LinkAccountPopup.h"

#include "net/login/verification/FieldVerificatorsController.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&LinkAccountPopup::linkButton>("linkButton")),
    Required(Field<&LinkAccountPopup::usernameText>("usernameText")),
    Required(Field<&LinkAccountPopup::passwordText>("passwordText")),
    Required(Field<&LinkAccountPopup::verificator>("verificator")),
    platform::Operation<&LinkAccountPopup::Close>("Close"),
};

} // namespace

const zub::MemberTable LinkAccountPopup::Members{"LinkAccountPopup", &Component::Members, members};

void LinkAccountPopup::Show(std::function<void(const LoginRequestData&)> onClickLink) {
    FlexEvents::SetAction(linkButton->OnClick, [this, onClickLink = std::move(onClickLink)] {
        verificator->SetActive(true);
        if (!verificator->IsValid()) return;
        Close();
        onClickLink({usernameText->Text(), passwordText->Text()});
    });
    usernameText->SetText("");
    passwordText->SetText("");
    Owner().SetActive(true);
}

void LinkAccountPopup::Close() {
    verificator->SetActive(false);
    Owner().SetActive(false);
}

} // namespace quelt
