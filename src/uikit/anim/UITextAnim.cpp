/*
 * Shows a text object, carries it to a place relative to its parent and destroys it at the end.
 */
#include "uikit/anim/UITextAnim.h"

#include "platform/ui/TextGraphic.h"
#include "uikit/anim/UITextAnimation.h"

using platform::Handle;
using platform::Object;

namespace quelt {

UITextAnim::UITextAnim(Handle<Object> target, const TransformLocalStruct& destination, float seconds)
    : PlacingAnim(target, destination, seconds) {}

void UITextAnim::Start() {
    if (!target) return;
    target->Need<platform::TextGraphic>().SetEnabled(true);
    if (duration != 0)
        Begin();
    else
        destination.SetTransform(target->Place());
    RecordDestination(*target, destination);
}

// A runner that does not call End, such as SequentialAnim or ParallelAnim, leaves the text in the
// scene.
void UITextAnim::End() {
    if (target) target->Destroy();
}

void UITextAnim::CreateDebug(Object& debugObject) {
    Show<UITextAnimation>(debugObject, destination, destination.localPosition);
}

} // namespace quelt
