#include "board/flow/GameLog.h"

#include "foundation/Format.h"
#include "foundation/Logging.h"

namespace quelt {

void GameLog::LogItem(const QueltServerCore::LoggerItem& item, int callerId) {
    _log.push_back("--" + Formatted(callerId, item));
}

void GameLog::LogItem(std::string item, bool delimiter) {
    zub::ZubLogger::Log("[LogItem] " + item);
    if (!item.empty()) _log.push_back(delimiter ? "--" + item : std::move(item));
}

void GameLog::LogItems(const std::vector<std::string>& items, bool delimiter) {
    for (const std::string& item : items) LogItem(item, delimiter);
}

void GameLog::ResetLog(std::vector<std::string> lines) {
    zub::ZubLogger::LogWarning("[ResetLog] with {0} lines", lines.size());
    _log = std::move(lines);
}

std::string GameLog::GetLog() const {
    std::string all;
    for (const std::string& line : _log) all += line + "\n";
    return all;
}

std::string GameLog::Formatted(int caller, const QueltServerCore::LoggerItem& item) {
    const bool isOwn = item.Owner == caller;
    return zub::Format("<color={0}><align=\"{1}\">{2}", isOwn ? "#D7D8F9FF" : "#F9D7D7FF",
                       isOwn ? "left" : "right", item.Text);
}

} // namespace quelt
