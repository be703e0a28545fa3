/*
 * Opens each kind of message box, hint and help bubble on a test screen and checks which answer
 * runs, when the box closes and where it stands. Actions made with Note write a word when they
 * run, and Notes() returns those words and empties the list. MessageTest registers the component
 * types and finds and presses buttons; HintTest builds on it with a hint and a sender that it
 * points to. Most tests let a few frames pass before they press anything, because a box that has
 * just opened takes no answer yet.
 */
#include "foundation/KeyValueStore.h"
#include "foundation/Settings.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Panel.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"
#include "platform/world/World.h"
#include "shell/popups/ConfirmPopup.h"
#include "shell/popups/HelpButtonManager.h"
#include "shell/popups/HelpDescription.h"
#include "shell/popups/HelpMessagePopup.h"
#include "shell/popups/HintPopup.h"
#include "shell/popups/HintRotation.h"
#include "shell/popups/InfoMessagePopup.h"
#include "shell/popups/InfoPopupInputView.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/popups/NavigatePopup.h"
#include "shell/popups/TruncatedTextWithHint.h"
#include "shell/ShellComponents.h"
#include "support/ScreenFixture.h"
#include "uikit/input/InputModeBehaviour.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Handle;
using platform::Object;

namespace {

class MessageTest : public ScreenFixture {
protected:
    // The types are registered before a test body puts up its first box.
    MessageTest() {
        platform::RegisterWorld();
        RegisterShellComponents();
    }
    // Runs after every test of this fixture and of HintTest, so an error that was only logged
    // fails the test too. The message is read only when the check fails, so an empty list does no
    // harm.
    ~MessageTest() override { EXPECT_TRUE(Errors.empty()) << Errors.front(); }

