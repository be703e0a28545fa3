#include "uikit/cards/CoveredCards.h"

#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <algorithm>
#include <cmath>

namespace quelt {

using namespace platform;

namespace {

// How far a card may look out from under another one, in its widths.
constexpr float Overlap = 0.02f;

// Both lie still, one just above the other.
bool covers(const Object& upper, const Object& lower) {
    const Vector3 way = lower.Place().Position() - upper.Place().Position();
    return way.z > 0 && std::abs(way.x) < Overlap && std::abs(way.y) < Overlap &&
           upper.Need<ICoverable>().IsDown() && lower.Need<ICoverable>().IsDown();
}

} // namespace

const zub::MemberTable CoveredCards::Members{"CoveredCards", &Component::Members, {}};

void CoveredCards::OnFrame() {
    const auto& cards = Owner().Need<ZubBaseScroller>().elements();
    for (const Handle<Object>& card : std::exchange(hidden_, {}))
        if (card && std::ranges::find(cards, card) == cards.end())
            card->Need<ICoverable>().Picture()->SetActive(true);
    for (const Handle<Object>& card : cards) {
        const bool isCovered = std::ranges::any_of(
            cards, [&](const Handle<Object>& other) { return other != card && covers(*other, *card); });
        card->Need<ICoverable>().Picture()->SetActive(!isCovered);
        if (isCovered) hidden_.push_back(card);
    }
}

} // namespace quelt
