#include "net/www/DoNetworkScreen2.h"

#include "client/LoginInfo.h"
#include "net/login/LoginStarter.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "net/www/HttpStatusException.h"
#include "net/www/ZubNetworkExtensions.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/TextMesh.h"
#include "shell/nav/LeaveFromNextScreen.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&DoNetworkScreen2::screen>("screen")),
    Required(Field<&DoNetworkScreen2::box>("box")),
    Required(Field<&DoNetworkScreen2::text>("text")),
    Required(Field<&DoNetworkScreen2::message>("message")),
};

} // namespace

const zub::MemberTable DoNetworkScreen2::Members{"DoNetworkScreen2", &Component::Members, members};

void DoNetworkScreen2::SubmitOnce(const ZubNetworkRequest& request, std::string title,
                                  std::function<void(const std::string&)> onSuccess) {
    isWaiting_ = true;
    text->SetText(std::move(title));
    const auto succeed = [this, onSuccess = std::move(onSuccess)](const std::string& reply) {
        // The player is on his way elsewhere already, and must not be led on from there.
        if (screen->NavManager->TopItem().Scene != platform::Handle(Owner().GetScene())) return;
        try {
            onSuccess(reply);
            if (leave_) leave_->Go();
        } catch (...) {
            ShowFailure(FailureText(std::current_exception()));
        }
    };
    ZubNetworkExtensions::SubmitOnce(request, *this, succeed, [this](const HttpStatusException& failure) {
        ShowFailure(FailureText(failure));
    });
}

bool DoNetworkScreen2::AllowsQuit(const Leaving& leaving) {
    if (isWaiting_) {
        leave_ = leaving;
        return leaving.IsTwiceEnough && std::exchange(isQuitting_, true);
    }
    return LeaveFromScreenBelow(leaving);
}

void DoNetworkScreen2::ShowFailure(std::string words) {
    isWaiting_ = false;
    box->SetActive(false);
    PopupMessage told = FailureMessage(std::move(words));
    if (leave_) told.button1Click = [this] { LeaveFromScreenBelow(*leave_); };
    // Not to this screen again, but to the one that asked.
    if (LoginInfo::HasExpired()) told.button1Click = [] { LoginStarter::SignInAbove(1); };
    message->Ask(std::move(told));
}

} // namespace quelt
