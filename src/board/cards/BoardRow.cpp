#include "board/cards/BoardRow.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"

#include <algorithm>
#include <cmath>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// How fast the rows find the middle again, as an exponent; and how near is there.
constexpr float Pull = 12, Near = 0.003f;
// After that they lie where they belong, and cards may be dragged away.
constexpr double PullSeconds = 0.7;

const zub::Member members[] = {Field<&BoardRow::opponents>("opponents"), Field<&BoardRow::clash>("clash")};

} // namespace

const zub::MemberTable BoardRow::Members{"BoardRow", &StackScrollerV2::Members, members};

// From card to card.
Vector3 BoardRow::Step() {
    const auto slots = StackScrollerV2::GetScrollerInfoImpl(maxLocs, 0);
    return (slots.back().Loc.position - slots.front().Loc.position) /
           static_cast<float>(std::max(1, maxLocs - 1));
}

// Of a fight, so that the larger side does not push it out of the middle.
Vector3 BoardRow::Shift() {
    if (!opponents) return {};
    const auto others = [](BoardRow& row) {
        return row.Step() * static_cast<float>(std::clamp(row.Count(), 1, row.maxLocs) - 1);
    };
    const Vector3 shift = (others(*this) + others(*opponents)) * -0.5f;
    return {shift.x, shift.y, 0};
}

void BoardRow::KeepGaps() {
    for (const Handle<Object>& card : elements())
        if (std::ranges::find(kept_, card) == kept_.end()) kept_.push_back(card);
}

void BoardRow::CloseGaps() {
    if (!std::exchange(kept_, {}).empty()) Refresh();
}

std::vector<ScrollerInfoItem> BoardRow::GetScrollerInfoImpl(int numItems, int scrollPos) {
    std::vector<ScrollerInfoItem> items;
    if (numItems == Count() && !kept_.empty()) {
        const auto places = Centred(static_cast<int>(kept_.size()), 0);
        for (const Handle<Object>& card : elements())
            if (const auto kept = std::ranges::find(kept_, card); kept != kept_.end())
                items.push_back(places[static_cast<std::size_t>(kept - kept_.begin())]);
    }
    return static_cast<int>(items.size()) == numItems ? items : Centred(numItems, scrollPos);
}

std::vector<ScrollerInfoItem> BoardRow::Centred(int numItems, int scrollPos) {
    std::vector<ScrollerInfoItem> items = StackScrollerV2::GetScrollerInfoImpl(numItems, scrollPos);
    if (opponents) {
        const Vector3 shift = Shift();
        for (ScrollerInfoItem& item : items) item.Loc.position += shift;
    } else if (numItems < maxLocs) {
        const auto slots = StackScrollerV2::GetScrollerInfoImpl(maxLocs, 0);
        const Vector3 first = Step() * (static_cast<float>(maxLocs - numItems) / 2);
        for (int i = 0; i < numItems; ++i) items[i].Loc.position = slots[i].Loc.position + first;
    }
    return items;
}

// Cards that arrive on one side of a fight move the other side, too. The queue knows nothing of that.
void BoardRow::OnFrame() {
    if (!opponents) return;
    if (clash) {
        clash->SetActive(Count() > 0 && opponents->Count() > 0);
        const Vector3 place = clash->Place().LocalPosition();
        clash->Place().SetLocalPosition({Shift().x, place.y, place.z});
    }
    const double now = zub::Clock::Current().Time();
    if (const Vector3 shift = Shift(); shift != std::exchange(shift_, shift)) pullUntil_ = now + PullSeconds;
    if (now > pullUntil_) return;
    const float share = 1 - std::exp(-Pull * static_cast<float>(zub::Clock::Current().SmoothFrameTime()));
    for (int i = 0; i < Count(); ++i) {
        const Handle<Object>& card = elements()[i];
        if (!card) continue;
        const Vector3 slot = GetLoc(i).position, place = card->Place().Position();
        if (place == slot) continue;
        card->Place().SetPosition(Distance(place, slot) < Near ? slot : Lerp(place, slot, share));
    }
}

} // namespace quelt
