#include "foundation/ConsoleLogger.h"

#include "foundation/Errors.h"

#include <cstdio>

namespace zub {

ConsoleLogger::ConsoleLogger(std::string_view name) : prefix_(name.empty() ? "" : Format("[{0}] ", name)) {}

void ConsoleLogger::Log(std::string_view message) {
    const std::string line = prefix_ + std::string(message) + "\n";
    std::fwrite(line.data(), 1, line.size(), stdout);
}
void ConsoleLogger::LogWarning(std::string_view message) {
    Log(message);
}
void ConsoleLogger::LogError(std::string_view message) {
    Log(message);
}
void ConsoleLogger::LogException(std::exception_ptr error) {
    Log(FullText(error));
}

} // namespace zub
