#pragma once

#include "net/rtnet/RTNet2.h"
#include "online/gloamdraft/core/IDraftUiModel.h"

#include <deque>

namespace platform {
class Component;
}

namespace quelt {

// How an online draft stands.
struct DraftStatusReturn {
    DraftStatus Status = DraftStatus::InProgress;
    // For the pick of now.
    float SecondsLeft = 0;
    // The game with the drafted decks, once there is one.
    std::optional<int> gameId = {};
    std::optional<int> winnerId = {};
    // Not told with the answer to a pick.
    std::optional<int> missedTurns = {};
};

// The move channel of a draft.
using DraftChannel = RTNet2<GloamDraftMoveData, GloamDraftMoveData, DraftStatusReturn>;

// One online draft of the signed-in player, and whom to tell what becomes of it.
struct DraftNetworkConfig {
    // The calls of the game server, and the draft's own channel.
    std::string SendUrl, PollUrl, WebsocketUrl;
    std::string AuthToken;
    // Seconds without news after which the server is asked.
    float pollTimeout = 5;
    // Seconds until a call counts as lost.
    int callTimeout = 10;
    int draftId = 0;
    std::string oppName;
    std::optional<float> timeLeft = {};
    // All that the server has told so far.
    std::vector<GloamDraftMoveData> moves;

    // Offered while the opponent is waited for; may be empty.
    std::function<void()> nextGameAction = {};
    // Hears of the turns that the player has missed; may be empty.
    std::function<void(int)> onMissedTurn = {};
    // At most one of these ends a draft, and only once. Without a number the game is still to come.
    std::function<void(std::optional<int> gameId)> onEnd;
    // Rich text that tells how the draft ended.
    std::function<void(const std::string&)> onConcedeTimeout;
    // The draft has parted from the server's, and must be loaded anew.
    std::function<void()> onReload;
};

// A draft against another player, as the game server tells it.
class DraftNetworkGame : public IDraftUiModel {
public:
    // Throws, with a sentence for the player, when these moves make no draft that can be shown.
    static void CheckMoves(const std::vector<GloamDraftMoveData>& moves);

    // Where a draft's websocket is, for the signed-in player. Never log it: it holds his token.
    static std::string ChannelAddress(const std::string& server, int draftId);
    // What the server is asked to take, and the reader of its answers. It throws when it can't read one.
    static std::string FormatSend(int draftId, int moveOrder, const GloamDraftMoveData& pick);
    static DraftChannel::Message ParseMoves(const std::string& text);

    // Goes on after the moves that are known, as long as the owner is there and active.
    void StartNet(platform::Component& owner, DraftNetworkConfig config);

    std::optional<DraftUiMove> ReceiveMove() override;
    void SubmitMove(const std::vector<std::string>& cards) override;
    // Something is on its way to the server, or back.
    bool IsNetworkActive() const { return channel_ && channel_->IsActivity(); }

private:
    void InitMoves();
    // Takes the move, and gives it with what the player can do then.
    DraftUiReceiveMove Show(const GloamDraftMoveData& move);
    std::optional<DraftUiMove> Tell(const RTNetRcvStatus<DraftStatusReturn>& news);
    DraftUiMove Reload(const std::string& message);
    std::string GetStatusMessageForGameEnd(DraftStatus status, std::optional<int> winnerId) const;

    DraftNetworkConfig config_;
    int userId_ = 0;
    std::shared_ptr<DraftChannel> channel_;
    DraftUiGameState state_;
    // Not taken yet.
    std::deque<DraftUiMove> queue_;
    // As it was told last. Each hand comes with its time.
    double timeIsUpAt_ = 0;
    // Somebody has been told of the end.
    bool isOver_ = false;
};

} // namespace quelt
