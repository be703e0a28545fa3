#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/input/FlexEvents.h"

#include <vector>

namespace quelt {

// Receives the pointer for a card or another object with a collider, and turns it into gestures for the
// handlers that it holds at that moment: left click, right click (by the right button or a long press), drag,
// hover. Which handlers these are is decided by whoever owns the current input mode.
//
//     handlers                press        held long     released      dragged
//     left click              left click
//     left and right click    -            right click   left click
//     left click and drag     -            -             left click    drag, no click
class FlexEventTrigger : public platform::Component,
                         public platform::PressHandler,
                         public platform::DragSource,
                         public platform::HoverHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Components that handle gestures: set in scenes, or by the input assignments of a card system.
    std::vector<platform::Handle<platform::Component>> triggers;
    // Handlers that code has set. They come after those of the first list.
    std::vector<FlexHandlerPtr> triggersV2;
    // Zones switch it off while their card is out of view.
    bool eventsEnabled = true;
    // Seconds.
    float LongPressTiming = 1;

    // Replaces those that code has set. Without any the object lets the pointer through to what lies behind.
    void SetHandlers(std::vector<FlexHandlerPtr> handlers);
    void SetHandlers(const FlexHandlerList& handlers) { SetHandlers(handlers()); }
    void AddHandlers(const std::vector<FlexHandlerPtr>& handlers);
    // As if the player had clicked.
    void InvokeLeftClick();

    // Those that take part in a gesture now: IFlexClick, IFlexDrag or IFlexPointer.
    template <class Interface>
    std::vector<std::shared_ptr<Interface>> GetActiveHandlers() const;

    void OnPointerDown(platform::PointerRecord& record) override;
    void OnPointerUp(platform::PointerRecord& record) override;
    std::vector<platform::DragFollowerLink> FollowersOfDrag() override;
    void OnPointerEnter(platform::PointerRecord& record) override;
    void OnPointerExit(platform::PointerRecord& record) override;

private:
    // In view, and on an active object.
    bool IsListening() const;
    bool CanRightClick() const;
    // Then the click comes with the press.
    bool IsLeftClickOnly() const;
    void LeftClick(platform::PointerRecord& record);
    void RightClick(platform::PointerRecord& record);
    zub::Routine LongPress();

    zub::RoutineHandle LongPressCoroutine;
};

template <class Interface>
std::vector<std::shared_ptr<Interface>> FlexEventTrigger::GetActiveHandlers() const {
    std::vector<std::shared_ptr<Interface>> handlers;
    if (!IsListening()) return handlers;
    // Components outlive the call in which they are destroyed.
    for (const auto& component : triggers)
        if (auto* handler = dynamic_cast<Interface*>(component.Get()))
            handlers.push_back(std::shared_ptr<Interface>(std::shared_ptr<void>(), handler));
    for (const FlexHandlerPtr& one : triggersV2)
        if (auto handler = std::dynamic_pointer_cast<Interface>(one)) handlers.push_back(std::move(handler));
    return handlers;
}

} // namespace quelt
