/*
 * Plays groups, waits, progress, routines and tweens through the queue and checks the frame in
 * which each thing happens. Many checks compare a timeline in which a bar opens each frame; what
 * stands before the first bar happened inside Add. Others count frames of 0.1 seconds, and the
 * work done by Add is not in that count. Animations follow each other on one queue, so each has to
 * leave it idle for the next.
 */
#include "uikit/anim/Animations.h"
#include "AnimFixture.h"
#include "foundation/Errors.h"
#include "platform/core/scene/Tween.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/ComplexAnim.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/WaitAnims.h"
#include "uikit/anim/ZubSleepAnim.h"
#include "uikit/anim/ZubWaitAnim.h"

#include <cmath>

using namespace platform;
using namespace quelt;

namespace {

class AnimationsTest : public AnimFixture {
protected:
    std::vector<AnimPtr> Actions(int count) {
        std::vector<AnimPtr> actions;
        for (int i = 1; i <= count; ++i) actions.push_back(Animations::Action(Note(std::to_string(i))));
        return actions;
    }
    std::shared_ptr<SeqAnim> Group(SeqAnim::Mode mode, float delay, std::vector<AnimPtr> members) {
        auto group = std::make_shared<SeqAnim>(mode, delay);
        for (AnimPtr& member : members) group->Add(std::move(member));
        return group;
    }
    // The notes of each frame until the queue is idle, the first being those of Add: "1|2 3|4".
    std::string Timeline(AnimPtr anim, double frameSeconds = 0.1) {
        Queue->Add(std::move(anim));
        std::string all = Notes();
        // Each frame adds at least a bar, so the limit ends the loop for an animation that never
        // finishes, and the comparison then fails.
        while (Queue->IsAnimating() && all.size() < 500) {
            Frame(frameSeconds);
            all += "|" + Notes();
        }
        return all;
    }
};

zub::Routine noteAfter(std::vector<std::string>* notes, int frames) {
    notes->push_back("begin");
    for (int i = 0; i < frames; ++i) co_await zub::NextFrame();
    notes->push_back("done");
}

} // namespace

TEST_F(AnimationsTest, GroupsTakeTheirTime) {
    using Mode = SeqAnim::Mode;
    EXPECT_EQ(Timeline(Animations::Sequential(Actions(3))), "1 2 3");
    EXPECT_EQ(Timeline(Group(Mode::Sequential, 0, Actions(3))), "1|2|3");
    EXPECT_EQ(Timeline(Group(Mode::Parallel, 0, Actions(3))), "1 2 3");
    // More than the delay has to pass.
    EXPECT_EQ(Timeline(Group(Mode::Parallel, 0.1f, Actions(3))), "1||2||3");
    // One frame makes 0.06 seconds and two make 0.12, so each further member again needs the
    // second frame.
    EXPECT_EQ(Timeline(Group(Mode::Parallel, 0.1f, Actions(3)), 0.06), "1||2||3");

    // Here b starts in the frame of a's last tick but ticks a frame later. The SeqAnim below waits
    // a frame before b, then starts and ticks it together.
    EXPECT_EQ(Timeline(Animations::Sequential({Lasting("a", 2), Lasting("b", 1)})),
              "a.start a.tick|a.tick b.start|b.tick");
    EXPECT_EQ(Timeline(Group(Mode::Sequential, 0, {Lasting("a", 2), Lasting("b", 1)})),
              "a.start a.tick|a.tick a.end|b.start b.tick b.end");
    EXPECT_EQ(Timeline(Animations::Parallel({Lasting("a", 1), Lasting("b", 2)})),
              "a.start b.start a.tick b.tick|b.tick");

    // An empty timeline means that Add left the queue idle, as a single frame would already give a
    // bar.
    for (const AnimPtr& empty : {Animations::Sequential({}), Animations::Parallel({}),
                                 AnimPtr(std::make_shared<SeqAnim>()), Animations::Empty()})
        EXPECT_EQ(Timeline(empty), "");
}

TEST_F(AnimationsTest, MembersMayJoinARunningSequence) {
    auto group = std::make_shared<SeqAnim>();
    // The group is captured by reference, since a copy of the pointer would make it own itself
    // through its member.
    group->Add(Animations::Action([&] { group->Add(Animations::Action(Note("joined"))); }));
    EXPECT_EQ(Timeline(group), "|joined");
}

TEST_F(AnimationsTest, ProgressBeginsWithZeroAndEndsWithExactlyOne) {
    auto record = [this](float progress) { Noted.push_back(std::to_string(std::lround(progress * 100))); };
    // After 0.2 and 0.4 of 0.5 seconds it is at 40 and 80 percent; the third frame would give 120
    // and is held at 100.
    EXPECT_EQ(Timeline(Animations::Animate(0.5f, record), 0.2), "0|40|80|100");
    EXPECT_EQ(Timeline(Animations::Animate(0.5f, record)), "0|20|40|60|80|100");
    EXPECT_EQ(Timeline(Animations::Animate(0, record)), "100");
}

