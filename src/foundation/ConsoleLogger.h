#pragma once

#include "foundation/Logging.h"

#include <string>

namespace zub {

// Writes to standard output alone, past the log console and its listeners: for programs without one.
class ConsoleLogger : public ZubLog {
public:
    explicit ConsoleLogger(std::string_view name = {});

    using ZubLog::Log;
    using ZubLog::LogError;
    using ZubLog::LogWarning;
    void Log(std::string_view message) override;
    void LogWarning(std::string_view message) override;
    void LogError(std::string_view message) override;
    void LogException(std::exception_ptr error) override;

private:
    const std::string prefix_;
};

} // namespace zub
