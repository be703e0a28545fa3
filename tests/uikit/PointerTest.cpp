/*
 * Plays presses, moves and releases of the pointer over objects in front of a camera and checks
 * which handlers answer. World points become pixels through PixelOf, the pointer calls of the
 * fixture act on them, and a FlexEventTrigger on the card passes the gestures on. Handlers append
 * to the shared list Noted. Notes returns that list as one line and empties it, so each check sees
 * just what happened since the last one, and a bare call throws away notes a test does not care
 * for. The drag tests cover two ways of dragging: a DragController with DragInfo, and a
 * DragHandler with a DragObjectHelper.
 */
#include "platform/world/Camera.h"
#include "platform/world/Collider.h"
#include "platform/world/MeshRenderer.h"
#include "support/ScreenFixture.h"
#include "uikit/input/DragArrowHelper.h"
#include "uikit/input/DragController.h"
#include "uikit/input/DragObjectHelper.h"
#include "uikit/input/FlexEventTrigger.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Handle;
using platform::Object;
using platform::PointerButton;
using platform::Vector2;
using platform::Vector3;

namespace {

// A table seen from the front: one unit is 36 pixels, the middle of the screen is 0,0.
class PointerTest : public ScreenFixture {
protected:
    PointerTest() {
        const Handle<Object> camera = Object::Make("Camera");
        camera->SetTag("MainCamera");
        // At a distance of 10, half of the 90 degrees covers 10 * tan(45) = 10 units. The full
        // angle covers 20 units, or 720 pixels at 36 each.
        camera->Place().SetPosition({0, 0, -10});
        camera->Add<platform::Camera>()->SetFieldOfView(90);
        Card = Thing("Card", {0, 0, 0});
        Trigger = Card->Add<FlexEventTrigger>();
        Frame();
    }

    Handle<Object> Thing(std::string name, Vector3 position) {
        const Handle<Object> thing = Object::Make(std::move(name));
        thing->Place().SetPosition(position);
        // The box reaches one unit to each side, so a pointer moved by half a unit is still over
        // the same object.
        thing->Add<platform::BoxCollider>()->Size = {2, 2, 0};
        return thing;
    }
    Vector2 PixelOf(Vector3 point) { return platform::Camera::Main()->ToScreen(point).Flat(); }
    // The action adds what was said and the name of the object it is called with, such as
    // "left:Card".
    ObjectAction Say(std::string what) {
        return [this, what](Handle<Object> object) { Noted.push_back(what + ":" + object->Name()); };
    }

    // Notes the drags it is told of.
    struct NotedDrag : IFlexDrag {
        // Holds a reference to the list and not a copy, so the list has to outlive the drag.
        // OnDrag notes nothing, because the number of moves would otherwise show up in the
        // expected text.
        explicit NotedDrag(std::vector<std::string>& notes) : Notes(notes) {}
        void OnBeginDrag(platform::PointerRecord&) override { Notes.push_back("begin"); }
        void OnEndDrag(platform::PointerRecord&) override { Notes.push_back("end"); }
        void OnDrag(platform::PointerRecord&) override {}
        std::vector<std::string>& Notes;
    };

