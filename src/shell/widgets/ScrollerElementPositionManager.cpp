/*
 * Puts its object at the local position of a zone's first or last element plus an offset, and can
 * switch the object on or off by whether there are elements. A refresh does not move it directly:
 * OnScrollerRefresh queues a callback, and UpdatePosition reads the list when that callback runs.
 */
#include "shell/widgets/ScrollerElementPositionManager.h"

#include "platform/core/scene/Object.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/cards/ZubBaseScroller.h"

using zub::Field;

namespace quelt {

namespace {

using This = ScrollerElementPositionManager;

constexpr zub::EnumName selectionNames[] = {{"first", 0}, {"last", 1}};

const zub::Member members[] = {
    Field<&This::animController>("animController"),
    platform::Required(Field<&This::scroller>("scroller")),
    Field<&This::offset>("offset"),
    Field<&This::elementToUse>("elementToUse"),
    Field<&This::disableIfNoElements>("disableIfNoElements"),
    Field<&This::doNotEnable>("doNotEnable"),
    platform::Operation<&This::OnScrollerRefresh>("OnScrollerRefresh"),
    platform::Operation<&This::UpdatePosition>("UpdatePosition"),
};

} // namespace

std::span<const zub::EnumName> NamesOf(ScrollerElementSelection) {
    return selectionNames;
}

const zub::MemberTable This::Members{"ScrollerElementPositionManager", &Component::Members, members};

void ScrollerElementPositionManager::OnScrollerRefresh() {
    // Holds a handle and tests it when its turn comes, as the component may be gone by then.
    animController.Add(std::make_shared<DelegateAnim>([self = platform::Handle<This>(this)] {
        if (self) self->UpdatePosition();
    }));
}

void ScrollerElementPositionManager::UpdatePosition() {
    const ZubBaseScroller::ElementList& elements = scroller->elements();
    // Leaves before front() and back(), which need at least one element.
    if (elements.empty()) {
        if (disableIfNoElements) Owner().SetActive(false);
        return;
    }
    if (!doNotEnable) Owner().SetActive(true);
    // Both positions are local: an element at x 100 with an offset of 20 gives 120 in this
    // object's own parent.
    const auto& element =
        elementToUse == ScrollerElementSelection::first ? elements.front() : elements.back();
    // The slots of some zones may be empty.
    if (element) Place().SetLocalPosition(element->Place().LocalPosition() + offset);
}

} // namespace quelt
