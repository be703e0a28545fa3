/*
 * Checks work that runs beside the main thread and routines that advance frame by frame. A clock
 * stepped by hand drives the scheduler, so waiting times are counted in frames and do not depend
 * on real time. Only the worker threads run in real time, and the tests wait for them with
 * FramesUntil. Results, failures and queue entries are written to one shared log, whose order is
 * what the tests compare.
 */
#include "foundation/ActionQueue.h"
#include "foundation/BackgroundInvoke.h"
#include "foundation/Clock.h"
#include "foundation/EndProgram.h"
#include "foundation/Errors.h"
#include "foundation/ExceptionalValue.h"
#include "foundation/FrameHelpers.h"

#include <atomic>
#include <gmock/gmock.h>
#include <thread>

using namespace zub;
using testing::ElementsAre;

namespace {

class BackgroundWorkTest : public testing::Test {
public:
    void Frame(double seconds = 0.1) {
        // The clock moves first, so the routines resumed in this frame already see the new time.
        clock_.Step(seconds);
        scheduler_.StepRoutines();
    }
    // Steps frames until the condition holds; false when a worker did not answer in time.
    bool FramesUntil(std::function<bool()> condition) {
        // Each round sleeps for at least a millisecond, so a worker gets ten seconds or more
        // before the wait gives up.
        for (int i = 0; i < 10'000 && !condition(); ++i) {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
    // The name is taken by value because the routine goes on after the caller's argument has gone.
    Routine LogAfterFrames(std::string name, int frames) {
        log_.push_back(name);
        co_await Frames(frames);
        log_.push_back(name + "!");
    }

    StepClock clock_;
    RoutineScheduler scheduler_;
    // Held by pointer so that a test can end the owner early. It is declared after the scheduler
    // and is therefore destroyed before it.
    std::unique_ptr<RoutineOwner> owner_ = std::make_unique<RoutineOwner>(scheduler_);
    std::vector<std::string> log_;
};

// Deeper than any ordinary thread's stack.
int digDeep(int depth) {
    volatile char block[64 * 1024];
    block[depth % sizeof block] = 1;
    // Each level above zero adds the 1 it stored, so the result equals the depth. Reading the
    // block after the inner call also keeps every frame on the stack: 401 blocks of 64 KiB are
    // about 25 MiB.
    return depth == 0 ? 0 : digDeep(depth - 1) + block[depth % sizeof block];
}

TEST_F(BackgroundWorkTest, HandsTheResultToTheMainThreadInALaterFrame) {
    std::thread::id caller = std::this_thread::get_id();
    std::thread::id worker;
    BackgroundInvoke(
        *owner_, [] { return std::pair(digDeep(400), std::this_thread::get_id()); },
        [&](std::pair<int, std::thread::id> result) {
            log_.push_back(std::to_string(result.first));
            worker = result.second;
            EXPECT_EQ(std::this_thread::get_id(), caller);
        },
        [&](std::exception_ptr) { log_.push_back("error"); });
    // Even a result that is ready at once must wait for a frame, so nothing is called from within
    // the invoke itself.
    EXPECT_TRUE(log_.empty());
    ASSERT_TRUE(FramesUntil([this] { return !log_.empty(); }));
    // One more frame would show a callback that is called twice.
    Frame();
    EXPECT_THAT(log_, ElementsAre("400"));
    EXPECT_NE(worker, caller);
}

TEST_F(BackgroundWorkTest, HandsOverAFailure) {
    BackgroundInvoke(
        *owner_, []() -> int { throw InvalidOperationError("no move found"); },
        [&](int) { log_.push_back("success"); },
        [&](std::exception_ptr error) { log_.push_back(MessageOf(error)); });
    ASSERT_TRUE(FramesUntil([this] { return !log_.empty(); }));
    Frame();
    EXPECT_THAT(log_, ElementsAre("no move found"));
}

TEST_F(BackgroundWorkTest, AnOwnerThatHasGoneHearsNothing) {
    auto mayEnd = std::make_shared<std::atomic<bool>>(false);
    auto held = std::make_shared<int>(1);
    // After the move below, the worker's function holds the only strong reference, so this one
    // tells when the worker has let go.
    std::weak_ptr<int> watched = held;
    BackgroundInvoke(
        *owner_,
        [mayEnd, held = std::move(held)] {
            while (!*mayEnd) std::this_thread::yield();
            return held;
        },
        [&](std::shared_ptr<int>) { log_.push_back("success"); },
        [&](std::exception_ptr) { log_.push_back("error"); });
    // The flag still holds the worker in its loop, so the owner is certain to go before there is a
    // result.
    owner_.reset();
    EXPECT_FALSE(watched.expired());
    *mayEnd = true;
    // The worker drops its result by itself.
    EXPECT_TRUE(FramesUntil([&] { return watched.expired(); }));
    EXPECT_TRUE(log_.empty());
}

TEST_F(BackgroundWorkTest, TheProgramEndsInTheMiddleOfACall) {
    auto endWhileBusy = [this] {
        auto isBusy = std::make_shared<std::atomic<bool>>(false);
        BackgroundInvoke(
            *owner_,
            [isBusy]() -> int {
                // A normal exit destroys static objects, and this worker would then read a vector
                // that has gone. The loop has no end, so waiting for the worker would not work
                // either.
                static std::vector<int> shared(1000, 1);
                for (std::size_t i = 0;; ++i) *isBusy = shared[i % shared.size()] == 1;
            },
            [](int) {}, [](std::exception_ptr) {});
        while (!*isBusy) std::this_thread::yield();
        EndProgram(3);
    };
    // The call runs in a process of its own, and only the exit code 3 counts as success, not a
    // crash on the way out.
    EXPECT_EXIT(endWhileBusy(), testing::ExitedWithCode(3), "");
}

TEST_F(BackgroundWorkTest, WaitsCanBeCancelled) {
    struct Case {
        float Seconds;
        int CancelledInFrame;
        int EndsInFrame;
    };
    // A frame lasts 0.1 seconds. A wait of zero still takes one frame and 0.25 seconds take four,
    // while a stop requested just before frame 3 ends the long wait in frame 4. The 99 lies beyond
    // the limit of 20 frames and so means no cancelling.
    for (auto [seconds, cancelledInFrame, expected] : {Case{0, 99, 1}, Case{0.25, 99, 4}, Case{50, 3, 4}}) {
        std::stop_source source;
        RoutineHandle wait = owner_->StartRoutine(CancellableWaitForSeconds(seconds, source.get_token()));
        int frames = 0;
        while (!wait.IsDone() && frames < 20) {
            if (++frames == cancelledInFrame) source.request_stop();
            Frame();
        }
        EXPECT_EQ(frames, expected) << seconds;
    }
}

TEST_F(BackgroundWorkTest, EveryUpdateTicksFromTheNextFrameOn) {
    int ticks = 0;
    EveryUpdate(*owner_, [&] { ++ticks; });
    EXPECT_EQ(ticks, 0);
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_EQ(ticks, 3);
    // The repeated call belongs to the owner and ends with its routines, so the next frame adds no
    // tick.
    owner_->StopAllRoutines();
    Frame();
    EXPECT_EQ(ticks, 3);
}

TEST_F(BackgroundWorkTest, ActionQueueRunsOneEntryAfterAnother) {
    ActionQueue queue(*owner_);
    auto log = [this](const char* entry) { return [this, entry] { log_.push_back(entry); }; };
    // An empty queue runs a plain entry at once, inside Add, and is idle again right after it.
    queue.Add(log("idle"));
    EXPECT_FALSE(queue.IsRunning());
    queue.Add([this] { return LogAfterFrames("routine", 2); });
    queue.Add(log("first"));
    queue.Add(log("second"));
    queue.Add([this] { return LogAfterFrames("last", 1); });
    // The first routine has started but not finished, so the three entries behind it have to wait.
    EXPECT_THAT(log_, ElementsAre("idle", "routine"));
    Frame();
    EXPECT_THAT(log_, ElementsAre("idle", "routine"));
    Frame();
    // As soon as the routine ends, the plain entries run in the same frame and the next routine
    // starts, with no frame lost between them.
    EXPECT_THAT(log_, ElementsAre("idle", "routine", "routine!", "first", "second", "last"));
    EXPECT_TRUE(queue.IsRunning());
    Frame();
    EXPECT_EQ(log_.back(), "last!");
    EXPECT_FALSE(queue.IsRunning());
}

TEST(ExceptionalValue, HoldsTheResultOrTheFailure) {
    EXPECT_EQ(ExceptionalValue<int>::From([] { return 5; }).Value, 5);
    auto failed = ExceptionalValue<int>::From([]() -> int { throw ArgumentError("bad"); });
    // After a failure the value is 0, so it cannot be told from a real result without looking at
    // the exception.
    EXPECT_EQ(failed.Value, 0);
    EXPECT_EQ(MessageOf(failed.Exception), "bad");
}

} // namespace
