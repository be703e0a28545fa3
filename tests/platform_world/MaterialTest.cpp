#include "platform/core/scene/Template.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Window.h"
#include "platform/world/Camera.h"
#include "platform/world/MeshRenderer.h"
#include "platform/world/ParticleSystem.h"
#include "platform/world/SpriteRenderer.h"
#include "WorldFixture.h"

using namespace platform;

namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

using Materials = WorldFixture;

TEST_F(Materials, RenderersChangeOnlyTheirOwnCopy) {
    Write("assets/Foil", R"(<Material shader="UI/Default" color="#00FF00"/>)");
    LoadScene(R"(<Object name="A"><MeshRenderer materials="Foil"/></Object>
                 <Object name="B"><MeshRenderer materials="Foil"/></Object>)");
    auto a = Named("A").Get<MeshRenderer>(), b = Named("B").Get<MeshRenderer>();
    EXPECT_EQ(&a->Materials().At(0), &b->Materials().At(0));

    std::shared_ptr<Material> own = a->Material();
    own->SetColor("_Color", Red);
    EXPECT_EQ(a->Material(), own) << "only the first call makes a copy";
    EXPECT_EQ(a->Color(), Red);
    EXPECT_EQ(b->Color(), Green);
    EXPECT_EQ(own->Shader(), "UI/Default");

    Handle<Object> copy = Copy(&Named("A"));
    own->SetColor("_Color", Blue);
    EXPECT_EQ(copy->Get<MeshRenderer>()->Color(), Red);
}

TEST_F(Materials, ScenesDescribeThemInOrder) {
    LoadScene(R"(<Object name="Card"><MeshRenderer mesh="Card" color="#FF0000">
                     <materials emission="#0000FF"/><materials shader="UI/Default" color="#00FF00"/>
                 </MeshRenderer></Object>
                 <Object name="Glow"><ParticleSystem><materials color="#00FF00"/></ParticleSystem></Object>)");
    const MaterialList& card = Named("Card").Get<MeshRenderer>()->Materials();
    EXPECT_EQ(card.At(0).GetColor("_Color"), Red);
    EXPECT_EQ(card.At(0).GetColor("_Emission"), Blue);
    EXPECT_EQ(card.At(1).GetColor("_Color"), Green);
    EXPECT_EQ(Named("Glow").Get<ParticleSystem>()->Materials().At(0).Shader(), "Additive")
        << "what the renderer has by itself stays";
    EXPECT_TRUE(Errors.empty()) << Errors.front();
}

TEST_F(Materials, EmissionWaitsForItsKeyword) {
    Material material;
    material.SetColor("_EmissionColor", {0.3f, 0.3f, 0.3f, 1});
    EXPECT_EQ(material.Look().Glow.r, 0);
    material.EnableKeyword("_EMISSION");
    EXPECT_FLOAT_EQ(material.Look().Glow.r, 0.3f);
    material.DisableKeyword("_EMISSION");
    EXPECT_EQ(material.Look().Glow.r, 0);
}

// What a camera 5 away sees in the middle of its picture and a little above.
class WorldPictures : public WorldFixture {
protected:
    std::shared_ptr<Picture> Shot() {
        TexturePtr target = Texture::Target(100, 100);
        Camera::Main()->DrawInto(renderer_, *target);
        return renderer_.Read(*target);
    }
    static std::uint32_t Middle(const Picture& picture, int right = 0, int up = 0) {
        return picture.Pixels()[std::size_t((50 - up) * 100 + 50 + right)] & 0xFFFFFF;
    }

    static constexpr const char* CameraText = R"(
        <Object tag="MainCamera" position="0,0,-5"><Camera fieldofview="40" background="#000000"/></Object>)";

private:
    Window window_{{.Title = "Test", .IsOffscreen = true}};
    Renderer renderer_{window_};
};

TEST_F(WorldPictures, CardsShowTheSideThatFacesTheCamera) {
    LoadScene(std::string(CameraText) + R"(<Object name="Card"><MeshRenderer mesh="Card">
        <materials color="#FF0000"/><materials color="#0000FF"/></MeshRenderer></Object>)");
    EXPECT_EQ(Middle(*Shot()), 0xFF0000u);
    Named("Card").Place().SetEuler({0, 180, 0});
    EXPECT_EQ(Middle(*Shot()), 0x0000FFu);
    Named("Card").SetLayer("popups");
    Camera::Main()->Layers = {"default"};
    EXPECT_EQ(Middle(*Shot()), 0u);
}

TEST_F(WorldPictures, NearThingsAndHighOrdersLieOnTop) {
    LoadScene(std::string(CameraText) + R"(
        <Object name="Near" position="0,0,-1"><SpriteRenderer size="1,1" color="#FF0000"/></Object>
        <Object name="Far" position="0,0,1"><SpriteRenderer size="1,1" color="#0000FF"/></Object>)");
    EXPECT_EQ(Middle(*Shot()), 0xFF0000u);
    Named("Far").Get<SpriteRenderer>()->Order = 1;
    EXPECT_EQ(Middle(*Shot()), 0x0000FFu);
}

TEST_F(WorldPictures, LightRunsOverFoilOnly) {
    LoadScene(std::string(CameraText) + R"(<Object name="Card"><MeshRenderer/></Object>)");
    // The right half is foil.
    auto foil = std::make_shared<Picture>(2, 1);
    foil->Pixels()[1] = 0xFF808080;
    Material& material = *Named("Card").Get<MeshRenderer>()->Material();
    material.SetColor("_Color", {0.5f, 0.5f, 0.5f, 1});
    material.SetTexture(Texture::Of(foil), Material::Overlay);
    material.SetShader("Foil");
    std::set<std::uint32_t> paper, shine;
    for (float turn : {-20, -10, 0, 10, 20}) {
        Named("Card").Place().SetEuler({0, turn, 0});
        auto picture = Shot();
        paper.insert(Middle(*picture, -8));
        shine.insert(Middle(*picture, 8));
    }
    EXPECT_EQ(paper, std::set{0x808080u});
    EXPECT_EQ(shine.size(), 5u);
}

TEST_F(WorldPictures, LampsLightOnlyWhatTakesLight) {
    LoadScene(std::string(CameraText) + R"(
        <Object><AmbientLight intensity="0.2"/></Object>
        <Object name="Lamp" position="0,0,-3"><Light range="0" intensity="0.4"/></Object>
        <Object position="-0.6,0,0"><MeshRenderer/></Object>
        <Object position="0.6,0,0"><MeshRenderer><materials shader="UI/Default"/></MeshRenderer></Object>)");
    EXPECT_NEAR(Middle(*Shot(), -15) & 0xFF, 0.6 * 255, 1);
    EXPECT_EQ(Middle(*Shot(), 15), 0xFFFFFFu);
    Named("Lamp").SetActive(false);
    EXPECT_NEAR(Middle(*Shot(), -15) & 0xFF, 0.2 * 255, 1);
}

} // namespace
