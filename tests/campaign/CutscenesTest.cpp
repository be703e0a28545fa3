// What stirs behind the campaign's screens.
#include "campaign/cutscenes/AmbientEffects.h"
#include "campaign/cutscenes/CutsceneAnimator.h"
#include "campaign/missions/ResumeEncounterPopup.h"
#include "engine/encounters/CardScriptData.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/ParticleSystem.h"
#include "support/SceneFixture.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Object;
using platform::Vector2;

namespace {

class CutscenesTest : public SceneFixture {
protected:
    // One layer goes from 0,0 to 100,0 in a second, and to twice its size.
    CutsceneAnimator& Play(AnimationType type) {
        Scene = Object::Make("Scene");
        Scene->SetActive(false);
        Layer = Object::Make("Layer", Scene);
        Layer->Box().SetAnchoredPosition({0, 0});
        CutsceneAnimator& cutscene = *Scene->Add<CutsceneAnimator>();
        cutscene.animationType = type;
        cutscene.animationTime = 2;
        CutsceneActor& actor = cutscene.actors.emplace_back();
        actor.actorT = Layer;
        actor.destinationPt = {100, 0};
        actor.includeScale = true;
        actor.destinationScaling = {2, 2, 2};
        cutscene.onAnimationEnd.Add(Note("end"));
        Scene->SetActive(true);
        return cutscene;
    }
    float LayerAt(double secondsLater) {
        Frames(static_cast<int>(secondsLater * 10 + 0.5));
        return Layer->Box().AnchoredPosition().x;
    }
    float Alpha() { return Scene->Need<platform::CanvasGroup>().Alpha(); }

    platform::Handle<Object> Scene, Layer;
};

} // namespace

TEST_F(CutscenesTest, GoOnAsTheirKindSays) {
    Play(AnimationType::Reversable);
    EXPECT_EQ(LayerAt(1.5), 100);
    EXPECT_EQ(Layer->Place().LocalScale().x, 2);
    EXPECT_EQ(LayerAt(2), 0);
    EXPECT_EQ(Layer->Place().LocalScale().x, 1);
    EXPECT_EQ(LayerAt(2), 100);

    Play(AnimationType::Looped);
    EXPECT_EQ(LayerAt(2.8), 100);
    EXPECT_LT(Alpha(), 0.5f);
    EXPECT_LT(LayerAt(0.4), 100);
    EXPECT_EQ(LayerAt(1.2), 100);
    EXPECT_EQ(Alpha(), 1);

    Play(AnimationType::Endable);
    EXPECT_EQ(LayerAt(3.2), 0);
    EXPECT_EQ(Notes(), "end");
    EXPECT_EQ(LayerAt(3), 0);
}

TEST_F(CutscenesTest, BeginAnewWhenTheyAreShownAgain) {
    Play(AnimationType::Looped);
    EXPECT_GT(LayerAt(0.5), 0);
    Scene->SetActive(false);
    EXPECT_EQ(LayerAt(3), 0);
    Scene->SetActive(true);
    EXPECT_EQ(LayerAt(1.5), 100);
    EXPECT_EQ(Alpha(), 1);
    Scene->Destroy();
    Frames(30);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(CutscenesTest, CloudsStayAboutTheirSky) {
    const auto base = Object::Make("Base");
    base->Box().SetSize({2048, 2048});
    const auto cloud = Object::Make("Cloud");
    cloud->SetActive(false);
    cloud->Add<CloudObjectManager>()->particleSys = cloud->Add<platform::ParticleSystem>();
    const auto sky = Object::Make("Sky");
    CloudsManager& clouds = *sky->Add<CloudsManager>();
    clouds.cloudBase = cloud;
    clouds.baseTransform = base;
    Frames(3);
    const int count = sky->ChildCount();
    EXPECT_GE(count, 4);
    int entered = 0;
    std::map<int, float> places;
    for (int i = 0; i < 3000; ++i) {
        Frame();
        for (int c = 0; c < count; ++c) {
            const platform::Vector3 place = sky->Child(c)->Place().LocalPosition();
            EXPECT_TRUE(place.x > -0.22f * 799 && place.x < 1.22f * 799 && place.y > -0.22f * 600 &&
                        place.y < 1.22f * 600);
            entered += std::abs(place.x - std::exchange(places[c], place.x)) > 20;
        }
    }
    EXPECT_GT(entered, count);
}

TEST_F(CutscenesTest, SpawnedCloudsKeepTheirDistanceAndVanish) {
    const auto cloud = Object::Make("Cloud");
    cloud->SetActive(false);
    CloudScript& script = *cloud->Add<CloudScript>();
    script.lifeTime = 1;
    script.velocity = {1, 0, 0};
    const auto source = Object::Make("Source");
    CloudSpawner& spawner = *source->Add<CloudSpawner>();
    spawner.spawnObject = cloud;
    spawner.spawnDistance = {1, 1, 1};
    spawner.minSpawnDistance = 3;
    spawner.numSpawnsAtStart = 5;
    cloud->SetActive(true);
    Frames(5);
    EXPECT_EQ(platform::FindAll<CloudScript>().size(), 2u);
    Frames(10);
    EXPECT_EQ(platform::FindAll<CloudScript>().size(), 0u);
}

TEST_F(CutscenesTest, AStreakRunsUpTheRoad) {
    const auto road = Object::Make("Road");
    road->Box().SetSize({10, 700});
    const auto streak = Object::Make("Streak", road);
    streak->Box().SetSize({10, 100});
    RoadEffectManager& effect = *road->Add<RoadEffectManager>();
    effect.effectImage = streak->Add<platform::Image>();
    effect.effectRectTransform = streak;
    effect.parentRectTransform = road;
    effect.DoEffect();
    EXPECT_EQ(streak->Box().AnchoredPosition().y, -325);
    Frames(5);
    EXPECT_NEAR(streak->Box().AnchoredPosition().y, 25, 1);
    EXPECT_TRUE(effect.effectImage->IsEnabled());
    Frames(6);
    EXPECT_FALSE(effect.effectImage->IsEnabled());
}

TEST_F(CutscenesTest, APopupNamesTheEncounter) {
    const auto box = Object::Make("ResumeEncounterPopup");
    ResumeEncounterPopup& popup = *box->Add<ResumeEncounterPopup>();
    popup.encounterName = Object::Make("Name", box)->Add<platform::TextMesh>();
    const auto encounter = std::make_shared<QueltServerCore::CardScriptData>();
    encounter->Name = "The Den";
    popup.encounter = encounter;
    popup.InitPopup();
    EXPECT_EQ(popup.encounterName->Text(), "The Den");
    EXPECT_TRUE(popup.clickAllowed);
}
