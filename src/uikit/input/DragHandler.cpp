/*
 * Follows a drag over a list of zones and reports each turn of it to the handler's own listeners,
 * to the DragTarget on the dragged object and to the DropZone on the zone, where they have one.
 * lastDragTarget is set while a drag runs, and activeDropZone is the zone it is over. Normal end,
 * cancel and calls from other code meet in OnDragEnd, which clears both fields last, so that
 * listeners can still read them.
 */
#include "uikit/input/DragHandler.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Pointer.h"
#include "uikit/input/DragInfo.h"

using platform::Handle;
using platform::Object;
using platform::PointerRecord;
using zub::Field;
using zub::ZubLogger;

namespace quelt {

namespace {

const zub::Member handlerMembers[] = {
    Field<&DragHandler::dropZones>("dropZones"),
    Field<&DragHandler::ManageDropZoneActive>("ManageDropZoneActive"),
    Field<&DragHandler::OnDragStarted>("OnDragStarted"),
    Field<&DragHandler::OnDragStopped>("OnDragStopped"),
    Field<&DragHandler::OnEnterDropzone>("OnEnterDropzone"),
    Field<&DragHandler::OnExitDropzone>("OnExitDropzone"),
    Field<&DragHandler::OnDrop>("OnDrop"),
    Field<&DragHandler::OnNoDrop>("OnNoDrop"),
    Field<&DragHandler::OnDragging>("OnDragging"),
    platform::Operation<&DragHandler::SetDropZoneActive>("SetDropZoneActive"),
    platform::Operation<&DragHandler::OnDragEnd>("OnDragEnd"),
};
const zub::Member targetMembers[] = {
    Field<&DragTarget::onDragStarted>("onDragStarted"),
    Field<&DragTarget::onDragStopped>("onDragStopped"),
    Field<&DragTarget::onEnterDropZone>("onEnterDropZone"),
    Field<&DragTarget::onExitDropZone>("onExitDropZone"),
    Field<&DragTarget::onDrop>("onDrop"),
};

} // namespace

const zub::MemberTable DragHandler::Members{"DragHandler", &Component::Members, handlerMembers};
const zub::MemberTable DragTarget::Members{"DragTarget", &Component::Members, targetMembers};

void DragHandler::SetDropZoneActive(bool isActive) {
    // Without the flag the zones stay as the scene has set them.
    if (!ManageDropZoneActive) return;
    for (const Handle<Object>& zone : dropZones)
        if (zone) zone->SetActive(isActive);
}

Handle<DragTarget> DragHandler::Target() const {
    return lastDragTarget ? lastDragTarget->Get<DragTarget>() : nullptr;
}

void DragHandler::OnBeginDrag(PointerRecord& record) {
    lastDragTarget = record.Dragged;
    activeDropZone = nullptr;
    pressPosition = record.PressPosition;
    // The handler's listeners hear of the start first, before the zones are shown and before the
    // target is told.
    OnDragStarted.Raise(lastDragTarget);
    SetDropZoneActive(true);
    if (const auto target = Target()) {
        // Set before the call, so that DraggingStarted can already reach its handler.
        target->activeDragHandler = this;
        target->DraggingStarted();
    }
}

void DragHandler::OnDrag(PointerRecord& record) {
    // OnDragEnd may have been called in mid-drag; moves that still come in are then dropped.
    if (!lastDragTarget) return;
    if (activeDropZone && !IsUnder(record.Position, *activeDropZone)) {
        ExitDropzone();
        // Only now, because ExitDropzone reads the field.
        activeDropZone = nullptr;
    }
    // Runs in the same step as an exit, so a pointer that jumps from one zone to another leaves
    // the first and enters the second at once.
    if (!activeDropZone) EnterDropzone(record.Position);
    OnDragging.Raise(record.Position);
}

void DragHandler::EnterDropzone(platform::Vector2 screenPoint) {
    for (const Handle<Object>& zone : dropZones) {
        if (!zone || !IsUnder(screenPoint, *zone)) continue;
        // Where zones overlap, the first in the list wins. The field is set before the events, so
        // that listeners can read it.
        activeDropZone = zone;
        if (const auto drop = zone->Get<DropZone>()) drop->OnDragEnter.Raise();
        if (const auto target = Target()) target->DragEnterDropZone(zone);
        OnEnterDropzone.Raise(zone);
        ZubLogger::Log("Entered DropZone " + zone->Name());
        return;
    }
}

void DragHandler::ExitDropzone(bool isDrop) {
    // A copy, so that all the calls below concern the same zone even if a listener changes the
    // field.
    const Handle<Object> zone = activeDropZone;
    if (const auto target = Target()) {
        // For the target as for the zone, the drop comes before the exit; the handler's own event
        // closes the row.
        if (isDrop) target->Dropped(zone);
        target->DragExitDropZone(zone);
    }
    if (const auto drop = zone->Get<DropZone>()) {
        if (isDrop) drop->Dropped(lastDragTarget);
        drop->OnDragExit.Raise();
    }
    ZubLogger::Log("Exit DropZone " + zone->Name());
    OnExitDropzone.Raise(zone);
}

void DragHandler::OnEndDrag(PointerRecord&) {
    if (lastDragTarget) OnDragEnd();
}

void DragHandler::OnDragCancelled(PointerRecord& record) {
    // It can have been ended before.
    if (lastDragTarget != record.Dragged) return;
    // Leaves the zone without a drop and clears it, so that OnDragEnd finds none and HandleDrop
    // raises OnNoDrop.
    if (activeDropZone) ExitDropzone(false);
    activeDropZone = nullptr;
    OnDragEnd();
}

void DragHandler::OnDragEnd() {
    platform::Pointer::Carry(false);
    // The field is kept after the exit, as HandleDrop decides by it. Over a zone the order is thus
    // Dropped and exit, then DraggingStopped, OnDragStopped and at last OnDrop.
    if (activeDropZone) ExitDropzone();
    SetDropZoneActive(false);
    if (const auto target = Target()) {
        target->DraggingStopped();
        // Cleared only after DraggingStopped, which can still use it.
        target->activeDragHandler = nullptr;
    }
    OnDragStopped.Raise(lastDragTarget);
    HandleDrop();
    lastDragTarget = nullptr;
    activeDropZone = nullptr;
}

void DragHandler::HandleDrop() {
    if (activeDropZone)
        OnDrop.Raise(lastDragTarget);
    else
        OnNoDrop.Raise();
}

} // namespace quelt
