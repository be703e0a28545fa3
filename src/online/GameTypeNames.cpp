#include "online/GameTypeNames.h"

#include "foundation/Text.h"

namespace quelt {

std::string ReadableName(OnlineGameType gameType) {
    if (gameType == OnlineGameType::GloamDraft) return "Gloam Draft";
    if (gameType == OnlineGameType::Random30) return "Random 30";
    return zub::ToText(gameType);
}

std::string MatchData(OnlineGameType gameType) {
    return R"({"gametype":")" + zub::ToLower(zub::ToText(gameType)) + R"("})";
}

} // namespace quelt
