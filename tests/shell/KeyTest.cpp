/*
 * Sends keys, text and drags through the real input path and checks which command, field or button
 * answers. The fixture puts up two input fields and a button that writes "click" into the notes,
 * and the tests attach one of several input components to them. Notes() empties what it returns,
 * so each expectation covers only what happened since the one before. Time matters, because held
 * keys repeat, and so the tests run frames of a stated length between presses.
 */
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "shell/input/InputsManager.h"
#include "shell/input/KeyboardController.h"
#include "shell/input/UiElementSwipeCatcher.h"
#include "shell/input/ZubKeyMap.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/ShellComponents.h"
#include "support/ScreenFixture.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Handle;
using platform::InputField;
using platform::Key;
using platform::Object;

namespace {

// A form with two fields and a button.
class KeyTest : public ScreenFixture {
protected:
    KeyTest() {
        for (const char* name : {"First", "Second"}) {
            Object& field = Put("inputfield");
            field.SetName(name);
            // The first letter decides the place: First stands at 100, Second at 0 and the button
            // at -100, one below the other.
            field.Box().SetAnchoredPosition({0, *name == 'F' ? 100.f : 0.f});
            Fields.push_back(field.Get<InputField>());
        }
        Object& button = Put("button");
        button.Box().SetAnchoredPosition({0, -100});
        Button = button.Get<platform::Button>();
        Button->OnClick.Add([this] { Noted.push_back("click"); });
    }
    // Gives an empty string when nothing is selected.
    std::string Selected() {
        const auto selected = Ui.Focus().Selected();
        return selected ? selected->Name() : "";
    }

