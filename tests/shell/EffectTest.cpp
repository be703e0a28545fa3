/*
 * Steps small visual effects through frames of known length and compares offsets, colours, angles
 * and sizes with values worked out by hand. Most tests add a component to Thing, set its public
 * fields and then run frames. Where a component needs its fields or neighbours when it wakes, the
 * test builds it inside a scene definition or on an inactive object instead.
 */
#include "platform/ui/Image.h"
#include "platform/world/Animator.h"
#include "platform/world/MeshRenderer.h"
#include "platform/world/ParticleSystem.h"
#include "shell/widgets/AnimatorDelay.h"
#include "shell/widgets/GradientFill.h"
#include "shell/widgets/GuiImageRotator.h"
#include "shell/widgets/ParticlesSystemScaler.h"
#include "shell/widgets/SimpleEffectAnimator.h"
#include "shell/widgets/SpriteTextureAnimator.h"
#include "shell/widgets/TextureAnimator.h"
#include "shell/widgets/UIGlowAnimation.h"
#include "support/SceneFixture.h"

using namespace quelt;
using platform::Handle;
using platform::Object;
using platform::Vector2;

namespace {

class EffectTest : public SceneFixture {
protected:
    // The test framework builds a new fixture for each test, so no component is left over from
    // another one.
    Handle<Object> Thing = Object::Make("Thing");
};

// The sheet has 2 rows of 4 cells, each 1/4 wide and 1/2 high, and a frame of 0.034 seconds moves
// on by one cell. Five steps lead to cell 5, which is row 1, column 1: x = 0.25 and y = 1 - 0.5.
// Three more make 8, the number of cells, so it is back at cell 0 with offset (0, 1).
TEST_F(EffectTest, ASheetPlaysItsCellsInOrder) {
    // Built like a scene file: everything is there before it wakes.
    Loop.Scenes().Define("Sheet", [](platform::Scene&) {
        const Handle<Object> player = Object::Make("Player");
        player->Add<platform::MeshRenderer>();
        const auto sheet = player->Add<SpriteTextureAnimator>();
        sheet->rows = 2;
        sheet->columns = 4;
    });
    Loop.Scenes().Load("Sheet");
    Frame(0.034);
    const auto renderer = platform::Find<platform::MeshRenderer>();
    Frames(5, 0.034);
    EXPECT_EQ(renderer->Material()->TextureOffset(), (Vector2{0.25f, 0.5f}));
    Frames(3, 0.034);
    EXPECT_EQ(renderer->Material()->TextureOffset(), (Vector2{0, 1})) << "it begins anew";
}

TEST_F(EffectTest, APictureDriftsAndSwingsBetweenColours) {
    const auto renderer = Thing->Add<platform::MeshRenderer>();
    const auto texture = Thing->Add<TextureAnimator>();
    texture->scrollX = 0.5f;
    texture->color1 = {0, 0, 0, 1};
    texture->scrollColorTime = 2;
    // The offset is 0.5 * 3.2 = 1.6, of which only the fraction 0.6 stays. The colour takes 2
    // seconds each way, so at 3.2 it is on its way back with 0.8 seconds to go, and 0.8 / 2 = 0.4.
    Frame(3.2);
    EXPECT_NEAR(renderer->Material()->TextureOffset().x, 0.6f, 1e-5);
    EXPECT_EQ(renderer->Material()->TextureOffset().y, 0);
    EXPECT_NEAR(renderer->Color().r, 0.4f, 1e-5);
}

TEST_F(EffectTest, AnAnimatorFurtherUpAndRightBeginsLater) {
    Thing->Place().SetPosition({100, 50, 0});
    const auto animator = Thing->Add<platform::Animator>();
    Thing->Add<AnimatorDelay>();
    // The move in depth happens at once, before any frame has run; the position set above had z =
    // 0.
    EXPECT_EQ(Thing->Place().Position().z, -2000);
    Frames(8);
    EXPECT_FALSE(animator->IsEnabled());
    Frames(2);
    EXPECT_TRUE(animator->IsEnabled());
}

TEST_F(EffectTest, ParticlesWaitForThePartOfTheScreenThatTheyFit) {
    const auto particles = Thing->Add<platform::ParticleSystem>();
    particles->Style.StartSpeed = 4;
    const auto scaler = Thing->Add<ParticlesSystemScaler>();
    scaler->particleSystemForScale = particles;
    Frames(3);
    // Without a baseTransform there is nothing to fit to, so nothing may be emitted yet, however
    // many frames pass.
    EXPECT_FALSE(particles->IsEmitting);
    const Handle<Object> base = Object::Make("Base");
    base->Box().SetSize({100, 2048});
    scaler->baseTransform = base;
    Frames(2);
    EXPECT_TRUE(particles->IsEmitting);
    // The start speed is scaled by the same factor as the velocity: 4 * 0.0075 = 0.03.
    EXPECT_FLOAT_EQ(particles->Style.StartSpeed.Most, 0.03f);
    EXPECT_FLOAT_EQ(particles->Style.VelocityFactors.y, 0.0075f);
}

TEST_F(EffectTest, AGradientRunsFromTopToBottom) {
    const auto gradient = Thing->Add<GradientFill>();
    // The quad reaches from y = 10 to y = 30. The extra vertex at 15 must get (15 - 10) / 20 =
    // 0.25, which shows that the colour follows the position and not the number of the corner.
    platform::Mesh mesh = platform::Mesh::Quad({0, 10, 5, 20});
    mesh.Vertices.push_back({{0, 15, 0}});
    gradient->Reshape(mesh);
    for (const platform::Vertex& corner : mesh.Vertices)
        EXPECT_FLOAT_EQ(corner.Color.r, (corner.Position.y - 10) / 20);
}

TEST_F(EffectTest, ThingsTurnRiseAndGlow) {
    Thing->Add<GuiImageRotator>();
    const Handle<Object> spark = Object::Make("Spark");
    const auto rise = spark->Add<SimpleEffectAnimator>();
    rise->effectSize = 3;
    const auto glow = Object::Make("Glow");
    // The object sleeps while its images and its fade limit are filled in, so the component finds
    // them when it wakes.
    glow->SetActive(false);
    const auto lamp = glow->Add<UIGlowAnimation>();
    lamp->image1 = Object::Make("First")->Add<platform::Image>();
    lamp->image2 = Object::Make("Second")->Add<platform::Image>();
    lamp->minFade2 = 0.5f;
    glow->SetActive(true);
    Frames(10);
    EXPECT_NEAR(Thing->Place().LocalEuler().z, 50, 0.1);
    EXPECT_GT(spark->Place().LocalPosition().y, 2.9f);
    EXPECT_NEAR(lamp->image2->Alpha(), 0.5f, 0.02);
    Frames(3);
    // The rising effect destroys its own object when it is done, and a handle to a destroyed
    // object tests false.
    EXPECT_FALSE(spark);
    EXPECT_GT(lamp->image1->Alpha(), 0.1f);
}

} // namespace
