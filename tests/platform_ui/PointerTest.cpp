/*
 * Checks which object the pointer means and which handlers are called in which order. A Witness
 * writes a word for each call through note() into the list of the running Pointing fixture, and a
 * test compares the words joined by blanks. Notes() hands out what has gathered and empties the
 * list, so each comparison covers just the steps since the last one. Mouse, touch and focus events
 * go in through the fixture's helpers, and some effects show only after a Frame().
 */
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/Input.h"
#include "platform/ui/ScrollView.h"
#include "support/ScreenFixture.h"

using namespace platform;

namespace {

// Points to the list of the running fixture, as components have no other way to reach it. It is
// null between tests.
std::vector<std::string>* notes = nullptr;

void note(const std::string& what) {
    if (notes) notes->push_back(what);
}

// Tells everything that the pointer does to its object.
class Witness : public Component,
                public PressHandler,
                public PointerClickHandler,
                public PointerDragHandler,
                public HoverHandler,
                public WheelHandler {
public:
    void OnPointerDown(PointerRecord&) override { note("down"); }
    void OnPointerUp(PointerRecord&) override { note("up"); }
    void OnPointerCancelled(PointerRecord&) override { note("cancelled"); }
    void OnPointerClick(PointerRecord&) override { note("click"); }
    void OnBeginDrag(PointerRecord&) override { note("begin"); }
    void OnDrag(PointerRecord&) override {
        // A run of moves counts as one word, so the tests do not depend on how many steps Drag
        // makes.
        if (notes->empty() || notes->back() != "drag") note("drag");
    }
    void OnEndDrag(PointerRecord&) override { note("end"); }
    void OnDragCancelled(PointerRecord&) override { note("dropped"); }
    void OnPointerEnter(PointerRecord&) override { note("enter"); }
    void OnPointerExit(PointerRecord&) override { note("exit"); }
    void OnWheel(PointerRecord& record) override { note("wheel" + std::to_string(int(record.Wheel.y))); }
};

class Pointing : public ScreenFixture {
protected:
    Pointing() { notes = &Noted; }
    // Runs before the base class takes its list down, so an object that is destroyed later finds
    // null in note() and writes nothing.
    ~Pointing() override { notes = nullptr; }

    // A square of 100 units in the middle of the screen, moved by this much.
    Object& Square(const std::string& name, Vector2 offset = {}, Handle<Object> parent = {}) {
        // The box keeps its default size, which gives the 100 units; without a parent it goes on
        // the ground canvas.
        Handle<Object> square = Object::Make(name, parent ? parent : Handle<Object>(Ground()));
        square->Box().SetAnchoredPosition(offset);
        square->Add<Image>();
        return *square;
    }
};

} // namespace

TEST_F(Pointing, ReleaseThenClickThenEndOfDrag) {
    Object& square = Square("Square");
    square.Add<Witness>();
    Click("Square");
    EXPECT_EQ(Notes(), "enter down up click");
    Vector2 middle = MiddleOf(square);
    Drag(middle, middle + Vector2{30, 0});
    // The pointer is still on the square, so no "enter" comes. After 30 units it is released over
    // the same object, and the drag does not cost the click.
    EXPECT_EQ(Notes(), "down begin drag up click end");
    // The pressed object is told wherever the pointer goes.
    Drag(middle, middle + Vector2{300, 0});
    // 300 units lead far beyond the edge at 50: the release is still told, but there is no click.
    EXPECT_EQ(Notes(), "down exit begin drag up end");
    // The pointer is off the square here, so this turn leaves no note.
    Wheel(2);
    PointAt(middle);
    Wheel(2);
    EXPECT_EQ(Notes(), "enter wheel2");
}

TEST_F(Pointing, WhoTakesTheDragTakesTheClickAway) {
    Object& outer = Square("Outer");
    outer.Add<Witness>();
    Object& button = Put("button", outer);
    int clicks = 0;
    button.Need<Button>().OnClick.Add([&] { ++clicks; });
    Click("button");
    EXPECT_EQ(clicks, 1);
    // Drops what the first click told the outer square.
    Notes();
    Vector2 middle = MiddleOf(button);
    Drag(middle, middle + Vector2{20, 0});
    EXPECT_EQ(clicks, 1);
    // The press belongs to the button and the drag to the square around it, so the square hears
    // neither down nor up. Since the two differ, the button loses its click.
    EXPECT_EQ(Notes(), "begin drag end");
}

