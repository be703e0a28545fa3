#include "board/cards/BoardRow.h"

#include "board/cards/CardLook.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// How fast the rows find the middle again, as an exponent; and how near is there.
constexpr float Pull = 12, Near = 0.003f;
// After that they lie where they belong, and cards may be dragged away.
constexpr double PullSeconds = 0.7;

// Of a card that lies on its side; an upright one is 1 wide.
constexpr float SidewaysWidth = 1.4f;
// Smaller cards could hardly be read.
constexpr float SmallestShare = 0.66f;

float widthOf(const Handle<Object>& card) {
    const Handle<CardLook> look = card ? card->Get<CardLook>() : nullptr;
    return look && look->LiesOnItsSide() ? SidewaysWidth : 1;
}

const zub::Member members[] = {
    Field<&BoardRow::opponents>("opponents"),
    Field<&BoardRow::clash>("clash"),
    Field<&BoardRow::isOpen>("isOpen"),
};

} // namespace

const zub::MemberTable BoardRow::Members{"BoardRow", &StackScrollerV2::Members, members};

// From the first place to the last one.
Vector3 BoardRow::Room() {
    const auto slots = StackScrollerV2::GetScrollerInfoImpl(maxLocs, 0);
    return slots.back().Loc.position - slots.front().Loc.position;
}

// From card to card. Both sides of a fight take the same, and as much of their common room as they need.
Vector3 BoardRow::Step() {
    const auto steps = [](int cards) { return static_cast<float>(std::max(0, cards - 1)); };
    const Vector3 own = Room() / std::max(1.f, steps(maxLocs));
    if (!opponents) return own;
    const float usual = std::abs(own.x), theirs = std::abs(opponents->Room().x);
    const float shared =
        (std::abs(Room().x) + theirs) / std::max(1.f, steps(Count()) + steps(opponents->Count()));
    return own * (std::min({usual, theirs / steps(opponents->maxLocs), shared}) / usual);
}

// From the first card to the last one.
Vector3 BoardRow::Length() {
    return Step() * static_cast<float>(std::max(1, Count()) - 1);
}

// Of a fight, so that the larger side does not push it out of the middle.
Vector3 BoardRow::Shift() {
    if (!opponents) return {};
    const Vector3 shift = (Length() + opponents->Length()) * -0.5f;
    return {shift.x, shift.y, 0};
}

void BoardRow::KeepGaps() {
    for (const Handle<Object>& card : elements())
        if (std::ranges::find(kept_, card) == kept_.end()) kept_.push_back(card);
}

void BoardRow::CloseGaps() {
    const ElementList kept = std::exchange(kept_, {});
    if (kept.empty()) return;
    // Whoever has come back stands between the same neighbours as before.
    ElementList cards = elements();
    std::ranges::stable_sort(cards, {},
                             [&kept](const Handle<Object>& card) { return std::ranges::find(kept, card); });
    RefreshElements(cards);
}

std::vector<ScrollerInfoItem> BoardRow::GetScrollerInfoImpl(int numItems, int scrollPos) {
    std::vector<ScrollerInfoItem> items;
    if (numItems == Count() && !kept_.empty()) {
        const auto places = Centred(kept_, static_cast<int>(kept_.size()), 0);
        for (const Handle<Object>& card : elements())
            if (const auto kept = std::ranges::find(kept_, card); kept != kept_.end())
                items.push_back(places[static_cast<std::size_t>(kept - kept_.begin())]);
    }
    return static_cast<int>(items.size()) == numItems ? items : Centred(elements(), numItems, scrollPos);
}

