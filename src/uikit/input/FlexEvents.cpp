/*
 * Builds functions that make gesture handlers when called, and gives their result to objects. The
 * actions are captured by copy, so a list can outlive the code that made it.
 */
#include "uikit/input/FlexEvents.h"

#include "platform/core/scene/Object.h"
#include "uikit/input/DragInfo.h"
#include "uikit/input/FlexEventTrigger.h"

namespace quelt::FlexEvents {

using Handlers = std::vector<FlexHandlerPtr>;

FlexHandlerList Click(ObjectAction act) {
    // The empty second action makes IsHandlesRightClick false, so without a drag handler the click
    // comes with the press.
    return Clicks(std::move(act), {});
}

FlexHandlerList Clicks(ObjectAction act, ObjectAction act2) {
    return [=] { return Handlers{std::make_shared<FlexClick>(act, act2)}; };
}

FlexHandlerList ClickDrag(ObjectAction act, std::shared_ptr<IFlexDrag> drag) {
    return ClicksAndDrag(std::move(act), {}, std::move(drag));
}

FlexHandlerList ClicksAndDrag(ObjectAction act, ObjectAction act2, std::shared_ptr<IFlexDrag> drag) {
    // Only the FlexClick is new at each call; the drag handler is the same shared object each
    // time.
    return [=] { return Handlers{std::make_shared<FlexClick>(act, act2), drag}; };
}

FlexHandlerList Drag(platform::Handle<DragInfo> dragInfo, std::function<void()> onDrop,
                     platform::Handle<IDragListener> dragListener) {
    return [=] { return Handlers{std::make_shared<FlexDrag>(dragInfo, onDrop, dragListener)}; };
}

FlexHandlerList Empty() {
    return [] { return Handlers{}; };
}

void SetFlexHandlers(platform::Object& object, const FlexHandlerList& handlers) {
    // The list is called here, so it must hold a function; for no handlers pass Empty().
    object.Need<FlexEventTrigger>().triggersV2 = handlers();
}

void SetAction(platform::Event<>& event, std::function<void()> action) {
    event.RemoveAll();
    if (action) event.Add(std::move(action));
}

} // namespace quelt::FlexEvents
