#include "board/flow/InternalGameController.h"

#include "board/Battleboard.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "foundation/Errors.h"
#include "shell/nav/Nav2Manager.h"

#include <algorithm>
#include <utility>

using namespace QueltServerCore;

namespace quelt {

namespace {

bool drawsCards(const std::vector<ViewActionPtr>& actions) {
    return std::any_of(actions.begin(), actions.end(), [](const ViewActionPtr& action) {
        auto* move = dynamic_cast<const MoveCardsAction*>(action.get());
        return move && move->Reason == MoveCardReason::Draw;
    });
}

} // namespace

InternalGameController::InternalGameController(Battleboard& board, StartBattleboardDetails details,
                                               std::shared_ptr<ViewBase> view)
    : board_(board) {
    SetUp(std::move(details));
    RegisterView(std::move(view));
}

void InternalGameController::Begin() {
    GameContext start(State());
    const bool isNew = Details().ReplayData.Moves.empty();
    if (isNew) Details().startup(start);
    InitUi(start);
    board_.table->FadeIn();
    if (isNew) return ShowAndGoOn(std::move(start));
    for (const GameMovePtr& move : Details().ReplayData.Moves) Show(move->ProcessMove(GameContext(State())));
    AskForNextMove();
}

// --- Moves ---

void InternalGameController::ExecuteMove(GameMovePtr move, bool isOpp) {
    BoardLog().Log("InternalGameController_ExecuteMove {0}:{1}", move->Kind(), move->GetDescription(State()));
    if (!isOpp && dynamic_cast<const ConcedeMove*>(move.get())) return Concede(move);
    GameContext context = move->ProcessMove(GameContext(State()));
    if (drawsCards(context.Actions())) {
        Details().SaveGameAction(move, isOpp, context.State, OnBoard([this, context] {
                                     if (!State().GameEnded()) ShowAndGoOn(context);
                                 }));
    } else {
        Details().SaveGameAction(move, isOpp, context.State, [] {});
        ShowAndGoOn(std::move(context));
    }
}

// It may fail on its way to the other player, and the game may go on until it has got there.
void InternalGameController::Concede(const GameMovePtr& move) {
    const GameContext conceded = move->ProcessMove(GameContext(State()));
    Details().SaveGameAction(move, false, conceded.State, OnBoard([this, move] {
                                 if (State().GameEnded()) return;
                                 board_.NullInput();
                                 ShowAndGoOn(move->ProcessMove(GameContext(State())));
                             }));
}

void InternalGameController::ShowAndGoOn(GameContext context) {
    Show(std::move(context));
    AskForNextMove();
}

void InternalGameController::AskForNextMove() {
    if (AnnounceEnd()) return;
    // What the local player has to do may need no decision: then the game has gone on when this returns.
    const bool isLocal = IsLocal(State().ActingPlayer().PlayerId());
    AnnounceInput();
    if (!isLocal) AskOpponent();
}

void InternalGameController::AskOpponent() {
    if (std::exchange(isOpponentAsked_, true)) return;
    const platform::Handle<Battleboard> board = board_;
    Details().oppInput(
        State(), board_,
        [this, board](GameMovePtr move) {
            if (board) TakeAnswer(std::move(move));
        },
        [this, board](std::exception_ptr error) {
            if (board) TellFailure(error);
        });
}

// Nobody is asked again after a move that fails. A refused one has not been saved, so who comes back to the
// game finds it as it was before.
void InternalGameController::TakeAnswer(GameMovePtr move) {
    isOpponentAsked_ = false;
    if (State().GameEnded()) return;
    try {
        ExecuteMove(std::move(move), true);
    } catch (...) {
        TellFailure(std::current_exception());
    }
}

void InternalGameController::TellFailure(std::exception_ptr error) {
    isOpponentAsked_ = false;
    board_.OnAbnormalSituation(error, {"Exit", {}}, [] { Nav2Manager::Instance()->PopScreen(); });
}

InternalGameController::Continuation InternalGameController::OnBoard(std::function<void()> action) const {
    return [board = platform::Handle<Battleboard>(board_), action = std::move(action)] {
        if (board) action();
    };
}

void InternalGameController::StartGame() {
    throw zub::NotImplementedError("A board is started by its start details");
}

void InternalGameController::OnAbnormalSituation() {
    throw zub::NotImplementedError("The board itself tells what went wrong");
}

} // namespace quelt
