#include "board/cardfaces/CardConstructorManager.h"
#include "board/presentation/CameraManager.h"
#include "board/presentation/CameraShake.h"
#include "board/presentation/LayoutManager.h"
#include "board/presentation/PhaseInformerView.h"
#include "board/presentation/SunSkySystem.h"
#include "board/ui/BattleboardTransition.h"
#include "board/ui/GameEndPanel.h"
#include "platform/core/scene/Object.h"
#include "platform/world/Camera.h"
#include "support/SceneFixture.h"
#include "uikit/cards/PileScroller.h"

using namespace quelt;
using namespace platform;
using QueltServerCore::EndGameReason;
using QueltServerCore::MoveCardReason;

namespace {

class Presentation : public SceneFixture {
protected:
    template <class T>
    T& Make(const char* name = "Thing") {
        return *Object::Make(name)->Add<T>();
    }
};

TEST_F(Presentation, TransitionsFitReasonPlayerAndNumberOfCards) {
    auto& transition = Make<BattleboardTransition>();
    const Handle<ZubBaseScroller> pile = Make<PileScroller>(), other = Make<PileScroller>();
    transition.reason = MoveCardReason::Discard;
    transition.player = TransitionPlayer::Opponent;
    transition.maxCardCount = 3;
    const auto fits = [&](MoveCardReason reason, TransitionPlayer player, int count) {
        return transition.IsApplicable(pile, reason, player, count);
    };
    EXPECT_TRUE(fits(MoveCardReason::Discard, TransitionPlayer::Opponent, 3));
    EXPECT_FALSE(fits(MoveCardReason::Discard, TransitionPlayer::Opponent, 4));
    EXPECT_FALSE(fits(MoveCardReason::Draw, TransitionPlayer::Opponent, 1));
    EXPECT_FALSE(fits(MoveCardReason::Discard, TransitionPlayer::Me, 1));
    transition.player = TransitionPlayer::Any;
    transition.maxCardCount = 0;
    EXPECT_TRUE(fits(MoveCardReason::Discard, TransitionPlayer::Me, 100));
    transition.toScroller = {other};
    EXPECT_FALSE(fits(MoveCardReason::Discard, TransitionPlayer::Me, 1));
}

TEST_F(Presentation, TheCameraGoesRoundItsPoints) {
    Camera::SetScreen({1600, 900});
    auto& camera = Make<Camera>("Camera");
    auto& manager = Make<CameraManager>("Manager");
    for (int i = 0; i < 3; ++i) {
        auto& point = Make<CameraManagerPoint>(i == 1 ? "Close" : "Far");
        point._verticalFov = 40;
        point.Place().SetPosition({static_cast<float>(i), 0, -10});
        manager._cameraPoints.push_back(point);
    }
    const auto arrivesAt = [&] {
        Frames(8);
        return camera.Place().Position().x;
    };
    EXPECT_EQ(arrivesAt(), 0);
    EXPECT_EQ(camera.FieldOfView(), 40);
    manager.CamButtonPrevious();
    EXPECT_EQ(arrivesAt(), 2);
    manager.CamButtonNext();
    EXPECT_EQ(arrivesAt(), 0);
    manager.SetToPoint("CLOSE");
    EXPECT_EQ(arrivesAt(), 1);
    manager.SetToPoint("unknown");
    EXPECT_EQ(arrivesAt(), 0);
}

TEST_F(Presentation, ACameraPointTakesTheSmallerAngle) {
    auto& point = Make<CameraManagerPoint>();
    point._horizontalFov = 90;
    EXPECT_NEAR(point.GetFov(16 / 9.f), 58.7f, 0.1f);
    point._verticalFov = 40;
    EXPECT_EQ(point.GetFov(16 / 9.f), 40);
}

TEST_F(Presentation, AShakeEndsWhereItBegan) {
    auto& shake = Make<CameraShake>();
    shake.Place().SetPosition({3, 4, 5});
    shake.StartCameraShake(true);
    Frames(16);
    EXPECT_NE(shake.Place().Position(), Vector3(3, 4, 5));
    Frames(3);
    EXPECT_EQ(shake.Place().Position(), Vector3(3, 4, 5));
}

TEST_F(Presentation, TheDayBlendsOverMidnightAndRunsOnlyForward) {
    ColorTimePoint red, blue;
    red.time = 0.2f;
    red.color = Color{1, 0, 0, 1};
    blue.time = 0.7f;
    blue.color = Color{0, 0, 1, 1};
    EXPECT_NEAR(SunSkySystem::Lerp(0.95f, {red, blue}).Color.r, 0.5f, 1e-4f);
    EXPECT_NEAR(SunSkySystem::Lerp(0.45f, {red, blue}).Color.r, 0.5f, 1e-4f);
    EXPECT_EQ(SunSkySystem::Lerp(0.45f, {}).Intensity, 0);

    Object::Make("Sky")->SetActive(false);
    auto& sky = *Object::Make("Sky")->Add<SunSkySystem>();
    sky.SetEnabled(false);
    auto& stepper = Make<SunSkyTimeStepper>();
    stepper.skySystem = sky;
    sky.timeOfDay = 0.9f;
    stepper.TargetTime = 0.1f;
    Frames(99);
    EXPECT_NEAR(sky.timeOfDay, 0.999f, 1e-3f);
    Frames(102);
    EXPECT_EQ(sky.timeOfDay, 0.1f);
    EXPECT_LT(stepper.TargetTime, 0);
}

TEST_F(Presentation, TheFirstLayoutForAShapeIsApplied) {
    using namespace quelt::LayoutManagement;
    auto& manager = Make<LayoutManager>();
    const Handle<Object> thing = Object::Make("Thing");
    for (float x : {1.f, 2.f, 3.f}) {
        auto& layout = Make<quelt::LayoutManagement::Layout>();
        layout.Type = x == 1 ? LayoutType::Default : LayoutType::Widescreen;
        layout.ObjectSetupPairs.emplace_back();
        layout.ObjectSetupPairs[0].Object = thing;
        layout.ObjectSetupPairs[0].Setup.Position = {x, 0, 0};
        layout.ObjectSetupPairs[0].Setup.Scale = {x, x, x};
        manager.Layouts.push_back(layout);
    }
    manager.Apply(LayoutType::Widescreen);
    EXPECT_EQ(thing->Place().Position(), Vector3(2, 0, 0));
    EXPECT_EQ(thing->Place().LocalScale(), Vector3(2, 2, 2));
    manager.Apply(LayoutType::Default);
    manager.Apply(LayoutType::Widestscreen);
    EXPECT_EQ(thing->Place().Position(), Vector3(2, 0, 0));
}

TEST_F(Presentation, EveryEndingHasItsWords) {
    EXPECT_EQ(GameEndPrefab::GetMessage(true, EndGameReason::DeckEmpty), "Your deck is empty!");
    EXPECT_EQ(GameEndPrefab::GetMessage(false, EndGameReason::Concede), "You conceded...");
    EXPECT_EQ(GameEndPrefab::GetMessage(false, EndGameReason::TutorialEnd), "Unknown reason");
}

TEST_F(Presentation, LettersOfACardGetSmallerWithItsText) {
    const std::string line(39, 'x');
    struct {
        std::string Rules, Recall;
        int Size;
    } const cases[] = {
        {line + line + "x", "", 30},      // 79 letters: two lines
        {line + line + "xx", "", 24},     // 80: three
        {"One.<or>Two.", "", 30},         // the divider takes no line
        {"{offense}{defense}", line, 30}, // an icon is a letter
        {line + line + line + line, "a", 20},
    };
    for (const auto& [rules, recall, size] : cases)
        EXPECT_EQ(CardConstructorManager::GetTextSize(rules, recall), size) << rules << "|" << recall;
}

} // namespace
