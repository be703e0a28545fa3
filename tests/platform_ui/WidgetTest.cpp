/*
 * Checks the widgets one by one, mostly on fresh copies that Put() makes from templates. Input
 * goes in through the pointer and key helpers, and the results are read from the widget or from
 * Noted. Listen() joins a widget's event to that list, and Notes() returns what has gathered since
 * the last call and empties it. An expected "" therefore means that no event was raised in
 * between.
 */
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/Dropdown.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Toggle.h"
#include "platform/ui/Tooltip.h"
#include "support/ScreenFixture.h"

using namespace platform;

class Widgets : public ScreenFixture {
protected:
    InputField& Field() { return Put("inputfield").Need<InputField>(); }
    // Works for events with one value of a printable type. Texts are printed with quotes, so they
    // appear as "\"one two\"" in the notes, while numbers and truth values stand bare.
    template <class Event>
    void Listen(Event& event) {
        event.Add([this](auto value) { Noted.push_back(testing::PrintToString(value)); });
    }
};

// Stands for an animator.
struct Triggered : Component {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }
    void SetTrigger(std::string name) { Last = std::move(name); }
    std::string Last;
};
const zub::Member triggeredMembers[] = {Operation<&Triggered::SetTrigger>("SetTrigger")};
// Continues the table of Component, so the members of the base class stay reachable by name.
const zub::MemberTable Triggered::Members{"Triggered", &Component::Members, triggeredMembers};

TEST_F(Widgets, ControlsAnimateTheirStates) {
    Button& button = Put("button").Need<Button>();
    const auto animator = button.Owner().Add<Triggered>();
    button.Transition = Transition::Animation;
    PointAt("button");
    EXPECT_EQ(animator->Last, "Highlighted");
    PressDown();
    EXPECT_EQ(animator->Last, "Pressed");
    // The button is still held here, and being disabled goes before being pressed.
    button.SetInteractable(false);
    EXPECT_EQ(animator->Last, "Disabled");
}

TEST_F(Widgets, PicturesTakeTheLookOfAMaterial) {
    const Handle<RawImage> image = Object::Make("Picture", &Ground())->Add<RawImage>();
    image->SetColor({1, 1, 0, 1});
    image->Material = std::make_shared<Material>("UI/Default");
    image->Material->SetColor("_Color", {1, 0, 1, 1});
    Frame();
    const auto screen = Screen();
    // Picture and material colours are multiplied: (1, 1, 0) by (1, 0, 1) leaves red. Width *
    // (height + 1) / 2 is the pixel in the middle for an even height: with 1280x720 it is 460800 +
    // 640, row 360 and column 640.
    EXPECT_EQ(screen->Pixels()[std::size_t(screen->Width()) * (screen->Height() + 1) / 2], 0xFFFF0000);
}

TEST_F(Widgets, ValuesTellOfChangesUnlessSetQuietly) {
    Toggle& toggle = Put("toggle").Need<Toggle>();
    Listen(toggle.OnValueChanged);
    toggle.SetOnQuietly(true);
    // The toggle is on already, so setting the same value tells nothing.
    toggle.SetOn(true);
    EXPECT_EQ(Notes(), "");
    Click("toggle");
    EXPECT_EQ(Notes(), "false");

    Slider& slider = Put("slider").Need<Slider>();
    slider.MaxValue = 10;
    slider.WholeNumbers = true;
    Listen(slider.OnValueChanged);
    slider.SetValueQuietly(3);
    // Held to the maximum before it is told, so the note is 10 and not 99.
    slider.SetValue(99);
    EXPECT_EQ(Notes(), "10");
    // A press on the line moves the knob there.
    Click("slider");
    EXPECT_EQ(slider.Value(), 5);
}

