/*
 * Answers whether controls may be used by walking from an object up through its parents and asking
 * each enabled group on the way. The walk stops at the first group that meets the condition.
 */
#include "platform/ui/CanvasGroup.h"

#include "platform/core/scene/Object.h"

namespace platform {

namespace {

const zub::Member members[] = {Property<&CanvasGroup::Alpha, &CanvasGroup::SetAlpha>("alpha"),
                               zub::Field<&CanvasGroup::IsInteractable>("interactable"),
                               zub::Field<&CanvasGroup::BlocksPointer>("blockspointer")};

template <class Condition>
bool isInGroup(const Object& object, Condition condition) {
    // Begins with the object itself, so a group on a control counts for that control too.
    for (Handle<Object> place = const_cast<Object*>(&object); place; place = place->Parent()) {
        const Handle<CanvasGroup> group = place->Get<CanvasGroup>();
        if (group && group->IsEnabled() && condition(*group)) return true;
    }
    return false;
}

} // namespace

const zub::MemberTable CanvasGroup::Members{"CanvasGroup", &Component::Members, members};
const zub::MemberTable Mask::Members{"Mask", &Component::Members, {}};

bool CanvasGroup::Allows(const Object& object) {
    // A locked group forbids use but does not disable: Allows and Disables are then both false.
    return !isInGroup(
        object, [](const CanvasGroup& group) { return !group.IsInteractable || group.lockable_.IsLocked(); });
}

bool CanvasGroup::Disables(const Object& object) {
    return isInGroup(object, [](const CanvasGroup& group) { return !group.IsInteractable; });
}

} // namespace platform
