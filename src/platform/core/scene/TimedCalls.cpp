/*
 * Keeps calls in one list sorted by due time and makes those whose time has come whenever Step
 * runs. Schedule numbers an entry and Insert finds its place; a TimedCall holds just that number
 * and reaches the list through the current frame loop, while owners address their entries by key.
 * A repeating entry goes back into the list under the same number, so its TimedCall stays valid.
 */
#include "platform/core/scene/TimedCalls.h"

#include "foundation/Clock.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/FrameLoop.h"

#include <algorithm>

namespace platform {

namespace {

// Sums of frame times are never exact: a call after 1 s comes after ten frames of 0.1 s.
constexpr double timeTolerance = 1e-6;

} // namespace

bool TimedCall::IsScheduled() const {
    // Number 0 means no schedule, since the first one handed out is 1.
    return number_ != 0 && FrameLoop::Current().Calls().IsScheduled(number_);
}

void TimedCall::Cancel() {
    if (number_ != 0) FrameLoop::Current().Calls().Cancel(number_);
    number_ = 0;
}

TimedCall TimedCalls::Schedule(Handle<HandleTarget> owner, const void* key, double firstSeconds,
                               double repeatSeconds, std::function<void()> call) {
    double due = zub::Clock::Current().Time() + std::max(firstSeconds, 0.0);
    Insert({++lastNumber_, owner, key, due, repeatSeconds, std::move(call)});
    return TimedCall(lastNumber_);
}

void TimedCalls::Insert(Entry entry) {
    // The upper bound lies behind all entries with the same due time, which keeps equal ones in
    // order of scheduling.
    auto place = std::upper_bound(entries_.begin(), entries_.end(), entry.Due,
                                  [](double due, const Entry& other) { return due < other.Due; });
    entries_.insert(place, std::move(entry));
}

void TimedCalls::Cancel(Handle<HandleTarget> owner, const void* key) {
    std::erase_if(entries_, [&](const Entry& entry) { return entry.Key == key && entry.Owner == owner; });
}

void TimedCalls::CancelAll(Handle<HandleTarget> owner) {
    std::erase_if(entries_, [&](const Entry& entry) { return entry.Owner == owner; });
}

void TimedCalls::Cancel(std::int64_t number) {
    std::erase_if(entries_, [&](const Entry& entry) { return entry.Number == number; });
}

bool TimedCalls::IsScheduled(Handle<HandleTarget> owner, const void* key) const {
    return std::any_of(entries_.begin(), entries_.end(),
                       [&](const Entry& entry) { return entry.Key == key && entry.Owner == owner; });
}

bool TimedCalls::IsScheduled(std::int64_t number) const {
    return std::any_of(entries_.begin(), entries_.end(),
                       [&](const Entry& entry) { return entry.Number == number; });
}

void TimedCalls::Step(double now) {
    std::erase_if(entries_, [](const Entry& entry) { return !entry.Owner; });
    std::int64_t last = lastNumber_;
    // Calls may schedule and cancel others, so the first due one is looked for anew each time.
    while (true) {
        // What was scheduled meanwhile waits for the next frame, also when it is due at once.
        auto next = std::find_if(entries_.begin(), entries_.end(),
                                 [last](const Entry& entry) { return entry.Number <= last; });
        if (next == entries_.end() || next->Due > now + timeTolerance) return;
        Entry entry = std::move(*next);
        entries_.erase(next);
        // An earlier call in this same step may have destroyed the owner.
        if (!entry.Owner) continue;
        std::function<void()> call = entry.Call;
        if (entry.Repeat > 0) {
            // Counts from the due time, not from now, so lateness does not add up: due at 1 and
            // repeating every 0.5, a step at 2.1 calls for 1, 1.5 and 2 and leaves 2.5.
            entry.Due += entry.Repeat;
            // Goes back before the call is made, so that the call can cancel its own repetition.
            Insert(std::move(entry));
        }
        Guarded(call);
    }
}

} // namespace platform
