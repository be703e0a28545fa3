#include "platform/core/scene/Template.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/PointerEvents.h"
#include "platform/world/Camera.h"
#include "platform/world/Collider.h"
#include "platform/world/DropShadow.h"
#include "platform/world/MeshRenderer.h"
#include "support/ScreenFixture.h"

#include <fmt/format.h>

using namespace platform;

namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

struct Clicks : Component, ClickHandler {
    void OnPointerClick(PointerRecord&) override { ++Count; }
    int Count = 0;
};

// Cards with a red face and a blue back, on a green ground that covers the screen.
class ThingsOnCanvas : public ScreenFixture {
protected:
    ThingsOnCanvas() {
        Handle<Object> ground = Object::Make("Green", Ground());
        ground->Box().FillParent();
        ground->Add<Image>()->SetColor(Green);
    }

    Object& Card(float width) { return Card(width, Ground()); }
    Object& Card(float width, Handle<Object> parent) {
        Handle<Object> card = Object::Make("Card", parent);
        MeshRenderer& renderer = *card->Add<MeshRenderer>();
        renderer.SetMeshName("Card");
        renderer.SetColor(Red);
        renderer.Material(1)->SetColor("_Color", Blue);
        card->Add<BoxCollider>()->Size = {1, 1.4f, 0.02f};
        card->Add<DrawGroup>();
        card->Place().SetLocalScale(width);
        return *card;
    }
    void AddCamera() {
        Handle<Object> camera = Object::Make("Camera");
        // It looks at the place where the cards would be if they stood in the world.
        camera->Place().SetPosition({Middle().x, Middle().y, -10});
        camera->Add<Camera>();
    }

    // "red", or its parts if it is something between.
    std::string ColorAt(Vector2 pixel) {
        std::shared_ptr<Picture> screen = Screen();
        std::uint32_t color =
            screen->Pixels()[std::size_t(int(Window.Size().y - pixel.y) * screen->Width() + int(pixel.x))] &
            0xFFFFFF;
        return color == 0xFF0000   ? "red"
               : color == 0x00FF00 ? "green"
               : color == 0x0000FF ? "blue"
                                   : fmt::format("{:06x}", color);
    }
    Vector2 Middle() const { return Window.Size() / 2; }
};

} // namespace

TEST_F(ThingsOnCanvas, CardsShowTheSideThatFacesThePlayer) {
    struct Case {
        float Width;
        Vector3 Turned;
        const char* Color;
    };
    for (const Case& one : {Case{150, {}, "red"}, Case{600, {}, "red"}, Case{600, {0, 180, 0}, "blue"},
                            Case{600, {0, 80, 0}, "red"}, Case{600, {0, 100, 0}, "blue"}}) {
        Object& card = Card(one.Width);
        card.Place().SetLocalEuler(one.Turned);
        Frame();
        EXPECT_EQ(ColorAt(Middle()), one.Color) << one.Width << " wide, turned by " << one.Turned.y;
        card.Destroy();
    }
}

TEST_F(ThingsOnCanvas, CopiesAreDrawnByTheirCanvasOnly) {
    AddCamera();
    // Like a template that was made without a canvas: nothing of it is a rectangle.
    Handle<Object> bare = Object::Make("Bare");
    bare->Add<MeshRenderer>()->SetColor(Red);
    Find("Green").SetActive(false);
    Handle<Object> copy = Copy(bare, Ground());
    bare->Destroy();
    copy->Place().SetLocalScale(100);
    Frame();
    EXPECT_EQ(ColorAt(Middle()), "red");
    EXPECT_EQ(ColorAt({20, 20}), "000000") << "it is huge in the 3D world";
}

TEST_F(ThingsOnCanvas, ShadowsLieBetweenTheirCardAndTheGround) {
    Object& card = Card(200);
    Handle<Object> shadow = Object::Make("Shadow", card);
    shadow->Add<DropShadow>();
    Handle<Object> later = Object::Make("Later", Ground());
    later->Box().SetAnchoredPosition({300, 0});
    later->Add<Image>()->SetColor(Blue);
    Frame();
    EXPECT_EQ(ColorAt(Middle()), "red");
    EXPECT_EQ(ColorAt(Middle() + Vector2{97, 0}), "red") << "the rim of the card is clear";
    EXPECT_EQ(ColorAt(Middle() + Vector2{300, 0}), "blue") << "what comes later lies on top";
    std::string beside = ColorAt(Middle() + Vector2{0, -147});
    EXPECT_LT(beside, "00e000") << "below the card its shadow looks out";
    EXPECT_GT(beside, "002000");
}

TEST_F(ThingsOnCanvas, ClicksReachThemInTheOrderOfTheScreen) {
    AddCamera();
    Object& card = Card(200);
    Clicks& clicks = *card.Add<Clicks>();
    Click(Middle() + Vector2{90, 130});
    EXPECT_EQ(clicks.Count, 1);
    Click(Middle() + Vector2{110, 0});
    EXPECT_EQ(clicks.Count, 1) << "beside it";

    // A button on the card, far in front of the canvas.
    Handle<Object> button = Object::Make("Button", card);
    button->Box().SetSizeDelta({0.5f, 0.5f});
    button->Place().SetLocalPosition({0, 0, -1});
    button->Add<Image>();
    Clicks& onButton = *button->Add<Clicks>();
    Click(Middle());
    EXPECT_EQ(onButton.Count, 1);
    EXPECT_EQ(clicks.Count, 1);

    Handle<Object> cover = Object::Make("Cover", Ground());
    cover->Box().FillParent();
    cover->Add<Image>();
    Click(Middle() + Vector2{90, 130});
    EXPECT_EQ(clicks.Count, 1) << "something lies over it";
}

TEST_F(ThingsOnCanvas, LabelsOnCardsAreSeenFromTheirFrontOnly) {
    AddCamera();
    Handle<Object> table = Object::Make("Table");
    table->Place().SetPosition({Middle().x, Middle().y, 0});
    for (bool isOnScreen : {true, false}) {
        Find("Green").SetActive(isOnScreen);
        Object& card = isOnScreen ? Card(200) : Card(2, table);
        Handle<Object> label = Object::Make("Label", card);
        Canvas& canvas = *label->Add<Canvas>();
        canvas.Mode = CanvasMode::World;
        canvas.TakesPointer = true;
        label->Box().SetSizeDelta({0.5f, 0.5f});
        label->Place().SetLocalPosition({0, 0, -0.02f});
        label->Add<Image>()->SetColor(Green);
        Frame();
        EXPECT_EQ(ColorAt(Middle()), "green") << "on the screen: " << isOnScreen;
        EXPECT_EQ(Ui.FindTarget(Middle()), label);
        card.Place().SetLocalEuler({0, 180, 0});
        Frame();
        EXPECT_EQ(ColorAt(Middle()), "blue") << "on the screen: " << isOnScreen;
        EXPECT_EQ(Ui.FindTarget(Middle()), &card);
        card.Destroy();
    }
}
