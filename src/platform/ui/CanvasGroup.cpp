#include "platform/ui/CanvasGroup.h"

#include "platform/core/scene/Object.h"

namespace platform {

namespace {

const zub::Member members[] = {Property<&CanvasGroup::Alpha, &CanvasGroup::SetAlpha>("alpha"),
                               zub::Field<&CanvasGroup::IsInteractable>("interactable"),
                               zub::Field<&CanvasGroup::BlocksPointer>("blockspointer")};

} // namespace

const zub::MemberTable CanvasGroup::Members{"CanvasGroup", &Component::Members, members};
const zub::MemberTable Mask::Members{"Mask", &Component::Members, {}};

bool CanvasGroup::Allows(const Object& object) {
    for (Handle<Object> place = const_cast<Object*>(&object); place; place = place->Parent()) {
        Handle<CanvasGroup> group = place->Get<CanvasGroup>();
        if (group && group->IsEnabled() && !group->IsInteractable) return false;
    }
    return true;
}

} // namespace platform
