/*
 * Runs a configured call as an input mode. GetInputMode packs the text, the call, its run and the
 * callbacks into a WwwCallInput that the mode's action holds; Activate then shows the view and
 * starts Run on it. Run waits for the call, lets Deliver hand over the reply, leaves the mode, and
 * tells the outcome through successAction or errorAction.
 */
#include "net/www/WwwCallInputView.h"

#include "foundation/Logging.h"
#include "net/www/ServerReply.h"
#include "net/www/WwwCall.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/TextMesh.h"
#include "uikit/input/InputModeBehaviour.h"
#include "uikit/input/InputModes.h"

namespace quelt {

using platform::Required;
using zub::Field;
using zub::ZubLogger;

namespace {

const zub::Member members[] = {
    Required(Field<&WwwCallInputView::inputModes>("inputModes")),
    Required(Field<&WwwCallInputView::description>("description")),
};

} // namespace

const zub::MemberTable WwwCallInputView::Members{"WwwCallInputView", &Component::Members, members};

InputModePtr WwwCallInputView::GetInputMode(std::string text, platform::Handle<WwwCall> wwwCall,
                                            std::shared_ptr<WwwRun> wwwRun,
                                            WwwCallPopup::ReplyAction resultsCallback, Action successAction,
                                            ErrorAction errorAction) {
    WwwCallInput input{*this,
                       std::move(text),
                       wwwCall,
                       std::move(wwwRun),
                       std::move(resultsCallback),
                       std::move(successAction),
                       std::move(errorAction)};
    return InputModes::Create(
        "WwwCallInput", [input = std::move(input)] { input.Activate(); }, InputModes::Objects{Owner()});
}

// The input comes by value because the coroutine outlives Activate, and still needs the callbacks
// after the mode that held the original has been popped.
zub::Routine WwwCallInputView::Run(WwwCallInput input) {
    zub::Routine call = input.wwwCall->RunWww(input.wwwRun);
    co_await call;
    ZubLogger::Log("[WwwCallInput] www.text = " + input.wwwRun->TextOrError());
    const std::optional<std::string> error = input.Deliver();
    // resultsCallback has run by now, with the mode still on. The other two come after the Pop, so
    // a mode that they push is not the one removed here.
    inputModes->Pop();
    if (!error && input.successAction) input.successAction();
    if (error && input.errorAction) input.errorAction("Error: " + *error);
}

void WwwCallInput::Activate() const {
    view->description->SetText(description);
    // Must come before StartRoutine, as routines do not run on a hidden object.
    view->Owner().SetActive(true);
    view->StartRoutine(view->Run(*this));
}

std::optional<std::string> WwwCallInput::Deliver() const {
    if (!wwwRun->IsGood()) return wwwRun->TextOrError();
    const ServerReply reply(wwwRun->Text);
    // A refusal without words gives an empty text, but the optional is set, so Run still takes it
    // for an error.
    if (!reply.IsOk()) return reply.Message;
    try {
        resultsCallback(reply.Json);
        return {};
    } catch (...) {
        // Whatever the callback throws becomes the error text, so that Run goes on and leaves the
        // mode.
        const std::exception_ptr error = std::current_exception();
        ZubLogger::LogWarning("Error executing _resultsCallback(jData), jData= \n" + wwwRun->Text);
        ZubLogger::LogWarning("Exception: " + zub::MessageOf(error));
        ZubLogger::LogWarning("Stack trace: " + zub::StackOf(error));
        return zub::MessageOf(error);
    }
}

} // namespace quelt
