/*
 * Each time the object is enabled, a routine waits one frame and then sets scroll positions to 1:
 * first in the view above each bar that OnWake found, on that bar's axis, then on both axes of the
 * object's own view.
 */
#include "shell/widgets/ScrollBarReseter.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/ScrollView.h"

using platform::ScrollView;
using platform::Search;

namespace quelt {

const zub::MemberTable ScrollBarReseter::Members{"ScrollBarReseter", &Component::Members, {}};

void ScrollBarReseter::OnWake() {
    scrollRect = Owner().Get<ScrollView>();
    scrollbars = Owner().AllInChildren<platform::ScrollBar>(Search::All);
}

zub::Routine ScrollBarReseter::Reset() {
    co_await zub::NextFrame();
    for (const auto& bar : scrollbars) {
        // A bar shows where its view is.
        const auto view = bar ? bar->Owner().InParents<ScrollView>(Search::All) : nullptr;
        if (!view) continue;
        if (bar->IsVertical)
            view->SetVerticalPosition(1);
        else
            view->SetHorizontalPosition(1);
    }
    // A view without bars is reached here; one already moved through a bar gets the same value
    // again.
    if (!scrollRect) co_return;
    scrollRect->SetHorizontalPosition(1);
    scrollRect->SetVerticalPosition(1);
}

} // namespace quelt