TEST_F(Pointing, ButtonSwitchedOffAtReleaseIsNotClicked) {
    Object& object = Put("button");
    Button& button = object.Need<Button>();
    struct SwitchOff : Component, PressHandler {
        // Runs between the release and the click, so the button has to look at its state again
        // before it calls OnClick.
        void OnPointerUp(PointerRecord&) override { Owner().Need<Button>().SetInteractable(false); }
    };
    int clicks = 0;
    button.OnClick.Add([&] { ++clicks; });
    object.Add<SwitchOff>();
    Click("button");
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(button.State(), ControlState::Disabled);
}

TEST_F(Pointing, WiredListenersStayWhenOthersAreReplaced) {
    Object& object = Put("button");
    Object& lamp = Square("Lamp", {300, 0});
    Button& button = object.Need<Button>();
    button.OnClick.Wire({lamp, "Hide", ""});
    button.OnClick.Add([] { note("first"); });
    // Replaces the listener added in code, so "first" is not noted. "dark" also shows the order:
    // the wired Hide has put the lamp out before this one runs.
    button.OnClick.ReplaceAll([&] { note(lamp.IsActive() ? "lit" : "dark"); });
    Click("button");
    EXPECT_EQ(Notes(), "dark");
    EXPECT_EQ(button.OnClick.WiredCount(), 1);
}

TEST_F(Pointing, TopmostThatBlocksIsMeant) {
    Object& below = Square("Below");
    Object& above = Square("Above");
    below.Add<Witness>();
    above.Add<CanvasGroup>();
    CanvasGroup& group = above.Need<CanvasGroup>();
    struct Case {
        const char* What;
        std::function<void()> Arrange;
        bool IsBelowMeant;
    };
    // The cases build on each other and must stay in this order, as each changes what the one
    // before has left. "Above" covers "Below" because it was made later.
    const Case cases[] = {
        {"covered", [] {}, false},
        {"unseen things still stop the pointer", [&] { group.SetAlpha(0); }, false},
        {"a group lets it through", [&] { group.BlocksPointer = false; }, true},
        {"covered again", [&] { group.BlocksPointer = true; }, false},
        {"so does the graphic itself", [&] { above.Need<Image>().BlocksPointer = false; }, true},
        {"a mask cuts off what reaches out of it",
         [&] {
             // Blocks again, so that the mask alone can explain the result. The frame spans 350 to
             // 450 right of the middle, and the point asked for lies at 0.
             above.Need<Image>().BlocksPointer = true;
             Object& frame = Square("Frame", {400, 0});
             frame.Add<Mask>();
             above.SetParent(frame);
         },
         true},
    };
    for (const Case& one : cases) {
        one.Arrange();
        Frame();
        EXPECT_EQ(Ui.FindTarget(MiddleOf(below)) == &below, one.IsBelowMeant) << one.What;
    }
}

TEST_F(Pointing, WorldIsReachedWhereNoWidgetIs) {
    Handle<Object> card = Object::Make("Card");
    card->Add<Witness>();
    // Gives the card for any place, even under the square, so the lone "exit" further down shows
    // that a widget goes before the world.
    Ui.FindInWorld = [&](Vector2) { return card; };
    Square("Square");
    Click({30, 30});
    EXPECT_EQ(Notes(), "enter down up click");
    PointAt("Square");
    EXPECT_EQ(Notes(), "exit");
}

TEST_F(Pointing, EventSystemsLockThePlayerOut) {
    Object& square = Square("Square");
    square.Add<Witness>();
    Handle<Object> system = Object::Make("EventSystem");
    system->Add<EventSystem>();
    Frame();
    PointAt("Square");
    PressDown();
    // Switched off while the button is held: the press ends with "cancelled" and not with "up",
    // and the click after it arrives nowhere.
    system->SetActive(false);
    LetGo();
    Click("Square");
    // Nothing may come of what was held, and nothing more arrives.
    EXPECT_EQ(Notes(), "enter down cancelled exit");
    // Moves away first, or switching on again would find the pointer over the square.
    PointAt({30, 30});
    system->SetActive(true);
    Frame();
    EXPECT_EQ(Notes(), "");
    Click("Square");
    EXPECT_EQ(Notes(), "enter down up click");
}

