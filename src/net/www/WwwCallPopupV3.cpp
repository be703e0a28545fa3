/*
 * Sends a request once behind a shared waiting box and tells the outcome in a message box.
 * SubmitOnce prepares the box and gives the network code two callbacks: one runs onSuccess inside
 * WrapCall, the other leads to ShowFailure, where exceptions out of onSuccess end as well.
 * SubmitOnceJ does the same for callers that want the parsed document.
 */
#include "net/www/WwwCallPopupV3.h"

#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "net/www/HttpStatusException.h"
#include "net/www/ZubNetworkExtensions.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

#include <nlohmann/json.hpp>

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&WwwCallPopupV3::wwwPopup>("wwwPopup")),
    Required(Field<&WwwCallPopupV3::infoPopup>("infoPopup")),
};

} // namespace

const zub::MemberTable WwwCallPopupV3::Members{"WwwCallPopupV3", &WwwCallPopup::Members, members};

WwwCallPopupV3& WwwCallPopupV3::Instance() {
    static platform::Handle<WwwCallPopupV3> instance;
    // Looked up whenever the handle is empty, as on the first call. A scene that uses this must
    // hold such a box, because the result is dereferenced.
    if (!instance) instance = platform::Find<WwwCallPopupV3>();
    return *instance;
}

void WwwCallPopupV3::SubmitOnce(const ZubNetworkRequest& request, std::string title,
                                std::function<void(const std::string&)> onSuccess, Action onFail,
                                std::string onSuccessMessage, const ErrorText& getErrorMessage) {
    // A pointer, because the lambdas below capture by copy and would copy the component itself if
    // this were a reference.
    WwwCallPopupV3* const popup = &Instance();
    // Nothing runs on a hidden object, and the last request may have been cancelled.
    popup->Owner().SetActive(true);
    popup->SetupScreen(std::move(title));
    popup->wwwPopup->SetActive(true);

    const auto succeed = [=](const std::string& reply) {
        // With a success message this waits for the player's OK: until then the waiting box stays
        // up and onSuccess has not run.
        const auto deliver = [=] {
            popup->wwwPopup->SetActive(false);
            // Capturing by reference is enough here, as WrapCall runs the action before it
            // returns.
            popup->WrapCall([&] { onSuccess(reply); }, onFail);
        };
        if (onSuccessMessage.empty())
            deliver();
        else
            popup->infoPopup->Show({.text = onSuccessMessage, .button1Text = "OK", .button1Click = deliver});
    };
    const auto fail = [=](const HttpStatusException& failure) {
        // The caller's getErrorMessage serves only failed requests; what onSuccess throws is put
        // into words by WrapCall.
        popup->ShowFailure(getErrorMessage ? getErrorMessage(failure) : FailureText(failure), onFail);
    };
    ZubNetworkExtensions::SubmitOnce(request, *popup, succeed, fail);
}

void WwwCallPopupV3::SubmitOnceJ(const ZubNetworkRequest& request, std::string title, ReplyAction onSuccess,
                                 Action onFail, std::string onSuccessMessage,
                                 const ErrorText& getErrorMessage) {
    const auto read = [onSuccess = std::move(onSuccess)](const std::string& reply) {
        // Value throws when the reply is not "ok". SubmitOnce calls this inside WrapCall, which
        // turns that into a failure with onFail.
        onSuccess(ParseResult(reply).Value());
    };
    SubmitOnce(request, std::move(title), read, std::move(onFail), std::move(onSuccessMessage),
               getErrorMessage);
}

void WwwCallPopupV3::SetupScreen(std::string title, std::string okTitle, Action onOk) {
    SetTitle(std::move(title));
    // Without a text for it the button is hidden.
    _cancelButton->Owner().SetActive(!okTitle.empty());
    _cancelButton->SetText(std::move(okTitle));
    FlexEvents::SetAction(_cancelButton->OnClick, std::move(onOk));
}

// Keeps exceptions from reaching the network or button code that called. Nothing is undone, so
// onFail may follow an action that has done part of its work.
void WwwCallPopupV3::WrapCall(const Action& action, Action onFail) {
    try {
        action();
    } catch (...) {
        ShowFailure(FailureText(std::current_exception()), std::move(onFail));
    }
}

void WwwCallPopupV3::ShowFailure(std::string text, Action onFail) {
    // Needed when the request itself has failed; after a delivery the waiting box is hidden
    // already.
    wwwPopup->SetActive(false);
    infoPopup->Ask(FailureMessage(std::move(text), {}, {"", std::move(onFail)}));
}

} // namespace quelt
