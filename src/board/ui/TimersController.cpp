#include "board/ui/TimersController.h"

#include <utility>

namespace quelt {

bool TimersController::Clocks::AreExpired() const {
    constexpr float over = -0.0001f;
    return Turn <= over || Game <= over;
}

TimersController::TimersController(ITimerView& localTimer, ITimerView& oppTimer, int localPlayerIdx,
                                   std::function<void()> onExpired)
    : localTimerView_(localTimer), oppTimerView_(oppTimer), localPlayerIdx_(localPlayerIdx),
      onExpiredAction_(std::move(onExpired)), isLocalPlayerTurn_(localPlayerIdx == 0) {}

void TimersController::SetPlayerMove(bool isLocalPlayerMove) {
    isLocalPlayerTurn_ = isLocalPlayerMove;
    UpdateView();
}

void TimersController::UpdateTimer(float p1TurnTimeout, float p2TurnTimeout, float p1GameTimeout,
                                   float p2GameTimeout, double tickTime) {
    clocks_[0] = {p1TurnTimeout, p1GameTimeout};
    clocks_[1] = {p2TurnTimeout, p2GameTimeout};
    lastTickTime_ = tickTime;
    clocks_[0].AreExpired() || clocks_[1].AreExpired() ? onExpiredAction_() : UpdateView();
}

void TimersController::Tick(double tickTime) {
    const std::optional<double> last = std::exchange(lastTickTime_, tickTime);
    if (!last) return;
    Clocks& running = isLocalPlayerTurn_ ? Local() : Opponent();
    const float passed = static_cast<float>(tickTime - *last);
    running.Turn -= passed;
    running.Game -= passed;
    UpdateView();
    if (isLocalPlayerTurn_ && running.AreExpired()) onExpiredAction_();
}

void TimersController::UpdateView() {
    const Clocks& current = isLocalPlayerTurn_ ? Local() : Opponent();
    const Clocks& next = isLocalPlayerTurn_ ? Opponent() : Local();
    const bool showsTurn = current.Turn < TurnTimeoutFocus && current.Turn < current.Game;
    (isLocalPlayerTurn_ ? localTimerView_ : oppTimerView_)
        .SetTimer(showsTurn ? current.Turn : current.Game,
                  showsTurn || current.Game < GameTimeoutFocus ? TimerState::Warning : TimerState::Normal);
    (isLocalPlayerTurn_ ? oppTimerView_ : localTimerView_).SetTimer(next.Game, TimerState::Disabled);
}

} // namespace quelt
