#pragma once

#include "board/flow/BoardGame.h"
#include "engine/GamePlayer.h"
#include "foundation/Signal.h"
#include "foundation/ZubRandom.h"
#include "platform/core/scene/Component.h"

#include <exception>
#include <string>
#include <vector>

namespace QueltServerCore {
struct GameConfig;
}

namespace quelt {

// Runs one game by the rules on a board: carries out moves, shows what comes of them, and can let a computer
// player move. For developers' games; all others are run by InternalGameController.
//
//     game.Setup(players, random, config, localPlayerId);
//     game.MoveExecuted = ...; game.InputHandled = ...;
//     game.StartGame();
class GameController : public platform::Component, public BoardGame {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Players = std::vector<QueltServerCore::GamePlayer>;
    using Continuation = std::function<void()>;

    // After each move that is no replay. The local player's end of the game is shown by the continuation.
    std::function<void(const GameMovePtr&, bool isOpp, const GameState&, const Continuation& onEnd)>
        MoveExecuted;
    // Once the players know what comes next.
    std::function<void(const GameContext&)> InputHandled;
    zub::Signal<> GameStarted;

    // The context player sits at the device.
    void Setup(const Players& players, const zub::ZubRandom& random,
               const QueltServerCore::GameConfig& config, int contextPlayer);
    void StartGame() override;
    // An AiMove lets the computer decide. A move that fails leaves the game as it was, and its message in
    // MoveError.
    void ExecuteMove(GameMovePtr move, bool isOpp) override;
    const std::string& MoveError() const { return moveExecutionException; }
    // The computer moves for whoever must act. While debugging, the developer sees first what it thinks.
    void RunAi(const GameContext& context, bool isDebug);
    void OnAbnormalSituation() override {}

protected:
    using ViewPtr = std::shared_ptr<QueltServerCore::ViewBase>;

    // Begins the game; all that there is to show waits in the context.
    void Begin(const QueltServerCore::BoardSetup* setup);
    // For moves that nobody sees. False when it failed.
    bool ExecuteMoveReplay(const GameMovePtr& move);
    virtual void SetAIDebugInput(const GameContext&, Continuation onDone) { onDone(); }
    virtual void OnAbnormalState(std::exception_ptr error);
    void HandleInputMode();

    bool ReplayMode = false; // moves are only shown

private:
    void ShowAndGoOn(GameContext context) override;
    void ShowAction(const QueltServerCore::ViewAction& action) override;
    void HandleAndInputResult(const GameContext& context);
    void Fail(std::exception_ptr error, const char* source);
    void ExecuteFound(const GameMovePtr& move);

    std::string moveExecutionException;
    int decision_ = 0; // of the computer player: a newer one makes older ones useless
};

} // namespace quelt
