/*
 * Steps animations of a card through simulated frames and checks where it stands on the way and at
 * the end. placeAt builds the target records, Queue->Add hands over a move, Frame and Frames let
 * time pass, and X reads the result. A default frame lasts 0.1 seconds, so three of them bring a
 * one second move to 0.3. FramesToIdle runs on until the queue is idle and returns how many frames
 * that took, which is how durations are checked.
 */
#include "AnimFixture.h"
#include "foundation/Errors.h"
#include "platform/core/scene/Random.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/RotateAnim.h"
#include "uikit/anim/ShuffleAnim.h"
#include "uikit/anim/TransformAnim.h"
#include "uikit/anim/TranslateAnim.h"

#include <cmath>
#include <limits>

using namespace platform;
using namespace quelt;

namespace {

TransformStruct placeAt(Vector3 position, Vector3 degrees = {}, float scale = 1) {
    TransformStruct place;
    place.position = position;
    place.rotation = Quaternion::FromEuler(degrees);
    place.localScale = {scale, scale, scale};
    return place;
}

// Sits on the card and keeps the end place an animation announces, so a test can read it before
// the card has moved.
class Traveller : public Component, public ITransformDestination {
public:
    TransformStruct Destination() const override { return destination_; }
    void SetDestination(const TransformStruct& destination) override { destination_ = destination; }

private:
    TransformStruct destination_;
};

class MotionTest : public AnimFixture {
protected:
    // This is the world position, so a parent's offset counts: local x 4 under a parent at 10
    // reads 14.
    float X() const { return Card->Place().Position().x; }

    Handle<Object> Card = Object::Make("Card");
};

} // namespace

TEST_F(MotionTest, RecordsAreReadComparedAndWritten) {
    TransformStruct place = placeAt({1, 2.5f, -3}, {0, 90, 0}, 2);
    place.SetTransform(Card->Place());
    EXPECT_TRUE(TransformStruct(Card->Place()).IsAt(place, 0.001f));
    EXPECT_EQ(placeAt({1, 2.5f, -3}).Text(), "[pos:(1, 2.5, -3) rot:(0, 0, 0, 1) scale:(1, 1, 1)");

    // A NaN in the rotation means that none is given: the move takes x to 7 and leaves the 90
    // degree turn as it is.
    place.rotation.x = std::numeric_limits<float>::quiet_NaN();
    place.position = {7, 0};
    Queue->Add(std::make_shared<TransformAnim>(Card, place, 0.2f));
    FramesToIdle();
    EXPECT_EQ(X(), 7);
    EXPECT_NEAR(Card->Place().Euler().y, 90, 0.001);

    EXPECT_TRUE(placeAt({0, 0}).IsAt(placeAt({0, 0.005f}), 0.01f));
    EXPECT_FALSE(placeAt({0, 0}).IsAt(placeAt({0, 0.02f}), 0.01f));
    // The turns are 0.009 degrees apart across zero, yet they count as different: the comparison
    // does not wrap round at 360.
    EXPECT_FALSE(placeAt({}, {0, 359.995f, 0}).IsAt(placeAt({}, {0, 0.004f, 0}), 0.01f));
}

TEST_F(MotionTest, LocalRecordsWithoutRotationKeepTheOneTheyComeFrom) {
    Card->Place().SetLocalEuler({0, 0, 90});
    TransformLocalStruct from(Card->Place()), to;
    to.localPosition = {1000, 0};
    // No rotation has been assigned to the target yet, so the blend keeps the 90 degrees of its
    // start, and even at 1 its x stays below 1000. Once a rotation is assigned, the same blend
    // lands on 1000 exactly.
    TransformLocalStruct end = TransformLocalStruct::Lerp(from, to, 1);
    EXPECT_NEAR(end.localRotation.ToEuler().z, 90, 0.01);
    EXPECT_LT(end.localPosition.x, 1000);
    to.localRotation = {};
    EXPECT_EQ(TransformLocalStruct::Lerp(from, to, 1).localPosition.x, 1000);
}

TEST_F(MotionTest, CardsTravelOnTimeAndArriveExactly) {
    Handle<Traveller> traveller = Card->Add<Traveller>();
    Handle<Object> zone = Object::Make("Zone");
    zone->Place().SetPosition({100, 0});
    auto move = std::make_shared<TransformAnim>(Card, placeAt({0.7f, 0}), 0.5f);
    move->reparent = zone;
    Queue->Add(move);
    // The queue was idle, so Add has already started the move: parent and destination are set
    // before a frame passes. The card keeps its world x of 0 although its new parent stands at
    // 100.
    EXPECT_EQ(Card->Parent(), zone);
    EXPECT_FLOAT_EQ(traveller->Destination().position.x, 0.7f);
    EXPECT_EQ(X(), 0);
    // 0.2 of 0.5 seconds is 40 percent of the way, 0.7 * 0.4 = 0.28. The next frame takes the time
    // to 0.6, past the end, and the card still stops at 0.7.
    Frame(0.2);
    EXPECT_NEAR(X(), 0.28f, 1e-4);
    Frame(0.4);
    EXPECT_NEAR(X(), 0.7f, 1e-4);
    EXPECT_FALSE(Queue->IsAnimating());

    // A move without duration is finished inside Add. It places the card but does not take the
    // parent it was given, so the zone remains.
    auto jump = std::make_shared<TransformAnim>(Card, placeAt({3, 0}), 0.f);
    jump->reparent = Root;
    Queue->Add(jump);
    EXPECT_EQ(X(), 3);
    EXPECT_EQ(Card->Parent(), zone);
    EXPECT_FALSE(Queue->IsAnimating());
}

