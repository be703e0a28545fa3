/*
 * Supplies bug reports with the recent log and the version of the rules. The log text sits in a
 * Capture, shared by the component and its log subscription and guarded by a mutex, since messages
 * can come from other threads.
 */
#include "net/diag/QueltBugReporterLogs.h"

#include "engine/QueltConfig.h"
#include "foundation/Logging.h"

#include <mutex>

namespace quelt {

namespace {

constexpr const char* reportName = "QueltBugReporterLogs";
constexpr std::string_view entryEnd = "\n\n";

} // namespace

const zub::MemberTable QueltBugReporterLogs::Members{"QueltBugReporterLogs", &Component::Members};
const zub::MemberTable QueltBugReporterCoreversion::Members{"QueltBugReporterCoreversion",
                                                            &Component::Members};
const zub::MemberTable QueltBugReporterLobby::Members{"QueltBugReporterLobby", &Component::Members};

struct QueltBugReporterLogs::Capture {
    mutable std::mutex Guard;
    std::string Text = "Start\n";

    // Drops old entries once the text reaches Room. Say it grows from 49,900 to 50,200 bytes: the
    // search starts at 200, and if the next blank line is at 350, the first 350 bytes go.
    void Add(std::string_view message, std::string_view stack) {
        const std::lock_guard lock(Guard);
        const std::size_t before = Text.size();
        Text.append(message).append("\n").append(stack).append(entryEnd);
        if (Text.size() < Room) return;
        // The new entry stays whole, however long it is.
        Text.erase(0, std::min(before, Text.find(entryEnd, Text.size() - Room)));
    }
};

void QueltBugReporterLogs::OnWake() {
    _battleboardLog = std::make_shared<Capture>();
    // The callback holds the Capture and not this component, so a late message still has somewhere
    // to go.
    subscription_ =
        zub::LogConsole::Subscribe([log = _battleboardLog](std::string_view message, std::string_view stack,
                                                           zub::LogLevel) { log->Add(message, stack); });
}

void QueltBugReporterLogs::OnDestroyed() {
    zub::LogConsole::Unsubscribe(subscription_);
}

// Needs OnWake to have run. The returned copy is made while the lock is held.
std::string QueltBugReporterLogs::GetLogs() const {
    const std::lock_guard lock(_battleboardLog->Guard);
    return _battleboardLog->Text;
}

std::optional<DiagnosticReport> QueltBugReporterLogs::GetReport() const {
    return DiagnosticReport{.Name = reportName, .Logs = {GetLogs()}};
}

// Shares its name with the log's report, which has no values, so the two don't collide in the
// custom data.
std::optional<DiagnosticReport> QueltBugReporterCoreversion::GetReport() const {
    return DiagnosticReport{.Name = reportName,
                            .Values = {{"CoreVersion", QueltServerCore::QueltConfig::coreVersion}},
                            .ReportType = DiagnosticReportType::CustomData};
}

} // namespace quelt
