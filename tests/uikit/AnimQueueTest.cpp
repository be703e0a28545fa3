/*
 * Drives an animation queue frame by frame and compares the notes its animations leave with the
 * expected order. An idle queue starts an animation inside Add, so its first tick belongs there
 * and not to the next Frame(). Notes() hands out what was noted since its last call, which makes
 * the order of the checks part of a test. The later tests cover what surrounds the queue: the
 * helper, routines stepped by hand, a hidden control and the debug display.
 */
#include "AnimFixture.h"
#include "foundation/Errors.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/DisableDuringAnimationScript.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/ZubAnimUtils.h"

#include <gmock/gmock.h>

using namespace platform;
using namespace quelt;

namespace {

class AnimQueueTest : public AnimFixture {};

// It counts down before it waits, so a start value of 1 ends in the first step and 3 in the third
// (2, 1, 0). The int must outlive the routine.
zub::Routine countDown(int* left) {
    while (--*left > 0) co_await zub::NextFrame();
}

} // namespace

TEST_F(AnimQueueTest, AnInstantAnimationLivesWithinAdd) {
    Queue->Add(Lasting("a", 1));
    EXPECT_EQ(Notes(), "a.start a.tick a.end");
    EXPECT_FALSE(Queue->IsAnimating());
}

TEST_F(AnimQueueTest, ChainsInTheFrameInWhichTheRunningOneEnds) {
    // One step goes on until an animation is left unfinished: a takes its second tick, b and c
    // pass through whole, and d stops the chain with a tick left.
    Queue->Add(Lasting("a", 2));
    Queue->Add(Lasting("b", 1));
    Queue->Add(Lasting("c", 1));
    Queue->Add(Lasting("d", 2));
    EXPECT_EQ(Notes(), "a.start a.tick");
    Frame();
    EXPECT_EQ(Notes(), "a.tick a.end b.start b.tick b.end c.start c.tick c.end d.start d.tick");
    Frame();
    EXPECT_EQ(Notes(), "d.tick d.end");
    EXPECT_FALSE(Queue->IsAnimating());
}

TEST_F(AnimQueueTest, WhatAnInstantFirstOneAddsWaitsForTheNextFrame) {
    // The inner Add comes while the outer one is still being carried out, so "late" is queued and
    // not run on the spot. The queue then counts as animating although nothing executes yet.
    Queue->Add(Animations::Action([&] { Queue->Add(Lasting("late", 1)); }));
    EXPECT_EQ(Notes(), "");
    EXPECT_TRUE(Queue->IsAnimating());
    EXPECT_FALSE(Queue->Executing());
    Queue->Add(Lasting("later", 1));
    Frame();
    EXPECT_EQ(Notes(), "late.start late.tick late.end later.start later.tick later.end");
}

TEST_F(AnimQueueTest, FailuresDropOnlyTheAnimationThatFailed) {
    // Throws in the one method that Place names and otherwise ends after three ticks.
    struct Failing : IZubAnim {
        std::string Place;
        int Ticks = 0;
        std::vector<std::string>& Notes;
        Failing(std::string place, std::vector<std::string>& notes) : Place(std::move(place)), Notes(notes) {}

        void FailAt(std::string_view place) const {
            if (Place == place) throw zub::Error("broken " + Place);
        }
        void Start() override { FailAt("start"); }
        void Tick() override {
            if (++Ticks == 3) FailAt("tick");
        }
        bool IsEnded() override {
            FailAt("isended");
            return Ticks == 3;
        }
        void End() override {
            // Noted before the throw, so the expected text tells whether End was reached. It is
            // not called after a failure in Start, Tick or IsEnded.
            Notes.push_back("end");
            FailAt("end");
        }
    };
    struct Case {
        const char* Place;
        const char* Warning;
        const char* Notes;
    };
    for (const Case& test : {Case{"start", "animation failed to start", "next"},
                             {"tick", "TickAnim() failed", "next"},
                             {"isended", "TickAnim() failed", "next"},
                             {"end", "TickAnim() failed", "end next"}}) {
        SCOPED_TRACE(test.Place);
        Log.clear();
        Queue->Add(Lasting("first", 2));
        Queue->Add(std::make_shared<Failing>(test.Place, Noted));
        Queue->Add(Animations::Action(Note("next")));
        Notes();
        // The first animation takes its second tick in frame 1, where the failing one starts and
        // ticks. A failure in Start or IsEnded comes at once, hence 1; the third tick, and the End
        // after it, fall in frame 3.
        int frames = FramesToIdle();
        // The next one runs in the frame of the failure.
        EXPECT_EQ(frames, test.Place == std::string("start") || test.Place == std::string("isended") ? 1 : 3);
        EXPECT_EQ(Notes(), "first.tick first.end " + std::string(test.Notes));
        EXPECT_TRUE(HasLogged(test.Warning));
        EXPECT_TRUE(HasLogged("broken " + std::string(test.Place)));
    }
}

