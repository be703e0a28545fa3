/*
 * Turns a saved or new game into players and callbacks for a scripted board controller. The
 * constructors fill the player list and the generator inherited from the base class; StartGame
 * hands them over and hooks in saving, the computer's turns and the replay. The callbacks hold a
 * plain pointer to this object, so it must live as long as the controller can call them.
 */
#include "gamecontrol/debug/StartAiApi.h"

#include "board/debug/AiScriptedGameController.h"

#include <algorithm>

namespace quelt {

using namespace QueltServerCore;

StartAiApi::StartAiApi(int seed, const AiGamePlayer& p1, const AiGamePlayer& p2, SaveCallback saveGame,
                       EndCallback endGame, std::function<void()> reset, bool random, Setup boardSetup)
    : StartAiApi({.Seed = seed, .P1Deck = {}, .P2Deck = {}, .GameMoves = {}}, p1, p2, std::move(saveGame),
                 std::move(endGame), std::move(reset), random, std::move(boardSetup)) {}

StartAiApi::StartAiApi(AiSaveGame saved, const AiGamePlayer& p1, const AiGamePlayer& p2,
                       SaveCallback saveGame, EndCallback endGame, std::function<void()> reset, bool random,
                       Setup boardSetup)
    : StartGameBase(GameType::AI, {"Reset", std::move(reset)}, [] {}), savedGame(std::move(saved)),
      _saveGame(std::move(saveGame)), _endGame(std::move(endGame)), _boardsetup(std::move(boardSetup)) {
    // The parameter `random` hides the member, hence `this->`. The seed comes from the record
    // because the replayed moves have to meet the same draws.
    this->random = zub::ZubRandom(savedGame.Seed);
    // The id is the list's size before the push, so p1 gets 0 and p2 gets 1.
    for (const AiGamePlayer& player : {p1, p2})
        players.push_back(GamePlayer({static_cast<int>(players.size()), player.Name, player.Avatar,
                                      player.Playmat, player.Deck, player.IsAi, 0},
                                     player.Health));
    players.front().IsFirst = !random;
}

IGameController* StartAiApi::StartGame(std::shared_ptr<ViewBase> view, AiScriptedGameController& controller) {
    // If both are computer players nobody is found, and seat 0 is passed.
    const auto person = std::ranges::find_if_not(players, &GamePlayer::IsAi);
    controller.Setup(players, random, gameConfig, person == players.end() ? 0 : person->PlayerId());
    controller.BoardSetup = _boardsetup;
    controller.Reset = _resetGame;
    controller.onExit = _onExit;
    // The move goes to the saver before onEnd lets the controller continue.
    controller.MoveExecuted = [this](const GameMovePtr& move, bool, const GameState&, const auto& onEnd) {
        _saveGame(move);
        onEnd();
    };
    controller.InputHandled = [this, &controller](const GameContext& context) {
        if (context.State.ActingPlayer().IsAi()) controller.RunAi(context, Debug);
    };
    controller.GameStarted.Subscribe(
        [this, &controller, view] { controller.ReplayEvents(savedGame.GameMoves.Moves, view); });
    return &controller;
}

void StartAiApi::EndGame(int winnerId, EndGameReason reason) {
    _endGame(winnerId, reason);
}

} // namespace quelt
