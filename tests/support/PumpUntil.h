#pragma once

#include "platform/core/Pump.h"

#include <chrono>
#include <thread>

// Plays frames until something has happened; false when it did not within five seconds.
template <class Condition>
bool PumpUntil(Condition condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        platform::Pump();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
