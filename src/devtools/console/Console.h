#pragma once

#include "client/IConsole.h"
#include "foundation/Logging.h"
#include "net/diag/DiagnosticReport.h"
#include "platform/ui/KeyNames.h"

#include <deque>
#include <functional>
#include <string>
#include <vector>

namespace platform {
class InputField;
class ScrollView;
class TextMesh;
} // namespace platform

namespace zub::diag {

struct LogItem {
    std::string Message;
    std::string StackTrace;
    zub::LogLevel LogType = zub::LogLevel::Info;
};

// Shows the log over every screen, and takes commands: each line goes to every ConsoleInput that is there.
class Console : public platform::Component, public quelt::IConsole, public quelt::IDiagnostic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr std::size_t MaxHistorySize = 100;
    static constexpr std::size_t maxLines = 500;

    // Shows and hides it, whatever has the focus. What begins with its letter is no command.
    platform::Key inputKey = platform::Key::None;
    // Seen while the console is open.
    platform::Handle<platform::Object> canvasRoot;
    platform::Handle<platform::TextMesh> text;
    platform::Handle<platform::InputField> input;
    platform::Handle<platform::ScrollView> scrollRect;
    platform::Event<> OnBugReporterClick;
    // Nobody may, unless its owner says so.
    std::function<bool()> canBeOpened = [] { return false; };

    bool IsConsoleActive() const override;
    void ToggleConsole() override;
    // Takes a line; "|" parts it into several.
    void ConsoleInput(std::string line);
    void ShowBugReporter() { OnBugReporterClick.Raise(); }
    std::optional<quelt::DiagnosticReport> GetReport() const override;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    zub::Routine Drain();
    zub::Routine ScrollDown();
    void ShowLog();
    void StepThroughHistory(int direction);

    std::deque<LogItem> allLogs; // the newest
    std::vector<std::string> commandHistory;
    int commandHistoryIndex = 0; // counted from the newest; 0 is the empty line after it
};

} // namespace zub::diag
