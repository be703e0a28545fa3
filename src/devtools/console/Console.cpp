/*
 * Collects log lines from all threads and shows them in a console that also takes commands.
 * ThreadLogs is the part that other threads touch: it holds new items behind a lock until Drain,
 * started in OnStart, moves them to allLogs twice a second. ShowLog lays out the end of that list,
 * and only while the console is open or opening. Typed lines go the other way, through
 * ConsoleInput to the input components, and stay in a history for the arrow keys.
 */
#include "devtools/console/Console.h"

#include "client/ConsoleInput.h"
#include "foundation/Text.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/Input.h"
#include "platform/ui/InputField.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextMesh.h"

#include <mutex>

namespace zub::diag {

using platform::Key;
using platform::Operation;
using platform::Required;

namespace {

// Limits a single item and also the whole text on show.
constexpr std::size_t mostLetters = 16'000;
constexpr double secondsBetweenDrains = 0.5;

const zub::Member members[] = {
    Required(Field<&Console::inputKey>("inputKey")),
    Required(Field<&Console::canvasRoot>("canvasRoot")),
    Required(Field<&Console::text>("text")),
    Required(Field<&Console::input>("input")),
    Required(Field<&Console::scrollRect>("scrollRect")),
    Field<&Console::OnBugReporterClick>("OnBugReporterClick"),
    Operation<&Console::ToggleConsole>("ToggleConsole"),
    Operation<&Console::ConsoleInput>("ConsoleInput"),
    Operation<&Console::ShowBugReporter>("ShowBugReporter"),
};

// What was logged, on any thread, and not yet taken by a console.
class ThreadLogs {
public:
    // Lasts to the end of the program: others may log until then.
    static ThreadLogs& Shared() {
        static ThreadLogs& logs = *new ThreadLogs;
        return logs;
    }

    std::deque<LogItem> Take() {
        const std::lock_guard lock(guard_);
        return std::exchange(items_, {});
    }

private:
    ThreadLogs() {
        LogConsole::Subscribe([this](std::string_view message, std::string_view stack, LogLevel level) {
            // Copied before locking, so threads that log hold the guard only for the queue.
            LogItem item{std::string(message), std::string(stack), level};
            const std::lock_guard lock(guard_);
            items_.push_back(std::move(item));
            // Without a console to take them, items would pile up without end.
            if (items_.size() > Console::maxLines) items_.pop_front();
        });
    }

    std::mutex guard_;
    std::deque<LogItem> items_;
};

// Plain lines keep the colour of the label.
struct Level {
    const char* Name;
    const char* Color;
};
// Indexed by the value of LogLevel, so the order must follow that enum.
constexpr Level levels[] = {
    {"", ""}, {"Warning", "#FFEB04FF"}, {"Error", "#FF0000FF"}, {"Exception", "#FF0000FF"}};

const Level& levelOf(const LogItem& item) {
    return levels[static_cast<int>(item.LogType)];
}

std::string wordsOf(const LogItem& item) {
    if (item.LogType != LogLevel::Exception) return item.Message;
    return item.Message + "\nStack:\n" + item.StackTrace + "\n===";
}

std::string format(const LogItem& item) {
    std::string words = wordsOf(item);
    // Cut at the front to keep the end, and before Escape and the colour tags so that no markup is
    // cut in half.
    if (words.size() > mostLetters) words.erase(0, words.size() - mostLetters);
    words = platform::RichText::Escape(words);
    const std::string color = levelOf(item).Color;
    return color.empty() ? words + "\n" : "<color=" + color + ">" + words + "</color>\n";
}

} // namespace

const zub::MemberTable Console::Members{"Console", &Component::Members, members};

void Console::OnStart() {
    // The key that opens the console also types a letter.
    input->Validators.push_back(
        [this](const std::string&, int, char32_t typed) { return Key(typed) == inputKey ? 0 : typed; });
    StartRoutine(Drain());
}

zub::Routine Console::Drain() {
    while (true) {
        const std::deque<LogItem> items = ThreadLogs::Shared().Take();
        allLogs.insert(allLogs.end(), items.begin(), items.end());
        // 480 kept items and 50 new ones make 530, so the 30 oldest go.
        if (allLogs.size() > maxLines) allLogs.erase(allLogs.begin(), allLogs.end() - maxLines);
        if (!items.empty() && IsConsoleActive()) ShowLog();
        co_await zub::Seconds(secondsBetweenDrains);
    }
}

// As many of the newest items as can be laid out quickly.
void Console::ShowLog() {
    std::vector<std::string> lines;
    std::size_t letters = 0;
    // Goes from the newest back until the next line would pass the limit. The newest is shown even
    // if its tags make it longer than that. The lines are then joined in reverse, so the newest
    // ends up at the bottom.
    for (auto item = allLogs.rbegin(); item != allLogs.rend(); ++item) {
        std::string line = format(*item);
        letters += line.size();
        if (!lines.empty() && letters > mostLetters) break;
        lines.push_back(std::move(line));
    }
    std::string shown;
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) shown += *line;
    text->SetText(std::move(shown));
    StartRoutine(ScrollDown());
}