TEST_F(AnimQueueTest, WaitForAnimationsCallsOnceTheQueueIsIdle) {
    Queue->WaitForAnimations(Note("idle"));
    EXPECT_EQ(Notes(), "idle");
    Queue->Add(Lasting("a", 3));
    Queue->WaitForAnimations(Note("idle"));
    Frame();
    EXPECT_EQ(Notes(), "a.start a.tick a.tick");
    Frame();
    EXPECT_EQ(Notes(), "a.tick a.end idle");
    Frames(3);
    EXPECT_EQ(Notes(), "");
}

TEST_F(AnimQueueTest, WhoAsksBeforeTheQueuesStepIsCalledInTheSameFrame) {
    Queue->Add(Lasting("a", 2));
    // This stage runs before the queue's step, so the request is made while a has a tick to go and
    // is answered at the end of that step.
    Loop.Join(platform::Stage::Input, [this] {
        if (Queue->IsAnimating()) Queue->WaitForAnimations(Note("idle"));
    });
    Frame();
    EXPECT_EQ(Notes(), "a.start a.tick a.tick a.end idle");
}

TEST_F(AnimQueueTest, MissingAnimationsAreToldAndTheQueueGoesOn) {
    // Functions and not finished animations, so that each is built after Log.clear() and a message
    // told while building counts too.
    const std::function<AnimPtr()> missing[] = {
        [] { return nullptr; },
        [] { return Animations::Defer([] { return nullptr; }); },
        [] { return std::make_shared<SpawnAnim>([] { return nullptr; }, "none"); },
        [&] {
            return Animations::Sequential({nullptr, Lasting("b", 1)});
        },
        [&] {
            return Animations::Parallel({nullptr, Lasting("b", 1)});
        },
    };
    for (const auto& make : missing) {
        Log.clear();
        Queue->Add(make());
        Queue->Add(Lasting("c", 1));
        FramesToIdle();
        EXPECT_TRUE(HasLogged("There is no animation to play"));
        EXPECT_THAT(Notes(), testing::EndsWith("c.start c.tick c.end"));
    }
}

TEST_F(AnimQueueTest, ADisabledQueueStandsStillAndADestroyedOneDropsAll) {
    Queue->Add(Lasting("a", 2));
    // Disabling pauses and does not discard: a keeps its remaining tick through the three frames.
    Queue->SetEnabled(false);
    Frames(3);
    EXPECT_EQ(Notes(), "a.start a.tick");
    Queue->SetEnabled(true);
    Frame();
    EXPECT_EQ(Notes(), "a.tick a.end");

    Queue->Add(Lasting("b", 2));
    // Root carries the queue, so the queue is destroyed out of its own step and c must never
    // start.
    Queue->Add(Animations::Action([this] { Root->Destroy(); }));
    Queue->Add(Lasting("c", 1));
    Frames(3);
    EXPECT_EQ(Notes(), "b.start b.tick b.tick b.end");
}