    Handle<Object> Card;
    Handle<FlexEventTrigger> Trigger;
};

TEST_F(PointerTest, GesturesFollowFromTheHandlers) {
    const auto drag = std::make_shared<NotedDrag>(Noted);
    struct Case {
        const char* Name;
        FlexHandlerList Handlers;
        // The notes expected at the press, after a long hold, at a quick release, and for a press
        // that moves before it is let go.
        const char *OnPress, *WhenHeld, *WhenReleased, *WhenDragged;
    };
    // A lone click handler answers at the press. As soon as a right click or a drag is possible
    // too, the left click waits for the release, because the press alone does not tell which
    // gesture it will be.
    const Case cases[] = {
        {"Click", FlexEvents::Click(Say("left")), "left:Card", "", "", ""},
        {"Clicks", FlexEvents::Clicks(Say("left"), Say("right")), "", "right:Card", "left:Card", "left:Card"},
        {"ClickDrag", FlexEvents::ClickDrag(Say("left"), drag), "", "", "left:Card", "begin end"},
        {"ClicksAndDrag", FlexEvents::ClicksAndDrag(Say("left"), Say("right"), drag), "", "right:Card",
         "left:Card", "begin end"},
        {"Empty", FlexEvents::Empty(), "", "", "", ""},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.Name);
        Trigger->SetHandlers(one.Handlers);
        PointAt(PixelOf({}));
        PressDown();
        EXPECT_EQ(Notes(), one.OnPress);
        LetGo();
        EXPECT_EQ(Notes(), one.WhenReleased);

        // The note of the press was checked above and is dropped here. Twelve frames of 0.1
        // seconds hold the button for 1.2 seconds, and the right click must come just once in that
        // time.
        PressDown();
        Notes();
        Frames(12, 0.1);
        EXPECT_EQ(Notes(), one.WhenHeld);
        LetGo();
        // A hold that has counted as a right click uses up the press, so the release stays silent.
        // Without a right click handler, a late release is still a left click.
        EXPECT_EQ(Notes(), *one.WhenHeld ? "" : one.WhenReleased);

        PressDown();
        Notes();
        // Half a unit is 18 pixels each way, enough to begin a drag. Handlers without a drag treat
        // the release as the usual click.
        PointAt(PixelOf({0.5f, 0.5f, 0}));
        LetGo();
        EXPECT_EQ(Notes(), one.WhenDragged);
    }
}

TEST_F(PointerTest, OtherButtonsAndSwitchedOffObjects) {
    Trigger->SetHandlers(FlexEvents::Clicks(Say("left"), Say("right")));
    PointAt(PixelOf({}));
    // The right button answers at the press, with no need to hold it.
    PressDown(PointerButton::Right);
    EXPECT_EQ(Notes(), "right:Card");
    LetGo(PointerButton::Right);
    PressDown(PointerButton::Middle);
    LetGo(PointerButton::Middle);
    EXPECT_EQ(Notes(), "") << "the middle button never clicks on release";
    Trigger->InvokeLeftClick();
    EXPECT_EQ(Notes(), "left:Card");
    // The switch silences direct calls as well as those that come from the pointer.
    Trigger->eventsEnabled = false;
    Trigger->InvokeLeftClick();
    Click(PixelOf({}));
    EXPECT_EQ(Notes(), "");
    // Without handlers the card lets the pointer through.
    Trigger->SetHandlers(FlexEvents::Empty());
    EXPECT_FALSE(Card->Get<platform::Collider>()->IsEnabled());
}

