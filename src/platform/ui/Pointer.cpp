/*
 * Follows one press at a time, by button or finger, and turns it into calls for hovering,
 * pressing, clicking, dragging and the wheel. Take handles events as they arrive, and Refresh
 * looks again between them; both work on the one record_ that handlers are given. A press starts
 * in Press, gains followers once it is pulled far enough, and leaves through LetGo or Cancel,
 * which both finish with Forget. Hover has to come before a press or release, because these read
 * record_.Current. Handlers may change the scene, so objects are held by handles and looked up
 * again.
 */
#include "platform/ui/Pointer.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Scene.h"
#include "platform/ui/Button.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Focus.h"
#include "platform/ui/FocusScope.h"
#include "platform/ui/Handlers.h"
#include "platform/ui/Input.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>

namespace platform {

namespace {

// Pixels at 720 lines.
constexpr float DragThreshold = 6;
constexpr double DoubleClickSeconds = 0.35;

// An object that is merely inactive counts as gone too.
bool isGone(const Handle<Object>& object) {
    return !object || !object->IsActive();
}

// Those who want to follow a drag of this object now.
std::vector<DragFollowerLink> followersOf(const Object& object) {
    std::vector<DragFollowerLink> followers;
    for (const Handle<Component>& component : object.Components()) {
        if (!component->IsRunning()) continue;
        if (auto* handler = detail::CastTo<PointerDragHandler>(*component))
            followers.emplace_back(Handle<DragFollower>(handler));
        if (auto* source = detail::CastTo<DragSource>(*component))
            Guarded([&] { std::ranges::copy(source->FollowersOfDrag(), std::back_inserter(followers)); });
    }
    return followers;
}

// Each link is resolved just before its call, since an earlier follower may have removed a later
// one.
template <class Call>
void tell(const std::vector<DragFollowerLink>& followers, Call call) {
    for (const DragFollowerLink& link : followers)
        if (DragFollower* follower = link.Get()) Guarded([&] { call(*follower); });
}

} // namespace

bool Pointer::IsOver(const Object& object) const {
    return std::any_of(entered_.begin(), entered_.end(),
                       [&](const Handle<Object>& entered) { return entered == &object; });
}

void Pointer::Take(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (!EventSystem::IsInputOn()) {
        // Once the player may go on, what lies under the mouse then is meant.
        if (event.What == Kind::PointerMoved) position_ = event.Position;
        return;
    }
    bool isTouch =
        event.What == Kind::TouchBegan || event.What == Kind::TouchMoved || event.What == Kind::TouchEnded;
    // The first finger is the pointer.
    if (isTouch && finger_ != event.Finger && finger_ != -1) return;
    switch (event.What) {
    case Kind::PointerMoved:
        return MoveTo(event.Position);
    case Kind::PointerPressed:
        MoveTo(event.Position);
        return PressDown(event.Button);
    case Kind::PointerReleased:
        MoveTo(event.Position);
        return LetGo(event.Button);
    case Kind::Wheel:
        return Turn(event.Wheel);
    case Kind::TouchBegan:
        finger_ = event.Finger;
        // Set before the move, so that handlers which the move calls already see it.
        record_.IsTouch = true;
        MoveTo(event.Position);
        return PressDown(PointerButton::Left);
    case Kind::TouchMoved:
        return MoveTo(event.Position);
    case Kind::TouchEnded:
        MoveTo(event.Position);
        LetGo(PointerButton::Left);
        finger_ = -1;
        record_.IsTouch = false;
        // A finger that is gone is over nothing.
        position_ = {-1, -1};
        return Hover({});
    case Kind::FocusLost:
        // The release goes to another window.
        return Cancel();
    default:
        return;
    }
}

// When input goes off, the press is ended and everything is left once, on the change. While it is
// on, objects that have gone are dropped first, so that the new target is not dragged into a press
// that is over.
void Pointer::Refresh() {
    bool isOn = EventSystem::IsInputOn();
    if (!isOn && wasOn_) {
        Cancel();
        // Its end may go unseen.
        finger_ = -1;
        record_.IsTouch = false;
        Hover({});
    }
    if (isOn && !wasOn_) onSince_ = zub::Clock::Current().RealTime();
    wasOn_ = isOn;
    if (!isOn) return;
    DropWhatIsGone();
    // A negative x means that there is no pointer position yet, or that the finger has been
    // lifted.
    if (position_.x >= 0) Hover(ui_.FindTarget(position_));
    // Whoever comes late finds the pointer resting, perhaps.
    if (IsPulled() && GatherFollowers()) Drag();
}

// Matches the object that took the press, not its children or parents. The caller gets the live
// record, so setting IsAnswered on it holds back the click and a drag that has not begun.
PointerRecord* Pointer::PressOn(const Object& object) {
    return isHeld_ && record_.Pressed == &object ? &record_ : nullptr;
}

void Pointer::Carry(bool isCarrying) {
    if (UserInterface::Exists()) UserInterface::Current().Pointer().isCarrying_ = isCarrying;
}

bool Pointer::Carries(const Object& object) {
    if (!UserInterface::Exists()) return false;
    const Pointer& pointer = UserInterface::Current().Pointer();
    return pointer.isCarrying_ && pointer.record_.Dragged == &object;
}

void Pointer::MoveTo(Vector2 position) {
    record_.Delta = position - position_;
    record_.Position = position_ = position;
    Hover(ui_.FindTarget(position));
    // All followers hear of a movement here, those who have just joined too: they get OnBeginDrag
    // and then OnDrag.
    if (record_.Delta != Vector2{} && IsPulled()) {
        GatherFollowers();
        Drag();
    }
}

// Compares the old and new chains from target to root and calls just the difference. Going from
// one button to another in the same panel, the first is left and the second entered, while the
// panel hears nothing. An empty target leaves everything.
void Pointer::Hover(Handle<Object> target) {
    std::vector<Handle<Object>> now;
    for (Handle<Object> place = target; place; place = place->Parent()) now.push_back(place);
    // Stored before any handler runs, so IsOver already gives the new answer inside them.
    std::vector<Handle<Object>> before = std::exchange(entered_, now);
    record_.Current = target;
    auto isIn = [](const std::vector<Handle<Object>>& all, const Handle<Object>& one) {
        return std::find(all.begin(), all.end(), one) != all.end();
    };
    for (const Handle<Object>& left : before)
        if (!isIn(now, left))
            CallHandlers<HoverHandler>(left, [&](HoverHandler& h) { h.OnPointerExit(record_); });
    record_.Entered = target;
    for (const Handle<Object>& entered : now)
        if (!isIn(before, entered))
            CallHandlers<HoverHandler>(entered, [&](HoverHandler& h) { h.OnPointerEnter(record_); });
}

void Pointer::PressDown(PointerButton button) {
    // The same button pressed again while held is let through: it means that a release was missed.
    if (isHeld_ && button != record_.Button) return;
    // The release went elsewhere.
    Cancel();
    // A press that is swallowed here leaves nothing held, so its release does nothing either.
    if (!IsMeantForWhatWasThere()) Press(button);
}

void Pointer::Press(PointerButton button) {
    isHeld_ = true;
    record_.Button = button;
    record_.PressPosition = position_;
    record_.PressTarget = record_.Current;
    // The taker of the press and the taker of the drag are looked up separately and may differ: a
    // button inside a scroll view can take the press while the view takes the drag.
    record_.Pressed = FindHandler<PressHandler, PointerClickHandler>(record_.PressTarget);
    dragger_ = FindHandler<PointerDragHandler, DragSource>(record_.PressTarget);
    ui_.Focus().PointerPressed(record_.PressTarget);
    CallHandlers<PressHandler>(record_.Pressed, [&](PressHandler& h) { h.OnPointerDown(record_); });
}

void Pointer::PressAnew() {
    if (!isHeld_) return;
    const PointerButton button = record_.Button;
    const Vector2 start = record_.PressPosition;
    // Press notes position_ as the place of the press, so it is put back to the start for the
    // while.
    const Vector2 now = std::exchange(position_, start);
    Cancel();
    Hover(ui_.FindTarget(start));
    Press(button);
    // The way already gone counts: begun at x 100 and now at 130, the new press is pulled by 30 at
    // once.
    record_.Position = position_ = now;
}

// Once a drag has followers it goes on, even back at its start. Before that, an answered press
// can't become one.
bool Pointer::IsPulled() const {
    if (!isHeld_ || !dragger_) return false;
    if (IsDragging()) return true;
    if (record_.IsAnswered) return false;
    bool isAtOnce = false;
    CallHandlers<PointerDragHandler>(dragger_,
                                     [&](PointerDragHandler& h) { isAtOnce = isAtOnce || h.DragsAtOnce(); });
    // The threshold grows with the screen: 6 pixels at 720 lines are 12 at 1440.
    float threshold = isAtOnce ? 0 : DragThreshold * ui_.Screen().y / 720;
    float distance = (record_.Position - record_.PressPosition).Length();
    // The first test keeps a handler that drags at once from beginning without any movement.
    return distance > 0 && distance >= threshold;
}

bool Pointer::GatherFollowers() {
    std::vector<DragFollowerLink> added = followersOf(*dragger_);
    std::erase_if(added, [this](const DragFollowerLink& link) {
        // Kept followers are compared by pointer, so a DragSource must return the same one each
        // time; a fresh one would join as new on each call.
        return std::find(followers_.begin(), followers_.end(), link) != followers_.end();
    });
    if (added.empty()) return false;
    record_.Dragged = dragger_;
    // An object that drags itself keeps its press, so it can still be clicked at the end.
    if (record_.Pressed != dragger_) CancelPress();
    // Added before they are told, so that a cancel from within OnBeginDrag reaches them as well.
    followers_.insert(followers_.end(), added.begin(), added.end());
    tell(added, [this](DragFollower& follower) { follower.OnBeginDrag(record_); });
    return true;
}

void Pointer::Drag() {
    // Goes through a copy, since a handler may end the drag and empty the list.
    tell(std::vector(followers_), [this](DragFollower& follower) { follower.OnDrag(record_); });
}

// The order is release, click, end of drag, and then forgetting, as the handlers still need the
// record. If the dragged object has gone, the first step cancels everything and nothing is
// released.
void Pointer::LetGo(PointerButton button) {
    DropWhatIsGone();
    if (!isHeld_ || button != record_.Button) return;
    isHeld_ = isCarrying_ = false;
    CallHandlers<PressHandler>(record_.Pressed, [&](PressHandler& h) { h.OnPointerUp(record_); });
    // What is pressed, and whether it still wants the click, can have changed just now.
    Handle<Object> clicked = FindHandler<PressHandler, PointerClickHandler>(record_.Current);
    if (record_.Pressed && record_.Pressed == clicked && !record_.IsAnswered) Click();
    // The list is emptied first, so no follower is told of the end twice.
    tell(std::exchange(followers_, {}), [this](DragFollower& follower) { follower.OnEndDrag(record_); });
    Forget();
}

// Looks at the scene first, then the box, then the button itself. A click on something that was no
// button, or on a button still there, has not led away by the last test.
bool Pointer::HasClickedAway() const {
    if (!lastClickedScene_ || (wasInBox_ && isGone(lastClickedBox_))) return true;
    if (lastButtonsName_.empty() || !isGone(lastClicked_)) return false;
    // To where a row has gone from a list, the next one moves up: whoever clicks on means that one.
    const Handle<Object> now = FindHandler<PressHandler, PointerClickHandler>(record_.Current);
    // A button of the same name in the old place is taken for the next row's, and the press
    // counts.
    return !now || now->Name() != lastButtonsName_;
}

bool Pointer::IsMeantForWhatWasThere() const {
    if (lastClickTime_ < 0 || !HasClickedAway()) return false;
    // The time runs from when input came back, if that is later. After a click at 10.0 and input
    // on again at 11.0, a press at 11.2 is only 0.2 late and is swallowed if it is near the old
    // place.
    const double since = std::max(lastClickTime_, onSince_);
    return zub::Clock::Current().RealTime() - since < DoubleClickSeconds &&
           (position_ - lastClickPosition_).Length() < DragThreshold * ui_.Screen().y / 720;
}

// Quick clicks on one object count up: 1, 2, 3. All notes about the click are taken before the
// handlers run, as these may remove the object, its box or its scene.
void Pointer::Click() {
    double now = zub::Clock::Current().RealTime();
    bool isQuick = lastClicked_ == record_.Pressed && now - lastClickTime_ < DoubleClickSeconds;
    record_.ClickCount = isQuick ? record_.ClickCount + 1 : 1;
    lastClickTime_ = now;
    lastClickPosition_ = position_;
    lastClicked_ = record_.Pressed;
    lastClickedScene_ = record_.Pressed->GetScene();
    const Handle<FocusScope> box = record_.Pressed->InParents<FocusScope>();
    // Kept apart from the handle, because a box that has gone and no box at all would both leave
    // it empty.
    wasInBox_ = bool(box);
    lastClickedBox_ = box ? Handle<Object>(box->Owner()) : nullptr;
    lastButtonsName_ = record_.Pressed->Get<Button>() ? record_.Pressed->Name() : "";
    CallHandlers<PointerClickHandler>(record_.Pressed,
                                      [&](PointerClickHandler& h) { h.OnPointerClick(record_); });
}

// A dragged object that has gone ends everything. If just the pressed one has gone, the button
// stays held and another object can still take the drag.
void Pointer::DropWhatIsGone() {
    if (!isHeld_) return;
    if (IsDragging() && isGone(record_.Dragged)) return Cancel();
    if (isGone(record_.Pressed)) CancelPress();
}

void Pointer::CancelPress() {
    // Emptied before the calls, so a press is cancelled once even if a handler leads back here.
    Handle<Object> pressed = std::exchange(record_.Pressed, {});
    if (!pressed) return;
    // Also those who are hidden.
    for (const Handle<Component>& component : pressed->Components())
        if (auto* handler = component ? detail::CastTo<PressHandler>(*component) : nullptr)
            Guarded([&] { handler->OnPointerCancelled(record_); });
}

// Does nothing when no press is held, so callers need not check.
void Pointer::Cancel() {
    if (!isHeld_) return;
    isHeld_ = isCarrying_ = false;
    CancelPress();
    tell(std::exchange(followers_, {}),
         [this](DragFollower& follower) { follower.OnDragCancelled(record_); });
    Forget();
}

// Button, places and ClickCount stay; Click needs the old count to tell a double click.
void Pointer::Forget() {
    record_.Pressed = record_.PressTarget = record_.Dragged = dragger_ = {};
    record_.IsAnswered = false;
}

void Pointer::Turn(Vector2 notches) {
    record_.Wheel = notches;
    CallHandlers<WheelHandler>(FindHandler<WheelHandler>(record_.Current),
                               [&](WheelHandler& h) { h.OnWheel(record_); });
    // Cleared so that later events do not carry old notches.
    record_.Wheel = {};
}

} // namespace platform
