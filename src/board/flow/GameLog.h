#pragma once

#include "engine/LoggerItem.h"

#include <string>
#include <vector>

namespace quelt {

// The battle log of a game as one player reads it: his own lines on the left, all others on the right.
//
// As text it has a line for each entry, which begins with "--".
class GameLog {
public:
    void LogItem(const QueltServerCore::LoggerItem& item, int callerId);
    // For lines that are written already, which today nobody has. Without the delimiter they belong to the
    // entry before; empty ones are left out.
    void LogItem(std::string item, bool delimiter);
    void LogItems(const std::vector<std::string>& items, bool delimiter);
    // Takes these lines, with their delimiters, for all there were.
    void ResetLog(std::vector<std::string> lines);
    std::string GetLog() const;

    static std::string Formatted(int caller, const QueltServerCore::LoggerItem& item);

private:
    std::vector<std::string> _log;
};

} // namespace quelt
