#pragma once

#include "engine/GameContext.h"
#include "engine/ReplayData.h"

#include <functional>

namespace quelt {

struct ReplayExtensions {
    // Begins a game: deal, first cards, first turn.
    using Startup = std::function<void(QueltServerCore::GameContext&)>;

    static constexpr const char* ReplayError = "Erro while replaying";

    // Plays the moves up to the last but one pass, so that a board has only the latest ones to show. A move
    // that fails is logged and leaves everything as it was given, with ReplayError. Without moves the game is
    // not begun.
    static QueltServerCore::ReplayData Replay(QueltServerCore::GameContext ctx,
                                              std::vector<QueltServerCore::GameMovePtr> moves,
                                              const Startup& startup);
};

} // namespace quelt
