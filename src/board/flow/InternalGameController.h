#pragma once

#include "board/StartBattleboardDetails.h"
#include "engine/GameContext.h"
#include "engine/IGameController.h"
#include "engine/ViewManager.h"

#include <functional>
#include <memory>

namespace quelt {

class Battleboard;

// The game that a board shows. It carries out the moves of both players, hands what they did to the local
// player's view, and asks for the next move.
//
// The state changes with the call; the view queues what is to be seen.
class InternalGameController : public QueltServerCore::IGameController {
public:
    using GameContext = QueltServerCore::GameContext;
    using GameMovePtr = QueltServerCore::GameMovePtr;
    using GameState = QueltServerCore::GameState;

    InternalGameController(Battleboard& board, StartBattleboardDetails details,
                           std::shared_ptr<QueltServerCore::ViewBase> view);

    const StartBattleboardDetails& Details() const { return details_; }
    const GameState& State() const { return state_; }

    // Builds the table, then begins the game or shows the moves that are still to be shown.
    void Begin();
    // Tells the players again what they can do.
    void AnnounceInput();

    std::string GetLog() override;
    void ExecuteMove(GameMovePtr move, bool isOpp) override;
    void Draw(int amount, QueltServerCore::TargetSelectorPlayerEnum player) override;
    void Discard(int amount, bool opponent) override;
    // Of both players.
    void SetGold(int amount) override;
    // Always into the hand.
    void AddCardToLocation(const std::string& cardName, QueltServerCore::CardLocation location) override;
    // These two belong to other boards: they throw.
    void StartGame() override;
    void OnAbnormalSituation() override;

private:
    using Continuation = StartBattleboardDetails::Continuation;

    void BuildTable(const GameContext& start);
    // Shows what the context has recorded; its state becomes that of the game.
    void Show(GameContext context);
    void ShowAndGoOn(GameContext context);
    void AskForNextMove();
    void AskOpponent();
    void Concede(const GameMovePtr& move);
    void Edit(const std::function<void(GameContext&)>& change);
    bool IsLocal(int playerId) const { return playerId == details_.localPlayerId; }
    // Does nothing once the board is gone.
    Continuation OnBoard(std::function<void()> action) const;

    Battleboard& board_;
    const StartBattleboardDetails details_;
    std::shared_ptr<QueltServerCore::ViewBase> view_;
    QueltServerCore::ViewManager views_;
    GameState state_;
    bool isOpponentAsked_ = false;
    bool hasEnded_ = false;
};

} // namespace quelt
