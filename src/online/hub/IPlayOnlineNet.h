#pragma once

#include "client/OnlineGameType.h"

#include <functional>
#include <optional>
#include <string>

namespace quelt {

struct JsonActivityResponse;

// What the hub asks the game server.
class IPlayOnlineNet {
public:
    virtual ~IPlayOnlineNet() = default;

    // Errors are sentences for the player, as rich text.
    virtual void RefreshGames(std::function<void(const JsonActivityResponse&)> onRefreshed,
                              std::function<void(const std::string&)> onError) = 0;
    // Opens the game on a board. Nothing happens while that game is being opened already.
    virtual void StartGame(int gameId) = 0;
    // The same without the player's asking, and only once until the hub is opened anew: whoever comes back
    // from a game, or from one that could not be opened, would never get away from it.
    virtual void ResumeGame(int gameId) = 0;
    // The same two for drafts. One that is to open by itself lets games go first.
    virtual void StartDraft(int draftId) = 0;
    virtual void ResumeDraft(int draftId) = 0;
    virtual void LeaveQueue(int queueId, std::function<void(const std::string& reply)> onLeft,
                            std::function<void()> onError) = 0;
    // These two come back to the hub, which is loaded anew.
    virtual void AcceptChallenge(int challengeId, OnlineGameType gameType, std::optional<int> deckId) = 0;
    virtual void RejectChallenge(int challengeId) = 0;
};

} // namespace quelt
