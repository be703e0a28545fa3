#pragma once

#include "foundation/Routine.h"

#include <deque>
#include <type_traits>

namespace zub {

// Runs actions and routines strictly one after another, in the order in which they were added. A failing
// entry stops the queue. The queue must live as long as the routines of its parent run: make it a member of
// the parent.
class ActionQueue {
public:
    explicit ActionQueue(RoutineOwner& parent) : parent_(&parent) {}
    ActionQueue(const ActionQueue&) = delete;
    ActionQueue& operator=(const ActionQueue&) = delete;

    // Takes an action, or a function that makes a routine. While nothing is running, an action runs at once
    // and a routine begins at once; otherwise they wait for their turn.
    template <std::invocable Function>
    void Add(Function function) {
        if constexpr (std::is_same_v<std::invoke_result_t<Function&>, Routine>)
            AddRoutine(std::move(function));
        else
            AddAction(std::move(function));
    }

    // Drops the entry that is running and begins the next one.
    void StartNext();
    bool IsRunning() const { return !queue_.empty(); }

private:
    using Entry = std::function<void()>;

    void AddAction(std::function<void()> action);
    void AddRoutine(std::function<Routine()> makeRoutine);
    void RunFront();
    Routine RunRoutine(std::function<Routine()> makeRoutine);

    RoutineOwner* parent_;
    std::deque<Entry> queue_;
};

} // namespace zub