    std::vector<Handle<InputField>> Fields;
    Handle<platform::Button> Button;
};

TEST_F(KeyTest, HeldKeysRepeatTheirCommand) {
    Handle<KeyboardController> keyboard;
    // The components are made and filled inside the scene definition, so that the commands and
    // keys are all in place when the controller wakes.
    Loop.Scenes().Define("Form", [&](platform::Scene&) {
        const Handle<Object> form = Object::Make("Form");
        const auto press = form->Add<PressButtonCommand>();
        press->button = Button;
        press->CommandPriority = 2;
        const auto next = form->Add<SelectNextInputStringCommand>();
        next->selectableFields = Fields;
        keyboard = form->Add<KeyboardController>();
        KeyCommandEntry tab, enter;
        tab.key = Key::Tab, tab.command = next;
        enter.key = Key::Return, enter.command = press;
        keyboard->keyCommands = {tab, enter};
        keyboard->isActiveOnStart = true;
    });
    Loop.Scenes().LoadBeside("Form");
    Frame();

    HoldKey(Key::Return);
    // Half a second of holding gives two clicks: one for the press and one repeat.
    Frames(5, 0.1);
    ReleaseKey(Key::Return);
    EXPECT_EQ(Notes(), "click click");

    // With text in First, the first empty field is Second.
    Fields[0]->SetText("x");
    Frames(3, 0.1);
    PressKey(Key::Tab);
    EXPECT_EQ(Selected(), "Second") << "the first empty field";
    Frames(3, 0.1);
    PressKey(Key::Tab);
    // Second was selected, so the command moves on from there and wraps round to First, even
    // though that field has text.
    EXPECT_EQ(Selected(), "First");

    // The more important one wins; when it cannot do anything the other one gets the key.
    for (bool isUsable : {true, false}) {
        Button->SetInteractable(isUsable);
        Frames(3, 0.1);
        // The selection is cleared in each round, so what is selected afterwards comes from the
        // keys of this round.
        Ui.Focus().Select(nullptr);
        HoldKey(Key::Tab);
        HoldKey(Key::Return);
        ReleaseKey(Key::Tab);
        ReleaseKey(Key::Return);
        Frames(3, 0.1);
        if (!isUsable) {
            // Nothing was selected and First still holds its text, so Tab leads to Second.
            EXPECT_EQ(Selected(), "Second");
        }
    }
    keyboard->SetActive(false);
    // The button is made usable again, so that the silence below can only come from the controller
    // being switched off.
    Button->SetInteractable(true);
    // Throws away the clicks that the loop above has left.
    Notes();
    PressKey(Key::Return);
    EXPECT_EQ(Notes(), "");
}

// Enter, meant for "OK", once signed in a second time.
TEST_F(KeyTest, AFormHearsNothingWhileABoxIsOpen) {
    RegisterShellComponents();
    Object& box = Put("messagebox");
    const auto manager = Object::Make("Form")->Add<InputsManager>();
    manager->inputFields = Fields;
    manager->onEnterButton = Button;
    Fields[0]->Select();
    HoldKey(Key::Return);
    // Reading the note here also clears it; the key stays down while the box opens.
    EXPECT_EQ(Notes(), "click");
    box.Need<InfoPopupV2>().Show({.header = "Error", .text = "No answer.", .button1Text = "OK"});
    Frames(8, 0.1);
    EXPECT_TRUE(box.IsActive()) << "the key is still held";
    ReleaseKey(Key::Return);
    // Only a press that begins while the box is open may answer it.
    HoldKey(Key::Return);
    EXPECT_FALSE(box.IsActive());
    EXPECT_EQ(Selected(), "First");
    // The key that closed the box is still down. The form must not take it for a press of its own,
    // though it would have had time to repeat.
    Frames(8, 0.1);
    EXPECT_EQ(Notes(), "");
    ReleaseKey(Key::Return);
    PressKey(Key::Return);
    EXPECT_EQ(Notes(), "click");
}

// Press and release are both queued before the next frame runs. A form that only looked at whether
// the key is down in a frame would miss it.
TEST_F(KeyTest, APressWithinOneFrameCounts) {
    const auto manager = Object::Make("Form")->Add<InputsManager>();
    manager->onEnterButton = Button;
    Frame();
    platform::InputEvent key;
    key.Key = Key::Return;
    for (const auto what :
         {platform::InputEvent::Kind::KeyPressed, platform::InputEvent::Kind::KeyReleased}) {
        key.What = what;
        Prepare(key);
    }
    Frame();
    EXPECT_EQ(Notes(), "click");
}

TEST_F(KeyTest, TabAndEnterServeTheForm) {
    const auto manager = Object::Make("Form")->Add<InputsManager>();
    manager->inputFields = Fields;
    manager->onEnterButton = Button;
    Frame();
    Fields[0]->Select();
    PressKey(Key::Tab);
    EXPECT_EQ(Selected(), "Second");
    // A typed tab character neither enters the text nor moves the selection: both letters end up
    // in the second field.
    Type("a\tb");
    EXPECT_EQ(Fields[1]->Text(), "ab");
    Frames(6, 0.1);
    // The Enter key of the number pad counts like Return.
    PressKey(Key::KeypadEnter);
    EXPECT_EQ(Notes(), "click");
}

TEST_F(KeyTest, OneKeyOfAMapFiresInAFrame) {
    const auto map = Object::Make("Map")->Add<ZubKeyMap>();
    for (const char* key : {"F5", "m"}) {
        KeyMapItem& item = map->inputKeyItems.emplace_back();
        item.key = platform::ParseKey(key);
        // The pointer is captured by value and points to a string literal, so it stays valid after
        // the loop.
        item.action.Add([this, key] { Noted.push_back(key); });
    }
    Frame();
    PressKey(Key('m'));
    PressKey(Key::F5);
    // No item has this key, so it leaves no note.
    PressKey(Key('x'));
    EXPECT_EQ(Notes(), "m F5");
}

TEST_F(KeyTest, ASwipeIsNoClick) {
    const auto swipe = Button->Owner().Add<UiElementSwipeCatcher>();
    swipe->sensitivityForEventFire = {100, 0};
    swipe->OnSwipe.Add([this](platform::Vector2 way) { Noted.push_back(way.x < 0 ? "left" : "right"); });
    const platform::Vector2 middle = MiddleOf(Button->Owner());
    // A vertical drag of 120 is not a swipe here, and it does not click the button either.
    Drag(middle, middle + platform::Vector2{0, 120});
    EXPECT_EQ(Notes(), "");
    // 120 to the right is beyond the limit of 100, so the swipe fires and the click is held back.
    Drag(middle + platform::Vector2{-60, 0}, middle + platform::Vector2{60, 0});
    EXPECT_EQ(Notes(), "right");
    Frames(3);
    // With this flag off, a drag to the left no longer counts. The button then treats the same
    // movement as an ordinary click.
    swipe->objectMovingXRight = false;
    Drag(middle + platform::Vector2{60, 0}, middle + platform::Vector2{-60, 0});
    EXPECT_EQ(Notes(), "click") << "movements that do not count are no swipe";
}

} // namespace
