/*
 * Carries out moves on copies of the game state, shows the results and asks for the next input.
 * ExecuteMove processes a move, tells MoveExecuted and goes through HandleAndInputResult to
 * HandleInputMode, which announces the end or the next decision. RunAi searches for a move in the
 * background and feeds it back into ExecuteMove, unless decision_ has moved on. Failures end up in
 * moveExecutionException, in the log and in telemetry. Setup has to come before StartGame, because
 * Begin needs the context and the card database.
 */
#include "board/debug/GameController.h"

#include "ai/LegalMoves.h"
#include "ai/VaskAi.h"
#include "engine/GameConfig.h"
#include "engine/Scenario.h"
#include "foundation/BackgroundInvoke.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "net/diag/TelemetrySaver.h"

#include <utility>

namespace quelt {

using namespace QueltServerCore;

namespace {

zub::ZubLog& logger() {
    // Fetched on the first call and kept by the static pointer, so the returned reference stays
    // valid.
    static const std::shared_ptr<zub::ZubLog> log = zub::ZubLogger::GetLog("GameController");
    return *log;
}

void report(std::exception_ptr error, const char* source) {
    logger().LogException(error);
    TelemetrySaver::SaveTraceOnServer(zub::MessageOf(error), zub::StackOf(error), source);
}

} // namespace

const zub::MemberTable GameController::Members{"GameController", &Component::Members, {}};

// --- Start ---

void GameController::Setup(const Players& players, const zub::ZubRandom& random, const GameConfig& config,
                           int contextPlayer) {
    logger().Log("Setup: random: [{0}], players: [{1}], [{2}]", random.Seed, players.front().Name(),
                 players.back().Name());
    const CardLibrary library(config.XmlLoader);
    const GameState state(random, config, library.Repository, [](const std::string&) { return false; });
    // The state is taken from a context built with the players, not from the bare state above.
    StartBattleboardDetails details({GameContext(state, players).State, {}, ""});
    details.localPlayerId = contextPlayer;
    details.CardDB = library.Database;
    SetUp(std::move(details));
}

void GameController::Begin(const BoardSetup* setup) {
    logger().Log("Start game");
    context_->StartGame(*Details().CardDB, setup);
}

void GameController::StartGame() {
    Begin(nullptr);
    GameStarted();
}

// --- Moves ---

void GameController::ExecuteMove(GameMovePtr move, bool isOpp) {
    // An AiMove isn't processed itself: the move that RunAi finds comes back here as an ordinary
    // one.
    if (dynamic_cast<const AiMove*>(move.get())) return RunAi(GameContext(State()), false);
    moveExecutionException.clear();
    std::optional<GameContext> next;
    try {
        // Processing starts from a fresh context, so a throw leaves context_ untouched.
        next = move->ProcessMove(GameContext(State()));
    } catch (...) {
        moveExecutionException = zub::MessageOf(std::current_exception());
        logger().LogError("[ExecuteMoveIE] Message: {0}", moveExecutionException);
        return OnAbnormalState(std::current_exception());
    }
    if (MoveExecuted && !ReplayMode) {
        // When a move that isn't the opponent's ends the game, showing is left to the handler,
        // which must call onEnd. In all other cases it gets an empty continuation and the result
        // is shown right after it.
        const bool isOwnEnd = next->State.GameEnded() && !isOpp;
        const auto show = [self = platform::Handle<GameController>(this), context = *next] {
            if (self) self->HandleAndInputResult(context);
        };
        MoveExecuted(
            move, isOpp, next->State, isOwnEnd ? Continuation(show) : [] {});
        if (isOwnEnd) return;
    }
    HandleAndInputResult(*next);
}

bool GameController::ExecuteMoveReplay(const GameMovePtr& move) {
    moveExecutionException.clear();
    try {
        context_ = move->ProcessMove(GameContext(State()));
        // Without this, the actions of silent moves would wait in the context and be shown later.
        context_->ClearActions();
    } catch (...) {
        Fail(std::current_exception(), "GameController.ExecuteMoveReplay");
    }
    return moveExecutionException.empty();
}

void GameController::ShowAndGoOn(GameContext context) {
    Show(std::move(context));
    HandleInputMode();
}

// The move is made and saved: whatever the board fails to show, the game stands where it leads.
void GameController::ShowAction(const ViewAction& action) try {
    BoardGame::ShowAction(action);
} catch (...) {
    // Unlike Fail, this leaves MoveError alone, so a display error doesn't count as a failed move.
    report(std::current_exception(), "GameController.ExecuteActions");
}

void GameController::HandleAndInputResult(const GameContext& context) {
    try {
        ShowAndGoOn(context);
    } catch (...) {
        Fail(std::current_exception(), "GameController.ExecuteMoveIE");
    }
}

void GameController::HandleInputMode() {
    if (ReplayMode) return;
    // Also counts when the game has ended, so a move still being searched for is dropped.
    ++decision_;
    if (AnnounceEnd()) return logger().Log("Game ended");
    // What the local player has to do may need no decision: then the game has gone on when this returns.
    const GameContext context(State());
    AnnounceInput();
    if (InputHandled) InputHandled(context);
}

// --- The computer player ---

void GameController::RunAi(const GameContext& context, bool isDebug) {
    // If this call makes it 5 and a later RunAi or HandleInputMode makes it 6, the move found for
    // 5 is no longer wanted.
    const int decision = ++decision_;
    const auto isWanted = [this, decision] { return decision == decision_; };
    zub::BackgroundInvoke(
        *this,
        [context] {
            VaskAi player;
            return LegalMoves::NextMove(player, context);
        },
        [this, context, isDebug, isWanted](const GameMovePtr& move) {
            const auto execute = [this, isWanted, move] {
                if (isWanted()) ExecuteFound(move);
            };
            // Checked here when the search is done, and again in execute, because the developer
            // may take any time before going on.
            if (!isWanted()) return;
            isDebug ? SetAIDebugInput(context, execute) : execute();
        },
        [this](std::exception_ptr error) {
            logger().LogException(error);
            TelemetrySaver::SaveException(error, "AiGameController.RunAi");
            OnAbnormalSituation();
        });
}

void GameController::ExecuteFound(const GameMovePtr& move) {
    try {
        // Overrides of ExecuteMove may throw; nobody waits for the computer's move, so the error
        // has to be handled here.
        ExecuteMove(move, false);
    } catch (...) {
        logger().LogException(std::current_exception());
        OnAbnormalSituation();
    }
}

// --- Failures ---

void GameController::Fail(std::exception_ptr error, const char* source) {
    // Set before reporting, since ExecuteMoveReplay and callers of MoveError tell failure by this
    // text not being empty.
    moveExecutionException = zub::MessageOf(error);
    report(error, source);
}

void GameController::OnAbnormalState(std::exception_ptr error) {
    report(error, "GameController.ExecuteMoveAsync");
}

} // namespace quelt
