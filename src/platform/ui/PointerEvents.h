#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"
#include "platform/drawing/InputEvent.h"

// What the pointer does to objects, be they widgets or things with a collider in the 3D world. A component
// hears of it by implementing one of these interfaces. An event goes to the object under the pointer, or to
// its nearest ancestor with such a component; there all of them are called. What a handler throws ends only
// that event.
//
//     class Card : public Component, public ClickHandler { void OnPointerClick(PointerRecord&) override; };

namespace platform {

class Object;

// All that is known about the pointer when an event arrives. Positions are pixels from the lower left corner
// of the screen.
struct PointerRecord {
    PointerButton Button = PointerButton::Left;
    Vector2 Position;
    Vector2 PressPosition;
    // Since the event before.
    Vector2 Delta;
    // Notches: y away from the player.
    Vector2 Wheel;
    // The object that took the press. Who clears it keeps the release from counting as a click.
    Handle<Object> Pressed;
    // What lay under the pointer when it was pressed.
    Handle<Object> PressTarget;
    Handle<Object> Dragged;
    Handle<Object> Entered;
    // What lies under the pointer now.
    Handle<Object> Current;
    // 2 for the second click in quick succession.
    int ClickCount = 0;
    bool IsTouch = false;
};

class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(PointerRecord&) {}
    // Comes to the pressed object wherever the pointer is, before the click.
    virtual void OnPointerUp(PointerRecord&) {}
};

// Pressed and released on one object.
class ClickHandler {
public:
    virtual ~ClickHandler() = default;
    virtual void OnPointerClick(PointerRecord&) = 0;
};

// One that handles its own drag is still clicked when the pointer is released on it. When another object
// takes the drag, such as a scroll view around it, a pressed object is released then and not clicked.
class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual void OnBeginDrag(PointerRecord&) {}
    virtual void OnDrag(PointerRecord&) = 0;
    virtual void OnEndDrag(PointerRecord&) {}
    // Begin with the first movement, however small.
    virtual bool DragsAtOnce() const { return false; }
};

// The pointer is over the object or something in it. Unlike the others, every handler up to the root is told.
class HoverHandler {
public:
    virtual ~HoverHandler() = default;
    virtual void OnPointerEnter(PointerRecord&) {}
    virtual void OnPointerExit(PointerRecord&) {}
};

class WheelHandler {
public:
    virtual ~WheelHandler() = default;
    virtual void OnWheel(PointerRecord&) = 0;
};

} // namespace platform
