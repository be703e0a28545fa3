/*
 * Plays tweens on one object by hand-stepped frames and compares its position, direction and
 * callback notes with values worked out beforehand. The fixture supplies the frames and the notes.
 * Reading the notes also empties them, so a later check sees just what came since the last one.
 * The numbers work out with a tenth of a second for each frame counted by Frames, while Frame
 * takes its own seconds. The last two tests need no scene and check the plain functions for easing
 * and curves.
 */
#include "platform/core/scene/Tween.h"
#include "support/SceneFixture.h"

#include <cmath>
#include <numbers>

using namespace platform;

namespace {

class TweenTest : public SceneFixture {
protected:
    float X() const { return Target->Place().LocalPosition().x; }

    Handle<Object> Target = Object::Make("target");
};

const TweenOptions linear{.Ease = Ease::Linear};

} // namespace

TEST_F(TweenTest, ReadsItsStartWhenItBeginsAndEndsExactly) {
    Tween tween =
        Animate(MoveLocal(*Target, {10, 0}), 1,
                {.Ease = Ease::Linear, .Delay = 0.5, .OnStart = Note("start"), .OnEnd = Note("end")});
    EXPECT_DOUBLE_EQ(tween.Duration(), 1.5);
    Frames(4);
    // Moved after 0.4 s, still within the delay of 0.5 s. A start read at creation would be 0;
    // read when the movement begins it is 6, so halfway is 6 + (10 - 6) / 2 = 8.
    Target->Place().SetLocalPosition({6, 0});
    EXPECT_EQ(Notes(), "");
    Frames(6);
    EXPECT_NEAR(X(), 8, 0.001);
    EXPECT_TRUE(tween.IsPlaying());
    Frames(5);
    EXPECT_EQ(X(), 10);
    EXPECT_TRUE(tween.IsDone());
    EXPECT_EQ(Notes(), "start end");
}

TEST_F(TweenTest, WithoutLengthItIsDoneAtOnce) {
    Tween tween = Animate(MoveLocal(*Target, {5, 0}), 0, {.OnEnd = Note("end")});
    EXPECT_EQ(X(), 5);
    EXPECT_TRUE(tween.IsDone());
    EXPECT_EQ(Notes(), "end");
}

TEST_F(TweenTest, LoopsAnewOrThereAndBack) {
    Animate(MoveLocal(*Target, {1, 0}), 0.4, {.Ease = Ease::Linear, .Loops = 3, .ThereAndBack = true});
    std::vector<float> seen;
    for (int i = 0; i < 6; ++i) {
        Frame(0.2);
        seen.push_back(std::round(X() * 10) / 10);
    }
    // One loop is one way, so three loops of 0.4 s end at the far side, at 1. Rounding to tenths
    // lets the floats be compared exactly.
    EXPECT_EQ(seen, (std::vector<float>{0.5f, 1, 0.5f, 0, 0.5f, 1}));

    Tween endless = Animate(MoveLocalAxis(*Target, Axis::Y, 1), 0.1, {.Loops = Endless});
    Frames(50);
    EXPECT_TRUE(endless.IsPlaying());
    EXPECT_TRUE(std::isinf(endless.Duration()));
    Frame(0.25);
    // After 50 whole loops, 0.25 s more is two and a half. Half a loop gives 0.75, not 0.5,
    // because without a chosen ease the movement slows towards its end.
    EXPECT_NEAR(Target->Place().LocalPosition().y, 0.75, 0.001);
    endless.Complete();
    EXPECT_TRUE(endless.IsDone());
}

TEST_F(TweenTest, TurnsMoreThanHalfRound) {
    Target->Place().SetLocalEuler({0, 0, 90});
    // Each frame turns by 450 * 0.2 = 90 degrees. Blending straight between the first and last
    // rotation would take the short way and lose the full round.
    Animate(TurnBy(*Target, {450, 0, 0}), 1, linear);
    // Its own x axis points up.
    for (float angle : {90.f, 180.f, 270.f, 0.f, 90.f}) {
        Frame(0.2);
        Vector3 forward = Target->Place().Forward();
        float radians = angle * std::numbers::pi_v<float> / 180;
        EXPECT_TRUE(IsNear(forward, {std::sin(radians), 0, std::cos(radians)}, 0.001f)) << angle;
    }
}

