#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"
#include "uikit/input/ClickHandler.h"

#include <vector>

namespace quelt {

class DragHandler;

// On something that can be dragged: hears of its own drag.
class DragTarget : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Event<> onDragStarted, onDragStopped, onEnterDropZone, onExitDropZone, onDrop;
    // The one that drags it; missing while it rests.
    platform::Handle<DragHandler> activeDragHandler;

    virtual void DraggingStarted() { onDragStarted.Raise(); }
    virtual void DraggingStopped() { onDragStopped.Raise(); }
    virtual void Dropped(platform::Handle<platform::Object>) { onDrop.Raise(); }
    virtual void DragEnterDropZone(platform::Handle<platform::Object>) { onEnterDropZone.Raise(); }
    virtual void DragExitDropZone(platform::Handle<platform::Object>) { onExitDropZone.Raise(); }
};

// Follows a drag over its drop zones and tells of it in events, for the list of a FlexEventTrigger. Helpers
// that subscribe move the dragged thing or draw an arrow from it. Leaving a zone counts as a drop for the
// zone's and the thing's own events, also in mid-drag; OnDrop comes only at the end.
class DragHandler : public platform::Component, public IFlexDrag {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Objects with colliders, and perhaps a DropZone.
    std::vector<platform::Handle<platform::Object>> dropZones;
    // Shows them only while something is dragged.
    bool ManageDropZoneActive = true;
    ObjectEvent OnDragStarted, OnDragStopped, OnEnterDropzone, OnExitDropzone, OnDrop;
    platform::Event<> OnNoDrop;
    // With the point of the screen.
    platform::Event<platform::Vector2> OnDragging;

    // What is dragged, and the zone it is over.
    platform::Handle<platform::Object> lastDragTarget;
    platform::Handle<platform::Object> activeDropZone;
    // The point of the screen where it was taken.
    platform::Vector2 pressPosition;

    void SetDropZoneActive(bool isActive);
    virtual void HandleDrop();
    void OnBeginDrag(platform::PointerRecord& record) override;
    // Ends the drag; other code may call it, too.
    virtual void OnDragEnd();
    void OnEndDrag(platform::PointerRecord& record) override;
    void OnDrag(platform::PointerRecord& record) override;
    // Ends the drag without a drop.
    void OnDragCancelled(platform::PointerRecord& record) override;

protected:
    void OnWake() override { SetDropZoneActive(false); }

private:
    void EnterDropzone(platform::Vector2 screenPoint);
    void ExitDropzone(bool isDrop = true);
    platform::Handle<DragTarget> Target() const;
};

} // namespace quelt