TEST_F(Widgets, GroupKeepsOneToggleOn) {
    Object& row = Ground();
    row.Add<ToggleGroup>();
    Object& a = Put("tab");
    // Both are copies of one template, and Click finds its target by name.
    a.SetName("A");
    Object& b = Put("tab");
    b.SetName("B");
    b.Box().SetAnchoredPosition({200, 0});
    for (Object* tab : {&a, &b}) tab->Need<Toggle>().Group = row.Get<ToggleGroup>();
    Click("A");
    Click("B");
    // A second click on the toggle that is on must not switch it off, or the group would have
    // none.
    Click("B");
    EXPECT_FALSE(a.Need<Toggle>().IsOn());
    EXPECT_TRUE(b.Need<Toggle>().IsOn());
}

TEST_F(Widgets, DropdownOpensChoosesAndCloses) {
    Dropdown& dropdown = Put("dropdown").Need<Dropdown>();
    dropdown.SetOptions({"Name", "Cost", "Rarity"});
    Listen(dropdown.OnValueChanged);
    Click("dropdown");
    ASSERT_TRUE(dropdown.IsOpen());
    // A click beside the list closes it without a choice, so the later notes hold just the "2".
    Click({30, 30});
    EXPECT_FALSE(dropdown.IsOpen());
    Click("dropdown");
    // The open list is a copy of its own with the entries as children of its content, so Child(2)
    // is the third option.
    Handle<Object> content = Find("dropdownlist(Clone)").InChildren<ScrollView>()->Content;
    Click(MiddleOf(*content->Child(2)));
    EXPECT_EQ(Notes(), "2");
    EXPECT_EQ(dropdown.Caption->Text(), "Rarity");
    EXPECT_FALSE(dropdown.IsOpen());
}

TEST_F(Widgets, DropdownHearsNothingUntilAKeyChooses) {
    Dropdown& dropdown = Put("dropdown").Need<Dropdown>();
    dropdown.SetOptions({"Name", "Cost", "Rarity"});
    Listen(dropdown.OnValueChanged);
    Listen(dropdown.OnChosenAgain);
    dropdown.Select();
    PressKey(Key::Return);
    EXPECT_FALSE(dropdown.IsOpen()) << "Enter belongs to the screen";
    // The first Down opens the list at entry 0, the next two go to 2, the fourth stays at the end
    // and Up goes back to 1. None of this is told, and Escape forgets it.
    for (Key key : {Key::Down, Key::Down, Key::Down, Key::Down, Key::Up}) PressKey(key);
    EXPECT_EQ(Notes(), "");
    PressKey(Key::Escape);
    EXPECT_FALSE(dropdown.IsOpen());
    // Up opens the list at 0 again, Down goes to 1 and Return chooses it.
    for (Key key : {Key::Up, Key::Down, Key::Return}) PressKey(key);
    EXPECT_EQ(Notes(), "1");
    // Down opens the list at the chosen entry 1 and Return takes it again, which OnChosenAgain
    // tells.
    for (Key key : {Key::Down, Key::Return}) PressKey(key);
    EXPECT_EQ(Notes(), "1") << "the same can be chosen again";
    EXPECT_TRUE(dropdown.IsSelected());
}

TEST_F(Widgets, ScrollViewMovesByWheelDragAndCode) {
    Object& object = Put("scrollview");
    ScrollView& view = object.Need<ScrollView>();
    for (int i = 0; i < 10; ++i) Put("button", view.Content);
    // Ten rows of 42 units. Position 1 is the top of the content and 0 its end.
    EXPECT_EQ(view.Content->Box().Size().y, 420);
    EXPECT_EQ(view.VerticalPosition(), 1);
    view.SetVerticalPosition(0);
    EXPECT_EQ(view.VerticalPosition(), 0);
    Frame();
    EXPECT_NEAR(view.Content->Box().RectInParent().y, 0, 0.01);
    PointAt("scrollview");
    Wheel(1);
    Frames(3);
    // One notch moves 50 units out of 220, the part of the 420 that does not fit in the view.
    EXPECT_NEAR(view.VerticalPosition(), 50.f / 220, 0.001);
    // A drag on a button inside moves the whole.
    Drag(MiddleOf(object), MiddleOf(object) + Vector2{0, -40});
    Frames(20);
    // Dragging 40 down adds to the 50 of the wheel, and the limit of 85 leaves a little of the 90
    // for the start of the drag.
    EXPECT_GT(view.VerticalPosition(), 85.f / 220);
}