TEST_F(PointerTest, ACardIsDraggedToAZoneOrGoesBack) {
    const Handle<Object> table = Object::Make("Table");
    table->Add<platform::MeshRenderer>();
    const Handle<DragController> controller = table->Add<DragController>();
    controller->DragPlane = table->Add<InfinitePlane>();
    controller->RotationSpeed = 10;
    controller->RotationValue = 20;
    const Handle<DragInfo> info = table->Add<DragInfo>();
    for (const char* name : {"Left", "Right"}) {
        // The zones lie one unit behind the card, 11 from the camera. Seen on the card's plane, x
        // 4 and y 3 shrink by 10/11 to about 3.64 and 2.73, which is why the drags below aim at
        // 3.6 and 2.7.
        const Handle<DropZone> zone = Thing(name, {*name == 'L' ? -4.f : 4.f, 3, 1})->Add<DropZone>();
        // Capturing the pointer is enough, since the names are string literals and outlive the
        // loop.
        zone->OnDragEnter.Add([this, name] { Noted.push_back(std::string("enter") + name); });
        zone->OnDragExit.Add([this, name] { Noted.push_back(std::string("exit") + name); });
        // Zones begin switched off. A drag switches them on and its end switches them off again.
        zone->Owner().SetActive(false);
        info->DropZones.push_back(zone);
    }
    Trigger->SetHandlers(FlexEvents::Drag(
        info, [this] { Noted.push_back("drop"); }, Handle<IDragListener>(controller)));

    // Presses wherever the card stands now and leaves the button down, so the caller can look at
    // the state in the middle of a drag before letting go.
    const auto dragTo = [&](std::vector<Vector3> points) {
        PointAt(PixelOf(Card->Place().Position()));
        PressDown();
        for (Vector3 point : points) PointAt(PixelOf(point));
    };
    dragTo({{1, 1, 0}, {2, 0, 0}});
    EXPECT_TRUE(controller->IsDragging());
    EXPECT_TRUE(info->DropZones[0]->Owner().IsActive());
    EXPECT_TRUE(IsNear(Card->Place().Position(), {2, 0, 0}, 0.05f));
    EXPECT_FALSE(IsNear(Card->Place().Euler(), {})) << "it leans over";
    // No zone is under the pointer, so the drop action is not called and the card regains both its
    // place and its rotation.
    LetGo();
    EXPECT_EQ(Notes(), "");
    EXPECT_TRUE(IsNear(Card->Place().Position(), {})) << "it goes back";
    EXPECT_TRUE(IsNear(Card->Place().Euler(), {}));
    EXPECT_FALSE(info->DropZones[0]->Owner().IsActive());

    dragTo({{1, 1, 0}, {-3.6f, 2.7f, 0}, {3.6f, 2.7f, 0}});
    LetGo();
    // The zone is told of the exit before the drop action runs, also when the card is dropped on
    // it.
    EXPECT_EQ(Notes(), "enterLeft exitLeft enterRight exitRight drop");

    dragTo({{1, 1, 0}, {-3.6f, 2.7f, 0}});
    // Losing the card in the middle of a drag ends the drag within a frame: the zone hears its
    // exit, no drop follows, and the zones are switched off.
    Card->Destroy();
    Frame();
    EXPECT_EQ(Notes(), "enterLeft exitLeft");
    EXPECT_FALSE(controller->IsDragging());
    EXPECT_FALSE(info->DropZones[0]->Owner().IsActive());
}

TEST_F(PointerTest, HandlersMayArriveWhileTheCardIsPulled) {
    const auto drag = std::make_shared<NotedDrag>(Noted), other = std::make_shared<NotedDrag>(Noted);
    Trigger->SetHandlers(FlexEvents::Clicks(Say("left"), Say("right")));
    PointAt(PixelOf({}));
    PressDown();
    PointAt(PixelOf({0.5f, 0.5f, 0}));
    EXPECT_EQ(Notes(), "");
    // The button is already down and has moved, so the new drag begins in the next frame without
    // another move of the pointer.
    Trigger->SetHandlers(FlexEvents::ClickDrag(Say("left"), drag));
    Frame();
    EXPECT_EQ(Notes(), "begin");
    // The first one hears its end even though its time is over.
    Trigger->SetHandlers(FlexEvents::ClickDrag(Say("left"), other));
    Frame();
    EXPECT_EQ(Notes(), "begin");
    LetGo();
    EXPECT_EQ(Notes(), "end end");
    // A press that has already counted as a click is no drag any more.
    Trigger->SetHandlers(FlexEvents::Click(Say("left")));
    PressDown();
    Trigger->SetHandlers(FlexEvents::ClickDrag(Say("left"), drag));
    PointAt(PixelOf({}));
    LetGo();
    // The one note comes from the press. Neither the move nor the release adds a drag or a second
    // click.
    EXPECT_EQ(Notes(), "left:Card");
}

