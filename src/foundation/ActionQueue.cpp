#include "foundation/ActionQueue.h"

namespace zub {

void ActionQueue::StartNext() {
    if (queue_.empty()) return;
    queue_.pop_front();
    if (!queue_.empty()) RunFront();
}

void ActionQueue::AddAction(std::function<void()> action) {
    if (!IsRunning()) return action();
    queue_.push_back([this, action = std::move(action)] {
        action();
        StartNext();
    });
}

void ActionQueue::AddRoutine(std::function<Routine()> makeRoutine) {
    bool wasRunning = IsRunning();
    queue_.push_back(
        [this, makeRoutine = std::move(makeRoutine)] { parent_->StartRoutine(RunRoutine(makeRoutine)); });
    if (!wasRunning) RunFront();
}

void ActionQueue::RunFront() {
    // The entry may remove itself from the queue while it runs.
    Entry entry = std::move(queue_.front());
    entry();
}

Routine ActionQueue::RunRoutine(std::function<Routine()> makeRoutine) {
    Routine made = makeRoutine();
    RoutineHandle routine = parent_->StartRoutine(std::move(made));
    co_await routine;
    StartNext();
}

} // namespace zub
