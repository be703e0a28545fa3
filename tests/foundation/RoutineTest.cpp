/*
 * Checks coroutines that run over several frames under a RoutineScheduler. A RoutineOwner starts a
 * Routine and returns a RoutineHandle; the scheduler then resumes it when its pause, condition or
 * awaited routine is over. The fixture's Frame plays one frame, and the routines write to a log,
 * so most tests compare the order of entries. The others cover stopping, failures, owners that
 * aren't ready and stepping without a scheduler.
 */
#include "foundation/Routine.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <gmock/gmock.h>

using namespace zub;
using testing::ElementsAre;

namespace {

// Members are destroyed in reverse order, so owner_ goes before the scheduler it was made with,
// and the scheduler before the clock.
class RoutineTest : public testing::Test {
public:
    // RoutineReadiness reports whatever State a test sets, and the using line lets tests call
    // StartWaitingRoutines themselves.
    struct Owner : RoutineOwner {
        using RoutineOwner::RoutineOwner;
        using RoutineOwner::StartWaitingRoutines;
        Readiness RoutineReadiness() const override { return State; }
        Readiness State = Readiness::Ready;
        static constexpr Readiness Ready = Readiness::Ready, NotYet = Readiness::NotYet,
                                   Inactive = Readiness::Inactive;
    };

    // The callback writes to errors_ through this, so it has to be removed before the members go.
    ~RoutineTest() override { LogConsole::Unsubscribe(subscription_); }

    // The order is that of a real frame: time moves first, so pauses see the new time, then
    // routines run, then comes drawing, and only after it the end of the frame.
    void Frame(double seconds = 0.1) {
        clock_.Step(seconds);
        scheduler_.StepRoutines();
        log_.push_back("draw");
        scheduler_.StepEndOfFrame();
    }
    void Log(std::string entry) { log_.push_back(std::move(entry)); }
    // Empties the log as well, so each check sees only what came after the last one.
    std::vector<std::string> TakeLog() { return std::exchange(log_, {}); }

    // Logs its name, waits, logs its name with a mark.
    Routine Wait(std::string name, Pause pause) {
        Log(name);
        // The name and pause are parameters by value and live in the coroutine's frame, so they
        // are still there after the wait.
        co_await pause;
        Log(name + "!");
    }
    Routine Instant(std::string name) {
        Log(name);
        // The co_return makes this a coroutine, though it never waits.
        co_return;
    }
    // With 0 frames it fails in its first stretch, before any wait.
    Routine Failing(int frames) {
        for (int i = 0; i < frames; ++i) co_await NextFrame();
        throw InvalidOperationError("broken");
    }

    StepClock clock_;
    RoutineScheduler scheduler_;
    std::unique_ptr<Owner> owner_ = std::make_unique<Owner>(scheduler_);
    std::vector<std::string> log_;
    std::vector<std::string> errors_;
    // Declared after errors_, which the callback fills. Lines below the Error level are left out.
    int subscription_ =
        LogConsole::Subscribe([this](std::string_view message, std::string_view, LogLevel level) {
            if (level >= LogLevel::Error) errors_.emplace_back(message);
        });
};

TEST_F(RoutineTest, BeginsInsideTheStartCall) {
    // The first stretch runs within StartRoutine, so "a" comes before "started".
    owner_->StartRoutine(Wait("a", NextFrame()));
    Log("started");
    EXPECT_THAT(TakeLog(), ElementsAre("a", "started"));
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("a!", "draw"));
}

TEST_F(RoutineTest, PausesEndInTheFrameTheyName) {
    struct Case {
        Pause Wait;
        int EndsInFrame;
    };
    // Even a pause of zero takes one frame. With frames of 0.1 s, 0.25 s is over in the third, at
    // 0.3 s, and 1 s in the tenth, although a sum of binary 0.1 steps may fall just short of it.
    for (auto [pause, expected] : {Case{NextFrame(), 1}, Case{Frames(0), 1}, Case{Frames(3), 3},
                                   Case{Seconds(0), 1}, Case{Seconds(0.25), 3}, Case{Seconds(1), 10}}) {
        RoutineHandle routine = owner_->StartRoutine(Wait("a", pause));
        int frames = 0;
        // The limit of 20 lets a routine that doesn't end fail the test instead of hanging it.
        while (!routine.IsDone() && frames < 20) {
            Frame();
            ++frames;
        }
        EXPECT_EQ(frames, expected) << pause.Frames << " frames, " << pause.Seconds << " s";
    }
}

TEST_F(RoutineTest, StartedWithinAFrameItWaitsForTheNextOne) {
    clock_.Step(0.1);
    owner_->StartRoutine(Wait("a", NextFrame()));
    // The clock hasn't moved since the start, so this is still the same frame and the pause must
    // not end yet.
    scheduler_.StepRoutines();
    EXPECT_THAT(TakeLog(), ElementsAre("a"));
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("a!", "draw"));
}

