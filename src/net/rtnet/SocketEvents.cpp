#include "net/rtnet/SocketEvents.h"

#include <deque>
#include <mutex>

namespace quelt {

struct SocketEvents::Queue {
    std::mutex Guard;
    std::deque<Event> Waiting;
};

std::shared_ptr<SocketEvents::Queue> SocketEvents::MakeQueue() {
    return std::make_shared<Queue>();
}

std::function<void(SocketEvents::Event)> SocketEvents::Entry() const {
    return [queue = queue_](Event event) {
        std::lock_guard lock(queue->Guard);
        queue->Waiting.push_back(std::move(event));
    };
}

void SocketEvents::RunNext() {
    Event next;
    {
        std::lock_guard lock(queue_->Guard);
        if (queue_->Waiting.empty()) return;
        next = std::move(queue_->Waiting.front());
        queue_->Waiting.pop_front();
    }
    next();
}

} // namespace quelt
