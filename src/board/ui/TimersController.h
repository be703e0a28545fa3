#pragma once

#include <functional>
#include <optional>

namespace quelt {

enum class TimerState : int { Warning, Normal, Disabled };

class ITimerView {
public:
    virtual ~ITimerView() = default;
    virtual void SetTimer(float seconds, TimerState state) = 0;
};

// The clocks of an online game, between two messages of the server that keeps them: each player has one for
// the whole game and one for the move. Only those of the player who has to act run.
//
// Times are seconds of one clock that never goes back.
class TimersController {
public:
    // Below these the clock of the move is shown, and time is running out.
    static constexpr float TurnTimeoutFocus = 60, GameTimeoutFocus = 60;

    // The first player, of index 0, moves first. onExpired runs whenever the local player's time, or what the
    // server tells, is found to be over.
    TimersController(ITimerView& localTimer, ITimerView& oppTimer, int localPlayerIdx,
                     std::function<void()> onExpired);
    virtual ~TimersController() = default;

    void SetPlayerMove(bool isLocalPlayerMove);
    void UpdateTimer(float p1TurnTimeout, float p2TurnTimeout, float p1GameTimeout, float p2GameTimeout,
                     double tickTime);
    void Tick(double tickTime);
    virtual void UpdateView();

protected:
    struct Clocks {
        float Turn = 0, Game = 0;
        // Not at 0: the server has the last word.
        bool AreExpired() const;
    };
    bool IsLocalPlayerTurn() const { return isLocalPlayerTurn_; }
    Clocks& Local() { return clocks_[localPlayerIdx_ != 0]; }
    Clocks& Opponent() { return clocks_[localPlayerIdx_ == 0]; }

private:
    ITimerView& localTimerView_;
    ITimerView& oppTimerView_;
    const int localPlayerIdx_;
    const std::function<void()> onExpiredAction_;
    bool isLocalPlayerTurn_;
    Clocks clocks_[2];
    std::optional<double> lastTickTime_;
};

} // namespace quelt
