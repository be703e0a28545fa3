/*
 * Hands the animation components to the component factory in a single call. The list is kept by
 * hand, so a new component needs both its include and its entry. Animations such as DelegateAnim,
 * which code makes directly with make_shared, do not belong in it.
 */
#include "uikit/anim/AnimComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "uikit/anim/DisableDuringAnimationScript.h"
#include "uikit/anim/UITextAnimation.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/anim/ZubColorAnim.h"
#include "uikit/anim/ZubEventAnim.h"
#include "uikit/anim/ZubPrefabAnim.h"
#include "uikit/anim/ZubRotateAnim.h"
#include "uikit/anim/ZubSeqAnim.h"
#include "uikit/anim/ZubShuffleAnim.h"
#include "uikit/anim/ZubSleepAnim.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/anim/ZubSoundAnim.h"
#include "uikit/anim/ZubTransformAnim.h"
#include "uikit/anim/ZubTranslateAnim.h"
#include "uikit/anim/ZubWaitAnim.h"
#include "uikit/anim/ZubWaitUntilClickAnim.h"

namespace quelt {

void RegisterAnimComponents() {
    using platform::ClassOf;
    // The entries stand in the same order as the includes above, one for each, so comparing the
    // two shows what has been left out.
    platform::ComponentFactory::Add(
        {ClassOf<DisableDuringAnimationScript>(), ClassOf<UITextAnimation>(), ClassOf<ZubAnimController>(),
         ClassOf<ZubColorAnim>(), ClassOf<ZubEventAnim>(), ClassOf<ZubPrefabAnim>(), ClassOf<ZubRotateAnim>(),
         ClassOf<ZubSeqAnim>(), ClassOf<ZubShuffleAnim>(), ClassOf<ZubSleepAnim>(), ClassOf<ZubSound>(),
         ClassOf<ZubSoundAnim>(), ClassOf<ZubTransformAnim>(), ClassOf<ZubTranslateAnim>(),
         ClassOf<ZubWaitAnim>(), ClassOf<ZubWaitUntilClickAnim>()});
}

} // namespace quelt
