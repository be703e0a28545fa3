#pragma once

#include "board/ui/TimerFlash.h"
#include "board/ui/TimersController.h"

namespace quelt {

// The clock beside a player, which a TimersController sets.
class BbTimer : public TimerFlash, public ITimerView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Only games with clocks show it.
    void Init();
    void SetTimer(float seconds, TimerState state) override;
};

// A clock that runs by itself, for scenes whose game has no server: it counts the time for a move and that
// for the whole game.
class BattleboardTimerManager : public TimerFlash {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void SetStatus(bool isActive);
    void ResetMovesSeconds();
    void SetMainTime(float seconds);
    float Seconds() const { return mainSeconds_; }

protected:
    void OnFrame() override;

private:
    void UpdateSeconds();

    bool isTicking_ = false;
    double lastTick_ = 0;
    float moveSeconds_ = 0, mainSeconds_ = 0;
};

} // namespace quelt
