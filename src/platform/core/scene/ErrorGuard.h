#pragma once

#include <exception>
#include <utility>

namespace platform {

// Writes type, message and stack of an error to the log.
void ReportError(std::exception_ptr error);

// Runs a piece of work that may fail without taking the rest along: whatever it throws is reported and ends
// only that piece. Everything that the platform calls in the code above it goes through here. False when it
// has failed.
template <class Work>
bool Guarded(Work&& work) {
    try {
        std::forward<Work>(work)();
        return true;
    } catch (...) {
        ReportError(std::current_exception());
        return false;
    }
}

} // namespace platform
