/*
 * Registers the input components with the platform's component factory in a single call.
 */
#include "uikit/input/InputComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "uikit/input/DragArrowHelper.h"
#include "uikit/input/DragController.h"
#include "uikit/input/DragCover.h"
#include "uikit/input/DragObjectHelper.h"
#include "uikit/input/FlexEventTrigger.h"
#include "uikit/input/InputModeBehaviour.h"

namespace quelt {

void RegisterInputComponents() {
    using platform::ClassOf;
    // The list is kept by hand, in alphabetical order. A class that is not in it is not registered
    // by this call, so a new component needs its entry here and an include that defines it.
    platform::ComponentFactory::Add({
        ClassOf<ClickHandler>(),
        ClassOf<ClickHelper>(),
        ClassOf<DragArrowHelper>(),
        ClassOf<DragController>(),
        ClassOf<DragCover>(),
        ClassOf<DragHandler>(),
        ClassOf<DragInfo>(),
        ClassOf<DragObjectHelper>(),
        ClassOf<DragTarget>(),
        ClassOf<DropZone>(),
        ClassOf<FlexEventTrigger>(),
        ClassOf<InfinitePlane>(),
        ClassOf<InputModeBehaviour>(),
        ClassOf<PointerHandler>(),
        ClassOf<ThreePointLine>(),
    });
}

} // namespace quelt