    // The texts on the buttons that are seen.
    std::string Buttons(Object& box) {
        // A space follows every label, the last one included, so "OK " means exactly one button.
        std::string texts;
        for (const auto& button : box.Child("Box/Buttons")->AllInChildren<platform::Button>()) {
            const auto text = button->Owner().InChildren<platform::TextGraphic>();
            texts += text->Text() + " ";
        }
        return texts;
    }
    // The wait is needed because a box ignores clicks just after it opens; the double click test
    // below uses Click directly for that reason.
    void Press(Object& box, std::string_view button) {
        Frames(3);
        Click(MiddleOf(*box.Child(button)));
    }
};

TEST_F(MessageTest, TheSecondButtonClosesTheBoxOnlyWithoutWorkOfItsOwn) {
    Object& box = Put("messagebox");
    InfoPopupV2& message = box.Need<InfoPopupV2>();
    PopupMessage text{
        .header = "Error", .text = "No answer.", .button1Text = "OK", .button1Click = Note("old")};
    message.Show(text);
    EXPECT_EQ(Buttons(box), "OK ");
    // The same box is shown again with another action. "old" must never turn up in the notes, so
    // each Show has to replace the actions of the one before.
    text.button1Click = Note("first");
    text.button2Text = "Again";
    message.Show(text);
    EXPECT_EQ(Buttons(box), "OK Again ");
    // The second button has a label but no action, so all it can do is close the box.
    Press(box, "Box/Buttons/Button2");
    EXPECT_FALSE(box.IsActive());

    // With an action of its own the second button leaves the box open, and the first button is
    // still there to close it.
    text.button2Click = Note("second");
    message.Show(text);
    Press(box, "Box/Buttons/Button2");
    EXPECT_TRUE(box.IsActive());
    Press(box, "Box/Buttons/Button1");
    EXPECT_FALSE(box.IsActive());
    EXPECT_EQ(Notes(), "second first");

    // Ask differs from Show with the same message: here either answer closes the box, also one
    // that has its own action.
    message.Ask(text);
    Press(box, "Box/Buttons/Button2");
    EXPECT_FALSE(box.IsActive());
    EXPECT_EQ(Notes(), "second");
}

// It once took the second answer, and a saved game was thrown away.
TEST_F(MessageTest, EscapeGivesNoAnswerThatCouldDoHarm) {
    Object& box = Put("messagebox");
    InfoPopupV2& message = box.Need<InfoPopupV2>();
    const PopupMessage::Action nothing;
    const auto first = Note("first"), second = Note("second");
    // Each row gives the two actions, the answer declared harmless, and the note that Escape
    // should leave. The box closes in every row, but an action runs only where an answer is named
    // as harmless; a missing action does not make the other one count.
    const struct {
        PopupMessage::Action First, Second;
        PopupAnswer Harmless;
        std::string Given;
    } cases[] = {
        {first, second, PopupAnswer::None, ""},         {first, second, PopupAnswer::First, "first"},
        {first, second, PopupAnswer::Second, "second"}, {nothing, second, PopupAnswer::None, ""},
        {first, nothing, PopupAnswer::None, ""},
    };
    for (const auto& one : cases) {
        message.Ask({.text = "Resume?",
                     .button1Text = "Yes",
                     .button1Click = one.First,
                     .button2Text = "No",
                     .button2Click = one.Second,
                     .harmless = one.Harmless});
        Frames(4);
        PressKey(platform::Key::Escape);
        EXPECT_EQ(Notes(), one.Given);
        EXPECT_FALSE(box.IsActive());
    }
    // A message with a single button needs no harmless answer: Escape runs its action.
    message.Show({.text = "Gone.", .button1Text = "OK", .button1Click = first});
    Frames(4);
    PressKey(platform::Key::Escape);
    EXPECT_EQ(Notes(), "first") << "the only answer";
}

TEST_F(MessageTest, EnterGivesTheAnswerThatIsGolden) {
    Object& box = Put("messagebox");
    // The same box is used for both rounds, so the looks of the buttons must be set anew by each
    // Ask and not left from the round before.
    for (const PopupAnswer wanted : {PopupAnswer::Second, PopupAnswer::First}) {
        box.Need<InfoPopupV2>().Ask({.button1Text = "No",
                                     .button1Click = Note("no"),
                                     .button2Text = "Yes",
                                     .button2Click = Note("yes"),
                                     .wanted = wanted});
        // The wanted answer gets the primary look and the other one the secondary look, and Return
        // has to agree with what is seen.
        const bool isYes = wanted == PopupAnswer::Second;
        const auto lookOf = [&box](const char* button) {
            return box.Child(button)->InChildren<platform::Panel>()->Look();
        };
        EXPECT_EQ(lookOf("Box/Buttons/Button1"), isYes ? "button.secondary" : "button.primary");
        EXPECT_EQ(lookOf("Box/Buttons/Button2"), isYes ? "button.primary" : "button.secondary");
        Frames(3);
        PressKey(platform::Key::Return);
        EXPECT_EQ(Notes(), isYes ? "yes" : "no");
    }
}

TEST_F(MessageTest, TheButtonsOfALongMessageStayOnTheScreen) {
    Object& box = Put("messagebox");
    std::string text;
    // 400 times ten characters make a text of 4000, far more than the screen can show at once.
    for (int i = 0; i < 400; ++i) text += "long text ";
    box.Need<InfoPopupV2>().Show(
        {.header = "Error", .text = text, .button1Text = "OK", .button1Click = Note("read")});
    Frames(4);
    // Corner 0 is the lower left one and corner 2 the upper right one, so their y values are the
    // lower and upper edge of the box on a screen 720 high.
    const auto corners = box.Child("Box")->Box().WorldCorners();
    EXPECT_TRUE(corners[0].y >= 0 && corners[2].y <= 720) << corners[0].y << " to " << corners[2].y;
    Press(box, "Box/Buttons/Button1");
    EXPECT_EQ(Notes(), "read");
    // The box that has just held the long text must shrink again for a short one.
    box.Need<InfoPopupV2>().Show({.header = "Error", .text = "Short.", .button1Text = "OK"});
    Frames(4);
    EXPECT_NEAR(box.Child("Box")->Box().Size().y, 190, 30);
}

TEST_F(MessageTest, ABoxThatMustBeAnsweredCannotBeClosed) {
    Object& box = Put("closablebox");
    InfoPopupV2TMP& message = box.Need<InfoPopupV2TMP>();
    PopupMessage question{.text = "Which one?",
                          .button1Text = "Left",
                          .button1Click = Note("left"),
                          .button2Text = "Right",
                          .button2Click = Note("right")};
    // The false makes the box one that must be answered: its close button is hidden and Escape
    // does nothing. As the message has no header, the header's object is switched off as well.
    message.Show(question, false);
    EXPECT_FALSE(message.headerText->Owner().IsActive());
    Frames(4);
    EXPECT_FALSE(box.Child("Box/Close")->IsActive());
    PressKey(platform::Key::Escape);
    EXPECT_TRUE(box.IsActive());
    Press(box, "Box/Buttons/Button2");
    EXPECT_FALSE(box.IsActive());
    EXPECT_EQ(Notes(), "right");

    // A harmless answer makes Escape work again, even in a box that cannot be closed. It gives
    // that answer and does not merely close the box.
    question.harmless = PopupAnswer::Second;
    message.Show(question, false);
    Frames(4);
    PressKey(platform::Key::Escape);
    EXPECT_FALSE(box.IsActive());
    EXPECT_EQ(Notes(), "right");

    // Without the second argument the box can be closed. The header, the close button and the
    // number of buttons must all recover from the question before.
    message.Show({.header = "Hello", .text = "Welcome.", .button1Text = "OK"});
    EXPECT_TRUE(message.headerText->Owner().IsActive());
    EXPECT_EQ(Buttons(box), "OK ");
    Press(box, "Box/Close");
    EXPECT_FALSE(box.IsActive());
}

TEST_F(MessageTest, AQuestionTakesTwoAnswers) {
    Object& box = Put("confirmbox");
    ConfirmPopup& question = box.Need<ConfirmPopup>();
    // A known word runs its action and closes the box. An unknown word does neither.
    for (const auto& [word, noted, isOpen] :
         {std::tuple("OK", "yes", false), {"cancel", "no", false}, {"maybe", "", true}}) {
        question.Init("Leave?", Note("yes"), Note("no"));
        question.ShowInstantly();
        question.DoAction(word);
        EXPECT_EQ(Notes(), noted);
        EXPECT_EQ(box.IsActive(), isOpen) << word;
    }
    // The last round left the box open, so its question can still be answered by a real click.
    Press(box, "Box/Buttons/Ok");
    EXPECT_EQ(Notes(), "yes");
}

TEST_F(MessageTest, ADoubleClickDoesNotAnswerTheQuestionThatItOpens) {
    Object& box = Put("confirmbox");
    ConfirmPopup& question = box.Need<ConfirmPopup>();
    question.Init("Throw the deck away?", Note("yes"));
    question.ShowInstantly();
    // Only 0.02 seconds have passed when the click comes, as with the second half of a double
    // click, so it must be ignored.
    Frame(0.02);
    Click(MiddleOf(*box.Child("Box/Buttons/Ok")));
    EXPECT_TRUE(box.IsActive());
    // After the wait in Press the same button works.
    Press(box, "Box/Buttons/Ok");
    EXPECT_EQ(Notes(), "yes");
}

TEST_F(MessageTest, EachHelpIsDismissedForItself) {
    const Handle<HelpMessagePopup> popup = Put("helpbox").Need<HelpMessagePopup>();
    std::vector<Handle<Object>> buttons;
    Loop.Scenes().Define("Helps", [&](platform::Scene&) {
        for (const char* key : {"Help.Attack", "Help.Block"}) {
            // The stored answer outlives the program, so one from an earlier run has to go before
            // the button wakes.
            zub::Settings::Plain().DeleteKey(key);
            buttons.push_back(Object::Make(key));
            const auto help = buttons.back()->Add<HelpButtonManager>();
            help->helpMessagePopup = popup;
            // Both buttons share one popup, and this key keeps their answers apart.
            help->prefsKey = key;
        }
    });
    Loop.Scenes().LoadBeside("Helps");
    Frame();
    buttons[0]->Need<HelpButtonManager>().OnClick();
    popup->checkbox->SetOn(true);
    popup->DoAction("buttonclick");
    // With the box ticked, closing the help destroys the button that opened it.
    EXPECT_FALSE(buttons[0]);
    buttons[1]->Need<HelpButtonManager>().OnClick();
    // The tick from the first help must not be carried over, or the second one would be dismissed
    // without being asked.
    EXPECT_FALSE(popup->checkbox->IsOn());
    popup->DoAction("buttonclick");
    EXPECT_TRUE(buttons[1]);
}

TEST_F(MessageTest, TheTimerPressesTheButtonOfThisOpeningOnly) {
    Object& box = Put("noticebox");
    InfoMessagePopup& notice = box.Need<InfoMessagePopup>();
    notice.SetButton("OK", Note("pressed"));
    notice.DoAction("buttonclick");
    EXPECT_EQ(Notes(), "") << "it has not opened yet";
    notice.SetTimer(3);
    notice.ShowInstantly();
    // The notice is hidden before its timer of 3 has run out.
    Frames(10);
    notice.HideInstantly();
    Frames(5);
    notice.ShowInstantly();
    // 45 frames have passed since the timer was set. Twelve are enough for a timer of 1 below, so
    // a timer of 3 that was still running would have fired by now.
    Frames(30);
    EXPECT_EQ(Notes(), "") << "the timer belonged to the opening before";
    // The timer has to be set before ShowInstantly, since it counts for the opening that follows.
    notice.SetTimer(1);
    notice.ShowInstantly();
    Frames(12);
    EXPECT_EQ(Notes(), "pressed");
    // A second button can be added without showing the notice again.
    notice.SetButton2("Report", Note("reported"));
    EXPECT_EQ(Buttons(box), "OK Report ");
    Press(box, "Box/Buttons/Button2");
    EXPECT_EQ(Notes(), "reported");
}

TEST_F(MessageTest, AnAnswerMayAskTheNextQuestion) {
    InfoMessagePopup& notice = Put("noticebox").Need<InfoMessagePopup>();
    // The action holds the only strong reference once it is moved in, so the weak one tells
    // whether the action itself is still alive.
    auto owned = std::make_shared<int>();
    const std::weak_ptr<int> needed = owned;
    notice.SetButton("OK", [&, owned = std::move(owned)] {
        // Replaces the very action that is running. If the popup destroyed the old one at this
        // point, its captured values would vanish under it, which the next line would notice.
        notice.SetButton("OK", Note("second"));
        EXPECT_FALSE(needed.expired()) << "the first answer is still at work";
    });
    notice.ShowInstantly();
    // The first round runs the action that replaces itself, the second one runs the replacement.
    for (int i = 0; i < 2; ++i) notice.DoAction("buttonclick");
    EXPECT_EQ(Notes(), "second");
}

TEST_F(MessageTest, ANavigatePopupGoesBeforeItsActionRuns) {
    Object& box = Put("navigatebox");
    NavigatePopup& popup = box.Need<NavigatePopup>();
    for (const auto& [button, noted] : {std::pair("Box/Buttons/Go", "go"), {"Box/Buttons/Cancel", "stay"}}) {
        // Setup also opens the popup, so no Show is needed, not even after the round before has
        // closed it. Only the label of the first button is given; the other one keeps "Cancel".
        popup.Setup("You have no deck.", "Make one", Note("go"), Note("stay"));
        EXPECT_EQ(Buttons(box), "Make one Cancel ");
        Press(box, button);
        EXPECT_FALSE(box.IsActive());
        EXPECT_EQ(Notes(), noted);
    }
}

TEST_F(MessageTest, AMessageCanBeAnInputMode) {
    Object& box = Put("inputbox");
    InfoPopupInputView& view = box.Need<InfoPopupInputView>();
    const Handle<Object> table = Object::Make("Table");
    view.inputModes = table->Add<InputModeBehaviour>();
    // Both the mode stack and its animation controller must be set before the first Push.
    view.inputModes->AnimController = table->Add<ZubAnimController>();
    // The box opens because its mode is pushed, and the button's action closes it by popping that
    // mode.
    view.inputModes->Push(view.GetInputMode(
        "Pay 2 gold?", [&] { view.inputModes->Pop(); }, "Pay"));
    Frames(3);
    EXPECT_EQ(Buttons(box), "Pay ");
    Press(box, "Box/Buttons/Button1");
    Frames(3);
    EXPECT_FALSE(box.IsActive());
}

TEST_F(MessageTest, HelpThatIsNotWantedAnyMoreNeverComesBack) {
    zub::KeyValueStore& settings = zub::Settings::Plain();
    // In the first round the help is closed without a tick and the button must stay, so the second
    // round can open the same help and tick it.
    for (const bool isTicked : {false, true}) {
        Open("Messages");
        Frames(6);
        Click("Explain");
        Frames(3);
        if (isTicked) Click("HelpMessagePopup/Box/More/Again");
        Click("HelpMessagePopup/Box/Buttons/Ok");
        EXPECT_FALSE(Find("Messages").Child("HelpMessagePopup")->IsActive());
        // The fallback of -1 tells a missing entry from a stored 0: closing without a tick must
        // write 0 and not leave the entry out.
        EXPECT_EQ(settings.GetInt("Kit.Help", -1), isTicked);
        EXPECT_EQ(Find("Menu").Child("Explain") == nullptr, isTicked);
    }
    // Opening the scene a third time shows that the choice was stored and was not just a state of
    // the scene before.
    Open("Messages");
    EXPECT_FALSE(Find("Menu").Child("Explain"));
    // Removes the entry, or the button would be missing in the next run.
    settings.DeleteKey("Kit.Help");
}

// Adds a hint and a sender of 100 by 40. The sender is anchored to the lower left corner of the
// screen, so its anchored position can be read as the screen position of its middle.
class HintTest : public MessageTest {
protected:
    HintTest() {
        Hint = Put("hint").Need<HintPopup>();
        Hint->originRoot = Object::Make("Hints", Ground());
        Sender = Object::Make("Sender", Ground());
        Sender->Box().SetAnchorMin({0, 0});
        Sender->Box().SetAnchorMax({0, 0});
        Sender->Box().SetSize({100, 40});
        Sender->Box().SetAnchoredPosition({300, 200});
        // One frame lets the layout settle before a test asks for positions.
        Frame();
    }
    bool IsShown() const { return Hint->Owner().IsActive(); }

