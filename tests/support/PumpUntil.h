#pragma once

#include "platform/core/Pump.h"

#include <chrono>
#include <thread>

// Repeats the step until something has happened that other threads have a part in; false when it did not in
// that many seconds.
template <class Condition, class Step>
bool RepeatUntil(Condition condition, Step step, double seconds = 30) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

template <class Condition>
bool PumpUntil(Condition condition) {
    return RepeatUntil(condition, platform::Pump);
}
