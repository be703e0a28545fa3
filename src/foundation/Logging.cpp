/*
 * Sends log messages to the console and to subscribed listeners. Named loggers put their prefix
 * before the message and hand it to LogConsole, where messages and exceptions meet in one function
 * that prints and then notifies. The output stream, the printing threshold and the listeners are
 * shared by the whole process, so a setting affects loggers that already exist. The static
 * ZubLogger functions go through one logger without a name.
 */
#include "foundation/Logging.h"

#include "foundation/Errors.h"
#include "foundation/Signal.h"

#include <atomic>
#include <cstdio>

namespace zub {

namespace {

using Listeners = Signal<std::string_view, std::string_view, LogLevel>;

// Never destroyed: worker threads may still log while the program ends.
Listeners& listeners() {
    static Listeners& all = *new Listeners;
    return all;
}

// Atomic because a thread may log while another changes these settings.
std::atomic<bool> printsToError = false;
std::atomic<LogLevel> leastPrinted = LogLevel::Info;

void print(std::string_view message, std::string_view stack) {
    std::string line(message);
    if (!stack.empty()) line.append("\n").append(stack);
    line += '\n';
    // One call, so that lines of several threads do not mix.
    std::FILE* output = printsToError ? stderr : stdout;
    // Written by length, since the text may contain zero characters.
    std::fwrite(line.data(), 1, line.size(), output);
    // Flushed each time, so that the line is not lost in the buffer if the program aborts.
    std::fflush(output);
}

void write(LogLevel level, std::string_view message, std::string_view stack) {
    // The threshold holds for printing only; listeners get every level and must filter for
    // themselves.
    if (level >= leastPrinted) print(message, stack);
    listeners()(message, stack, level);
}

class OrvelLogger : public ZubLog {
public:
    explicit OrvelLogger(std::string_view name)
        : prefix_(name.empty() ? "" : "[" + std::string(name) + "] ") {}

    void Log(std::string_view message) override { Write(LogLevel::Info, message); }
    void LogWarning(std::string_view message) override { Write(LogLevel::Warning, message); }
    void LogError(std::string_view message) override { Write(LogLevel::Error, message); }
    // Goes out without the prefix, unlike the other levels.
    void LogException(std::exception_ptr error) override { LogConsole::WriteException(error); }

private:
    void Write(LogLevel level, std::string_view message) {
        LogConsole::Write(level, prefix_ + std::string(message));
    }

    const std::string prefix_;
};

} // namespace

void LogConsole::Write(LogLevel level, std::string_view message) {
    write(level, message, {});
}
void LogConsole::WriteException(std::exception_ptr error) {
    // Description and stack stay separate for the listeners; only printing joins them, with the
    // stack on a new line.
    write(LogLevel::Exception, DescriptionOf(error), StackOf(error));
}
int LogConsole::Subscribe(Listener listener) {
    return listeners().Subscribe(std::move(listener));
}
void LogConsole::Unsubscribe(int subscription) {
    listeners().Unsubscribe(subscription);
}
void LogConsole::PrintToStandardError() {
    printsToError = true;
}
void LogConsole::PrintFrom(LogLevel least) {
    leastPrinted = least;
}

std::shared_ptr<ZubLog> ZubLogger::GetLog(std::string_view name) {
    // Each call makes a new logger, even for a name used before; loggers hold nothing but their
    // prefix.
    return std::make_shared<OrvelLogger>(name);
}

ZubLog& ZubLogger::Instance() {
    // Kept for the whole run like the listeners, so that logging still works from destructors at
    // exit.
    static ZubLog& log = *new OrvelLogger("");
    return log;
}

void ZubLogger::Log(std::string_view message) {
    Instance().Log(message);
}
void ZubLogger::LogWarning(std::string_view message) {
    Instance().LogWarning(message);
}
void ZubLogger::LogError(std::string_view message) {
    Instance().LogError(message);
}
void ZubLogger::LogException(std::exception_ptr error) {
    Instance().LogException(error);
}

} // namespace zub