    Handle<HintPopup> Hint;
    Handle<Object> Sender;
};

TEST_F(HintTest, ItStandsAtItsSenderForFourSeconds) {
    // The numbers join the middle of the sender's upper edge to the middle of the hint's lower
    // edge, 10 higher. The sender's middle is at y = 200 and it is 40 high, so the hint begins at
    // 200 + 20 + 10 = 230. The marker in the text becomes a line break.
    Hint->Show(*Sender, {"Two[NEWLINE]lines", {0.5f, 1}, {0.5f, 0}, {0, 10}});
    Frames(5);
    EXPECT_EQ(Hint->tmp->LineCount(), 2);
    const auto corners = Hint->Box().WorldCorners();
    EXPECT_NEAR((corners[0].x + corners[2].x) / 2, 300, 0.1);
    EXPECT_NEAR(corners[0].y, 230, 0.1);
    Frames(30);
    // Showing the hint again starts its time from zero: 38 frames later it is still there,
    // although 73 have passed since the first Show, and at 41 it is gone.
    Hint->Show(*Sender, "Anew");
    Frames(38);
    EXPECT_TRUE(IsShown()) << "the time has begun anew";
    Frames(3);
    EXPECT_FALSE(IsShown());
}

TEST_F(HintTest, ItGoesAtTheNextTouch) {
    Hint->Show(*Sender, "Look");
    Frames(5);
    // The place is far from both hint and sender, so any press counts. The hint goes when the
    // press begins, before it is let go.
    PointAt({900, 500});
    PressDown();
    EXPECT_FALSE(IsShown());
    LetGo();
}

TEST_F(HintTest, TheFingerThatAskedForItMayBeLifted) {
    platform::InputEvent touch{platform::InputEvent::Kind::TouchBegan, {900, 500}};
    const auto sendTouch = [&](platform::InputEvent::Kind what) {
        touch.What = what;
        Send(touch);
    };
    sendTouch(platform::InputEvent::Kind::TouchBegan);
    // The hint opens while the finger is still down. Lifting that finger must not close it; only a
    // touch that begins afterwards does.
    Hint->Show(*Sender, "Look");
    sendTouch(platform::InputEvent::Kind::TouchEnded);
    Frames(5);
    EXPECT_TRUE(IsShown());
    sendTouch(platform::InputEvent::Kind::TouchBegan);
    EXPECT_FALSE(IsShown());
}

TEST_F(HintTest, ALabelThatIsTooShortShowsAllOfItsTextInAHint) {
    const auto button = Sender->Add<platform::Button>();
    Sender->Add<platform::TextMesh>();
    const auto label = Sender->Add<TruncatedTextWithHint>();
    label->button = button;
    label->hint = Hint;
    // This fits into a width of 100, so a click has nothing to add and shows no hint.
    label->SetText("Wolf");
    Click("Sender");
    EXPECT_FALSE(IsShown());
    label->SetText("The very long name of a deck that nobody can remember");
    Click("Sender");
    EXPECT_TRUE(IsShown());
    // The label still returns its whole text, although only a part of it is seen.
    EXPECT_EQ(Hint->tmp->Text(), label->tmp->Text());
}

TEST_F(HintTest, ALabelThatIsFilledBeforeItHasASizeGetsItsHint) {
    Sender->Box().SetSize({900, 40});
    Sender->Add<platform::Image>();
    const Handle<Object> name = Object::Make("Name", Sender);
    name->Add<platform::TextMesh>();
    const auto label = name->Add<TruncatedTextWithHint>();
    label->button = Sender->Add<platform::Button>();
    label->hint = Hint;
    // The text is set while the sender is 900 wide, and the sender becomes narrow only afterwards.
    // Whether the text is cut must therefore be judged again when the size changes, not just when
    // the text is set.
    label->SetText("The very long name of a deck that nobody can remember");
    Sender->Box().SetSize({100, 40});
    Frames(2);
    Click("Sender");
    EXPECT_TRUE(IsShown());
}

TEST_F(HintTest, ItKeepsAwayFromTheEdgeOfTheScreen) {
    std::string text = "The very long name of a deck that nobody can remember";
    // The right side is built in full before it is appended, so the text becomes three copies: 53
    // characters grow to 3 * 53 + 4 = 163 for the second round.
    for (int i = 0; i < 2; ++i, text += ", " + text + ", " + text) {
        // The two places are close to opposite corners of a screen of 1280 by 720, so together
        // they test all four edges.
        for (const platform::Vector2 place : {platform::Vector2{20, 10}, {1260, 710}}) {
            Sender->Box().SetAnchoredPosition(place);
            Hint->Show(*Sender, text);
            Frames(5);
            const auto corners = Hint->Box().WorldCorners();
            EXPECT_TRUE(corners[0].x >= 0 && corners[0].y >= 0 && corners[2].x <= 1280 && corners[2].y <= 720)
                << corners[0].x << " to " << corners[2].x;
        }
    }
}

TEST_F(HintTest, ADescriptionOpensTowardsTheMiddleOfTheScreen) {
    const Handle<Object> bubble = Object::Make("Bubble", Ground());
    const auto description = Ground().Add<HelpDescription>();
    description->text = Object::Make("Text", bubble)->Add<platform::TextMesh>();
    description->descriptionRt = bubble;
    description->descriptionCg = bubble->Add<platform::CanvasGroup>();
    // The middle of the screen is at x = 640. A sender at 300 lies left of it and the bubble moves
    // 40 to the right, to 340; one at 1000 lies right of it and the bubble moves to 960.
    for (const auto& [x, shift] : {std::pair(300, 40), {1000, -40}}) {
        Sender->Box().SetAnchoredPosition({float(x), 200});
        description->Show("A deck", *Sender);
        EXPECT_FLOAT_EQ(bubble->Place().Position().x, float(x + shift));
        Frames(5);
        // The bubble unfolds in height, so its full scale is checked only after some frames.
        EXPECT_FLOAT_EQ(bubble->Place().LocalScale().y, 1);
        PressDown();
        EXPECT_FALSE(bubble->IsActive());
        LetGo();
    }
}

TEST_F(HintTest, TipsFollowEachOtherWithoutRepeating) {
    const Handle<Object> object = Object::Make("Tips", Ground());
    const auto tips = object->Add<HintRotation>();
    tips->hints = {"a", "b", "c"};
    tips->text = object->Add<platform::TextMesh>();
    tips->cg = object->Add<platform::CanvasGroup>();
    std::string before;
    for (int i = 0; i < 10; ++i) {
        // The first tip is there after 15 frames, and 92 more are enough for the next one to
        // replace it.
        Frames(i == 0 ? 15 : 92);
        // The text before the first round is empty, so this also proves that the first tip has
        // appeared. After that each tip is compared with its predecessor only; with three tips,
        // older ones have to come back.
        EXPECT_NE(tips->text->Text(), before);
        before = tips->text->Text();
    }
}

} // namespace
