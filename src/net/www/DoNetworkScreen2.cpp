#include "net/www/DoNetworkScreen2.h"

#include "net/www/FailureText.h"
#include "net/www/HttpStatusException.h"
#include "net/www/ZubNetworkExtensions.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "shell/nav/Nav2Screen.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&DoNetworkScreen2::screen>("screen")),
    Required(Field<&DoNetworkScreen2::text>("text")),
    Required(Field<&DoNetworkScreen2::button>("button")),
    Required(Field<&DoNetworkScreen2::wheel>("wheel")),
};

} // namespace

const zub::MemberTable DoNetworkScreen2::Members{"DoNetworkScreen2", &Component::Members, members};

void DoNetworkScreen2::SubmitOnce(const ZubNetworkRequest& request, std::string title,
                                  std::function<void(const std::string&)> onSuccess) {
    SetupScreen(std::move(title));
    const auto succeed = [this, onSuccess = std::move(onSuccess)](const std::string& reply) {
        try {
            onSuccess(reply);
            if (leave_) leave_();
        } catch (...) {
            ShowFailure(FailureText(std::current_exception()));
        }
    };
    ZubNetworkExtensions::SubmitOnce(request, *this, succeed, [this](const HttpStatusException& failure) {
        ShowFailure(FailureText(failure));
    });
}

bool DoNetworkScreen2::AllowsQuit(const Leaving& leaving) {
    if (isWaiting_) return std::exchange(leave_, leaving.Go) != nullptr;
    if (std::exchange(leadsBack_, true)) return true;
    screen->PopScreen();
    return false;
}

void DoNetworkScreen2::ShowFailure(std::string words) {
    SetupScreen(std::move(words), "OK", [this] { screen->PopScreen(); });
}

void DoNetworkScreen2::SetupScreen(std::string title, std::string okTitle, Action onOk) {
    isWaiting_ = okTitle.empty();
    text->SetStyle(isWaiting_ ? "boxTitle" : "body");
    text->SetText(std::move(title));
    wheel->SetActive(isWaiting_);
    button->Owner().SetActive(!isWaiting_);
    button->SetText(std::move(okTitle));
    FlexEvents::SetAction(button->OnClick, std::move(onOk));
    if (!isWaiting_) button->Select();
}

} // namespace quelt
