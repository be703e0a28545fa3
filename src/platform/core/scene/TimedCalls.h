#pragma once

#include "platform/core/scene/Handle.h"

#include <cstdint>
#include <functional>
#include <vector>

namespace platform {

// One schedule, to ask after it or to cancel it.
class TimedCall {
public:
    TimedCall() = default;

    bool IsScheduled() const;
    void Cancel();

private:
    friend class TimedCalls;
    explicit TimedCall(std::int64_t number) : number_(number) {}

    std::int64_t number_ = 0;
};

// Calls that are due at a moment of game time. Components schedule theirs through `Component::Schedule`.
class TimedCalls {
public:
    // Repeats every `repeatSeconds` unless that is 0. Ends without a call when the owner is gone; the key
    // stands for what is called.
    TimedCall Schedule(Handle<HandleTarget> owner, const void* key, double firstSeconds, double repeatSeconds,
                       std::function<void()> call);
    void Cancel(Handle<HandleTarget> owner, const void* key);
    void CancelAll(Handle<HandleTarget> owner);
    bool IsScheduled(Handle<HandleTarget> owner, const void* key) const;

    // Makes all calls that are due by now, in order of due time.
    void Step(double now);

private:
    friend class TimedCall;

    struct Entry {
        std::int64_t Number;
        Handle<HandleTarget> Owner;
        const void* Key;
        double Due;
        double Repeat;
        std::function<void()> Call;
    };

    void Insert(Entry entry);
    void Cancel(std::int64_t number);
    bool IsScheduled(std::int64_t number) const;

    // In order of due time; equal ones in order of scheduling.
    std::vector<Entry> entries_;
    std::int64_t lastNumber_ = 0;
};

} // namespace platform
