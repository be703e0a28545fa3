/*
 * Searches the cards of one place on a board, either for a single id or by a condition.
 */
#include "campaign/tutorial/view/IBbView.h"

#include "foundation/Errors.h"

namespace quelt::BbViewExtensions {

BbCardRef GetCard(const IBbView& view, BbScroller scroller, std::string_view stringId) {
    // Several cards can share an id; the first in the place's order is returned.
    for (const BbCardRef& card : view.GetCards(scroller))
        if (card->StringId() == stringId) return card;
    throw zub::KeyNotFoundError("There is no card " + std::string(stringId) + " in this place");
}

BbCards GetCards(const IBbView& view, BbScroller scroller,
                 const std::function<bool(const IBbCard&)>& predicate) {
    // This list is our own copy, so erasing from it leaves the place untouched.
    BbCards cards = view.GetCards(scroller);
    std::erase_if(cards, [&predicate](const BbCardRef& card) { return !predicate(*card); });
    return cards;
}

} // namespace quelt::BbViewExtensions
