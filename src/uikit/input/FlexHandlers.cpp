/*
 * Passes gestures on to stored actions and listeners. The handlers keep no state of the gesture:
 * what they pass on comes from the pointer record and from their own settings.
 */
#include "uikit/input/FlexHandlers.h"

#include "platform/core/scene/Object.h"
#include "uikit/input/DragInfo.h"

using platform::Handle;
using platform::Object;
using platform::PointerRecord;
using platform::Vector3;

namespace quelt {

namespace {

Vector3 screenPoint(const PointerRecord& record) {
    return {record.Position.x, record.Position.y, 0};
}

Handle<Object> hovered(const PointerRecord& record) {
    // Prefers the object that the pointer has entered to the pressed one. With neither, the handle
    // is empty and no hover is reported.
    return record.Entered ? record.Entered : record.Pressed;
}

} // namespace

void FlexClick::OnLeftClick(PointerRecord& record) {
    if (leftClickAction) leftClickAction(record.Pressed);
}
void FlexClick::OnRightClick(PointerRecord& record) {
    if (rightClickAction) rightClickAction(record.Pressed);
}

void FlexDrag::OnBeginDrag(PointerRecord& record) {
    dragListener->OnDragBegin(dragInfo, record.Dragged, screenPoint(record));
}
void FlexDrag::OnDrag(PointerRecord& record) {
    if (record.Dragged) dragListener->OnDrag(dragInfo, record.Dragged, screenPoint(record));
}
void FlexDrag::OnEndDrag(PointerRecord& record) {
    // The drop action is only handed over here; calling it is up to the listener.
    if (record.Dragged) dragListener->OnDragFinish(dragInfo, record.Dragged, screenPoint(record), onDrop);
}

// Dragged is not tested, unlike in the move and the finish, so the listener hears of the cancel
// even when the target is gone.
void FlexDrag::OnDragCancelled(PointerRecord& record) {
    dragListener->OnDragCancelled(dragInfo, record.Dragged);
}

void FlexHover::OnPointerEnter(PointerRecord& record) {
    if (const Handle<Object> object = hovered(record))
        hoverListener->OnStartHover(object, hoverDelay, onStartCallback, onFinishCallback);
}
void FlexHover::OnPointerExit(PointerRecord& record) {
    if (const Handle<Object> object = hovered(record)) hoverListener->OnFinishHover(object, onFinishCallback);
}

} // namespace quelt
