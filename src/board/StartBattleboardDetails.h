#pragma once

#include "engine/Enums.h"
#include "engine/GameMove.h"
#include "engine/ReplayData.h"

#include <exception>
#include <functional>
#include <memory>

namespace platform {
class Component;
}
namespace QueltServerCore {
class ICardDatabaseV2;
}

namespace quelt {

// All that a board needs to know of the game it is to show: where the game stands, and whom to tell and to
// ask.
struct StartBattleboardDetails {
    using Continuation = std::function<void()>;
    using MoveCallback = std::function<void(QueltServerCore::GameMovePtr)>;
    using ErrorCallback = std::function<void(std::exception_ptr)>;

    explicit StartBattleboardDetails(QueltServerCore::ReplayData replay) : ReplayData(std::move(replay)) {}

    int localPlayerId = 0;
    QueltServerCore::GameType gameType = QueltServerCore::GameType::AI;
    QueltServerCore::ReplayData ReplayData;
    // Begins the game (deal, first cards, first turn). Called only when there are no moves to replay.
    std::function<void(QueltServerCore::GameContext&)> startup;

    // For every move that is carried out, with the state after it. Must call the continuation once the move
    // is stored or sent: a move that drew cards is not shown before.
    std::function<void(QueltServerCore::GameMovePtr, bool isOpp, const QueltServerCore::GameState&,
                       Continuation onEnd)>
        SaveGameAction;
    // Once, before the board's own end.
    std::function<void(int winnerId, QueltServerCore::EndGameReason)> EndGameAction;
    // Asked whenever the other player has to act. Calls at most one of the two, later, on the main thread;
    // the component is the board, to own what takes time.
    std::function<void(const QueltServerCore::GameState&, platform::Component& host, MoveCallback,
                       ErrorCallback)>
        oppInput;

    // These two may be missing.
    std::function<void()> OnCardReveal; // before drawn cards or those of a deck are shown
    std::function<void(bool localPlayerActs)> OnPhaseChanged;

    std::shared_ptr<QueltServerCore::ICardDatabaseV2> CardDB;
    bool AllowHints = false;
    bool AllowDeckView = false; // the list of the own deck, not just of banished cards
    bool StreamingMode = false; // the local player only watches
    bool EndsWithBoard = false; // nobody can go on with it later: who leaves is asked first
};

} // namespace quelt
