#include "foundation/Routine.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"

#include <algorithm>
#include <utility>

namespace zub {

namespace {

// Sums of frame times are never exact: a wait of 1 s ends after ten frames of 0.1 s.
constexpr double timeTolerance = 1e-6;

} // namespace

namespace detail {

// A routine on its way: the coroutine that was started, and the parts it waits for on top of it.
struct RoutineRun : std::enable_shared_from_this<RoutineRun> {
    using Frame = std::coroutine_handle<Routine::promise_type>;

    struct Wait {
        std::int64_t DueFrame = 0;
        double DueTime = 0;
        bool IsForEndOfFrame = false;
        std::function<bool()> IsDone;
        std::shared_ptr<RoutineRun> Other;
        // The scheduler's step in which the wait began.
        std::int64_t Step = 0;
    };

    std::vector<Frame> Frames;
    std::shared_ptr<RoutineRun> NextPart;
    Wait Waiting;
    // Routines that wait for this one.
    std::vector<std::shared_ptr<RoutineRun>> Waiters;
    RoutineScheduler* Scheduler = nullptr;
    // One of its stretches, or the condition it waits for, is running.
    bool IsRunning = false;
    bool IsStopped = false;
    bool HasEnded = false;
    bool HasCompleted = false;

    ~RoutineRun() { DropFrames(); }

    void Take(RoutineRun& part) {
        for (Frame frame : part.Frames) {
            frame.promise().Run = this;
            Frames.push_back(frame);
        }
        part.Frames.clear();
    }

    void DropFrames() {
        while (!Frames.empty()) {
            Frame frame = Frames.back();
            Frames.pop_back();
            frame.destroy();
        }
    }

    void Pause(zub::Pause pause) {
        const Clock& clock = Clock::Current();
        Waiting = {
            clock.Frame() + pause.Frames,    clock.Time() + pause.Seconds, pause.UntilEndOfFrame, {}, {},
            Scheduler ? Scheduler->step_ : 0};
    }

    // Runs to the next wait. Returns the failure that has ended the routine, if any.
    std::exception_ptr Continue() {
        std::shared_ptr<RoutineRun> keepAlive = shared_from_this();
        IsRunning = true;
        std::exception_ptr failure = RunStretch();
        IsRunning = false;
        if (failure || IsStopped || Frames.empty()) End();
        return failure;
    }

    std::exception_ptr RunStretch() {
        bool isPartBeginning = false;
        while (true) {
            Frame frame = Frames.back();
            frame.resume();
            if (frame.done()) {
                std::exception_ptr failure = frame.promise().Failure;
                Frames.pop_back();
                frame.destroy();
                HasCompleted = Frames.empty() && !failure;
                if (failure || Frames.empty() || IsStopped) return failure;
                if (!isPartBeginning) continue;
                // A part that needed no wait at all still takes its caller to the next frame.
                Pause(NextFrame());
                return nullptr;
            }
            if (!NextPart || IsStopped) return nullptr;
            Take(*std::exchange(NextPart, nullptr));
            isPartBeginning = true;
        }
    }

    void ContinueAndLog() {
        if (std::exception_ptr failure = Continue()) ZubLogger::LogException(failure);
    }

    void ContinueIfDue(bool isEndOfFrame) {
        const Clock& clock = Clock::Current();
        if (HasEnded || IsRunning || Waiting.Other) return;
        if (Waiting.IsForEndOfFrame != isEndOfFrame || Waiting.Step == Scheduler->step_) return;
        if (clock.Frame() < Waiting.DueFrame || clock.Time() + timeTolerance < Waiting.DueTime) return;
        if (!Waiting.IsDone || IsConditionMet()) ContinueAndLog();
    }

    bool IsConditionMet() {
        IsRunning = true;
        bool isMet = false;
        try {
            isMet = Waiting.IsDone();
        } catch (...) {
            ZubLogger::LogException(std::current_exception());
            IsStopped = true;
        }
        IsRunning = false;
        if (IsStopped) End();
        return isMet && !HasEnded;
    }

    void Stop() {
        if (IsRunning)
            IsStopped = true;
        else
            End();
    }

