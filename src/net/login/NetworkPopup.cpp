#include "net/login/NetworkPopup.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&NetworkPopup::cancelButton>("cancelButton")),
    Required(Field<&NetworkPopup::cancelButtonText>("cancelButtonText")),
    Required(Field<&NetworkPopup::titleText>("titleText")),
};

} // namespace

const zub::MemberTable NetworkPopup::Members{"NetworkPopup", &Component::Members, members};

void NetworkPopup::SubmitOnce(const ZubNetworkRequest& request, std::string title,
                              ZubNetworkExtensions::Success onSuccess,
                              ZubNetworkExtensions::Failure onFailure, std::function<void()> onCancel) {
    SetupScreen(std::move(title), "Cancel", std::move(onCancel));
    ZubNetworkExtensions::SubmitOnce(
        request, *this,
        [this, onSuccess = std::move(onSuccess)](const std::string& reply) {
            Hide();
            onSuccess(reply);
        },
        [this, onFailure = std::move(onFailure)](const HttpStatusException& failure) {
            Hide();
            if (onFailure) onFailure(failure);
        },
        Timeout);
}

void NetworkPopup::SetupScreen(std::string title, std::string cancelText, std::function<void()> onCancel) {
    Owner().SetActive(true);
    cancelButtonText->SetText(std::move(cancelText));
    titleText->SetText(std::move(title));
    FlexEvents::SetAction(cancelButton->OnClick, [this, onCancel = std::move(onCancel)] {
        StopAllRoutines();
        Hide();
        if (onCancel) onCancel();
    });
}

void NetworkPopup::Hide() {
    Owner().SetActive(false);
}

} // namespace quelt
