/*
 * Queues events under a lock, from whichever thread calls Entry's function, until RunNext runs
 * them one per call, oldest first. Entry's function shares ownership of the queue, so it can
 * outlive the SocketEvents.
 */
#include "net/rtnet/SocketEvents.h"

#include "foundation/Errors.h"

#include <deque>
#include <mutex>

namespace quelt {

struct SocketEvents::Queue {
    std::mutex Guard;
    std::deque<std::pair<Event, std::size_t>> Waiting;
    std::size_t Size = 0;
};

namespace {

constexpr std::size_t mostWaiting = 10'000'000;
// What each message takes beside its text.
constexpr std::size_t eventSize = 500;

} // namespace

std::shared_ptr<SocketEvents::Queue> SocketEvents::MakeQueue() {
    return std::make_shared<Queue>();
}

std::function<void(SocketEvents::Event, std::size_t)> SocketEvents::Entry() const {
    return [queue = queue_](Event event, std::size_t size) {
        std::lock_guard lock(queue->Guard);
        queue->Size += size + eventSize;
        // With texts of 1000, each message counts 1500: 6666 fit, and the next one empties the
        // queue and throws. Events of size 0 are let in even above the limit.
        if (size > 0 && queue->Size > mostWaiting) {
            queue->Waiting.clear();
            queue->Size = 0;
            throw zub::Error("Too many messages wait");
        }
        queue->Waiting.emplace_back(std::move(event), size + eventSize);
    };
}

void SocketEvents::RunNext() {
    Event next;
    {
        std::lock_guard lock(queue_->Guard);
        if (queue_->Waiting.empty()) return;
        next = std::move(queue_->Waiting.front().first);
        queue_->Size -= queue_->Waiting.front().second;
        queue_->Waiting.pop_front();
    }
    // Runs after the lock is released, so the event may itself queue another without deadlock.
    next();
}

} // namespace quelt
