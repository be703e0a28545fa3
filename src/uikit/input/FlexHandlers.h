#pragma once

#include "platform/core/scene/Handle.h"
#include "platform/ui/PointerEvents.h"

#include <functional>
#include <memory>

namespace quelt {

class DragInfo;

using ObjectAction = std::function<void(platform::Handle<platform::Object>)>;

// Whatever a FlexEventTrigger can hold: things that handle gestures. A handler implements one or more of the
// interfaces below.
class IFlexHandler {
public:
    virtual ~IFlexHandler() = default;
};
using FlexHandlerPtr = std::shared_ptr<IFlexHandler>;

class IFlexClick : public virtual IFlexHandler {
public:
    virtual void OnLeftClick(platform::PointerRecord& record) = 0;
    virtual void OnRightClick(platform::PointerRecord& record) = 0;
    // With such a handler a long press is a right click, and the left click waits for the release.
    virtual bool IsHandlesRightClick() const = 0;
};

class IFlexDrag : public virtual IFlexHandler, public platform::DragFollower {};

class IFlexPointer : public virtual IFlexHandler {
public:
    virtual void OnPointerEnter(platform::PointerRecord& record) = 0;
    virtual void OnPointerExit(platform::PointerRecord& record) = 0;
};

// Carries out the drags that FlexDrag tells of. Positions are points of the screen.
class IDragListener {
public:
    virtual ~IDragListener() = default;
    virtual void OnDragBegin(platform::Handle<DragInfo> dragInfo, platform::Handle<platform::Object> target,
                             platform::Vector3 position) = 0;
    virtual void OnDrag(platform::Handle<DragInfo> dragInfo, platform::Handle<platform::Object> target,
                        platform::Vector3 position) = 0;
    virtual void OnDragFinish(platform::Handle<DragInfo> dragInfo, platform::Handle<platform::Object> target,
                              platform::Vector3 position, const std::function<void()>& onDrop) = 0;
    // Comes instead of the finish when the player did not let go. The target may be gone.
    virtual void OnDragCancelled(platform::Handle<DragInfo> dragInfo,
                                 platform::Handle<platform::Object> target) = 0;
};

// Carries out what FlexHover tells of.
class IHoverListener {
public:
    virtual ~IHoverListener() = default;
    virtual void OnStartHover(platform::Handle<platform::Object> hoveringObject, float delay,
                              const ObjectAction& callback, const ObjectAction& onCancel) = 0;
    virtual void OnFinishHover(platform::Handle<platform::Object> hoveringObject,
                               const ObjectAction& callback) = 0;
};

// Clicks as actions, of which either may be missing. They get the object under the pointer.
class FlexClick : public IFlexClick {
public:
    explicit FlexClick(ObjectAction leftClickAction, ObjectAction rightClickAction = {})
        : leftClickAction(std::move(leftClickAction)), rightClickAction(std::move(rightClickAction)) {}

    ObjectAction leftClickAction;
    ObjectAction rightClickAction;

    void OnLeftClick(platform::PointerRecord& record) override;
    void OnRightClick(platform::PointerRecord& record) override;
    bool IsHandlesRightClick() const override { return rightClickAction != nullptr; }
};

class FlexDrag : public IFlexDrag {
public:
    FlexDrag(platform::Handle<DragInfo> dragInfo, std::function<void()> onDrop,
             platform::Handle<IDragListener> dragListener)
        : dragInfo(dragInfo), onDrop(std::move(onDrop)), dragListener(dragListener) {}

    platform::Handle<DragInfo> dragInfo;
    std::function<void()> onDrop;
    platform::Handle<IDragListener> dragListener;

    void OnBeginDrag(platform::PointerRecord& record) override;
    void OnEndDrag(platform::PointerRecord& record) override;
    void OnDrag(platform::PointerRecord& record) override;
    void OnDragCancelled(platform::PointerRecord& record) override;
};

class FlexHover : public IFlexPointer {
public:
    IHoverListener* hoverListener = nullptr;
    float hoverDelay = 0;
    ObjectAction onStartCallback;
    ObjectAction onFinishCallback;

    void OnPointerEnter(platform::PointerRecord& record) override;
    void OnPointerExit(platform::PointerRecord& record) override;
};

} // namespace quelt
