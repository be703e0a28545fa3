/*
 * Stretches a line from the dragged object to the active drop zone or the pointer, driven by the
 * events of a DragHandler. A start shows the line's object, each drag step sets both ends anew,
 * and a stop clears and hides it.
 */
#include "uikit/input/DragArrowHelper.h"

#include "platform/core/scene/Object.h"

using platform::Operation;
using platform::Required;
using platform::Vector2;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&DragArrowHelper::dragPlane>("dragPlane")),
    Required(Field<&DragArrowHelper::line>("line")),
    Required(Field<&DragArrowHelper::dragHandler>("dragHandler")),
    Field<&DragArrowHelper::autoInit>("autoInit"),
    Operation<&DragArrowHelper::OnDragStarted>("OnDragStarted"),
    Operation<&DragArrowHelper::OnDragStopped>("OnDragStopped"),
    Operation<&DragArrowHelper::OnDragging>("OnDragging"),
};

} // namespace

const zub::MemberTable DragArrowHelper::Members{"DragArrowHelper", &Component::Members, members};

void DragArrowHelper::OnStart() {
    // Either this or the scene connects the events; with both, each operation would run twice.
    if (autoInit) {
        dragHandler->OnDragStarted.Add(this, [this](auto) { OnDragStarted(); });
        dragHandler->OnDragging.Add(this, [this](Vector2 position) { OnDragging(position); });
        dragHandler->OnDragStopped.Add(this, [this](auto) { OnDragStopped(); });
    }
    // Hidden in both cases, until the first drag starts.
    line->Owner().SetActive(false);
}

void DragArrowHelper::OnDragStarted() {
    line->Owner().SetActive(true);
}

void DragArrowHelper::OnDragStopped() {
    line->Clear();
    line->Owner().SetActive(false);
}

void DragArrowHelper::OnDragging(Vector2 screenPosition) {
    // Read at each step, so the line follows a target that moves. It needs lastDragTarget, which
    // DragHandler::OnDrag checks for at its start.
    const platform::Vector3 from = dragHandler->lastDragTarget->Place().Position();
    // A zone wins over the pointer, so the line snaps to the zone's position. With no zone and no
    // hit on the plane it keeps its last points.
    if (dragHandler->activeDropZone)
        line->SetPoints(from, dragHandler->activeDropZone->Place().Position());
    else if (const auto hit = dragPlane->Raycast(screenPosition))
        line->SetPoints(from, *hit);
}

} // namespace quelt
