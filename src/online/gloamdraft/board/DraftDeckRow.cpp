/*
 * Computes where each card of the deck lies, from two end points and the number of cards. Places
 * and visible size both come from StepFor, so they agree. InitializeScroller reads the end points
 * and has to run before either is asked for.
 */
#include "online/gloamdraft/board/DraftDeckRow.h"

#include "platform/core/scene/Object.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using This = DraftDeckRow;

const zub::Member members[] = {
    Required(Field<&This::startLoc>("startLoc")),
    Required(Field<&This::endLoc>("endLoc")),
    Field<&This::widestStep>("widestStep"),
    Field<&This::gap>("gap"),
    Field<&This::height>("height"),
    Field<&This::cardsPerLine>("cardsPerLine"),
};

} // namespace

const zub::MemberTable This::Members{"DraftDeckRow", &ZubBaseScroller::Members, members};

void This::InitializeScroller() {
    start_ = GetTrs(startLoc, start_);
    end_ = GetTrs(endLoc, end_);
}

platform::Vector2 This::StepFor(int numItems) const {
    // Rounded up: 15 cards make one line, 16 make two. No cards still count as one line, since the
    // lines divide below.
    const int lines = std::max(1, (numItems + cardsPerLine - 1) / cardsPerLine);
    const float room = end_.position.x - start_.position.x;
    // In a room of 9, ten cards would get 0.9 each but are held at 0.8; 15 get 0.6, and so do 16,
    // as the last one starts a second line.
    return {std::min(widestStep, room / static_cast<float>(std::clamp(numItems, 1, cardsPerLine))),
            (height + gap) / static_cast<float>(lines)};
}

platform::Vector2 This::VisibleSize(int numItems) const {
    return (StepFor(numItems) - platform::Vector2{gap, gap}) / start_.localScale.x;
}

std::vector<ScrollerInfoItem> This::GetScrollerInfoImpl(int numItems, int) {
    const platform::Vector2 step = StepFor(numItems);
    // The lines are centred on the start point: with the default sizes one lies at 0, two lie
    // 0.345 above and below.
    const float top = (height + gap) / 2;
    std::vector<ScrollerInfoItem> items;
    for (int i = 0; i < numItems; ++i) {
        const auto column = static_cast<float>(i % cardsPerLine), line = static_cast<float>(i / cardsPerLine);
        items.push_back({start_.Translate((column + 0.5f) * step.x, top - (line + 0.5f) * step.y, 0), true});
    }
    return items;
}

} // namespace quelt
