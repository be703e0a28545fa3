/*
 * Steps from the card on show to the one before or after it in a list. Init stores the card, the
 * list and the action, and UpdateState then opens or shuts the arrows and swipe directions. Turn
 * only hands the neighbour to the action and leaves _currentObject alone, so the position moves on
 * when Init is called with the new card.
 */
#include "board/input/zoom/CardSwipeManager.h"

#include "board/ViewCard.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "shell/input/UiElementSwipeCatcher.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <algorithm>

using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

using Swipe = CardSwipeManager;

const zub::Member members[] = {
    Field<&Swipe::leftArrow>("leftArrow"),
    Field<&Swipe::rightArrow>("rightArrow"),
    Field<&Swipe::swipeCatcher>("swipeCatcher"),
    Operation<&Swipe::OnScrollLeft>("OnScrollLeft"),
    Operation<&Swipe::OnScrollRight>("OnScrollRight"),
};

} // namespace

const zub::MemberTable Swipe::Members{"CardSwipeManager", &Component::Members, members};

void Swipe::Init(Object card, std::function<void(Object)> nextObjectAction) {
    std::vector<Object> cards;
    const Object parent = card->Parent();
    // Elements of the scroller without a ViewCard are passed over. With no parent or no scroller
    // the list stays empty, so there is nothing to turn to.
    if (const auto zone = parent ? parent->Get<ZubBaseScroller>() : nullptr)
        for (const Object& element : zone->elements())
            if (element && element->Get<ViewCard>()) cards.push_back(element);
    Init(card, std::move(cards), std::move(nextObjectAction));
}

void Swipe::Init(Object card, std::vector<Object> elements, std::function<void(Object)> nextObjectAction) {
    _currentObject = card;
    _elements = std::move(elements);
    if (nextObjectAction) _nextObjectAction = std::move(nextObjectAction);
    // On its way to another zone it has no neighbours.
    if (Index() < 0) _elements.clear();
    UpdateState();
}

int Swipe::Index() const {
    const auto found = std::find(_elements.begin(), _elements.end(), _currentObject);
    return found == _elements.end() ? -1 : static_cast<int>(found - _elements.begin());
}

void Swipe::UpdateState() {
    // Both arrows are needed: if one is missing, the swipe catcher keeps its flags as well.
    if (!leftArrow || !rightArrow) return;
    const int index = Index();
    const bool hasOthers = _elements.size() > 1;
    if (hasOthers && index < 0)
        zub::ZubLogger::LogError("[UpdateState] cannot find " + _currentObject->Name() + " object");
    const bool canGoLeft = hasOthers && index > 0;
    // Of three cards, index 0 opens only the right, 1 both sides and 2 only the left.
    const bool canGoRight = hasOthers && index >= 0 && index + 1 < static_cast<int>(_elements.size());
    leftArrow->SetInteractable(canGoLeft);
    rightArrow->SetInteractable(canGoRight);
    if (!swipeCatcher) return;
    swipeCatcher->objectMovingXLeft = canGoLeft;
    swipeCatcher->objectMovingXRight = canGoRight;
}

void Swipe::Turn(int direction) {
    const int next = Index() + direction;
    // The list does not wrap round: from index 0 a turn to the left gives -1 and ends here.
    if (Index() < 0 || next < 0 || next >= static_cast<int>(_elements.size())) return;
    const Object card = _elements[static_cast<std::size_t>(next)];
    // The call goes through a copy because the action may call Init, which would replace the
    // stored function while it is still running.
    const auto show = _nextObjectAction; // it gives the next one
    if (card && show) show(card);
}

} // namespace quelt
