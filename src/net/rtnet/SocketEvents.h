#pragma once

#include <cstddef>
#include <functional>
#include <memory>

namespace quelt {

// Brings what a websocket tells on its own thread to the main thread, one event at a time and in order.
class SocketEvents {
public:
    using Event = std::function<void()>;

    // An end for the websocket's side. It stays usable when this object is gone; then nobody listens. Events
    // that carry messages come with their size: when too much waits, all of it is dropped and the entry
    // throws.
    std::function<void(Event, std::size_t size)> Entry() const;
    // Runs the oldest event, if there is one. What it throws reaches the caller.
    void RunNext();
    // Forgets what is waiting, and what former entries still bring.
    void Clear() { *this = {}; }

private:
    struct Queue;
    std::shared_ptr<Queue> queue_ = MakeQueue();
    static std::shared_ptr<Queue> MakeQueue();
};

} // namespace quelt
