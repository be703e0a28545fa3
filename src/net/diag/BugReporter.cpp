/*
 * Runs the bug report window, and can send reports without it. Opening fills the form with the
 * remembered sender and the unsent draft. SendClick starts DoSend, which gathers the texts,
 * picture, device facts and diagnostic reports, waits for the reply and has ResultOf judge it.
 * ResultOf sets _reportSent, and both close methods go by that flag: it decides whether the draft
 * is dropped, and whether the sending panel leads back to the form or closes the window. The
 * static DoSend touches no window and reads no reply.
 */
#include "net/diag/BugReporter.h"

#include "client/QueltClientConfig.h"
#include "foundation/Base64.h"
#include "foundation/Prefs.h"
#include "net/diag/AddBugRequest.h"
#include "net/www/ServerReply.h"
#include "platform/core/scene/Object.h"
#include "platform/core/WebRequest.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/InputField.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member panelMembers[] = {
    Required(Field<&BugReporterSendingPanel::loadingObject>("loadingObject")),
    Required(Field<&BugReporterSendingPanel::resultText>("resultText")),
    Required(Field<&BugReporterSendingPanel::closeButton>("closeButton")),
};
const zub::Member members[] = {
    Required(Field<&BugReporter::canvasGroup>("canvasGroup")),
    Required(Field<&BugReporter::sendingPanel>("sendingPanel")),
    Required(Field<&BugReporter::reporterInput>("reporterInput")),
    Required(Field<&BugReporter::issueDescriptionInput>("issueDescriptionInput")),
    Required(Field<&BugReporter::stepsToReproduceInput>("stepsToReproduceInput")),
    Required(Field<&BugReporter::systemInfoToggle>("systemInfoToggle")),
    Required(Field<&BugReporter::screenshotToggle>("screenshotToggle")),
    Required(Field<&BugReporter::sendButton>("sendButton")),
    Required(Field<&BugReporter::noAddress>("noAddress")),
    Operation<&BugReporter::SendClick>("SendClick"),
    Operation<&BugReporter::CloseClick>("CloseClick"),
    Operation<&BugReporter::CloseSenderClick>("CloseSenderClick"),
};

// Remembered for the next report.
zub::PrefString sender() {
    return zub::PrefString("bugsender");
}

// What was written and not sent: Escape closes the window at once. Until the program ends.
struct Draft {
    std::string Issue, Steps;
};
// Lives outside the component, because CloseClick destroys that together with its input fields.
Draft draft;

// Reads the screen as it is at this moment, so callers first wait for the end of a frame.
std::string screenPicture() {
    const std::vector<std::uint8_t> jpeg = platform::Renderer::Current().ReadScreen()->EncodeJpeg();
    return zub::ToBase64({reinterpret_cast<const char*>(jpeg.data()), jpeg.size()});
}

// One "name:value" line for each pair. The line break goes before all but the first, so the text
// doesn't end in one.
std::string systemInfo() {
    std::string lines;
    for (const auto& [name, value] : BugReporter::GetSystemInfoJson())
        lines += (lines.empty() ? "" : "\n") + name + ":" + value;
    return lines;
}

} // namespace

const zub::MemberTable BugReporterSendingPanel::Members{"BugReporterSendingPanel", &Component::Members,
                                                        panelMembers};
const zub::MemberTable BugReporter::Members{"BugReporter", &Component::Members, members};

void BugReporterSendingPanel::ShowLoading() {
    Owner().SetActive(true);
    loadingObject->SetActive(true);
    resultText->SetText({});
    closeButton->SetText("Cancel");
}

void BugReporterSendingPanel::ShowResult(const std::string& text) {
    loadingObject->SetActive(false);
    // The text may come from the server; escaping shows any markup in it as plain characters.
    resultText->SetText(platform::RichText::Escape(text));
    closeButton->SetText("Close");
}