TEST_F(Pointing, WhatBeginsEndsThoughItsObjectIsHidden) {
    Object& square = Square("Square");
    square.Add<Witness>();
    const Vector2 middle = MiddleOf(square);
    PointAt(middle);
    PressDown();
    // One button at a time.
    PressDown(PointerButton::Right);
    LetGo(PointerButton::Right);
    PointAt(middle + Vector2{20, 0});
    EXPECT_EQ(Notes(), "enter down begin drag");
    square.SetActive(false);
    // Hiding is noticed with the next frame. Both the press and the drag are then called off, and
    // no "exit" follows.
    Frame();
    EXPECT_EQ(Notes(), "cancelled dropped");
    square.SetActive(true);
    PointAt(middle);
    // The press was called off already, so this release brings neither "up" nor "click".
    LetGo();
    EXPECT_EQ(Notes(), "enter");
    // The release went to another window.
    PressDown();
    // No release will come after this, so the press has to be ended here.
    Send({InputEvent::Kind::FocusLost});
    EXPECT_EQ(Notes(), "down cancelled");
}

TEST_F(Pointing, HandlersMayDestroyWhatTheyBelongTo) {
    Object& object = Put("button");
    Handle<Object> handle(object);
    int after = 0;
    // The handle is captured by value. The count is raised after Destroy() through the lambda's
    // own captures, so the listener has to outlive the call that destroys its button.
    object.Need<Button>().OnClick.Add([&, handle] {
        handle->Destroy();
        ++after;
    });
    Click("button");
    Frames(2);
    EXPECT_EQ(after, 1);
    EXPECT_FALSE(handle);
    EXPECT_TRUE(Errors.empty());
}

TEST_F(Pointing, FailingHandlerEndsOnlyItsOwnCall) {
    struct Faulty : Component, PointerClickHandler {
        void OnPointerClick(PointerRecord&) override { throw std::runtime_error("broken"); }
    };
    Object& square = Square("Square");
    // Added before the Witness, so that the "click" noted there shows that the exception did not
    // stop the rest. It ends up as one entry in Errors.
    square.Add<Faulty>();
    square.Add<Witness>();
    Click("Square");
    EXPECT_EQ(Notes(), "enter down up click");
    EXPECT_EQ(Errors.size(), 1u);
}

TEST_F(Pointing, TheSecondHalfOfADoubleClickDoesNotReachWhatLayBelow) {
    Object& square = Square("Square");
    square.Add<Witness>();
    Object& button = Put("button");
    button.Need<Button>().OnClick.Add([&] { button.SetActive(false); });
    const Vector2 place = MiddleOf(button);
    Click(place);
    Notes();
    Click(place);
    // The pointer may enter the square, but the press must not arrive.
    EXPECT_THAT(Notes(), testing::AnyOf("", "enter")) << "cards answer to the press";
    // Lets 30 * 0.02 = 0.6 seconds pass, after which a click on the same place counts as a new
    // one.
    Frames(30, 0.02);
    Click(place);
    EXPECT_EQ(Notes(), "down up click");

    // In a list the next row is meant, which has moved up.
    Object& next = Put("button");
    next.Need<Button>().OnClick.Add([&] { next.SetActive(false); });
    button.SetActive(true);
    Click(place);
    Click(place);
    EXPECT_FALSE(button.IsActive() || next.IsActive());
}

TEST_F(Pointing, FingerClicksAndLeavesNothingHovered) {
    Object& square = Square("Square");
    square.Add<Witness>();
    const Input& input = Input::Current();
    InputEvent touch{InputEvent::Kind::TouchBegan, MiddleOf(square)};
    touch.Finger = 7;
    Send(touch);
    EXPECT_EQ(input.TouchCount(), 1);
    EXPECT_EQ(input.Touches()[0].State, Touch::Phase::Began);
    touch.What = InputEvent::Kind::TouchEnded;
    Send(touch);
    // The "exit" comes with the lifting, as a finger that is gone points at nothing.
    EXPECT_EQ(Notes(), "enter down up click exit");
    // Ended touches are cleared away with the frame, so the count is asked after it.
    Frame();
    EXPECT_EQ(input.TouchCount(), 0);
    Click("Square");
    EXPECT_EQ(input.TouchCount(), 0);

    // A finger that goes while the player is locked out leaves the place to the next one.
    Handle<Object> system = Object::Make("EventSystem");
    system->Add<EventSystem>();
    touch.What = InputEvent::Kind::TouchBegan;
    Send(touch);
    system->SetActive(false);
    touch.What = InputEvent::Kind::TouchEnded;
    Send(touch);
    system->SetActive(true);
    Notes();
    // Starts from a fresh event, so the finger has to be set again.
    touch = {InputEvent::Kind::TouchBegan, MiddleOf(square)};
    touch.Finger = 8;
    Send(touch);
    EXPECT_EQ(Notes(), "enter down");
}
