#pragma once

#include <concepts>
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// Routines: procedures that span frames, written as coroutines.
//
//     Routine Door::Open(std::string sound) {
//         Play(sound);
//         co_await Seconds(0.5);                              // game time
//         Routine swing = Swing(90);
//         co_await swing;                                     // another routine, as part of this one
//         co_await Until([this] { return !IsBlocked(); });
//         co_await NextFrame();
//     }
//     ...
//     StartRoutine(Open("creak"));                            // runs up to the first wait before it returns
//
// What the compiler (g++ 12) gets wrong, and how to keep clear of it:
//  - take parameters by value: what a reference points to is often gone after the first wait;
//  - never capture in a lambda that is itself a coroutine: the captures die with the lambda. Pass them as
//    parameters, or write a member function. (Lambdas that hold no co_await may capture as ever.)
//  - keep temporaries that own something (texts, lists, routines) out of co_await expressions: give them a
//  name
//    in the line above.
// `this` may be gone after a wait only if the routine was started on another owner than `this`.

namespace zub {

class RoutineOwner;
class RoutineScheduler;

namespace detail {
struct RoutineRun;
}

// What `co_await` can wait for besides routines, conditions and things with an IsDone().
struct Pause {
    std::int64_t Frames = 0;
    double Seconds = 0;
    bool UntilEndOfFrame = false;
};

constexpr Pause NextFrame() {
    return {1, 0, false};
}
constexpr Pause Frames(int count) {
    return {count > 1 ? count : 1, 0, false};
}
// Ends in the first frame at or after that much game time, never in the frame in which it began.
constexpr Pause Seconds(double seconds) {
    return {1, seconds, false};
}
// Ends when this frame has been drawn.
constexpr Pause EndOfFrame() {
    return {0, 0, true};
}

template <class Test>
struct Condition {
    Test IsMet;
};

// Ends when the test says yes; it is asked once a frame, from the next frame on.
template <std::predicate Test>
Condition<Test> Until(Test test) {
    return {std::move(test)};
}

template <class T>
concept HasIsDone = requires(const T& thing) {
    { thing.IsDone() } -> std::convertible_to<bool>;
};

// A started routine, to ask after it, to stop it or to wait for it. An empty handle counts as done.
class RoutineHandle {
public:
    RoutineHandle() = default;

    // It has ended: completed, failed or stopped.
    bool IsDone() const;

private:
    friend class RoutineOwner;
    friend class Routine;
    explicit RoutineHandle(std::shared_ptr<detail::RoutineRun> run) : run_(std::move(run)) {}

    std::shared_ptr<detail::RoutineRun> run_;
};

// What a coroutine function returns: a routine that has not begun. Start it with RoutineOwner::StartRoutine,
// make it part of another routine with co_await, or step it by hand; dropped unstarted, it does nothing.
class [[nodiscard]] Routine {
public:
    struct promise_type;

    Routine(Routine&&) noexcept;
    Routine& operator=(Routine&&) noexcept;
    ~Routine();

    // Runs it up to its next wait and does not care what it waits for. False once it has ended. For callers
    // that drive several routines in their own frame step; failures are thrown to them.
    bool Step();

private:
    friend class RoutineOwner;
    explicit Routine(std::coroutine_handle<promise_type> frame);

    std::shared_ptr<detail::RoutineRun> run_;
};

struct Routine::promise_type {
    // The waits. The promise keeps what is waited for, so nothing of it lives in the co_await expression.
    std::suspend_always await_transform(Pause pause);
    std::suspend_always await_transform(Routine& part);
    std::suspend_always await_transform(Routine&& part) { return await_transform(part); }
    std::suspend_always await_transform(const RoutineHandle& other);

    template <class Test>
    std::suspend_always await_transform(const Condition<Test>& condition) {
        return WaitFor(condition.IsMet);
    }
    template <HasIsDone T>
    std::suspend_always await_transform(const T& thing) {
        return WaitFor([thing] { return thing.IsDone(); });
    }
    template <HasIsDone T>
    std::suspend_always await_transform(const std::shared_ptr<T>& thing) {
        return WaitFor([thing] { return thing->IsDone(); });
    }

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { Failure = std::current_exception(); }

    std::exception_ptr Failure;
    detail::RoutineRun* Run = nullptr;

private:
    std::suspend_always WaitFor(std::function<bool()> isDone);
};

// Whoever has routines; scene components derive from it. Its routines end for good when it is destroyed. The
// stretch that is running is never cut: a routine that stops itself or destroys its owner goes on to its next
// wait. What an ended routine held in its variables is released.
class RoutineOwner {
public:
    explicit RoutineOwner(RoutineScheduler& scheduler);
    RoutineOwner();
    virtual ~RoutineOwner();
    RoutineOwner(const RoutineOwner&) = delete;
    RoutineOwner& operator=(const RoutineOwner&) = delete;

    // Runs the routine up to its first wait before it returns. A failure ends the routine and those that wait
    // for it, and is logged; stopping it ends those that wait for it, too.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(const RoutineHandle& routine);
    void StopAllRoutines();

protected:
    enum class Readiness { Ready, NotYet, Inactive };

    // Ready: routines start at once. NotYet: they wait for StartWaitingRoutines (an object that wakes
    // inactive). Inactive: a start logs an error and runs nothing.
    virtual Readiness RoutineReadiness() const { return Readiness::Ready; }
    // Names the owner in that error.
    virtual std::string RoutineOwnerName() const { return "its owner"; }
    void StartWaitingRoutines();

private:
    RoutineScheduler* scheduler_;
    std::vector<std::shared_ptr<detail::RoutineRun>> routines_;
};

// Goes on with the waiting routines, in the order in which they were started. The frame loop calls both steps
// once a frame, after the clock has begun it.
class RoutineScheduler {
public:
    RoutineScheduler() = default;
    ~RoutineScheduler();
    RoutineScheduler(const RoutineScheduler&) = delete;
    RoutineScheduler& operator=(const RoutineScheduler&) = delete;

    // The one that owners use unless told otherwise. It lives to the end of the program.
    static RoutineScheduler& Main();

    // After the frame steps of components.
    void StepRoutines();
    // After drawing: for routines that wait for the end of the frame.
    void StepEndOfFrame();

private:
    friend class RoutineOwner;
    friend struct detail::RoutineRun;

    void Begin(const std::shared_ptr<detail::RoutineRun>& run);
    void StepAll(bool isEndOfFrame);

    std::vector<std::shared_ptr<detail::RoutineRun>> routines_;
    // Counts both kinds of steps, so that no routine goes on twice in one.
    std::int64_t step_ = 0;
    int depth_ = 0;
};

} // namespace zub