TEST_F(RoutineTest, EndOfFrameComesAfterDrawingOnceAFrame) {
    // The test comes in as a parameter, which is copied into the coroutine's frame. A capture
    // would stay in the lambda object, which would then have to outlive the routine.
    auto repeat = [](RoutineTest* test) -> Routine {
        while (true) {
            co_await EndOfFrame();
            test->Log("end");
        }
    };
    owner_->StartRoutine(repeat(this));
    Frame();
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("draw", "end", "draw", "end"));
}

TEST_F(RoutineTest, RoutinesGoOnInOrderOfStart) {
    for (const char* name : {"a", "b", "c"}) owner_->StartRoutine(Wait(name, NextFrame()));
    TakeLog();
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("a!", "b!", "c!", "draw"));
}

TEST_F(RoutineTest, ParentGoesOnWhenItsPartEnds) {
    auto parent = [](RoutineTest* test, Pause pause) -> Routine {
        Routine part = test->Wait("part", pause);
        co_await part;
        test->Log("parent");
        Routine instant = test->Instant("instant");
        co_await instant;
        test->Log("end");
    };
    owner_->StartRoutine(parent(this, Frames(2)));
    EXPECT_THAT(TakeLog(), ElementsAre("part"));
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("draw"));
    Frame();
    // The parent resumes in the frame in which its part ends. The second part finishes at once,
    // yet awaiting it still costs the parent a frame, so "end" comes one frame later.
    EXPECT_THAT(TakeLog(), ElementsAre("part!", "parent", "instant", "draw"));
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("end", "draw"));
}

// Takes the handle and the function by value, so both last as long as the coroutine.
Routine waitFor(RoutineHandle other, std::function<void()> then) {
    co_await other;
    then();
}

TEST_F(RoutineTest, WaitsForARoutineOfAnotherOwner) {
    Owner other(scheduler_);
    // Started first, so it is looked at before the one it waits for.
    RoutineHandle awaited;
    auto parent = [](RoutineTest* test, RoutineOwner* other) -> Routine {
        RoutineHandle child = other->StartRoutine(test->Wait("child", NextFrame()));
        co_await child;
        test->Log("parent");
        RoutineHandle instant = other->StartRoutine(test->Instant("instant"));
        co_await instant;
        test->Log("end");
    };
    owner_->StartRoutine(parent(this, &other));
    // The child was started by the parent's first stretch and so comes after it in order. The
    // parent still goes on in the frame that ends the child, not one later.
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("child", "child!", "parent", "instant", "draw"));
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("end", "draw"));
}

TEST_F(RoutineTest, WaitsForConditionsAndDoneThings) {
    // Has nothing to do with routines; having IsDone is enough for a shared pointer to it to be
    // awaited.
    struct Download {
        bool Done = false;
        bool IsDone() const { return Done; }
    };
    auto download = std::make_shared<Download>();
    bool isOpen = false;
    auto routine = [](RoutineTest* test, std::shared_ptr<Download> download, bool* isOpen) -> Routine {
        std::string owned = "a text long enough to be on the heap, owned by the condition";
        // The condition is asked again in later frames, so its copy of the string must live as
        // long as the wait.
        auto test1 = Until([isOpen, owned] { return *isOpen && !owned.empty(); });
        co_await test1;
        test->Log("open");
        co_await download;
        test->Log("loaded");
    };
    owner_->StartRoutine(routine(this, download, &isOpen));
    Frame();
    isOpen = true;
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("draw", "open", "draw"));
    download->Done = true;
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("loaded", "draw"));
}

// Counts the locks that exist. It can't be copied, so one coroutine frame adds exactly one, and
// the count falls when that frame is destroyed.
struct Lock {
    explicit Lock(int& count) : Count(&count) { ++count; }
    Lock(const Lock&) = delete;
    ~Lock() { --*Count; }
    int* Count;
};

Routine holdLock(int* locks) {
    Lock lock(*locks);
    // Long enough that in the tests only stopping ends the wait and releases the lock.
    co_await Seconds(100);
}

TEST_F(RoutineTest, StoppingEndsForGoodAndReleasesWhatWasHeld) {
    int locks = 0;
    RoutineHandle held = owner_->StartRoutine(holdLock(&locks));
    owner_->StartRoutine(holdLock(&locks));
    owner_->StartRoutine(holdLock(&locks));
    owner_->StopRoutine(held);
    EXPECT_EQ(locks, 2);
    owner_->StopAllRoutines();
    EXPECT_EQ(locks, 0);
    // Stopping everything doesn't close the owner: a new routine still starts, and this one ends
    // with the owner itself.
    owner_->StartRoutine(holdLock(&locks));
    owner_.reset();
    EXPECT_EQ(locks, 0);
    // 1000 s would end any of the pauses, so a routine left behind would resume here. The handle
    // still answers after its routine and owner are gone.
    Frame(1000);
    EXPECT_TRUE(held.IsDone());
}

