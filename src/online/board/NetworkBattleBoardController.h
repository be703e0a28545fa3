#pragma once

#include "board/ui/TimersController.h"
#include "client/IQuitGuard.h"
#include "client/SessionListener.h"
#include "gamecontrol/IOnlineBoard.h"
#include "online/board/OnlineSeat.h"
#include "platform/core/scene/Component.h"
#include "shell/popups/ButtonInfo.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class Button;
}

namespace quelt {

class Battleboard;
class BattleboardUIController;
class BbTimer;
class WwwCall;

// Makes an online game of the one on the board: sends own moves, brings those of the other player, and keeps
// the clocks. What goes wrong for good leads to the same game on a new board, as the server has it.
class NetworkBattleBoardController : public platform::Component, public IOnlineBoard, public IQuitGuard {
public:
    using GameMovePtr = QueltServerCore::GameMovePtr;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> board;
    platform::Handle<BattleboardUIController> uiController;
    platform::Handle<BbTimer> LocalTimerView, OppTimerView;
    // How long the player has for his move: seen by developers.
    platform::Handle<BbTimer> LocalDebugTurnTimerView, OppDebugTurnTimerView;
    // Seen while own moves are on their way.
    platform::Handle<platform::Object> networkActiveObject;
    // Only the paths of these two are used.
    platform::Handle<WwwCall> _sender, _poller;
    platform::Handle<WwwCall> cheaterReport;
    // Seen while the other player of a game by turns has to act: the way to the next game, and what tells
    // that this one can be left.
    platform::Handle<platform::Object> nextGameBtn, sentPanel;
    platform::Handle<platform::Button> errorEmulatorButton;

    void StartGame(const OnlineGameItem& game, const std::vector<GameMovePtr>& moves,
                   bool streamingMode) override;
    std::string GetGameId() const override;
    bool HasClocks() const override { return timersController_ != nullptr; }
    bool IsAsync() const { return seat_ && seat_->Game().Timing == GameTiming::Async; }
    bool IsAllSent() const { return !seat_ || seat_->IsAllSent(); }

    void OnAbnormalSituation(const std::string& message);
    // The server's game and this one have parted.
    void OnDisconnect();
    void HandleNetworkError(std::string message);
    void EmulateNetworkError();

    // A game with clocks goes on meanwhile.
    void LeaveToLobby();
    // A move that is still on its way would be lost.
    bool AllowsQuit(const Leaving& leaving) override;

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    using Details = StartBattleboardDetails;
    // How far the game is, seen from here.
    enum class Stage {
        Loading, // the board loads its pictures
        Running,
        TimeIsUp, // the player can't act any more: the server has the last word
        GivenUp, // the other player's concession came as a move: the server has the game still running, maybe
        Failed,  // nothing is sent or taken any more
        Reopening // a new board takes the place of this one
    };

    Details GetOnlineGameDetails(const std::vector<GameMovePtr>& moves, bool streamingMode);
    void StartNetwork();

    void SendMove(const QueltServerCore::GameMove& move, bool isOpp, const QueltServerCore::GameState& state,
                  Details::Continuation onEnd);
    void Concede(bool isOpp, Details::Continuation onEnd);
    zub::Routine WaitForAllSent();
    zub::Routine RunWhenSent(Details::Continuation onEnd);

    void AskOpponent(Details::MoveCallback callback, Details::ErrorCallback onError);
    zub::Routine WaitForNextMove(Details::MoveCallback callback, Details::ErrorCallback onError);
    void ShowWaitingByTurns(bool isWaiting);
    void OnGameStatus(const OnlineSeat::News& news);

    void CreateTimers();
    void SetFirstTimes();
    void UpdateTimers(const OnlineSeat::Status& clocks, double time);
    void OnTimeExpired();
    zub::Routine TickTimers();
    void StopTimers();

    void Reopen();
    void ShowInvalidMove(const std::string& move, const std::string& reason);
    void SendReport(const std::string& subject);
    zub::Routine GoWhenSent(std::function<void()> go);

    SessionListener session_;
    std::optional<OnlineSeat> seat_;
    double startedAt_ = 0;
    Stage stage_ = Stage::Loading;
    std::unique_ptr<TimersController> timersController_;
    zub::RoutineHandle waiting_, leaving_;
    ButtonInfo _reset;
};

} // namespace quelt