TEST_F(AnimQueueTest, HelpersFindThePrimaryQueueAndAnotherOneWhenItIsGone) {
    Queue->IsPrimary = false;
    EXPECT_THROW(ZubAnimController::Primary(), zub::InvalidOperationError);
    try {
        Helper.Add([] {});
        FAIL();
    } catch (const zub::Error& error) {
        EXPECT_STREQ(error.what(), "Unable to find animController");
    }
    Queue->IsPrimary = true;
    EXPECT_EQ(&Helper.AnimController(), Queue.Get());

    // Created only now, as a second queue could have been found above, where the search has to
    // fail.
    Handle<ZubAnimController> other = Object::Make("Other")->Add<ZubAnimController>();
    Queue->Remove();
    EXPECT_EQ(&Helper.AnimController(), other.Get());
    EXPECT_EQ(&ZubAnimController::Primary(), other.Get());
}

TEST_F(AnimQueueTest, BufferGathersInsteadOfQueueing) {
    auto sequence = std::make_shared<SeqAnim>();
    auto nested = [&] { Helper.Buffer(std::make_shared<SeqAnim>(), [] {}); };
    Helper.Buffer(sequence, [&] {
        Helper.Add(Note("buffered"));
        // The nested call must fail without closing the outer buffer, or "second" would not reach
        // the sequence.
        EXPECT_THROW(nested(), zub::InvalidOperationError);
        Helper.Add(Note("second"));
    });
    EXPECT_EQ(Notes(), "");
    // The exception passes through and still ends the buffering, so the next Add plays directly.
    // The sequence keeps what it gathered before.
    EXPECT_THROW(Helper.Buffer(sequence, [] { throw zub::Error("no"); }), zub::Error);
    Helper.Add(Note("direct"));
    EXPECT_EQ(Notes(), "direct");
    Helper.Add(sequence);
    FramesToIdle();
    EXPECT_EQ(Notes(), "buffered second");
}

TEST_F(AnimQueueTest, StepAnimDrivesRoutinesByHand) {
    std::vector<zub::Routine> routines;
    // The result tells whether routines remain; finished ones are taken out of the list.
    EXPECT_FALSE(ZubAnimUtils::StepAnim(routines));
    int one = 1, three = 3;
    routines.push_back(countDown(&one));
    routines.push_back(countDown(&three));
    EXPECT_TRUE(ZubAnimUtils::StepAnim(routines));
    EXPECT_EQ(routines.size(), 1u);
    EXPECT_TRUE(ZubAnimUtils::StepAnim(routines));
    EXPECT_FALSE(ZubAnimUtils::StepAnim(routines));
    EXPECT_EQ(three, 0);
}

TEST_F(AnimQueueTest, ControlsAreHiddenWhileItPlays) {
    Handle<Object> button = Object::Make("Button");
    Handle<DisableDuringAnimationScript> script = Root->Add<DisableDuringAnimationScript>();
    script->animController = Queue;
    script->target = button;
    Queue->Add(Lasting("a", 3));
    Frame();
    EXPECT_FALSE(button->IsActive());
    Frames(2);
    EXPECT_TRUE(button->IsActive());
}

TEST_F(AnimQueueTest, DebugModeShowsWhatWaits) {
    Queue->debugAnim = true;
    Queue->Add(Lasting("a", 2));
    auto group = std::make_shared<SeqAnim>(SeqAnim::Mode::Parallel, 0.5f);
    group->Add(Animations::Action([] {}));
    Queue->Add(group);
    // One child for each animation that is not over, the running one included. A group is named by
    // its mode and delay and has its members below it.
    EXPECT_EQ(Root->ChildCount(), 2);
    ASSERT_TRUE(Root->Child("Parallel 0.5"));
    EXPECT_TRUE(Root->Child("Parallel 0.5/- DelegateAnim"));
    FramesToIdle();
    EXPECT_EQ(Root->ChildCount(), 0);
    EXPECT_TRUE(HasLogged("AnimEnded SeqAnim"));
}
