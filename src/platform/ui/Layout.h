#pragma once

#include "platform/ui/LayoutSource.h"

namespace platform {

class Object;

// A component that gives rectangles their sizes and places: its own, or those of its children.
class LayoutController {
public:
    virtual ~LayoutController() = default;
    virtual void Arrange(LayoutAxis axis) = 0;
};

// The layout of the user interface. It runs by itself before each drawing.
class Layout {
public:
    // Arranges this object and all below it now, so that sizes and places can be read in the same call.
    static void Update(Object& root);

    // What an object would like to measure, by all its layout sources and its layout element.
    static LayoutSize Measure(const Object& object, LayoutAxis axis);
    static bool IsIgnored(const Object& object);

    // For controllers: these note whether anything has changed. `offset` counts from the parent's left or
    // upper edge.
    static void SetSize(Object& object, LayoutAxis axis, float size);
    static void SetPlace(Object& object, LayoutAxis axis, float offset);
};

} // namespace platform