TEST_F(AnimationsTest, WaitsLastAsLongAsTheySayOrTheirMembers) {
    auto framesOf = [this](AnimPtr anim) {
        Queue->Add(std::move(anim));
        return FramesToIdle();
    };
    EXPECT_EQ(framesOf(std::make_shared<SleepAnim>(1)), 10);
    // One frame for each of its two members.
    EXPECT_EQ(framesOf(ZubWaitAnim::Delay(0)), 1);
    EXPECT_EQ(framesOf(ZubWaitAnim::Delay(1)), 10);
    auto around = [](float seconds) {
        return WaitAnim::Wait(1,
                              [=](SeqAnim& members) { members.Add(std::make_shared<SleepAnim>(seconds)); });
    };
    EXPECT_EQ(framesOf(around(0.2f)), 10);
    // The longer side decides: above, the one second of Wait outlasts a sleep of 0.2, while here
    // the sleep takes 30 frames and two more pass.
    EXPECT_EQ(framesOf(around(3)), 32);
}

TEST_F(AnimationsTest, WaitForCallbackEndsAtTheNextTick) {
    std::function<void()> complete;
    Queue->Add(Animations::WaitForCallback([&](std::function<void()> done) { complete = done; }));
    Frames(3);
    complete();
    // The callback does not end the wait by itself; the queue notices at its next tick. Called
    // while the animation starts, as below, it lets everything end within Add.
    EXPECT_TRUE(Queue->IsAnimating());
    Frame();
    EXPECT_FALSE(Queue->IsAnimating());
    EXPECT_EQ(Timeline(Animations::WaitForCallback([](std::function<void()> done) { done(); })), "");
}

TEST_F(AnimationsTest, DeferredAnimationsSeeTheMomentTheyStart) {
    std::string state = "before";
    Queue->Add(Lasting("first", 2));
    Queue->Add(Animations::Defer([&] { return Animations::Action(Note(state)); }));
    Queue->Add(std::make_shared<SpawnAnim>([&] { return Lasting(state, 1); }, "look"));
    // Both makers still wait behind "first" and run only when their turn comes, so they read the
    // new text.
    state = "now";
    Notes();
    Frame();
    EXPECT_EQ(Notes(), "first.tick first.end now now.start now.tick now.end");
}

TEST_F(AnimationsTest, RoutinesHoldTheQueueAtLeastIntoTheNextFrame) {
    auto routine = [this](int frames) {
        return Animations::Coroutine(*Queue, [this, frames] { return noteAfter(&Noted, frames); });
    };
    // A routine that is done inside Add still holds the queue for two frames. With two waits it is
    // done in the second frame and lets go in the third.
    EXPECT_EQ(Timeline(routine(0)), "begin done||");
    EXPECT_EQ(Timeline(routine(2)), "begin||done|");
    Queue->Add(Animations::WaitForSeconds(*Queue, 1));
    EXPECT_EQ(FramesToIdle(), 11);
}

TEST_F(AnimationsTest, ARoutineEndsWithItsOwnerAndTheQueueGoesOn) {
    enum class Way { Destroy, Hide, Fail };
    for (Way way : {Way::Destroy, Way::Hide, Way::Fail}) {
        Handle<Object> object = Object::Make("Owner");
        Handle<Component> owner = object->Add<ZubSleepAnim>();
        Queue->Add(Animations::Coroutine(*owner, [=, this]() -> zub::Routine {
            // The lambda has no co_await, so it is a plain function that throws when called,
            // before a routine exists. That is why "begin" is absent in this case.
            if (way == Way::Fail) throw zub::Error("no routine");
            return noteAfter(&Noted, 100);
        }));
        Queue->Add(Animations::Action(Note("next")));
        Frame();
        if (way == Way::Destroy) object->Destroy();
        if (way == Way::Hide) object->SetActive(false);
        EXPECT_LE(FramesToIdle(), 1);
        EXPECT_EQ(Notes(), way == Way::Fail ? "next" : "begin next");
    }
}

TEST_F(AnimationsTest, TweensPlayInTheQueue) {
    Tween tween;
    auto start = [&] { return tween = Animate(MoveLocal(*Root, {1, 0}), 1); };
    Queue->Add(Lasting("first", 3));
    Queue->Add(DoTweenExtensions::DoTweenToAnim(start));
    Frame();
    // An empty Tween counts as done, so this shows that start has not run while "first" has a tick
    // left.
    EXPECT_TRUE(tween.IsDone());
    Frames(3);
    EXPECT_TRUE(tween.IsPlaying());
    tween.Kill();
    Frame();
    EXPECT_FALSE(Queue->IsAnimating());
}

TEST_F(AnimationsTest, ComplexAnimLetsOthersJoinInTime) {
    auto group = std::make_shared<ComplexAnim>();
    // Two frames make up the 0.2 seconds of a round. OnEnded is set after AddAnim returns and
    // still hears the end of x.
    group->AddTimer(3, 0.2f, [&] { group->AddAnim(Lasting("x", 1))->OnEnded = Note("over"); });
    EXPECT_EQ(Timeline(group),
              "||x.start x.tick x.end over||x.start x.tick x.end over||x.start x.tick x.end over");

    auto exchanged = std::make_shared<ComplexAnim>();
    std::shared_ptr<ComplexAnimItem> slot = exchanged->AddAnim(Lasting("a", 1));
    // The slot of a can be filled again although a has ended. c enters as b ends and keeps the
    // group running for another frame.
    exchanged->AddAnim(Lasting("b", 2))->OnEnded = [&] { slot->Replace(Lasting("c", 1)); };
    EXPECT_EQ(Timeline(exchanged), "a.start a.tick a.end b.start b.tick|b.tick b.end|c.start c.tick c.end");
}
