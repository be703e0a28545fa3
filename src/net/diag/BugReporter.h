#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/WebForm.h"

#include <optional>

namespace platform {
class Button;
class CanvasGroup;
class InputField;
class TextMesh;
class Toggle;
struct WebReply;
} // namespace platform

namespace quelt {

// Covers the form while a report is on its way, and then tells what has come of it.
class BugReporterSendingPanel : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> loadingObject;
    platform::Handle<platform::TextMesh> resultText;
    platform::Handle<platform::Button> closeButton;

    void ShowLoading();
    void ShowResult(const std::string& text);
};

// The window in which players tell of a fault. What the parts of the program know goes along: see
// DiagnosticProvider.
class BugReporter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::CanvasGroup> canvasGroup;
    platform::Handle<BugReporterSendingPanel> sendingPanel;
    platform::Handle<platform::InputField> reporterInput, issueDescriptionInput, stepsToReproduceInput;
    platform::Handle<platform::Toggle> systemInfoToggle, screenshotToggle;
    platform::Handle<platform::Button> sendButton;
    // Shown when the configuration names no service for bug reports.
    platform::Handle<platform::Object> noAddress;

    void SendClick();
    void CloseClick();
    // Leads back to the form, unless the report has arrived. One that is still on its way is called off.
    void CloseSenderClick();

    // Sends a report without the window, and tells nobody what came of it. Start it on any component.
    static zub::Routine DoSend(std::string description, bool withScreenshot, std::string source);
    // Names and values, in the order in which reports list them.
    static platform::WebPairs GetSystemInfoJson();

protected:
    void OnEnabled() override;

private:
    zub::Routine DoSend();
    // What to tell the player; notes whether the report has been accepted.
    std::string ResultOf(const platform::WebReply& reply);

    zub::RoutineHandle sending_;
    bool _reportSent = false;
};

} // namespace quelt
