#pragma once

#include "ai/IQueltAi.h"

#include <exception>
#include <functional>

// Keeps games with computer players going, whatever happens.
namespace QueltServerCore::LegalMoves {

using FailureReport = std::function<void(const std::exception&)>;

// The computer player's move. When it finds none, or fails, the first legal one, and the failure is reported:
// without a report to the log.
GameMovePtr NextMove(IQueltAi& player, const GameContext& context, const FailureReport& report = {});
// The simplest thing that the acting player may do: pass, the first available choice, the fewest targets, the
// proposed split. It is tried on a copy of the game. Throws an InvalidOperationError when nothing works,
// which only a card that is defined wrongly can cause.
GameMovePtr First(const GameContext& context);

} // namespace QueltServerCore::LegalMoves
