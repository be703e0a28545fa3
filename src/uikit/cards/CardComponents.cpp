/*
 * Makes the component classes of the card zones, their input and their helpers known to the
 * platform's ComponentFactory in a single call. Nothing here registers itself while the program
 * loads, so RegisterCardComponents has to be called before the factory is asked for one of these
 * classes.
 */
#include "uikit/cards/CardComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "uikit/cards/CardSystemHelper.h"
#include "uikit/cards/CoveredCards.h"
#include "uikit/cards/FixedScroller.h"
#include "uikit/cards/GameObjectActiver.h"
#include "uikit/cards/GridScroller.h"
#include "uikit/cards/ModeScrollerV2.h"
#include "uikit/cards/NScroller.h"
#include "uikit/cards/PileScroller.h"
#include "uikit/cards/PrefabManager.h"
#include "uikit/cards/ScrollerBehaviour.h"
#include "uikit/cards/ScrollerItem.h"
#include "uikit/cards/SqueezeScroller.h"
#include "uikit/cards/SqueezeScrollerV2.h"
#include "uikit/cards/StackScroller.h"
#include "uikit/cards/StackScrollerV2.h"
#include "uikit/cards/WheelScrolling.h"
#include "uikit/cards/ZoneCount.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputAssignment.h"
#include "uikit/cards/ZubInputMode.h"
#include "uikit/cards/ZubInputStateEvaluator.h"
#include "uikit/cards/ZubScrollerTransition.h"

namespace quelt {

// A new component for cards needs both its header above and a ClassOf entry here. Types that are
// no components stay out, such as ConditionalActiverItem, which exists only as a value inside
// GameObjectActiver. The explicit list also names each class in code, so a linker that takes these
// files from a static library cannot drop them as unused.
void RegisterCardComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({
        ClassOf<CardSystemHelper>(),      ClassOf<FixedScroller>(),
        ClassOf<GameObjectActiver>(),     ClassOf<GridScroller>(),
        ClassOf<ModeScrollerV2>(),        ClassOf<NScroller>(),
        ClassOf<PileScroller>(),          ClassOf<PrefabManager>(),
        ClassOf<ScrollerBehaviour>(),     ClassOf<ScrollerItem>(),
        ClassOf<SqueezeScroller>(),       ClassOf<SqueezeScrollerV2>(),
        ClassOf<StackScroller>(),         ClassOf<StackScrollerV2>(),
        ClassOf<ZubCardSystem>(),         ClassOf<ZubInputAssignment>(),
        ClassOf<ZubInputMode>(),          ClassOf<ZubInputStateEvaluator>(),
        ClassOf<ZubScrollerTransition>(), ClassOf<CoveredCards>(),
        ClassOf<WheelScrolling>(),        ClassOf<ZoneCount>(),
    });
}

} // namespace quelt