zub::Routine Console::ScrollDown() {
    // Waits a frame, so that the new text can be laid out before the view moves to its end.
    co_await zub::NextFrame();
    scrollRect->SetVerticalPosition(0);
}

bool Console::IsConsoleActive() const {
    return canvasRoot->IsActiveSelf();
}

void Console::ToggleConsole() {
    const bool isOpening = !IsConsoleActive();
    // Closing is allowed at all times; only opening asks.
    if (isOpening && !canBeOpened()) return;
    canvasRoot->SetActive(isOpening);
    commandHistoryIndex = 0;
    if (!isOpening) return;
    ShowLog();
    input->Activate();
}

void Console::OnFrame() {
    // Not KeysFor: it opens over boxes, too.
    const platform::Input& keys = platform::Input::Current();
    if (keys.WentDown(inputKey)) ToggleConsole();
    if (!IsConsoleActive()) return;
    if (keys.WentDown(Key::Up)) StepThroughHistory(1);
    if (keys.WentDown(Key::Down)) StepThroughHistory(-1);
}

void Console::StepThroughHistory(int direction) {
    const int count = static_cast<int>(commandHistory.size());
    if (count == 0) return;
    commandHistoryIndex += direction;
    if (commandHistoryIndex > count) commandHistoryIndex = 0;
    if (commandHistoryIndex < 0) commandHistoryIndex = count - 1;
    // The arrow may have moved the focus. Typed letters leave the caret behind them.
    input->Activate();
    input->SetText("");
    // With three lines and the index at 0, the first Up gives (3 - 1) % 3 = 2, the newest, and the
    // third gives 0, the oldest.
    input->OnTyped(commandHistory[static_cast<std::size_t>((count - commandHistoryIndex) % count)]);
}

void Console::ConsoleInput(std::string line) {
    // Trim runs first, so front() is not called on an empty line.
    if (Trim(line).empty() || Key(line.front()) == inputKey) return;
    // Kept whole, with its "|", so one press of Up brings back all its commands.
    commandHistory.push_back(line);
    if (commandHistory.size() > MaxHistorySize) commandHistory.erase(commandHistory.begin());
    commandHistoryIndex = 0;
    input->SetText("");
    for (const std::string_view part : Split(line, '|')) {
        const std::string piece(part);
        ZubLogger::Log("Input " + diag::ConsoleInput::ForLog(piece));
        diag::ConsoleInput::SendToAll(piece);
    }
    // A command may have signed the developer out, and the console is gone.
    if (input && IsConsoleActive()) input->Activate();
}

// Reports what Drain has taken so far, up to 500 items, in full length and without colours; a
// warning reads "Warning: " and then its message.
std::optional<quelt::DiagnosticReport> Console::GetReport() const {
    quelt::DiagnosticReport report{.Name = "ConsoleLog"};
    for (const LogItem& item : allLogs) {
        const std::string level = levelOf(item).Name;
        report.Logs.push_back((level.empty() ? "" : level + ": ") + wordsOf(item));
    }
    return report;
}

} // namespace zub::diag