// As a chat does it: a new line comes, and after the frame the end is to be seen.
TEST_F(Widgets, ScrollPositionSetAfterTheFrameHolds) {
    ScrollView& view = Put("scrollview").Need<ScrollView>();
    for (int i = 0; i < 10; ++i) Put("button", view.Content);
    bool isDue = true;
    Loop.Join(Stage::FrameEnd, [&] {
        // Lets the work happen once, though the stage comes round in each of the three frames.
        if (!std::exchange(isDue, false)) return;
        for (int i = 0; i < 10; ++i) Copy(Template::Need("button"), view.Content);
        // The new rows have not been laid out yet, so the content still has its old height. The
        // position has to hold when it grows from 420 to 840.
        view.SetVerticalPosition(0);
    });
    Frames(3);
    EXPECT_EQ(view.Content->Box().Size().y, 840);
    EXPECT_NEAR(view.Content->Box().RectInParent().y, 0, 0.01);
}

TEST_F(Widgets, FieldsTakeWhatTheirTypeAllows) {
    struct Case {
        ContentType Type;
        const char* Typed;
        const char* Text;
    };
    // A minus counts only in front, and a decimal comma becomes a point, after which a second one
    // is dropped. Letters of any alphabet are alphanumeric. Names get a capital after a blank but
    // not after an apostrophe, and lose double blanks and digits. An address keeps its first @.
    // The password has to stay last, as the check after the loop looks at its dots.
    const Case cases[] = {
        {ContentType::Standard, "Añ b<1", "Añ b<1"},
        {ContentType::IntegerNumber, "-1a2-.3", "-123"},
        {ContentType::DecimalNumber, "1,5.2", "1.52"},
        {ContentType::Alphanumeric, "Ж 4!x", "Ж4x"},
        {ContentType::Name, "ann  o'brien3", "Ann O'brien"},
        {ContentType::EmailAddress, "a b@c@d.e", "ab@cd.e"},
        {ContentType::Pin, "12x4", "124"},
        {ContentType::Password, "p w", "p w"},
    };
    InputField& field = Field();
    Click("inputfield");
    for (const Case& one : cases) {
        field.ContentType = one.Type;
        // Empties the field after the type is set, so each case starts at the first character. The
        // focus from the click before the loop stays.
        field.SetText("");
        Type(one.Typed);
        EXPECT_EQ(field.Text(), one.Text);
    }
    EXPECT_EQ(field.TextLabel->Text(), "\u2022\u2022\u2022");
}

TEST_F(Widgets, LastValidatorDecides) {
    InputField& field = Field();
    // Refuses every letter, yet "ab" gets in, so this answer is overruled by the next validator.
    field.Validators.push_back([](const std::string&, int, char32_t) { return char32_t(0); });
    field.Validators.push_back([](const std::string& text, int index, char32_t added) {
        // For the x in "abx" the index is 2 and the text has 2 letters, so '0' + 4 gives '4'.
        return added == 'x' ? char32_t('0' + index + int(text.size())) : added;
    });
    Click("inputfield");
    Type("abx");
    EXPECT_EQ(field.Text(), "ab4");
}

TEST_F(Widgets, LettersWithControlAreNoText) {
    InputField& field = Field();
    field.Activate();
    HoldKey(Key::LeftControl);
    Type("м"); // as Russian keyboards send it
    ReleaseKey(Key::LeftControl);
    Type("мир");
    HoldKey(Key::LeftControl);
    // Control with the right Alt is how AltGr arrives, and it does write letters. The 'a' must not
    // select all here, or the next letter would replace "мир".
    HoldKey(Key::RightAlt);
    PressKey(Key('a'));
    Type("ą");
    EXPECT_EQ(field.Text(), "мирą");
}

