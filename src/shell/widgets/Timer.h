#pragma once

#include "platform/core/scene/Component.h"

#include <functional>

namespace quelt {

// Counts seconds and tells them at every tick, beginning with 0.
class Timer : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Seconds between the ticks, and before the first one.
    float rate = 1;
    float due = 0;
    std::function<void(float secondsPassed)> OnTimerTickAction;
    float secondsPassed = 0;

    float Rate() const { return rate; }
    void SetDue(float seconds) { due = seconds; }
    // Every call adds ticks.
    void StartTicking();
    void Stop() { Cancel<&Timer::TimerTick>(); }
    void ResetTimer() { secondsPassed = 0; }
    void TimerTick();

protected:
    void OnStart() override { StartTicking(); }
};

} // namespace quelt
