#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"
#include "platform/drawing/InputEvent.h"

#include <memory>
#include <vector>

// What the pointer does to objects, be they widgets or things with a collider in the 3D world. A component
// hears of it by implementing one of these interfaces. An event goes to the object under the pointer, or to
// its nearest ancestor with such a component; there all of them are called. What a handler throws ends only
// that event.
//
//     class Card : public Component, public PointerClickHandler {
//         void OnPointerClick(PointerRecord&) override;
//     };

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
    // The object that took the press.
    Handle<Object> Pressed;
    // What lay under the pointer when it was pressed.
    Handle<Object> PressTarget;
    Handle<Object> Dragged;
    // Something has come of the press already. Whoever sets it keeps clicks and drags from following.
    bool IsAnswered = false;
    Handle<Object> Entered;
    // What lies under the pointer now.
    Handle<Object> Current;
    // 2 for the second click in quick succession.
    int ClickCount = 0;
    bool IsTouch = false;
};

// Every press that begins ends in one of the two other ways.
class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(PointerRecord&) {}
    // Comes to the pressed object wherever the pointer is, before the click.
    virtual void OnPointerUp(PointerRecord&) {}
    // Nothing may come of the press: the player is locked out, the object has been hidden, or another one
    // takes the drag. The button may still be down.
    virtual void OnPointerCancelled(PointerRecord&) {}
};

// Pressed and released on one object.
class PointerClickHandler {
public:
    virtual ~PointerClickHandler() = default;
    virtual void OnPointerClick(PointerRecord&) = 0;
};

// Takes part in a drag. Whoever has heard of its beginning hears of its end, whatever becomes of the dragged
// object meanwhile.
class DragFollower {
public:
    virtual ~DragFollower() = default;
    virtual void OnBeginDrag(PointerRecord&) {}
    virtual void OnDrag(PointerRecord&) = 0;
    virtual void OnEndDrag(PointerRecord&) {}
    // Comes instead of the end when the player did not let go: nothing is dropped then. The dragged object
    // may be hidden or gone.
    virtual void OnDragCancelled(PointerRecord& record) { OnEndDrag(record); }
};

// One that handles its own drag is still clicked when the pointer is released on it. When another object
// takes the drag, such as a scroll view around it, the press of the first one is cancelled.
class PointerDragHandler : public DragFollower {
public:
    // Begin with the first movement, however small.
    virtual bool DragsAtOnce() const { return false; }
};

// A follower that is a component, which may go away, or one that is kept for the drag.
class DragFollowerLink {
public:
    DragFollowerLink(Handle<DragFollower> component) : component_(component) {}
    DragFollowerLink(std::shared_ptr<DragFollower> kept) : kept_(std::move(kept)) {}

    // Null when it has gone.
    DragFollower* Get() const { return kept_ ? kept_.get() : component_.Get(); }
    bool operator==(const DragFollowerLink&) const = default;

private:
    Handle<DragFollower> component_;
    std::shared_ptr<DragFollower> kept_;
};

// Lets others follow the drags of its object. It is asked all the time while the object is pulled: whoever
// comes late joins in. Without followers there is no drag.
class DragSource {
public:
    virtual ~DragSource() = default;
    virtual std::vector<DragFollowerLink> FollowersOfDrag() = 0;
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