    void End() {
        if (std::exchange(HasEnded, true)) return;
        std::shared_ptr<RoutineRun> keepAlive = shared_from_this();
        Waiting = {};
        NextPart.reset();
        DropFrames();
        for (const auto& waiter : std::exchange(Waiters, {})) {
            // Without a scheduler it is stepped by hand, and only by hand.
            if (!waiter->Scheduler || waiter->HasEnded || waiter->Waiting.Other.get() != this) continue;
            if (HasCompleted)
                waiter->ContinueAndLog();
            else
                waiter->Stop();
        }
    }
};

} // namespace detail

using detail::RoutineRun;

bool RoutineHandle::IsDone() const {
    return !run_ || run_->HasEnded;
}

Routine::Routine(std::coroutine_handle<promise_type> frame) : run_(std::make_shared<RoutineRun>()) {
    frame.promise().Run = run_.get();
    run_->Frames.push_back(frame);
}
Routine::Routine(Routine&&) noexcept = default;
Routine& Routine::operator=(Routine&&) noexcept = default;
Routine::~Routine() = default;

bool Routine::Step() {
    if (!run_ || run_->HasEnded) return false;
    if (std::exception_ptr failure = run_->Continue()) std::rethrow_exception(failure);
    return !run_->HasEnded;
}

std::suspend_always Routine::promise_type::await_transform(Pause pause) {
    Run->Pause(pause);
    return {};
}

std::suspend_always Routine::promise_type::await_transform(Routine& part) {
    Run->Pause(NextFrame());
    if (part.run_ && !part.run_->HasEnded) Run->NextPart = std::move(part.run_);
    return {};
}

std::suspend_always Routine::promise_type::await_transform(const RoutineHandle& other) {
    Run->Pause(NextFrame());
    if (!other.run_ || other.run_->HasCompleted) return {};
    if (other.run_->HasEnded) {
        Run->IsStopped = true;
        return {};
    }
    Run->Waiting.Other = other.run_;
    other.run_->Waiters.push_back(Run->shared_from_this());
    return {};
}

std::suspend_always Routine::promise_type::WaitFor(std::function<bool()> isDone) {
    Run->Pause(NextFrame());
    Run->Waiting.IsDone = std::move(isDone);
    return {};
}

RoutineOwner::RoutineOwner() : RoutineOwner(RoutineScheduler::Main()) {}
RoutineOwner::RoutineOwner(RoutineScheduler& scheduler) : scheduler_(&scheduler) {}

RoutineOwner::~RoutineOwner() {
    // Nothing may start while the variables of the ended routines are released.
    scheduler_ = nullptr;
    StopAllRoutines();
}

RoutineHandle RoutineOwner::StartRoutine(Routine routine) {
    if (!scheduler_ || !routine.run_) return {};
    Readiness readiness = RoutineReadiness();
    if (readiness == Readiness::Inactive) {
        ZubLogger::LogError("A routine was not started: " + RoutineOwnerName() + " is inactive");
        return {};
    }
    std::erase_if(routines_, [](const auto& run) { return run->HasEnded; });
    std::shared_ptr<RoutineRun> run = std::move(routine.run_);
    routines_.push_back(run);
    if (readiness == Readiness::Ready) scheduler_->Begin(run);
    return RoutineHandle(run);
}

void RoutineOwner::StartWaitingRoutines() {
    for (const auto& run : std::vector(routines_))
        if (!run->Scheduler && !run->HasEnded && scheduler_) scheduler_->Begin(run);
}

void RoutineOwner::StopRoutine(const RoutineHandle& routine) {
    if (routine.run_) routine.run_->Stop();
}

void RoutineOwner::StopAllRoutines() {
    for (const auto& run : std::exchange(routines_, {})) run->Stop();
}

RoutineScheduler::~RoutineScheduler() {
    for (const auto& run : std::exchange(routines_, {})) run->Stop();
}

RoutineScheduler& RoutineScheduler::Main() {
    static RoutineScheduler& main = *new RoutineScheduler;
    return main;
}

void RoutineScheduler::StepRoutines() {
    StepAll(false);
}
void RoutineScheduler::StepEndOfFrame() {
    StepAll(true);
}

void RoutineScheduler::Begin(const std::shared_ptr<RoutineRun>& run) {
    run->Scheduler = this;
    routines_.push_back(run);
    run->ContinueAndLog();
}

void RoutineScheduler::StepAll(bool isEndOfFrame) {
    ++step_;
    ++depth_;
    for (std::size_t i = 0, count = routines_.size(); i < count; ++i) {
        std::shared_ptr<RoutineRun> run = routines_[i];
        run->ContinueIfDue(isEndOfFrame);
    }
    if (--depth_ == 0) std::erase_if(routines_, [](const auto& run) { return run->HasEnded; });
}

} // namespace zub
