/*
 * Keeps cards in numbered slots whose places come from scene objects. Changes to the cards copy
 * the element list, alter the copy and hand it to SetElements, and a removal writes null instead
 * of closing the gap, so the other cards keep their numbers.
 */
#include "uikit/cards/FixedScroller.h"

#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&FixedScroller::startLocs>("startLocs")};

} // namespace

const zub::MemberTable FixedScroller::Members{"FixedScroller", &ZubBaseScroller::Members, members};

void FixedScroller::InitializeScroller() {
    // Once there are cards, children are no longer slots.
    if (startLocs.empty() && elements().empty()) startLocs = Owner().Children();
    // Only ever grows, so places set through SetLoc beyond startLocs outlast another
    // initialisation.
    mLocs.resize(std::max(mLocs.size(), startLocs.size()));
    for (std::size_t i = 0; i < startLocs.size(); ++i) mLocs[i] = GetTrs(startLocs[i], mLocs[i]);
}

void FixedScroller::AddElement(platform::Handle<platform::Object> el, int idx) {
    if (idx >= 0) return Fill(idx, el);
    ElementList list = elements();
    list.push_back(el);
    SetElements(std::move(list));
}

// Replaces what is in the slot without a check. The slot must exist already: at() throws for a
// number past the list.
void FixedScroller::Fill(int idx, platform::Handle<platform::Object> el) {
    ElementList list = elements();
    list.at(idx) = el;
    SetElements(std::move(list));
}

} // namespace quelt
