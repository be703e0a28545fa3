#pragma once

#include "net/www/WwwCallPopup.h"
#include "uikit/input/IZubInputMode.h"

namespace platform {
class TextMesh;
}

namespace quelt {

class InputModeBehaviour;
class WwwCall;
struct WwwRun;

// A configured call as an input mode: while it is on its way, the table below does not answer
// (`<callinput/>`). It leaves the mode when the call has ended, however it did.
//
//     view->inputModes->Push(view->GetInputMode("Leaving the draft...", call, run, onReply));
class WwwCallInputView : public platform::Component {
public:
    using Action = std::function<void()>;
    using ErrorAction = std::function<void(const std::string& error)>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InputModeBehaviour> inputModes;
    // Tells what is being sent.
    platform::Handle<platform::TextMesh> description;

    // `resultsCallback` gets a good reply; `successAction` comes after the mode has been left. The error
    // begins with "Error: ".
    InputModePtr GetInputMode(std::string text, platform::Handle<WwwCall> wwwCall,
                              std::shared_ptr<WwwRun> wwwRun, WwwCallPopup::ReplyAction resultsCallback,
                              Action successAction = {}, ErrorAction errorAction = {});

private:
    friend struct WwwCallInput;
    zub::Routine Run(struct WwwCallInput input);
};

// One such call.
struct WwwCallInput {
    platform::Handle<WwwCallInputView> view;
    std::string description;
    platform::Handle<WwwCall> wwwCall;
    std::shared_ptr<WwwRun> wwwRun;
    WwwCallPopup::ReplyAction resultsCallback;
    std::function<void()> successAction;
    WwwCallInputView::ErrorAction errorAction;

    void Activate() const;
    // Hands the reply over. What has gone wrong, or nothing.
    std::optional<std::string> Deliver() const;
};

} // namespace quelt