TEST_F(MotionTest, AnObjectThatGoesAwayDoesNotHoldUpTheOthers) {
    Handle<Object> other = Object::Make("Other");
    Queue->Add(Animations::Parallel({std::make_shared<TransformAnim>(Card, placeAt({1, 0}), 0.5f),
                                     std::make_shared<TransformAnim>(other, placeAt({2, 0}), 0.5f)}));
    Frame();
    Card->Destroy();
    // Half a second is five frames and one has passed. The destroyed card neither ends the group
    // early nor logs an error.
    EXPECT_EQ(FramesToIdle(), 4);
    EXPECT_EQ(other->Place().Position().x, 2);
    EXPECT_EQ(Errors, std::vector<std::string>());
}

TEST_F(MotionTest, TimesAndTargetsAreCheckedWhenItIsMade) {
    // Returns the text of the ArgumentError, or an empty string if the constructor accepts its
    // arguments. The animations are built and dropped, never queued.
    auto messageOf = [](auto make) -> std::string {
        try {
            make();
        } catch (const zub::ArgumentError& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(messageOf([&] { TransformAnim(Card, {}, -0.5f); }), "time = -0.5");
    EXPECT_EQ(messageOf([&] { TransformAnim(Card, {}, 0); }), "");
    EXPECT_EQ(messageOf([&] { TranslateAnim(Card, {}, 0); }), "time = 0");
    EXPECT_EQ(messageOf([&] { RotateAnim(Card, {}, -1); }), "time = -1");
    EXPECT_NE(messageOf([&] { ShuffleAnim(nullptr, {}, 1, {}, {}); }).find("target"), std::string::npos);
    // Here the constructor accepts a null target. It is noticed when the queue starts the
    // animation, which logs the failure instead of throwing out of Add.
    Queue->Add(std::make_shared<RotateAnim>(nullptr, Quaternion(), 1.f));
    EXPECT_TRUE(HasLogged("animation failed to start"));
}

TEST_F(MotionTest, ShufflingGoesOutAndBack) {
    Queue->Add(std::make_shared<ShuffleAnim>(Card, placeAt({5, 0}), 0.3f, Vector3(), Vector3(0.2f, 0, 0)));
    EXPECT_EQ(X(), 5);
    // Three frames lead out by at most 0.2 and three more lead back. With a zero offset, as below,
    // the whole takes three frames.
    Frames(3);
    float out = X();
    EXPECT_NE(out, 5);
    EXPECT_NEAR(out, 5, 0.2001);
    EXPECT_EQ(FramesToIdle(), 3);
    EXPECT_EQ(X(), 5);
    Queue->Add(std::make_shared<ShuffleAnim>(Card, placeAt({5, 0}), 0.3f, Vector3(), Vector3()));
    EXPECT_EQ(FramesToIdle(), 3);
}

TEST_F(MotionTest, OffsetsAndTurnsAreRelativeToTheParent) {
    Handle<Object> parent = Object::Make("Parent");
    parent->Place().SetPosition({10, 0});
    Card->SetParent(parent, Keep::LocalPlace);
    // The curve rises above 1, the card stops at its end.
    Curve curve = Curve::Linear(0, 0, 1, 2);
    Queue->Add(std::make_shared<TranslateAnim>(Card, Vector3(4, 0, 0), 1.f, curve));
    // Time 0.3 gives 0.6 on the curve, and 0.6 * 4 added to the parent's 10 is 12.4.
    Frames(3);
    EXPECT_NEAR(X(), 12.4f, 1e-3);
    FramesToIdle();
    EXPECT_FLOAT_EQ(X(), 14);
    Queue->Add(std::make_shared<RotateAnim>(Card, Quaternion::FromEuler({0, 0, 90}), 0.4f));
    Frames(2);
    EXPECT_NEAR(Card->Place().LocalEuler().z, 45, 0.01);
    FramesToIdle();
    EXPECT_NEAR(Card->Place().LocalEuler().z, 90, 0.01);
}

TEST_F(MotionTest, TheFactoryMovesFromWhereTheObjectWasWhenAsked) {
    AnimPtr move = Animations::TransformAnim(*Card, 1, placeAt({10, 0}));
    Card->Place().SetPosition({5, 0});
    // The factory noted the place at x 0 when it was called, so starting the move pulls the card
    // back from 5.
    Queue->Add(move);
    EXPECT_EQ(X(), 0);
    Frames(5);
    EXPECT_NEAR(X(), 5, 1e-3);
}

TEST_F(MotionTest, RoutinesMoveOutsideOfTheQueue) {
    Queue->StartRoutine(TransformAnim::BeginCoroutine(Card, placeAt({1, 0}), 0.4f));
    Frames(2);
    EXPECT_NEAR(X(), 0.5f, 1e-3);
    Frames(2);
    EXPECT_EQ(X(), 1);
    zub::Routine there = TransformAnim::BeginCoroutine(Card, placeAt({1.001f, 0}), 1);
    // The target is just 0.001 away, so the first step places the card and ends the routine
    // despite its duration of one second.
    EXPECT_FALSE(there.Step());
    EXPECT_FLOAT_EQ(X(), 1.001f);
}

TEST_F(MotionTest, DebugObjectsMirrorTheMove) {
    Queue->debugAnim = true;
    Queue->Add(std::make_shared<TransformAnim>(Card, placeAt({1, 0}), 1.f));
    Frame();
    Handle<Object> mirror = Root->Child("Transform Card to (1, 0, 0)");
    // The assertion stops the test here, since the next line would follow an empty handle.
    ASSERT_TRUE(mirror && mirror->Child("(1, 0, 0)"));
    EXPECT_EQ(mirror->Child("(1, 0, 0)")->Place().Position().x, 1);
}
