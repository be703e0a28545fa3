/*
 * Makes the targets interactable when the scroller counts no items, and not interactable
 * otherwise. Nothing is watched here, so a change of the count takes effect only with the next
 * call of ScrollerRefreshHandler. Targets left empty are passed over.
 */
#include "shell/widgets/DisableButtonsOnScrollerFill.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"
#include "uikit/cards/ZubBaseScroller.h"

using zub::Field;

namespace quelt {

namespace {

using This = DisableButtonsOnScrollerFill;

const zub::Member members[] = {
    platform::Required(Field<&This::scroller>("scroller")),
    Field<&This::targets>("targets"),
    platform::Operation<&This::ScrollerRefreshHandler>("ScrollerRefreshHandler"),
};

} // namespace

const zub::MemberTable This::Members{"DisableButtonsOnScrollerFill", &Component::Members, members};

void DisableButtonsOnScrollerFill::ScrollerRefreshHandler() {
    for (const auto& target : targets)
        if (target) target->IsInteractable = scroller->Count() == 0;
}

} // namespace quelt
