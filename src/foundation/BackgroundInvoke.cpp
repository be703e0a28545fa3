#include "foundation/BackgroundInvoke.h"

#include "foundation/Errors.h"

#include <atomic>
#include <pthread.h>

namespace zub {

namespace {

constexpr std::size_t stackSize = 64 << 20;

// What the main thread and the worker share. The worker writes Error, then HasFinished; the main thread reads
// them in the opposite order.
struct Call {
    std::function<void()> Work;
    std::exception_ptr Error;
    std::atomic<bool> HasFinished{false};
};

void* work(void* argument) {
    std::unique_ptr<std::shared_ptr<Call>> holder(static_cast<std::shared_ptr<Call>*>(argument));
    Call& call = **holder;
    try {
        call.Work();
    } catch (...) {
        call.Error = std::current_exception();
    }
    // What the function held is released here, never on the main thread in the middle of a frame.
    call.Work = nullptr;
    call.HasFinished.store(true, std::memory_order_release);
    return nullptr;
}

void startThread(const std::shared_ptr<Call>& call) {
    pthread_attr_t attributes;
    pthread_attr_init(&attributes);
    pthread_attr_setstacksize(&attributes, stackSize);
    pthread_attr_setdetachstate(&attributes, PTHREAD_CREATE_DETACHED);
    auto holder = std::make_unique<std::shared_ptr<Call>>(call);
    pthread_t thread;
    int failure = pthread_create(&thread, &attributes, work, holder.get());
    pthread_attr_destroy(&attributes);
    if (failure == 0) {
        holder.release();
        return;
    }
    call->Error = std::make_exception_ptr(InvalidOperationError("Cannot start a background thread"));
    call->HasFinished = true;
}

} // namespace

Routine detail::RunInBackground(std::function<void()> work, std::function<void()> onSuccess,
                                std::function<void(std::exception_ptr)> onError) {
    auto call = std::make_shared<Call>();
    call->Work = std::move(work);
    startThread(call);
    do co_await NextFrame();
    while (!call->HasFinished.load(std::memory_order_acquire));
    if (call->Error)
        onError(call->Error);
    else
        onSuccess();
}

} // namespace zub
