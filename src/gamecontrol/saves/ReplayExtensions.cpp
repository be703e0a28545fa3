/*
 * Brings a game from its beginning close to its latest move. Replay runs the startup, plays the
 * older moves unseen and returns the state with the moves that a board should still show. Failures
 * come back as an error text in the result instead of an exception.
 */
#include "gamecontrol/saves/ReplayExtensions.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <typeinfo>

namespace quelt {

using QueltServerCore::GameMovePtr;
using QueltServerCore::ReplayData;

namespace {

// How many moves need not be shown. A pass at the very start leaves nothing to skip.
std::size_t movesToSkip(const std::vector<GameMovePtr>& moves) {
    // With passes at 2, 5 and 7 the last but one is 5, so six moves are skipped and the board
    // shows from 6 on. Fewer than two passes skip nothing. The type must be exactly PassMove; a
    // derived one would not count.
    std::vector<std::size_t> passes;
    for (std::size_t i = 0; i < moves.size(); ++i)
        if (typeid(*moves[i]) == typeid(QueltServerCore::PassMove)) passes.push_back(i);
    const std::size_t place = passes.size() < 2 ? 0 : passes[passes.size() - 2];
    return place == 0 ? 0 : place + 1;
}

} // namespace

ReplayData ReplayExtensions::Replay(QueltServerCore::GameContext ctx, std::vector<GameMovePtr> moves,
                                    const Startup& startup) {
    if (moves.empty()) return {std::move(ctx.State), {}, ""};
    // Kept because ctx changes with each move, and a failure has to return the state from before
    // the startup.
    const QueltServerCore::GameState given = ctx.State;
    try {
        startup(ctx);
        ctx.ClearActions();
        const std::size_t skipped = movesToSkip(moves);
        for (std::size_t i = 0; i < skipped; ++i) {
            ctx = moves[i]->ProcessMove(ctx);
            ctx.ClearActions();
        }
        // Erased only after all skipped moves have worked, so the error path below still returns
        // the full list.
        moves.erase(moves.begin(), moves.begin() + static_cast<std::ptrdiff_t>(skipped));
        return {std::move(ctx.State), std::move(moves), ""};
    } catch (const std::exception&) {
        const std::exception_ptr error = std::current_exception();
        zub::ZubLogger::Log("[ExecuteMoveAsync] Message: " + zub::MessageOf(error));
        zub::ZubLogger::LogException(error);
        return {given, std::move(moves), ReplayError};
    }
}

} // namespace quelt
