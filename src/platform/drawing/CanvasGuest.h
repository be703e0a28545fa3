#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"

// How the user interface and the 3D world meet without knowing each other.

namespace platform {

class DrawList;
class Object;

// What a canvas is for things of the 3D world.
class CanvasGround {
public:
    virtual ~CanvasGround() = default;
    // Else it stands in the 3D world.
    virtual bool IsOnScreen() const = 0;

    // The canvas to which an object belongs: the outermost one around it. It draws the object and brings it
    // the pointer. Missing for what stands in the 3D world by itself.
    static Handle<CanvasGround> Of(const Object& object);
};

// What is drawn on a canvas, in its place among the widgets, without being one: particles over a button, a
// card within a panel.
class CanvasGuest {
public:
    virtual ~CanvasGuest() = default;
    // The list has the view and the order of the canvas. `alpha` is what the groups around it leave.
    virtual void DrawOnCanvas(DrawList& list, float alpha) = 0;
};

// What the pointer touches on a canvas without seeing it: the shape of a card.
class Touchable {
public:
    virtual ~Touchable() = default;
    virtual bool IsTouchedBy(const Ray& ray) const = 0;
};

} // namespace platform
