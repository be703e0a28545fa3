#include "Levels.h"

namespace standin {

namespace {

Rank& rankIn(const std::string& gameType, Account& player) {
    if (gameType == "GloamDraft") return player.Draft;
    const bool bringsDeck = gameType == "Constructed" || gameType == "Sealed";
    return bringsDeck ? player.Constructed : player.Random;
}

} // namespace

void CountLevels(Games& games, Accounts& accounts) {
    games.OnEnd([&accounts](const GameEnd& end) {
        Account& winner = accounts.Own(*end.Winner);
        ++winner.Wins;
        Rank& rank = rankIn(end.Type, winner);
        ++rank.Streak;
        // A level takes one win more than its number.
        if (++rank.Progress > rank.Level) {
            ++rank.Level;
            rank.Progress = 0;
        }
        Account& loser = accounts.Own(*end.Loser);
        ++loser.Losses;
        rankIn(end.Type, loser).Streak = 0;
    });
}

} // namespace standin
