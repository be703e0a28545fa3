/*
 * Each test builds one widget by hand, sets its fields, lets frames pass where the widget needs
 * them, and then compares exact texts, colours, widths or times. The two kinds of button react to
 * a change of their state, the timer and the progress bar to the time that passes, and the number
 * display to calls that may come before it has started. Fields are filled in before the first
 * frame, so that each widget starts with its parts in place.
 */
#include "platform/ui/CanvasGroup.h"
#include "shell/widgets/ButtonWithText.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "shell/widgets/QueltProgressBar.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "shell/widgets/Timer.h"
#include "support/ScreenFixture.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::ControlState;
using platform::Handle;
using platform::Object;
using platform::TextMesh;

namespace {

class WidgetTest : public ScreenFixture {
protected:
    Handle<TextMesh> Label(const char* name, Handle<Object> parent) {
        return Object::Make(name, parent)->Add<TextMesh>();
    }
};

TEST_F(WidgetTest, AButtonShowsTheLabelOfItsState) {
    const Handle<Object> object = Object::Make("Button", Ground());
    object->Add<platform::Image>();
    const Handle<ButtonWithTextMesh> button = object->Add<ButtonWithTextMesh>();
    button->Transition = platform::Transition::ColorTint;
    button->textNormalState = Label("Normal", object);
    button->textHighlightedState = Label("Highlighted", object);
    button->textPressedState = Label("Pressed", object);
    button->textDisabledState = Label("Disabled", object);
    Frames(2);
    button->SetText("Play");
    // Only the label of the normal state counts later on.
    button->textNormalState->SetText("Go");

    const auto shown = [&] {
        std::string names;
        // Since only active children are listed, a single name in the result also says that the
        // other three labels are hidden. Every child must be a label, because its text is asked
        // for.
        for (const auto& child : object->Children())
            if (child->IsActive()) names += child->Name() + ":" + child->Need<TextMesh>().Text();
        return names;
    };
    PointAt("Button");
    // The text is taken from the normal label when the state changes, so it reads "Go" although
    // SetText said "Play".
    EXPECT_EQ(shown(), "Highlighted:Go");
    PressDown();
    EXPECT_EQ(shown(), "Pressed:Go");
    LetGo();
    button->SetInteractable(false);
    EXPECT_EQ(shown(), "Disabled:Go");
    EXPECT_TRUE(Errors.empty());

    button->Transition = platform::Transition::None;
    button->SetInteractable(true);
    // Nothing had been logged up to here. Changing the state with this transition gives exactly
    // one message.
    EXPECT_THAT(Errors, testing::ElementsAre("Transition Is Not Supported"));
}

TEST_F(WidgetTest, ALabelTakesTheColourOfTheState) {
    const Handle<Object> object = Object::Make("Button", Ground());
    const Handle<platform::Image> image = object->Add<platform::Image>();
    const Handle<ButtonWithText> button = object->Add<ButtonWithText>();
    button->Transition = platform::Transition::ColorTint;
    button->TargetGraphic = image;
    button->text = Label("Label", object);
    button->textDisabledColor = {0.5f, 0, 0, 1};
    button->Colors.Multiplier = 2;
    button->Colors.Disabled = {0.25f, 0.25f, 0.25f, 0.5f};
    Frames(2);
    button->SetInteractable(false);
    // The label uses its own disabled colour, not the one in Colors, but shares the multiplier:
    // 0.5 * 2 = 1 for red and 1 * 2 = 2 for alpha, which is not cut off at 1.
    EXPECT_EQ(button->text->Color(), (platform::Color{1, 0, 0, 2}));
    EXPECT_EQ(image->CrossFadeGoal(), platform::White) << "only listed graphics are tinted";
    button->useAllGraphicsAutomatically = true;
    // The button is disabled already, so it is enabled first to make the next line a real change
    // of state that applies the colours under the new setting.
    button->SetInteractable(true);
    button->SetInteractable(false);
    // Here the common colour counts: 0.25 * 2 = 0.5, and 0.5 * 2 = 1 for alpha.
    EXPECT_EQ(image->CrossFadeGoal(), (platform::Color{0.5f, 0.5f, 0.5f, 1}));
}

TEST_F(WidgetTest, TheTimerTellsTheSecondsBeforeEachTick) {
    const Handle<Timer> timer = Object::Make("Clock")->Add<Timer>();
    timer->due = 1;
    timer->rate = 0.5f;
    std::vector<float> told;
    timer->OnTimerTickAction = [&](float seconds) { told.push_back(seconds); };
    Frames(21, 0.1);
    // Ticks fall at 1, 1.5 and 2 seconds, and the first one tells 0 because the time before it is
    // due is not counted. The 21 frames last 2.1 seconds, which leaves room before the next tick
    // at 2.5.
    EXPECT_THAT(told, testing::ElementsAre(0, 0.5f, 1));
    timer->ResetTimer();
    Frames(5, 0.1);
    // The half second after the reset brings one tick. It tells 0 again instead of going on with
    // 1.5.
    EXPECT_EQ(told.back(), 0);
    timer->Stop();
    Frames(20, 0.1);
    // Three ticks before the reset and one after it; the two seconds since the stop have added
    // none.
    EXPECT_EQ(told.size(), 4u);
}

TEST_F(WidgetTest, TheProgressBarGrowsToItsGoal) {
    const Handle<Object> object = Object::Make("Bar", Ground());
    const Handle<QueltProgressBar> bar = object->Add<QueltProgressBar>();
    bar->activeBar = Object::Make("Active", object);
    bar->activeBar->Box().SetSizeDelta({300, 8});
    bar->cg = object->Add<platform::CanvasGroup>();
    const auto width = [&] { return bar->activeBar->Box().Size().x; };
    Frame();
    // At zero percent the bar keeps a width of 10 and does not vanish.
    EXPECT_FLOAT_EQ(width(), 10);
    bar->SetPercValue(50);
    Frames(10, 1);
    // The goal is half of 300. The bar grows by 10 in each of these frames of one second, so ten
    // of them lead from 10 to 110; ten more would lead to 210, but it stops at 150.
    EXPECT_FLOAT_EQ(width(), 110);
    Frames(10, 1);
    EXPECT_FLOAT_EQ(width(), 150);
    bar->SetPercValue(150, true);
    // With the second argument the bar jumps to its goal at once. Values above 100 count as full,
    // and those below 0 end at the smallest width.
    EXPECT_FLOAT_EQ(width(), 300);
    bar->SetPercValue(-5, true);
    EXPECT_FLOAT_EQ(width(), 10);
}

TEST_F(WidgetTest, ANumberShownBeforeItsStartStays) {
    const Handle<Object> object = Object::Make("Number", Ground());
    object->SetActive(false);
    const Handle<TextMeshValueManagerUI> number = object->Add<TextMeshValueManagerUI>();
    number->textValue = Label("Label", object);
    number->hideOnStart = true;
    number->defValue = "0";
    // The object has been inactive so far, so its start comes only after this call. That start
    // must neither hide the number again nor put the default "0" in place of the "7".
    number->Show("7");
    Frames(2);
    EXPECT_TRUE(object->IsActive());
    EXPECT_EQ(number->textValue->Text(), "7");
}

TEST_F(WidgetTest, EventsOfAScenePutANumberOnACard) {
    const Handle<Object> card = Object::Make("Card", Ground());
    const Handle<TextMeshValueManagerUI> number = card->Add<TextMeshValueManagerUI>();
    number->textValue = Label("Label", card);
    // The second round passes an empty text: the card is shown again, but the number from the
    // first round stays.
    for (const char* text : {"5", ""}) {
        card->SetActive(false);
        platform::WiredCall{card, "Show", text}.Run();
        EXPECT_TRUE(card->IsActive());
        EXPECT_EQ(number->textValue->Text(), "5");
    }
}

} // namespace