std::vector<ScrollerInfoItem> BoardRow::Centred(const ElementList& cards, int numItems, int scrollPos) {
    std::vector<ScrollerInfoItem> items = StackScrollerV2::GetScrollerInfoImpl(numItems, scrollPos);
    if (opponents || numItems < maxLocs) {
        const auto slots = StackScrollerV2::GetScrollerInfoImpl(maxLocs, 0);
        const float first = opponents ? 0 : static_cast<float>(maxLocs - numItems) / 2;
        // Fighters are upright, 1 wide, and get smaller before they cover each other.
        const float size = opponents ? std::clamp(std::abs(Step().x), SmallestShare, 1.f) : 1;
        for (int i = 0; i < numItems; ++i) {
            items[i].Loc.position = slots.front().Loc.position + Step() * (first + static_cast<float>(i));
            items[i].Loc.localScale = items[i].Loc.localScale * size;
        }
    } else if (isOpen && numItems > maxLocs) {
        ShareOut(items, cards);
    }
    const Vector3 shift = Shift();
    for (ScrollerInfoItem& item : items) item.Loc.position += shift;
    return items;
}

// More cards than places. Before one covers its neighbour, all get as much of the row as they are wide; and
// when that is not enough, they get smaller.
void BoardRow::ShareOut(std::vector<ScrollerInfoItem>& items, const ElementList& cards) const {
    const float upright = items.front().Loc.localScale.x;
    std::vector<float> widths(items.size(), upright);
    for (std::size_t i = 0; i < std::min(widths.size(), cards.size()); ++i) widths[i] *= widthOf(cards[i]);
    const float length = items.back().Loc.position.x - items.front().Loc.position.x;
    const float step = length / static_cast<float>(items.size() - 1);
    const auto isCrowded = [step](float left, float right) { return (left + right) / 2 > step; };
    if (std::ranges::adjacent_find(widths, isCrowded) == widths.end()) return;
    // The row ends where a card on its side ends in the outermost place.
    const float beyond = upright * SidewaysWidth / 2;
    const float start = items.front().Loc.position.x - beyond;
    const float room = length + 2 * beyond;
    const float wanted = std::accumulate(widths.begin(), widths.end(), 0.f);
    const float share = std::clamp(room / wanted, SmallestShare, 1.f);
    const float gap = (room - wanted * share) / static_cast<float>(items.size() - 1);
    float left = start;
    for (std::size_t i = 0; i < items.size(); ++i) {
        const float width = widths[i] * share;
        items[i].Loc.position.x = left + width / 2;
        items[i].Loc.localScale = items[i].Loc.localScale * share;
        left += width + gap;
    }
}

// Whether cards have to move of which the queue knows nothing: those on the other side of a fight, when
// somebody arrives, and the neighbours of cards that turn.
bool BoardRow::HasChanged() {
    if (opponents) {
        const std::pair places(Shift(), Step());
        return places != std::exchange(places_, places);
    }
    std::vector<float> widths;
    if (isOpen && Count() > maxLocs) std::ranges::transform(elements(), std::back_inserter(widths), widthOf);
    if (std::ranges::count(widths, 1) == std::ssize(widths)) widths.clear();
    return widths != std::exchange(widths_, widths);
}

void BoardRow::OnFrame() {
    if (clash) {
        clash->SetActive(Count() > 0 && opponents->Count() > 0);
        const Vector3 place = clash->Place().LocalPosition();
        clash->Place().SetLocalPosition({Shift().x, place.y, place.z});
    }
    const double now = zub::Clock::Current().Time();
    if (HasChanged()) pullUntil_ = now + PullSeconds;
    if (now > pullUntil_) return;
    const float share = 1 - std::exp(-Pull * static_cast<float>(zub::Clock::Current().SmoothFrameTime()));
    const std::vector<TransformStruct> slots = GetLocs();
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const Handle<Object>& card = elements()[i];
        if (!card) continue;
        const TransformStruct place(card->Place());
        // It is still on its way here.
        if (!opponents && Distance(place.position, slots[i].position) > SidewaysWidth) continue;
        if (place.position == slots[i].position && place.localScale == slots[i].localScale) continue;
        const bool isNear = place.IsAt(slots[i], Near);
        (isNear ? slots[i] : TransformStruct::Lerp(place, slots[i], share)).SetUnlessHeld(*card);
    }
}

} // namespace quelt
