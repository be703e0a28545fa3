/*
 * Keeps two queues of work: one that Pump() empties on the main thread and one that a detached
 * background thread empties. RunInBackground wraps its work so that, once run, it posts `then` to
 * the main queue, where a later Pump() finds it. Both sides swap the items out under the queue's
 * lock and run them unlocked, so that work may post more work without a deadlock.
 */
#include "platform/core/Pump.h"

#include "foundation/Logging.h"
#include "platform/core/PlatformServices.h"

#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace platform {

namespace {

struct Posted {
    std::function<void()> Work;
    StillThere Owner;
};

// Never destroyed: background threads may still post while the program ends.
struct Queue {
    std::mutex Guard;
    std::condition_variable Filled;
    std::vector<Posted> Items;

    void Add(Posted item) {
        {
            std::lock_guard lock(Guard);
            Items.push_back(std::move(item));
        }
        Filled.notify_one();
    }
};

Queue& mainQueue() {
    static auto* queue = new Queue;
    return *queue;
}

void runGuarded(const std::function<void()>& work) {
    try {
        work();
    } catch (...) {
        zub::ZubLogger::LogException(std::current_exception());
    }
}

void serve(Queue& queue) {
    while (true) {
        std::unique_lock lock(queue.Guard);
        queue.Filled.wait(lock, [&] { return !queue.Items.empty(); });
        std::vector<Posted> items;
        items.swap(queue.Items);
        lock.unlock();
        // An exception that left this thread would end the program; RunInBackground therefore
        // guards the work inside its wrapper.
        for (const Posted& item : items) item.Work();
    }
}

Queue& backgroundQueue() {
    static auto* queue = [] {
        auto* created = new Queue;
        std::thread([created] { serve(*created); }).detach();
        return created;
    }();
    return *queue;
}

} // namespace

void Pump() {
    std::vector<Posted> items;
    {
        std::lock_guard lock(mainQueue().Guard);
        items.swap(mainQueue().Items);
    }
    for (const Posted& item : items)
        runGuarded([&] {
            // The owner is asked right before its own work, as earlier work of the same call may
            // have made it go.
            if (!item.Owner || item.Owner()) item.Work();
        });
    runGuarded([] { PlatformServices::Accounts().Pump(); });
}

void PostToMainThread(std::function<void()> work, StillThere owner) {
    mainQueue().Add({std::move(work), std::move(owner)});
}

void RunInBackground(std::function<void()> work, std::function<void()> then, StillThere owner) {
    // `then` and the owner go back to the main thread even when they are dropped there: they may hold things
    // that only it may touch.
    backgroundQueue().Add(
        {[work = std::move(work), then = std::move(then), owner = std::move(owner)]() mutable {
             // The exception ends in runGuarded, so `then` is posted even when the work has
             // thrown.
             runGuarded(work);
             PostToMainThread(std::move(then), std::move(owner));
         },
         {}});
}

} // namespace platform
