#pragma once

#include "board/debug/StartGameBase.h"
#include "gamecontrol/saves/AiSaveGame.h"

#include <optional>
#include <string>

namespace quelt {

struct AiGamePlayer {
    std::string Name, Avatar, Playmat;
    int Health = 30;
    std::shared_ptr<const QueltServerCore::DeckOptions> Deck;
    bool IsAi = false;
};

// A game against the computer in which a developer can watch it decide:
//
//     const auto start = std::make_shared<StartAiApi>(savedGame, player, computer, save, end, reset, true);
//     start->Debug = true;
//     BattleboardUIController::StartBoard(*screen, start);
class StartAiApi : public StartGameBase {
public:
    using SaveCallback = std::function<void(const QueltServerCore::GameMovePtr&)>; // after each new move
    using EndCallback = std::function<void(int winnerId, QueltServerCore::EndGameReason)>;
    using Setup = std::optional<QueltServerCore::BoardSetup>;

    // The game with the record's seed, after its moves. `reset` runs when it can't go on and the player gives
    // it up. With `random` chance picks who begins, else the first player does.
    StartAiApi(AiSaveGame savedGame, const AiGamePlayer& p1, const AiGamePlayer& p2, SaveCallback saveGame,
               EndCallback endGame, std::function<void()> reset, bool random, Setup boardSetup = {});
    // A new one.
    StartAiApi(int seed, const AiGamePlayer& p1, const AiGamePlayer& p2, SaveCallback saveGame,
               EndCallback endGame, std::function<void()> reset, bool random, Setup boardSetup = {});

    // Developers see the computer's hand, and how it rates what it can do, before each of its moves.
    bool Debug = false;

    quelt::AiGameType AiGameType() const { return savedGame.AiGameType; }
    const std::string& P1Deck() const { return savedGame.P1Deck; }

    QueltServerCore::IGameController* StartGame(std::shared_ptr<QueltServerCore::ViewBase> view,
                                                AiScriptedGameController& controller) override;
    void EndGame(int winnerId, QueltServerCore::EndGameReason reason) override;
    bool IsDebug() const override { return Debug; }

private:
    AiSaveGame savedGame;
    SaveCallback _saveGame;
    EndCallback _endGame;
    Setup _boardsetup;
};

} // namespace quelt