TEST_F(TweenTest, SequencesRunPartsInTurnAndTogether) {
    Sequence sequence;
    // Join starts together with the part appended last, at 0.4 s, and ends at 0.8 s, which makes
    // the whole length. At 0.5 s, x is halfway from 1 to 3 and y a quarter of the way to 2.
    sequence.Append(MoveLocalAxis(*Target, Axis::X, 1), 0.2, linear)
        .Call(Note("arrived"))
        .Wait(0.2)
        .Append(MoveLocalAxis(*Target, Axis::X, 3), 0.2, linear)
        .Join(MoveLocalAxis(*Target, Axis::Y, 2), 0.4, linear);
    Tween tween = sequence.Start({.OnEnd = Note("end")});
    EXPECT_NEAR(tween.Duration(), 0.8, 1e-9);
    Frames(2);
    EXPECT_EQ(Notes(), "arrived");
    Frames(3);
    EXPECT_NEAR(X(), 2, 0.001);
    EXPECT_NEAR(Target->Place().LocalPosition().y, 0.5, 0.001);
    Frames(3);
    EXPECT_EQ(Target->Place().LocalPosition(), Vector3(3, 2));
    EXPECT_EQ(Notes(), "end");
}

TEST_F(TweenTest, EndsAsAskedAndSilentlyWithItsTarget) {
    auto start = [&](std::string id) {
        return Animate(MoveLocal(*Target, {1, 0}), 1, {.Id = id, .OnEnd = Note(id)});
    };
    Tween killed = start("killed"), silent = start("silent"), completed = start("completed"),
          paused = start("paused");
    Tweens::Kill("killed");
    EXPECT_EQ(X(), 0);
    silent.Complete(false);
    EXPECT_EQ(X(), 1);
    Tweens::Complete("completed");
    EXPECT_EQ(Notes(), "completed");
    paused.Pause();
    EXPECT_FALSE(killed.IsPlaying() || silent.IsPlaying() || completed.IsPlaying() || paused.IsPlaying());
    Frames(12);
    paused.Play();
    Frames(5);
    EXPECT_TRUE(paused.IsPlaying());
    EXPECT_EQ(paused.Target(), Target);
    Tween late = start("late");
    Target->Destroy();
    // Completing a tween whose target is destroyed leaves no note, unlike the completion by name
    // above.
    late.Complete();
    Frames(12);
    EXPECT_TRUE(paused.IsDone());
    EXPECT_EQ(Notes(), "");
    EXPECT_FALSE(paused.Target());
}

TEST(Ease, AllBeginAtZeroAndEndAtOne) {
    // Counts up to InOutElastic, so an ease placed after it in the enumeration would not be
    // tested.
    for (int i = 0; i <= static_cast<int>(Ease::InOutElastic); ++i) {
        EXPECT_NEAR(Eased(static_cast<Ease>(i), 0), 0, 1e-5) << i;
        EXPECT_NEAR(Eased(static_cast<Ease>(i), 1), 1, 1e-5) << i;
    }
    EXPECT_GT(Eased(Ease::OutBack, 0.8f), 1);
    EXPECT_NEAR(Eased(Ease::OutQuad, 0.5f), 0.75, 1e-6);
}

TEST(Curve, FollowsKeysAndTangents) {
    Curve curve = Curve::EaseInOut(0, 0, 2, 10);
    EXPECT_FLOAT_EQ(curve.At(-1), 0);
    // A quarter of the way along, 3 * 0.25² - 2 * 0.25³ = 0.15625 of the height 10.
    EXPECT_FLOAT_EQ(curve.At(0.5f), 1.5625f);
    EXPECT_FLOAT_EQ(curve.At(1), 5);
    EXPECT_FLOAT_EQ(curve.At(3), 10);
    EXPECT_FLOAT_EQ(Curve::Linear(1, 2, 3, 6).At(1.5f), 3);
    EXPECT_FLOAT_EQ(PingPong(7, 3), 1);
    EXPECT_FLOAT_EQ(Repeat(-1, 3), 2);
}
