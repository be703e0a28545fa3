#pragma once

#include "board/flow/BoardGame.h"

#include <exception>
#include <functional>
#include <memory>

namespace quelt {

class Battleboard;

// The game of a board that was started by its start details. It carries out the moves of both players, hands
// what they did to the local player's view, and asks for the next move.
//
// The state changes with the call; the view queues what is to be seen.
class InternalGameController : public BoardGame {
public:
    InternalGameController(Battleboard& board, StartBattleboardDetails details,
                           std::shared_ptr<QueltServerCore::ViewBase> view);

    // Builds the table, then begins the game or shows the moves that are still to be shown.
    void Begin();

    void ExecuteMove(GameMovePtr move, bool isOpp) override;
    // These two belong to other boards: they throw.
    void StartGame() override;
    void OnAbnormalSituation() override;

private:
    using Continuation = StartBattleboardDetails::Continuation;

    void ShowAndGoOn(GameContext context) override;
    void AskForNextMove();
    void AskOpponent();
    void TakeAnswer(GameMovePtr move);
    void TellFailure(std::exception_ptr error);
    void Concede(const GameMovePtr& move);
    bool IsLocal(int playerId) const { return playerId == Details().localPlayerId; }
    // Does nothing once the board is gone.
    Continuation OnBoard(std::function<void()> action) const;

    Battleboard& board_;
    bool isOpponentAsked_ = false;
};

} // namespace quelt
