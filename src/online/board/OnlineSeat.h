#pragma once

#include "board/StartBattleboardDetails.h"
#include "net/rtnet/OnlineGameItem.h"
#include "net/rtnet/OnlineMoves.h"
#include "net/www/HttpStatusException.h"
#include "platform/core/WebForm.h"

#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QueltServerCore {
struct CardLibrary;
}

namespace quelt {

// The signed-in player's seat in a game against another player: how the game begins, own moves on their way
// to the server, the other player's once they are checked, and the end. It knows no board, and who plays is
// asked only when the seat is taken: so one program can play both sides.
//
// Whoever plays calls Receive every frame, hands over own moves with Send, and asks Take for the other's.
class OnlineSeat {
public:
    using GameMovePtr = QueltServerCore::GameMovePtr;
    using GameState = QueltServerCore::GameState;
    // How the game stands, with both players' clocks.
    using Status = QueltNetworkReceiveStatusMessage;

    explicit OnlineSeat(OnlineGameItem game);

    const OnlineGameItem& Game() const { return game_; }
    int PlayerId() const { return playerId_; }
    bool IsDev() const { return isDev_; }

    // What a board needs to show the game after these moves, each with its sender. Whom to tell and to ask is
    // the caller's to add.
    StartBattleboardDetails Details(std::vector<GameMovePtr> moves, bool streamingMode,
                                    const QueltServerCore::CardLibrary& library) const;

    // Joins the game's moves after the last one that the record knows, until the owner goes. Still in the
    // name of whoever is signed in: call it at once.
    void Connect(const OnlineMoves::Calls& calls, platform::Component& owner);
    bool IsConnected() const { return channel_ != nullptr; }

    // What came in: an end may bring the last clocks along. Nothing more comes after it, or after an error.
    struct News {
        std::optional<Status> Clocks;
        // The move that ends the game as the server told. It is no player's move.
        GameMovePtr End;
        std::exception_ptr Error;
    };
    News Receive();

    // An own move, with the state after it. When it is refused, the game must be opened anew.
    SendResult Send(const QueltServerCore::GameMove& move, const GameState& after);
    // Own moves that the server has not answered yet.
    bool IsAllSent() const { return !channel_ || !channel_->IsSending(); }

    enum class Verdict { Valid, Invalid, TooLate, OutOfSync };
    // A move of the other player, for the game as it stands.
    struct Taken {
        GameMovePtr Move;
        Verdict Is = Verdict::Valid;
        Status Clocks;
        // Why it is invalid.
        QueltServerCore::MoveValidationResult Result = QueltServerCore::MoveValidationResult::Valid;
    };
    // The oldest one that was received; none when nothing waits. Ask when all own moves are sent.
    std::optional<Taken> Take(const GameState& state);

    // Tells the server that this player gives up. Exactly one of the two is called, unless the owner goes.
    void Concede(platform::Component& owner, std::function<void()> onDone,
                 std::function<void(const HttpStatusException&)> onError) const;

    // Nothing that comes in counts any more.
    void Abort() { isOver_ = true; }

private:
    QueltServerCore::MoveValidationResult Check(const QueltServerCore::GameMove& move,
                                                const GameState& state) const;
    GameMovePtr EndOf(const Status& status) const;

    OnlineGameItem game_;
    int playerId_;
    bool isDev_;
    platform::WebPairs authHeaders_;
    std::shared_ptr<OnlineMoveChannel> channel_;
    std::deque<QueltNetworkReceiveMessage> moves_;
    bool isOver_ = false;
};

} // namespace quelt
