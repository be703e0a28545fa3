#pragma once

#include "foundation/Format.h"

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace zub {

enum class LogLevel : int { Info, Warning, Error, Exception };

// Where all log lines end up: standard output, and whoever listens (the developer console, the bug reporter).
// Safe to call from any thread; listeners are called on the thread that logs.
class LogConsole {
public:
    using Listener = std::function<void(std::string_view message, std::string_view stack, LogLevel level)>;

    static void Write(LogLevel level, std::string_view message);
    static void WriteException(std::exception_ptr error);
    // Returns a number for Unsubscribe.
    static int Subscribe(Listener listener);
    static void Unsubscribe(int subscription);
    // For programs whose standard output is their result.
    static void PrintToStandardError();
    // Lines below this level are still handed to listeners, but not printed.
    static void PrintFrom(LogLevel least);
};

// A channel for diagnostic lines. Logging changes nothing in the program.
class ZubLog {
public:
    virtual ~ZubLog() = default;
    virtual void Log(std::string_view message) = 0;
    virtual void LogWarning(std::string_view message) = 0;
    virtual void LogException(std::exception_ptr error) = 0;
    virtual void LogError(std::string_view message) = 0;

    // With arguments the message is a format: `log.Log("Player {0} wins", name)`.
    template <class First, class... More>
    void Log(std::string_view format, const First& first, const More&... more) {
        Log(Format(format, first, more...));
    }
    template <class First, class... More>
    void LogWarning(std::string_view format, const First& first, const More&... more) {
        LogWarning(Format(format, first, more...));
    }
    template <class First, class... More>
    void LogError(std::string_view format, const First& first, const More&... more) {
        LogError(Format(format, first, more...));
    }
};

// The shared default log, and named logs for classes that want a channel of their own.
class ZubLogger {
public:
    // Lines of this log begin with the name in square brackets.
    static std::shared_ptr<ZubLog> GetLog(std::string_view name);
    static ZubLog& Instance();

    static void Log(std::string_view message);
    static void LogWarning(std::string_view message);
    static void LogError(std::string_view message);
    static void LogException(std::exception_ptr error);

    template <class First, class... More>
    static void Log(std::string_view format, const First& first, const More&... more) {
        Log(Format(format, first, more...));
    }
    template <class First, class... More>
    static void LogWarning(std::string_view format, const First& first, const More&... more) {
        LogWarning(Format(format, first, more...));
    }
};

} // namespace zub
