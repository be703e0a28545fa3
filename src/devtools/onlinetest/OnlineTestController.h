#pragma once

#include "engine/GameState.h"
#include "online/board/OnlineSeat.h"
#include "platform/core/scene/Component.h"

#include <deque>
#include <optional>
#include <string>

namespace platform {
class Button;
class Label;
} // namespace platform

namespace quelt {

struct JsonActivityResponse;
class WwwCall;

// Plays the online games of whoever is signed in, without a board: the last one listed that waits for him,
// then the next. Developers try the game server with it.
class OnlineTestController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The status, below what came before it.
    platform::Handle<platform::Label> logText;
    platform::Handle<platform::Button> btnPause;
    // Only the paths of these two are used.
    platform::Handle<WwwCall> _sender, _poller;
    // Seen while the other player of a game by turns has to act, which may take days.
    platform::Handle<platform::Object> nextGameBtn;

    // Begins to look for games.
    void SetUp();
    // Drops the running game, and looks again. The game goes on when it is found again.
    void Reset(std::string message);
    // The other player's moves are still taken.
    void PauseAi();
    void ConcedeAi();

    // Of the running game; empty without one.
    const std::optional<QueltServerCore::GameState>& State() const { return mGameState; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    using GameMovePtr = QueltServerCore::GameMovePtr;

    void ShowLog(const std::string& text);
    zub::Routine RefreshLobby();
    bool IsLooking() const { return !_lobbyRefresh.IsDone(); }
    void TakeGames(const JsonActivityResponse& games);
    void Open(int gameId);
    void StartGame(int gameId, const std::string& reply);

    void Play();
    void MakeMove();
    void TakeMove();
    void Execute(const GameMovePtr& move);

    zub::RoutineHandle _lobbyRefresh;
    std::deque<std::string> lines_;
    std::optional<OnlineSeat> seat_;
    std::optional<QueltServerCore::GameState> mGameState;
    bool aiOnPause = false;
    bool isConceding_ = false;
};

} // namespace quelt