TEST_F(PointerTest, AHandlerTellsItsZonesAndHelpers) {
    const Handle<Object> table = Object::Make("Table");
    table->Add<platform::MeshRenderer>();
    const Handle<DragHandler> handler = table->Add<DragHandler>();
    const Handle<DragObjectHelper> helper = table->Add<DragObjectHelper>();
    helper->dragPlane = table->Add<InfinitePlane>();
    helper->dragHandler = handler;
    const Handle<Object> zone = Thing("Zone", {4, 3, 1});
    handler->dropZones = {zone};
    handler->SetDropZoneActive(false);
    // The inner function takes whatever arguments an event passes, so one helper fits events of
    // different kinds.
    const auto note = [this](const char* what) { return [this, what](auto...) { Noted.push_back(what); }; };
    handler->OnDragStopped.Add(note("stopped"));
    handler->OnDrop.Add(note("drop"));
    handler->OnNoDrop.Add(note("nodrop"));
    zone->Add<DropZone>()->OnDrop.Add(note("zone.drop"));
    Card->Add<DragTarget>()->onDrop.Add(note("card.drop"));
    Trigger->triggers = {handler};
    Frame();

    const auto drag = [&](std::vector<Vector3> points) {
        PointAt(PixelOf(Card->Place().Position()));
        PressDown();
        for (Vector3 point : points) PointAt(PixelOf(point));
        LetGo();
    };
    drag({{1, 0, 0}, {2, 0, 0}});
    EXPECT_EQ(Notes(), "stopped nodrop");
    EXPECT_TRUE(IsNear(Card->Place().Position(), {}));
    drag({{1, 0, 0}, {3.6f, 2.7f, 0}});
    // Card and zone hear of the drop before the handler reports the stop and then the drop. The
    // card stays where it was let go.
    EXPECT_EQ(Notes(), "card.drop zone.drop stopped drop");
    EXPECT_TRUE(IsNear(Card->Place().Position(), {3.6f, 2.7f, 0}, 0.05f));

    PointAt(PixelOf(Card->Place().Position()));
    PressDown();
    PointAt(PixelOf({1, 0, 0}));
    EXPECT_TRUE(zone->IsActive());
    Card->Destroy();
    Frame();
    EXPECT_FALSE(zone->IsActive());
    // Drops whatever the destroyed card caused, so the next check proves that the release itself
    // adds nothing.
    Notes();
    LetGo();
    EXPECT_EQ(Notes(), "");
}

TEST_F(PointerTest, ScenesCanWireTheHelperOfADragThemselves) {
    const Handle<DragHandler> handler = Object::Make("Table")->Add<DragHandler>();
    const Handle<Object> hand = Object::Make("Hand");
    hand->Add<platform::MeshRenderer>();
    const Handle<DragObjectHelper> helper = hand->Add<DragObjectHelper>();
    helper->dragPlane = hand->Add<InfinitePlane>();
    helper->dragHandler = handler;
    // The helper no longer connects itself to the handler, so the three calls below have to do it,
    // by object and method name. Without the last one the card would not return after a drag that
    // ends outside a zone.
    helper->autoInit = false;
    handler->OnDragStarted.Wire({hand, "OnBeginDrag", ""});
    handler->OnDragging.Wire({hand, "OnDragging", "", &zub::TypeOf<Vector2>()});
    handler->OnNoDrop.Wire({hand, "ResetDragTarget", ""});
    Trigger->triggers = {handler};
    Frame();

    PointAt(PixelOf({0, 0, 0}));
    PressDown();
    PointAt(PixelOf({1, 0, 0}));
    PointAt(PixelOf({2, 1, 0}));
    EXPECT_TRUE(IsNear(Card->Place().Position(), {2, 1, 0}));
    LetGo();
    EXPECT_TRUE(IsNear(Card->Place().Position(), {}));
}

TEST_F(PointerTest, ArrowsAreSpreadAlongTheirWay) {
    const Handle<ThreePointLine> line = Object::Make("Line")->Add<ThreePointLine>();
    line->arrowPrefab = Object::Make("Arrow");
    line->p2Offset = {0, 1, 0};
    // The number of arrows grows with the length, but even a line of 0.2 gets two.
    for (const auto& [length, count] : {std::pair(3.f, 6u), {0.2f, 2u}, {1.25f, 2u}, {1.75f, 4u}}) {
        line->SetPoints({}, {length, 0, 0});
        Frame();
        EXPECT_EQ(line->Arrows().size(), count) << length;
    }
    line->SetPoints({}, {4, 0, 0});
    // The middle point is (2, 0, 0) plus the offset, so (2, 1, 0). The way runs straight to it and
    // on to the end, so a quarter is half of the first stretch: (1, 0.5, 0). Values above 1 stay
    // at the end.
    EXPECT_TRUE(IsNear(line->LerpPos(0.25f), {1, 0.5f, 0}));
    EXPECT_TRUE(IsNear(line->LerpPos(2), {4, 0, 0}));
    line->Clear();
    EXPECT_TRUE(line->Arrows().empty());
}

} // namespace
