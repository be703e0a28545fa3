#pragma once

#include "net/www/ZubNetworkRequest.h"
#include "online/hub/IPlayOnlineNet.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class PlayOnlineNet : public IPlayOnlineNet {
public:
    // The owner is needed for what the hub asks while it stays open.
    explicit PlayOnlineNet(platform::Handle<platform::Component> owner = {}) : owner_(std::move(owner)) {}

    // Whatever runs may open by itself again.
    static void ForgetSeen();

    // Asks for a game with its moves: OnlineMoves reads the reply.
    static ZubNetworkRequest GameRequest(int gameId);

    // Opens a game or a draft, whichever has this number.
    static void StartMatch(int id);

    void RefreshGames(std::function<void(const JsonActivityResponse&)> onRefreshed,
                      std::function<void(const std::string&)> onError) override;
    void StartGame(int gameId) override;
    void ResumeGame(int gameId) override;
    void StartDraft(int draftId) override;
    void ResumeDraft(int draftId) override;
    void LeaveQueue(int queueId, std::function<void(const std::string& reply)> onLeft,
                    std::function<void()> onError) override;
    void AcceptChallenge(int challengeId, OnlineGameType gameType, std::optional<int> deckId) override;
    void RejectChallenge(int challengeId) override;

private:
    platform::Handle<platform::Component> owner_;
};

} // namespace quelt
