/*
 * Keys and clicks are sent to a whole scene, and the tests look at what is open, what is selected
 * and how deep the stack of screens has become. The fixture registers the components first,
 * because the scene it then opens is made of them, and lets ten frames pass before a test begins.
 * Most tests revolve around the question box that Play opens: who has the focus, which key closes
 * what, and where the focus goes afterwards.
 */
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Dropdown.h"
#include "platform/world/World.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/ConfirmPopup.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/ShellComponents.h"
#include "shell/widgets/RectPaginator.h"
#include "support/ScreenFixture.h"
#include "TestTexts.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Handle;
using platform::Key;
using platform::Object;

namespace {

// A scene that is made of the templates for screens.
class ScreenTest : public ScreenFixture {
protected:
    ScreenTest() {
        platform::RegisterWorld();
        RegisterShellComponents();
        Open("Decks");
        // Until the first page has come in.
        Frames(10);
    }
    // The check stands in the destructor so that it holds for every test here: one message in the
    // error log and the test fails.
    ~ScreenTest() override { EXPECT_THAT(Errors, testing::IsEmpty()); }

    std::string Selected() {
        const Handle<Object> selected = Ui.Focus().Selected();
        return selected ? selected->Name() : "";
    }
    bool IsOpen(const char* box) { return Find("Screen").Child(box)->IsActive(); }

private:
    // A member is built before the body of the constructor runs, so the texts are in place when
    // the scene is opened there.
    const TestTexts texts_;
};

TEST_F(ScreenTest, TheBackdropLiesBehindTheScreenThatCameBeforeIt) {
    EXPECT_TRUE(IsShown("Backdrop"));
    Click("Play");
    EXPECT_TRUE(IsOpen("Content/ConfirmPopup"));
}

TEST_F(ScreenTest, TabsOfTheTemplateChangePages) {
    EXPECT_EQ(Get<platform::CanvasGroup>("Own").Alpha(), 1);
    EXPECT_EQ(Get<platform::CanvasGroup>("Shared").Alpha(), 0);
    Click("SharedTab");
    Frames(6);
    EXPECT_EQ(Get<platform::CanvasGroup>("Own").Alpha(), 0);
    EXPECT_EQ(Get<platform::CanvasGroup>("Shared").Alpha(), 1);
}

TEST_F(ScreenTest, ASlotForEachChildMakesAPage) {
    std::vector<Handle<Object>> tiles;
    // The tiles start as children of Pages itself, so a different parent later proves that
    // FillPaginator has moved them.
    for (int i = 0; i < 3; ++i) tiles.push_back(Object::Make("Tile", Find("Pages")));
    Get<RectPaginator>("Pages").FillPaginator(tiles);
    EXPECT_EQ(tiles[1]->Parent(), Find("Slots").Child(1));
    EXPECT_EQ(tiles[2]->Parent()->Name(), "After");
}

TEST_F(ScreenTest, PopupsOpenWhereTheSceneHasPutThem) {
    Object& box = *Find("Screen").Child("Content/ConfirmPopup");
    ConfirmPopup& question = box.Need<ConfirmPopup>();
    question.Init("Leave?", {});
    // The second round would reveal a position that is lost on hiding or shifted a little further
    // with each opening.
    for (int i = 0; i < 2; ++i) {
        question.ShowInstantly();
        EXPECT_EQ(box.Box().AnchoredPosition(), (platform::Vector2{0, 60}));
        question.HideInstantly();
    }
}

TEST_F(ScreenTest, AnOpenBoxHasTheKeysToItselfAndGivesThemBack) {
    InfoPopupV2& message = *Find("Screen").InChildren<InfoPopupV2>(platform::Search::All);
    Click("Play");
    Frames(4);
    EXPECT_EQ(Selected(), "Cancel") << "the question has the focus";
    // The message opens on top of the question. It has one button, so each key below has to leave
    // the focus where it is.
    message.Show(
        {.header = "Error", .text = "No answer.", .button1Text = "OK", .button1Click = Note("read")});
    Frames(4);
    // Down and blank once went to the controls behind.
    for (Key key : {Key::Down, Key::Up, Key::Tab, Key::Tab}) {
        PressKey(key);
        EXPECT_EQ(Selected(), "Button1");
    }
    PressKey(Key::Return);
    EXPECT_EQ(Notes(), "read");
    EXPECT_TRUE(IsOpen("Content/ConfirmPopup"));
    // The focus goes back the way it came: from Button1 to Cancel when the message closes, then
    // from Cancel to Play when the question does.
    EXPECT_EQ(Selected(), "Cancel");
    Frames(2);
    PressKey(Key::Escape);
    EXPECT_FALSE(IsOpen("Content/ConfirmPopup"));
    EXPECT_EQ(Selected(), "Play");
}

TEST_F(ScreenTest, TwoKeysAtOnceDoNotCloseABoxUnseen) {
    Get<platform::Button>("Play").Select();
    for (Key key : {Key::Space, Key::Return}) {
        platform::InputEvent event{platform::InputEvent::Kind::KeyPressed};
        event.Key = key;
        // Both keys are handed over with no frame in between. Space opens the box, and the Return
        // right behind it must not press a button there; four frames later the same key does close
        // it.
        Ui.Focus().Take(event);
    }
    EXPECT_TRUE(IsOpen("Content/ConfirmPopup"));
    Frames(4);
    PressKey(Key::Return);
    EXPECT_FALSE(IsOpen("Content/ConfirmPopup"));
}

TEST_F(ScreenTest, TheListOfADropdownIsPartOfItsBox) {
    Object& box = *Find("Screen").Child("Content/ConfirmPopup");
    box.Need<ConfirmPopup>().ShowInstantly();
    const Handle<platform::Dropdown> choice =
        Put("dropdown", box.Child("Box/Buttons")).Need<platform::Dropdown>();
    choice->SetOptions({"One", "Two", "Three"});
    Frames(3);
    choice->Select();
    PressKey(Key::Space);
    EXPECT_TRUE(choice->IsOpen());
    PressKey(Key::Tab);
    EXPECT_FALSE(choice->IsOpen());
    // The dropdown is selected anew so that Space reaches it, wherever Tab has left the focus.
    choice->Select();
    PressKey(Key::Space);
    PressKey(Key::Escape);
    EXPECT_FALSE(choice->IsOpen());
    // One Escape closes only the list; the box around it needs another.
    EXPECT_TRUE(box.IsActive());
}

TEST_F(ScreenTest, TheWayBackLeadsBackOnceForADoubleClick) {
    const auto opened = [] { return Nav2Manager::Instance()->Stack().size(); };
    for (int i = 0; i < 3; ++i) {
        Nav2Manager::Instance()->PushScreen("Decks");
        Frames(5);
    }
    // The screen opened by the fixture counts too, so three pushes make four.
    ASSERT_EQ(opened(), 4u);
    Click("Back");
    Frames(4, 1 / 60.0);
    // The second click comes four frames of a sixtieth, about 0.07 seconds, after the first and
    // must not go back again: 4 becomes 3, not 2. The two Escapes below likewise count as one.
    Click("Back");
    EXPECT_EQ(opened(), 3u);
    Frames(5);
    PressKey(Key::Escape);
    PressKey(Key::Escape);
    EXPECT_EQ(opened(), 2u);
    Frames(5);
}

} // namespace
