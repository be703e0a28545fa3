#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

#include <vector>

namespace quelt {

// A place on which dragged things can be dropped. Its object has a collider or stands on a canvas.
class DropZone : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Event<> OnDragEnter, OnDragExit;
    platform::Event<platform::Handle<platform::Object>> OnDrop;

    virtual void Dropped(platform::Handle<platform::Object> target) { OnDrop.Raise(target); }
};

// Where things of one kind can be dropped.
class DragInfo : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<DropZone>> DropZones;
};

// Whether a drag that ends at this point of the screen ends on the object, be it a thing with a collider or
// something on a canvas. What is dragged covers it, so the topmost one does not matter.
bool IsUnder(platform::Vector2 screenPoint, platform::Object& object);

} // namespace quelt