TEST_F(Widgets, FieldIsEditedByKeysAndClipboard) {
    InputField& field = Field();
    Listen(field.OnValueChanged);
    Listen(field.OnSubmit);
    field.SetText("one two");
    field.SetText("one two");
    EXPECT_EQ(Notes(), "\"one two\"");
    // Activating selects the whole text, so the copy below takes "one two".
    field.Activate();
    HoldKey(Key::LeftControl);
    PressKey(Key('c'));
    ReleaseKey(Key::LeftControl);
    PressKey(Key::End);
    Type("!");
    HoldKey(Key::LeftControl);
    PressKey(Key('v'));
    // With Control a whole word goes: "one two!one two" becomes "one two!one ".
    PressKey(Key::Backspace);
    ReleaseKey(Key::LeftControl);
    PressKey(Key::Home);
    HoldKey(Key::LeftShift);
    PressKey(Key::Right);
    ReleaseKey(Key::LeftShift);
    // Replaces the selected "o", and Delete then takes the "n" behind the caret: "One two!one "
    // ends as "Oe two!one ".
    Type("O");
    PressKey(Key::Delete);
    EXPECT_EQ(field.Text(), "Oe two!one ");
    Notes();
    PressKey(Key::Return);
    EXPECT_EQ(Notes(), "\"Oe two!one \"");
    EXPECT_TRUE(Find("inputfield").Child("inputfield Input Caret"));
}

TEST_F(Widgets, LongTextFollowsTheCaret) {
    InputField& field = Field();
    Click("inputfield");
    Type("The quick brown fox jumps over the lazy dog and on");
    // The label is shifted to the left so that the caret at the end stays in sight.
    EXPECT_LT(field.TextLabel->Box().AnchoredPosition().x, -20);
    PressKey(Key::Home);
    Frame();
    EXPECT_EQ(field.TextLabel->Box().AnchoredPosition().x, 0);
}

TEST_F(Widgets, ArrowsMoveTheFocusAndBlankClicks) {
    Object& upper = Put("button");
    Object& lower = Put("button");
    lower.SetName("Lower");
    // Set off to the side as well, so "below" must not ask for the same column.
    lower.Box().SetAnchoredPosition({20, -60});
    int clicks = 0;
    lower.Need<Button>().OnClick.Add([&] { ++clicks; });
    EXPECT_EQ(upper.Need<Button>().FindBelow(), lower.Get<Selectable>());
    EXPECT_FALSE(lower.Need<Button>().FindBelow());
    upper.Need<Button>().Select();
    // Tab leaves the focus where it is; Down moves it.
    PressKey(Key::Tab);
    EXPECT_TRUE(upper.Need<Button>().IsSelected());
    PressKey(Key::Down);
    PressKey(Key::Space);
    // Does not click, so the count stays at the one from Space.
    PressKey(Key::Return);
    EXPECT_EQ(clicks, 1);
    Click({30, 30});
    EXPECT_FALSE(Ui.Focus().Selected());
}

TEST_F(Widgets, TooltipComesAfterAWhileAndGoes) {
    Object& button = Put("button");
    Tooltip& tip = *button.Add<Tooltip>();
    tip.Text = "Explains";
    PointAt("button");
    EXPECT_FALSE(tip.IsShown());
    Frames(6);
    EXPECT_TRUE(tip.IsShown());
    PointAt({30, 30});
    EXPECT_FALSE(tip.IsShown());
}

TEST_F(Widgets, ScreenRestsWhileNothingChanges) {
    for (const char* name : {"button", "toggle", "slider", "inputfield", "dropdown", "progressbar"})
        Put(name);
    // The widgets all start in the middle, so the button is moved away from under the others to be
    // reachable.
    Find("button").Box().SetAnchoredPosition({0, 200});
    Frames(5);
    EXPECT_FALSE(HasDrawn());
    PointAt("button");
    // A short frame, to catch the button while its look is still changing.
    Frame(0.03);
    EXPECT_TRUE(HasDrawn());
    Frames(5);
    EXPECT_FALSE(HasDrawn());
}
