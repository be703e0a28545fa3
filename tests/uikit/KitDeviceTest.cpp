/*
 * Drives the kit through a real user interface on an offscreen window, and checks its colour, text
 * and sound animations. Tests put key, touch and wheel events into a list, and the input stage of
 * the loop hands that list to the interface once a frame. An event therefore has no effect until a
 * frame has run. Time is counted in frames as well: the default one lasts 0.1 seconds, so two are
 * half of an animation of 0.4.
 */
#include "CardFixture.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/Window.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/UserInterface.h"
#include "platform/ui/Widgets.h"
#include "platform/world/Camera.h"
#include "platform/world/MeshRenderer.h"
#include "platform/world/World.h"
#include "uikit/anim/ColorAnim.h"
#include "uikit/anim/UITextAnim.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/anim/ZubSoundAnim.h"
#include "uikit/cards/StackScroller.h"
#include "uikit/cards/ZubInputMode.h"

using namespace platform;
using namespace quelt;

namespace {

Window& sharedWindow() {
    // Made at the first call and kept for the whole run, so the tests share one window.
    static Window window{{.Title = "Test", .IsOffscreen = true}};
    return window;
}

// Silence, as the bytes of a WAV file with 8000 single bytes a second.
SoundClipPtr silence(std::string name, std::uint32_t seconds) {
    std::uint32_t size = seconds * 8000;
    // Copies the first bytes as they lie in memory. WAV wants the lowest byte first, so this holds
    // on little-endian machines.
    auto number = [](std::uint32_t value, int bytes) {
        return std::string(reinterpret_cast<const char*>(&value), bytes);
    };
    // The RIFF size leaves out its own first eight bytes: one second has 8000 bytes of sound, and
    // the field says 8036. Samples of eight bits are unsigned, so silence is 0x80 and not zero.
    std::string bytes = "RIFF" + number(size + 36, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
                        number(1, 2) + number(8000, 4) + number(8000, 4) + number(1, 2) + number(8, 2) +
                        "data" + number(size, 4) + std::string(size, '\x80');
    return SoundClip::Decode(std::move(name), std::move(bytes));
}

// What the kit takes from keys, pointer and fingers, and what it does with looks and sounds.
class KitDeviceTest : public CardFixture {
protected:
    KitDeviceTest() : Ui(Loop, sharedWindow()) {
        // The exchange leaves the list empty, so no event is taken in twice.
        Loop.Join(Stage::Input, [this] { Ui.TakeInput(std::exchange(Events, {})); });
        RegisterWorld();
        Camera::SetScreen(Ui.Screen());
    }
    // Only queues the key, so that several can fall into one frame; the test must run that frame
    // itself. Touch() runs its own.
    void Press(Key key) { Events.push_back({.What = InputEvent::Kind::KeyPressed, .Key = key}); }
    void Touch(InputEvent::Kind what, Vector2 position) {
        Events.push_back({.What = what, .Position = position, .Finger = 1});
        Frame();
    }

    UserInterface Ui;
    std::vector<InputEvent> Events;
};

} // namespace

TEST_F(KitDeviceTest, OneKeyHandlerActs) {
    AddScene(R"(<Object name="Mode"><ZubInputMode>
            <keyHandlers key="z" ControlKey="true" OnKeyPress="#Undo.Hide"/>
            <keyHandlers key="z" OnKeyPress="#Zoom.Hide"/>
            <keyHandlers key="z" OnKeyPress="#Never.Hide"/>
        </ZubInputMode></Object>
        <Object name="Undo"/><Object name="Zoom"/><Object name="Never"/>)");
    auto shown = [this] {
        std::string all;
        for (const char* name : {"Undo", "Zoom", "Never"})
            if (Loop.Scenes().FindObject(name)) all += std::string(name) + " ";
        return all;
    };
    ZubInputMode& mode = *At("Mode").Get<ZubInputMode>();
    // With no key down nothing may be hidden.
    mode.HandleKeys();
    EXPECT_EQ(shown(), "Undo Zoom Never ");
    Press(Key('z'));
    Frame();
    // The first handler wants Control and is passed over, the second acts, and the search ends
    // there: Never stays.
    mode.HandleKeys();
    EXPECT_EQ(shown(), "Undo Never ");
    Press(Key::LeftControl);
    Press(Key('z'));
    Frame();
    // With Control held the first handler fits. Zoom's would fit the key too, but it is already
    // hidden, so what counts is that Never still stays.
    mode.HandleKeys();
    EXPECT_EQ(shown(), "Never ");
}

TEST_F(KitDeviceTest, StacksScrollBySwipeAndWheel) {
    AddScene(R"(<Object name="Camera" tag="MainCamera" position="0,0,-10"><Camera/></Object>
        <Object name="Row"><StackScroller startLoc="#Start" endLoc="#End" numLocs="2" EnableSwipe="true"
                EnableMouseScroll="true" SwipeSensitivity="10" scrollTime="1"/>
            <Object name="Start"/><Object name="End" position="2,0,0"/></Object>)");
    ZubBaseScroller& row = Zone("Row");
    row.ResetElements(MakeCards(6));
    Camera& camera = *At("Camera").Get<Camera>();
    // Gives positions in world units, so the test can speak of slots: they lie at 0 and 2.
    auto pixel = [&camera](float x, float y) { return camera.ToScreen({x, y, 0}).Flat(); };
    using Kind = InputEvent::Kind;
    Touch(Kind::TouchBegan, pixel(1, 0));
    Touch(Kind::TouchMoved, pixel(0.6f, 0));
    // The finger has moved 0.4 units, too little to scroll. At -1 it has moved 2, and the row
    // scrolls by two.
    EXPECT_EQ(row.scrollLoc, 0);
    Touch(Kind::TouchMoved, pixel(-1, 0));
    EXPECT_EQ(row.scrollLoc, 2);
    // While cards still move, the swipe waits.
    Touch(Kind::TouchMoved, pixel(-2, 0));
    EXPECT_EQ(row.scrollLoc, 2);
    Touch(Kind::TouchEnded, pixel(-2, 0));
    // A scroll of scrollTime 1 would last ten frames. The swipe goes faster, and the next line
    // checks that the row's own time is unchanged by it.
    EXPECT_LE(FramesToIdle(), 3);
    EXPECT_EQ(row.scrollTime, 1);

    auto turnWheel = [&](Vector2 position, float notches) {
        Events.push_back({.What = Kind::PointerMoved, .Position = position});
        Events.push_back({.What = Kind::Wheel, .Position = position, .Wheel = {0, notches}});
        Frame();
        Frame();
        FramesToIdle();
    };
    // Three notches in one event still scroll a single step, from 2 to 3, although six cards in
    // two slots leave room for 4.
    turnWheel(pixel(0, 0), 3);
    EXPECT_EQ(row.scrollLoc, 3);
    // This point lies above the row, so the wheel does nothing there; one unit up is still inside.
    turnWheel(pixel(0, 4), 1);
    EXPECT_EQ(row.scrollLoc, 3);
    turnWheel(pixel(0, 1), -1);
    EXPECT_EQ(row.scrollLoc, 2);
}

TEST_F(KitDeviceTest, ScrollButtonsAreHiddenOrDisabled) {
    RegisterWidgets();
    AddScene(
        R"(<Object name="Row"><StackScroller startLoc="#Start" endLoc="#End" numLocs="2" upScrollButon="#Up"
                hideNotActiveButtons="false"/>
            <Object name="Start"/><Object name="End" position="2,0,0"/></Object>
        <Object name="Up"><Button/></Object>)");
    Button& up = *At("Up").Get<Button>();
    // Three cards in two slots leave one to scroll to, so the button works. With two cards it is
    // disabled, but stays visible because hideNotActiveButtons is false.
    Zone("Row").ResetElements(MakeCards(3));
    EXPECT_TRUE(up.IsInteractable());
    Zone("Row").ResetElements(MakeCards(2));
    EXPECT_FALSE(up.IsInteractable());
    EXPECT_TRUE(up.Owner().IsActive());
}

TEST_F(KitDeviceTest, ColoursChangeOverTime) {
    Handle<Object> card = Object::Make("Card");
    // The card has no renderer to colour yet, so the animation cannot start. The queue goes on,
    // and the same animation works once there is one.
    Queue->Add(std::make_shared<ColorAnim>(card, Black, 0.4f));
    EXPECT_TRUE(HasLogged("animation failed to start"));
    Handle<MeshRenderer> renderer = card->Add<MeshRenderer>();
    Queue->Add(std::make_shared<ColorAnim>(card, Black, 0.4f));
    Frames(2);
    EXPECT_NEAR(renderer->Color().r, 0.5f, 1e-4);
    FramesToIdle();
    EXPECT_EQ(renderer->Color(), Black);
}

TEST_F(KitDeviceTest, TextsFlyAndAreGone) {
    Handle<Object> text = Object::Make("Text");
    // Disabled here to show that the animation switches the text on when it starts.
    text->Add<TextMesh>()->SetEnabled(false);
    TransformLocalStruct above(text->Place());
    above.localPosition = {0, 2};
    Queue->Add(std::make_shared<UITextAnim>(text, above, 0.4f));
    EXPECT_TRUE(text->Get<TextMesh>()->IsEnabled());
    Frames(2);
    EXPECT_FLOAT_EQ(text->Place().LocalPosition().y, 1);
    Frames(2);
    // The animation destroys the object at its end, which empties the handle.
    EXPECT_FALSE(text);
}

TEST_F(KitDeviceTest, SoundsPlayToTheirEnd) {
    Handle<ZubSoundAnim> step = Root->Add<ZubSoundAnim>();
    step->clip = silence("bell", 1);
    step->PlayAnim();
    // The sound does not hold up the queue, although it plays on for a second.
    EXPECT_FALSE(Queue->IsAnimating());
    EXPECT_TRUE(At("PlaySound:bell").Get<SoundSource>()->IsPlaying());
    // This is 1.2 seconds, enough for a clip of one second to end and its player to be removed.
    Frames(12);
    EXPECT_FALSE(Loop.Scenes().FindObject("PlaySound:bell"));

    Handle<ZubSound> sound = Root->Add<ZubSound>();
    sound->clip = step->clip;
    sound->Loop(10, 3);
    // Moves the samples 0.4 seconds into each second, away from the moments when a sound starts or
    // ends.
    Frames(2, 0.2);
    std::string starts;
    for (int second = 0; second < 11; ++second) {
        Handle<Object> player = Loop.Scenes().FindObject("bell");
        starts += !player ? "-" : player->Get<SoundSource>()->IsPlaying() ? "1" : "0";
        Frames(5, 0.2);
    }
    // The clip starts at seconds 0, 3, 6 and 9. Between them the player is there but silent, which
    // gives 0 and not a dash. The eleventh sample is left out.
    EXPECT_EQ(starts.substr(0, 10), "1001001001");
    Frames(20, 0.2);
    EXPECT_FALSE(Loop.Scenes().FindObject("bell"));
}
