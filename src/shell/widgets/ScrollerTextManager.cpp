/*
 * Writes one number into a label below it, taken from the scroll position of the zone above it.
 * Both are looked up at each enabling, and UpdateText does nothing while either is missing.
 */
#include "shell/widgets/ScrollerTextManager.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Label.h"
#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

namespace {

const zub::Member members[] = {platform::Operation<&ScrollerTextManager::UpdateText>("UpdateText")};

} // namespace

const zub::MemberTable ScrollerTextManager::Members{"ScrollerTextManager", &Component::Members, members};

void ScrollerTextManager::OnEnabled() {
    scroller = Owner().InParents<ZubBaseScroller>();
    txt = Owner().InChildren<platform::Label>();
}

void ScrollerTextManager::UpdateText(int dest) {
    if (!scroller || !txt || dest == 0) return;
    // At position 3 of at most 10, a negative dest shows 3 and a positive one 7.
    const int before = scroller->scrollLoc;
    txt->SetText(std::to_string(dest < 0 ? before : scroller->MaxScrollLoc() - before));
}

} // namespace quelt