void BugReporter::OnEnabled() {
    canvasGroup->SetAlpha(1);
    if (const auto name = sender().StringValue()) reporterInput->SetText(*name);
    issueDescriptionInput->SetText(draft.Issue);
    stepsToReproduceInput->SetText(draft.Steps);
    const bool hasAddress = !QueltClientConfig::BugReportsUrl().empty();
    sendButton->SetInteractable(hasAddress);
    noAddress->SetActive(!hasAddress);
}

void BugReporter::SendClick() {
    // A further click while a report is on its way does nothing, so the same form isn't sent twice
    // at once.
    if (sending_.IsDone()) sending_ = StartRoutine(DoSend());
}

void BugReporter::CloseClick() {
    // An accepted report leaves an empty draft. After a failure, or without sending, the texts are
    // kept for the next window.
    draft = _reportSent ? Draft() : Draft{issueDescriptionInput->Text(), stepsToReproduceInput->Text()};
    Owner().Destroy();
}

void BugReporter::CloseSenderClick() {
    // Once the report is accepted there is nothing to go back to, so the whole window closes.
    // After an error or during sending, just the panel goes and the form still has its texts.
    if (_reportSent) return CloseClick();
    StopRoutine(sending_);
    sendingPanel->Owner().SetActive(false);
}

zub::Routine BugReporter::DoSend() {
    // Stored before anything is sent, so the name is remembered even if the report fails or is
    // called off.
    sender().SetStringValue(reporterInput->Text());
    AddBugRequest request{reporterInput->Text(), issueDescriptionInput->Text(),
                          stepsToReproduceInput->Text()};
    if (screenshotToggle->IsOn()) {
        // The form must not cover what the player wants to show. It turns invisible, one frame is
        // drawn without it, and the picture is taken from that frame. Setting alpha back before
        // reading does no harm, as it takes effect with the next drawing.
        canvasGroup->SetAlpha(0);
        co_await zub::EndOfFrame();
        canvasGroup->SetAlpha(1);
        request.screenshot = screenPicture();
    }
    if (systemInfoToggle->IsOn()) request.systeminfo = systemInfo();
    request.reports = DiagnosticProvider::AllReports();

    // Until ResultOf finds the report accepted, CloseSenderClick has to treat it as unsent and
    // cancel it.
    _reportSent = false;
    sendingPanel->ShowLoading();
    const auto exchange = request.SendTo(QueltClientConfig::BugReportsUrl());
    co_await exchange;
    sendingPanel->ShowResult(ResultOf(exchange->Reply()));
}

std::string BugReporter::ResultOf(const platform::WebReply& reply) {
    // Returns before touching _reportSent, which stays false from DoSend.
    if (!reply.IsSuccess()) return "Error: " + reply.Error + " " + reply.Body;
    const ServerReply answer(reply.Body);
    _reportSent = answer.IsOk();
    if (!_reportSent) return "Error: " + (answer.Message.empty() ? "Unable to parse result" : answer.Message);
    // A number or a text.
    const auto id = answer.Json.value("bugid", nlohmann::ordered_json(""));
    // A string is taken as it is, since dump would add quotes of its own: the number 42 and the
    // string "42" both give Bug ID is "42". Without an id the quotes are empty.
    return "Bug ID is \"" + (id.is_string() ? id.get<std::string>() : id.dump()) + "\"";
}

// The parameters are taken by value because the routine goes on after its caller's statement has
// ended, when references could dangle. Device facts go along without asking, and the steps stay
// empty.
zub::Routine BugReporter::DoSend(std::string description, bool withScreenshot, std::string source) {
    const std::string server = QueltClientConfig::BugReportsUrl();
    if (server.empty()) co_return;
    AddBugRequest request{std::move(source), std::move(description), ""};
    if (withScreenshot) {
        co_await zub::EndOfFrame();
        request.screenshot = screenPicture();
    }
    request.systeminfo = systemInfo();
    request.reports = DiagnosticProvider::AllReports();
    const auto exchange = request.SendTo(server);
    co_await exchange;
}

} // namespace quelt
