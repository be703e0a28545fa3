#pragma once

#include "platform/core/scene/Event.h"
#include "uikit/input/FlexHandlers.h"

#include <vector>

namespace quelt {

// Makes handler lists for objects that receive the pointer:
//
//     trigger->SetHandlers(FlexEvents::Clicks(play, zoom));
//
// Each call of a list makes new handlers, so one list can serve many objects.
using FlexHandlerList = std::function<std::vector<FlexHandlerPtr>()>;

namespace FlexEvents {

FlexHandlerList Click(ObjectAction act);
FlexHandlerList Clicks(ObjectAction act, ObjectAction act2);
FlexHandlerList ClickDrag(ObjectAction act, std::shared_ptr<IFlexDrag> drag);
FlexHandlerList ClicksAndDrag(ObjectAction act, ObjectAction act2, std::shared_ptr<IFlexDrag> drag);
FlexHandlerList Drag(platform::Handle<DragInfo> dragInfo, std::function<void()> onDrop,
                     platform::Handle<IDragListener> dragListener);
FlexHandlerList Empty();

// Gives an object these handlers and leaves its collider as it is. Throws when it has no trigger.
void SetFlexHandlers(platform::Object& object, const FlexHandlerList& handlers);
// Makes the action the only thing that code has added to the event, such as a button's click; none clears it.
void SetAction(platform::Event<>& event, std::function<void()> action);

} // namespace FlexEvents

} // namespace quelt
