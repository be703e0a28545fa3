#include "uikit/input/DragInfo.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Collider.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member zoneMembers[] = {
    Field<&DropZone::OnDragEnter>("OnDragEnter"),
    Field<&DropZone::OnDragExit>("OnDragExit"),
    Field<&DropZone::OnDrop>("OnDrop"),
};
const zub::Member infoMembers[] = {Field<&DragInfo::DropZones>("DropZones")};

} // namespace

const zub::MemberTable DropZone::Members{"DropZone", &Component::Members, zoneMembers};
const zub::MemberTable DragInfo::Members{"DragInfo", &Component::Members, infoMembers};

bool IsHitBy(const platform::Object& object, const platform::Ray& ray) {
    const auto collider = object.Get<platform::Collider>();
    return collider && collider->HitBy(ray);
}

} // namespace quelt
