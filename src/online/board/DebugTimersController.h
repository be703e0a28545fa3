/*
 * Gives each player a second timer for the current turn, beside the two clocks that the base class
 * keeps, and redraws both pairs together from the same stored times.
 */
#pragma once

#include "board/ui/TimersController.h"

namespace quelt {

// Also shows developers how long each player has for his move.
class DebugTimersController : public TimersController {
public:
    DebugTimersController(ITimerView& localTimer, ITimerView& oppTimer, ITimerView& localTurnTimer,
                          ITimerView& oppTurnTimer, int localPlayerIdx, std::function<void()> onExpired)
        : TimersController(localTimer, oppTimer, localPlayerIdx, std::move(onExpired)),
          localTurnTimer_(localTurnTimer), oppTurnTimer_(oppTurnTimer) {}

    void UpdateView() override {
        TimersController::UpdateView();
        const bool isMine = IsLocalPlayerTurn();
        // The two views are in opposite states: on the local player's turn his is Normal and the
        // opponent's Disabled.
        localTurnTimer_.SetTimer(Local().Turn, isMine ? TimerState::Normal : TimerState::Disabled);
        oppTurnTimer_.SetTimer(Opponent().Turn, isMine ? TimerState::Disabled : TimerState::Normal);
    }

private:
    // Held by reference, so the views have to outlive this controller.
    ITimerView& localTurnTimer_;
    ITimerView& oppTurnTimer_;
};

} // namespace quelt