TEST_F(RoutineTest, TheRunningStretchIsNeverCut) {
    auto closing = [](RoutineTest* test, int* locks) -> Routine {
        Lock lock(*locks);
        co_await NextFrame();
        // Destroys the owner of the routine that is running right now. Its coroutine frame must
        // survive until the next co_await, so "reply" is still logged and the lock released
        // afterwards.
        test->owner_.reset();
        test->Log("reply");
        co_await NextFrame();
        test->Log("never");
    };
    // Takes the part by value, so the outer coroutine owns it and both end together.
    auto outer = [](Routine part, RoutineTest* test) -> Routine {
        co_await part;
        test->Log("never");
    };
    int locks = 0;
    owner_->StartRoutine(outer(closing(this, &locks), this));
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("reply", "draw"));
    EXPECT_EQ(locks, 0);
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("draw"));
}

TEST_F(RoutineTest, AFailureEndsTheRoutineAndThoseThatWaitForIt) {
    // With 0 the routine fails inside StartRoutine, so the waiting one gets a handle that is
    // already done; with 2 it fails in the second frame while the other waits.
    for (int frames : {0, 2}) {
        auto outer = [](Routine part, RoutineTest* test) -> Routine {
            co_await part;
            test->Log("never");
        };
        Owner other(scheduler_);
        RoutineHandle failing = owner_->StartRoutine(outer(Failing(frames), this));
        // Waiting for a failed routine ends this one as well, without calling its function.
        RoutineHandle waiting = other.StartRoutine(waitFor(failing, [this] { Log("never"); }));
        RoutineHandle bystander = other.StartRoutine(Wait("bystander", Frames(3)));
        for (int i = 0; i < 3; ++i) Frame();
        EXPECT_TRUE(failing.IsDone() && waiting.IsDone() && bystander.IsDone());
        EXPECT_THAT(TakeLog(), ElementsAre("bystander", "draw", "draw", "bystander!", "draw"));
        // Three routines end because of the failure, but it is reported once.
        EXPECT_EQ(errors_.size(), 1u);
        EXPECT_THAT(std::exchange(errors_, {}).front(), testing::HasSubstr("broken"));
    }
}

TEST_F(RoutineTest, AFailingConditionEndsItsRoutineOnly) {
    auto routine = [](RoutineTest*) -> Routine {
        // The return type is spelled out because a lambda that only throws would otherwise return
        // void, which is no condition.
        co_await Until([]() -> bool { throw InvalidOperationError("no answer"); });
    };
    RoutineHandle failing = owner_->StartRoutine(routine(this));
    owner_->StartRoutine(Wait("a", NextFrame()));
    Frame();
    Frame();
    EXPECT_TRUE(failing.IsDone());
    EXPECT_THAT(TakeLog(), ElementsAre("a", "a!", "draw", "draw"));
    EXPECT_EQ(errors_.size(), 1u);
}

TEST_F(RoutineTest, InactiveOwnersRunNothingAndWakingOnesLater) {
    owner_->State = Owner::Inactive;
    // An inactive owner reports an error and returns a handle that is already done. The body
    // doesn't run, so "refused" never gets into the log.
    EXPECT_TRUE(owner_->StartRoutine(Wait("refused", NextFrame())).IsDone());
    EXPECT_EQ(errors_.size(), 1u);
    owner_->State = Owner::NotYet;
    RoutineHandle later = owner_->StartRoutine(Wait("later", NextFrame()));
    // A frame alone doesn't start what waits for its owner; StartWaitingRoutines has to be called.
    Frame();
    EXPECT_THAT(TakeLog(), ElementsAre("draw"));
    EXPECT_FALSE(later.IsDone());
    owner_->State = Owner::Ready;
    owner_->StartWaitingRoutines();
    // The second call must find nothing left to start, or "later" would be logged twice.
    owner_->StartWaitingRoutines();
    EXPECT_THAT(TakeLog(), ElementsAre("later"));
    Frame();
    EXPECT_TRUE(later.IsDone());
}

TEST_F(RoutineTest, CanBeSteppedByHand) {
    Routine routine = Wait("a", Seconds(100));
    // Step ignores the pause: the next call goes on at once despite the 100 s. True means that the
    // routine waits again, false that it has ended, also when asked once more.
    EXPECT_TRUE(routine.Step());
    EXPECT_FALSE(routine.Step());
    EXPECT_FALSE(routine.Step());
    EXPECT_THAT(TakeLog(), ElementsAre("a", "a!"));
    Routine failing = Failing(1);
    EXPECT_TRUE(failing.Step());
    // Stepped by hand, the exception reaches the caller instead of the log, and the routine counts
    // as ended afterwards.
    EXPECT_THROW(failing.Step(), InvalidOperationError);
    EXPECT_FALSE(failing.Step());
}

} // namespace
