/*
 * Shows a box while a configured call runs, then delivers the reply or tells the failure. Show
 * prepares the box and starts Run, which waits for the call and then chooses: Deliver parses a
 * good reply and calls onSuccess, GetErrorMessage puts a bad run into words. Either text goes to
 * the message box, and an empty one from Deliver means that all went well.
 */
#include "net/www/WwwCallPopupV2.h"

#include "client/LoginInfo.h"
#include "net/www/FailureText.h"
#include "net/www/HttpStatusException.h"
#include "net/www/WwwCall.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

#include <nlohmann/json.hpp>

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&WwwCallPopupV2::_infoPopup>("_infoPopup")),
    Required(Field<&WwwCallPopupV2::_canvasGroup>("_canvasGroup")),
};

} // namespace

const zub::MemberTable WwwCallPopupV2::Members{"WwwCallPopupV2", &WwwCallPopup::Members, members};

void WwwCallPopupV2::Show(const WwwCall& wwwCall, std::shared_ptr<WwwRun> wwwRun, ReplyAction onSuccess,
                          std::string title, bool allowCancel, Action onError, bool silentMode) {
    SetTitle(std::move(title));
    // A silent box is transparent and lets the pointer through, but stays active, because a hidden
    // one could not run the routine.
    _canvasGroup->SetAlpha(silentMode ? 0 : 1);
    _canvasGroup->IsInteractable = _canvasGroup->BlocksPointer = !silentMode;
    _cancelButton->Owner().SetActive(allowCancel);
    FlexEvents::SetAction(_cancelButton->OnClick, [this] { Cancel(); });
    Owner().SetActive(true);
    // Both routines share wwwRun: the call writes the outcome into it, and Run reads it
    // afterwards.
    StartRoutine(Run(wwwCall.RunWww(wwwRun), wwwRun, std::move(onSuccess), std::move(onError)));
}

zub::Routine WwwCallPopupV2::Run(zub::Routine call, std::shared_ptr<WwwRun> run, ReplyAction onSuccess,
                                 Action onError) {
    Log->Log(run->Generator.url);
    co_await call;
    Log->Log("{0} is good: {1}", run->Generator.url, run->IsGood());
    // Nothing may wait after this line, as the routine belongs to the object that is hidden here.
    Owner().SetActive(false);
    // An exception out of onSuccess comes back as text too, so onError can follow a run that was
    // good.
    std::string error = run->IsGood() ? Deliver(*run, onSuccess) : GetErrorMessage(*run);
    // Whoever needs the session may have told of its end in this box already.
    const bool hasExpired = LoginInfo::HasExpired(), isTold = hasExpired && _infoPopup->Owner().IsActive();
    // When the end of the session is already on view, this error is dropped and onError with it,
    // since only the button of this message calls it.
    if (!error.empty() && !isTold)
        _infoPopup->Show({.header = "Error",
                          .text = std::move(error),
                          .button1Text = hasExpired ? "Sign in" : "OK", // to which the caller leads
                          .button1Click = std::move(onError)});
}

std::string WwwCallPopupV2::Deliver(const WwwRun& run, const ReplyAction& onSuccess) {
    try {
        // Value throws for a refused reply, so refusals and errors out of onSuccess take the same
        // way to the player.
        onSuccess(ParseResult(run.Text).Value());
        return {};
    } catch (...) {
        return FailureText(std::current_exception());
    }
}

std::string WwwCallPopupV2::GetErrorMessage(const WwwRun& wwwRun) {
    switch (wwwRun.ResponseCode) {
    case 403:
        return "Server is not available";
    case 503:
        return "Server is under maintenance. Please try later";
    case WwwRun::NoReply:
        return "No internet connection";
    case WwwRun::TimedOut:
        // Status 0 stands for "no answer"; TimedOut is only a mark within the run.
        return FailureText(HttpStatusException(0, wwwRun.TextOrError()));
    default:
        // Passes Text and not Error, which may begin with a status in brackets, as in "(500) ...".
        return FailureText(HttpStatusException(wwwRun.ResponseCode, wwwRun.Text));
    }
}

} // namespace quelt
