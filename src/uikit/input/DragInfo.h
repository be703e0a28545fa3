#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace platform {
struct Ray;
}

namespace quelt {

// A place on which dragged things can be dropped. Its object needs a collider.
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

// Whether a ray of any length meets the object's collider. Never for an object without one.
bool IsHitBy(const platform::Object& object, const platform::Ray& ray);

} // namespace quelt
