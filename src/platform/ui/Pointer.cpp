#include "platform/ui/Pointer.h"

#include "foundation/Clock.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Focus.h"
#include "platform/ui/Handlers.h"
#include "platform/ui/Input.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>

namespace platform {

namespace {

// Pixels at 720 lines.
constexpr float DragThreshold = 6;
constexpr double DoubleClickSeconds = 0.35;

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
        presses_[0].Record.IsTouch = true;
        MoveTo(event.Position);
        return PressDown(PointerButton::Left);
    case Kind::TouchMoved:
        return MoveTo(event.Position);
    case Kind::TouchEnded:
        MoveTo(event.Position);
        LetGo(PointerButton::Left);
        finger_ = -1;
        presses_[0].Record.IsTouch = false;
        // A finger that is gone is over nothing.
        position_ = {-1, -1};
        return Hover({});
    default:
        return;
    }
}

void Pointer::Refresh() {
    bool isOn = EventSystem::IsInputOn();
    if (!isOn && wasOn_) CancelAll();
    wasOn_ = isOn;
    if (isOn && position_.x >= 0) Hover(ui_.FindTarget(position_));
}

void Pointer::CancelAll() {
    for (Press& press : presses_) {
        PointerRecord& record = press.Record;
        if (press.IsHeld)
            CallHandlers<PressHandler>(record.Pressed, [&](PressHandler& h) { h.OnPointerUp(record); });
        if (record.Dragged)
            CallHandlers<DragHandler>(record.Dragged, [&](DragHandler& h) { h.OnEndDrag(record); });
        press.IsHeld = false;
        record.Pressed = record.PressTarget = record.Dragged = press.Dragger = {};
    }
    // Its end may go unseen.
    finger_ = -1;
    presses_[0].Record.IsTouch = false;
    Hover({});
}

void Pointer::MoveTo(Vector2 position) {
    Vector2 delta = position - position_;
    position_ = position;
    Hover(ui_.FindTarget(position));
    for (Press& press : presses_) {
        press.Record.Position = position;
        press.Record.Delta = delta;
        if (press.IsHeld && delta != Vector2{}) Drag(press);
    }
}

void Pointer::Hover(Handle<Object> target) {
    std::vector<Handle<Object>> now;
    for (Handle<Object> place = target; place; place = place->Parent()) now.push_back(place);
    std::vector<Handle<Object>> before = std::exchange(entered_, now);
    PointerRecord& record = presses_[0].Record;
    for (Press& press : presses_) press.Record.Current = target;
    auto isIn = [](const std::vector<Handle<Object>>& all, const Handle<Object>& one) {
        return std::find(all.begin(), all.end(), one) != all.end();
    };
    for (const Handle<Object>& left : before)
        if (!isIn(now, left))
            CallHandlers<HoverHandler>(left, [&](HoverHandler& h) { h.OnPointerExit(record); });
    for (Press& press : presses_) press.Record.Entered = target;
    for (const Handle<Object>& entered : now)
        if (!isIn(before, entered))
            CallHandlers<HoverHandler>(entered, [&](HoverHandler& h) { h.OnPointerEnter(record); });
}

void Pointer::PressDown(PointerButton button) {
    Press& press = PressOf(button);
    PointerRecord& record = press.Record;
    press.IsHeld = true;
    record.Button = button;
    record.Position = record.PressPosition = position_;
    record.PressTarget = record.Current;
    record.Dragged = {};
    record.Pressed = FindHandler<PressHandler, ClickHandler>(record.PressTarget);
    press.Dragger = FindHandler<DragHandler>(record.PressTarget);
    ui_.Focus().PointerPressed(record.PressTarget);
    CallHandlers<PressHandler>(record.Pressed, [&](PressHandler& h) { h.OnPointerDown(record); });
}

void Pointer::Drag(Press& press) {
    PointerRecord& record = press.Record;
    if (!record.Dragged) {
        if (!press.Dragger) return;
        bool isAtOnce = false;
        CallHandlers<DragHandler>(press.Dragger,
                                  [&](DragHandler& h) { isAtOnce = isAtOnce || h.DragsAtOnce(); });
        float threshold = isAtOnce ? 0 : DragThreshold * ui_.Screen().y / 720;
        if ((record.Position - record.PressPosition).Length() < threshold) return;
        BeginDrag(press);
    }
    CallHandlers<DragHandler>(record.Dragged, [&](DragHandler& h) { h.OnDrag(record); });
}

void Pointer::BeginDrag(Press& press) {
    PointerRecord& record = press.Record;
    record.Dragged = press.Dragger;
    if (record.Pressed && record.Pressed != record.Dragged) {
        CallHandlers<PressHandler>(record.Pressed, [&](PressHandler& h) { h.OnPointerUp(record); });
        record.Pressed = {};
    }
    CallHandlers<DragHandler>(record.Dragged, [&](DragHandler& h) { h.OnBeginDrag(record); });
}

void Pointer::LetGo(PointerButton button) {
    Press& press = PressOf(button);
    PointerRecord& record = press.Record;
    if (!press.IsHeld) return;
    press.IsHeld = false;
    CallHandlers<PressHandler>(record.Pressed, [&](PressHandler& h) { h.OnPointerUp(record); });
    // What is pressed, and whether it still wants the click, can have changed just now.
    Handle<Object> clicked = FindHandler<PressHandler, ClickHandler>(record.Current);
    if (record.Pressed && record.Pressed == clicked) Click(press);
    CallHandlers<DragHandler>(record.Dragged, [&](DragHandler& h) { h.OnEndDrag(record); });
    record.Pressed = record.PressTarget = record.Dragged = press.Dragger = {};
}

void Pointer::Click(Press& press) {
    PointerRecord& record = press.Record;
    double now = zub::Clock::Current().RealTime();
    bool isQuick = press.LastClicked == record.Pressed && now - press.LastClickTime < DoubleClickSeconds;
    record.ClickCount = isQuick ? record.ClickCount + 1 : 1;
    press.LastClickTime = now;
    press.LastClicked = record.Pressed;
    CallHandlers<ClickHandler>(record.Pressed, [&](ClickHandler& h) { h.OnPointerClick(record); });
}

void Pointer::Turn(Vector2 notches) {
    PointerRecord& record = presses_[0].Record;
    record.Wheel = notches;
    CallHandlers<WheelHandler>(FindHandler<WheelHandler>(record.Current),
                               [&](WheelHandler& h) { h.OnWheel(record); });
    record.Wheel = {};
}

} // namespace platform
