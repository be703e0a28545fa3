/*
 * Gives scenes the names of the zone events and the zone list, and holds the hit test by which
 * DragController and DragHandler tell whether a zone is entered or left.
 */
#include "uikit/input/DragInfo.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/UserInterface.h"
#include "platform/world/Camera.h"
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

bool IsUnder(platform::Vector2 screenPoint, platform::Object& object) {
    // A collider alone decides, tested by itself against a ray from the main camera, so things in
    // front of it do not matter. The canvas is asked only for objects without one.
    if (const auto collider = object.Get<platform::Collider>())
        return collider->HitBy(platform::Camera::Main()->RayThrough(screenPoint)).has_value();
    return platform::UserInterface::Current().IsOn(object, screenPoint);
}

} // namespace quelt
