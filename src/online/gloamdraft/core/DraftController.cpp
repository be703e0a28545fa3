/*
 * Moves flow from the model to the board, and picks flow back. The board calls ReceiveMove through
 * the callback that comes with an input; it takes one move at most from the model, and the Show
 * for that kind of move updates the board. A hand that asks for a pick leaves its callback in
 * onPick_, which Submit uses up, whether a click or the clock came first.
 */
#include "online/gloamdraft/core/DraftController.h"

#include "foundation/Logging.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"

#include <algorithm>
#include <utility>

namespace quelt {

using Mode = DraftUiInputMode;

namespace {

// With more time than this no clock is shown.
constexpr float longestShown = 999;

} // namespace

void DraftController::ReceiveMove() {
    // No clock counts as time left, hence the 1. EndPick sets the mode to Null, so later frames
    // with the clock at 0 don't end the pick again.
    if (inputMode_ != Mode::Null && view_.Timer().value_or(1) <= 0) EndPick();
    if (const auto move = model_.ReceiveMove()) std::visit([this](const auto& any) { Show(any); }, *move);
}

void DraftController::Show(const DraftUiInitMove& move) {
    view_.Init(move.OppName);
    SetupTimer(move.TimeLeft);
    view_.SetRound(std::to_string(move.InitialGameState.Round()));
    // This Show opens no input whose callback would ask for the next move, so it asks itself.
    ReceiveMove();
}

void DraftController::Show(const DraftUiReceiveMove& move) {
    state_ = move.GameState;
    view_.SetRound(std::to_string(state_.Round()));
    SetupTimer(move.TimeLeft);
    const bool isSend = GloamDraftLogic::IsSend1(move.Move) || GloamDraftLogic::IsSend2(move.Move);
    if (!isSend && !GloamDraftLogic::IsRecieve5(move.Move) && !GloamDraftLogic::IsRecieve4(move.Move))
        throw zub::Error("Unknown move type");
    view_.Animate(isSend, move.Move.Cards);
    SetupInputMode(move);
}

void DraftController::Show(const DraftUiTimerMove& move) {
    if (move.MissedTurnsAction) move.MissedTurnsAction(move.MissedTurns);
    if (move.NextGameAction) WaitForInput(state_, move.NextGameAction);
    SetupTimer(move.TimeLeft);
}

void DraftController::Show(const DraftUiEndGameMove&) {
    if (endAction_) endAction_();
}

void DraftController::Show(const DraftReloadGameMove& move) {
    zub::ZubLogger::LogWarning("The draft is loaded anew: " + move.errorMessage);
    // The old pick must be gone before the reload. The empty input has no callback for moves
    // either, so this board stops asking for them.
    inputMode_ = Mode::Null;
    onPick_ = {};
    view_.StandardInput({}, {}, {});
    move.onReload();
}

void DraftController::SetupTimer(std::optional<float> timeLeft) {
    // For example, 1000 gives no clock, 999 is shown, and -0.5 becomes 0 and ends the pick at
    // once.
    if (timeLeft && *timeLeft > longestShown) timeLeft = {};
    if (timeLeft) *timeLeft = std::max(*timeLeft, 0.f);
    view_.SetTimer(timeLeft);
    if (timeLeft && *timeLeft == 0) EndPick();
}

void DraftController::SetupInputMode(const DraftUiReceiveMove& move) {
    inputMode_ = move.InputMode;
    onPick_ = {};
    if (inputMode_ == Mode::Null) return NullInputReceive();
    // onPick_ stays empty here, so a clock that runs out while waiting sends nothing.
    if (inputMode_ == Mode::Wait) return StandardInput(-1);
    onPick_ = move.InputModeCallback;
    StandardInput(inputMode_ == Mode::Send1 ? 1 : 2);
}

void DraftController::WaitForInput(const DraftUiGameState& state, const Action& nextGame) {
    state_ = state;
    StandardInput(-1, nextGame);
}

void DraftController::StandardInput(int numSelect, const Action& nextGame) {
    const auto show = [this](const Ids& cards, const char* title) {
        return [this, cards, title] { view_.ShowCardList(cards, title); };
    };
    DraftInputData input{.NumSelect = numSelect,
                         .OnSelect = {},
                         .NumDrafted = static_cast<int>(state_.DraftedCards.size()),
                         .OnPassClick = show(state_.PassedCards, "Passed Cards"),
                         .OnBurnClick = show(state_.BurnedCards, "Burned Cards"),
                         .OnDraftedClick = show(state_.DraftedCards, "Drafted Cards"),
                         .GameState = state_};
    if (numSelect > 0) input.OnSelect = [this](const Ids& cards) { Submit(cards); };
    view_.StandardInput(
        std::move(input), [this] { ReceiveMove(); }, nextGame);
}

void DraftController::NullInputReceive() {
    inputMode_ = Mode::Null;
    onPick_ = {};
    view_.StandardInput({}, [this] { ReceiveMove(); }, {});
}

void DraftController::Submit(const Ids& cards) {
    // Emptied before the call, so that a second click, or a call from inside the callback, finds
    // nothing to send.
    if (const auto onPick = std::exchange(onPick_, {})) onPick(cards);
}

void DraftController::EndPick() {
    // The selection is read before NullInputReceive replaces the input.
    if (const Ids cards = view_.SelectedCards(); !cards.empty()) Submit(cards);
    NullInputReceive();
}

} // namespace quelt
