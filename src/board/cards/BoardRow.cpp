#include "board/cards/BoardRow.h"

#include "board/cards/CardLook.h"
#include "board/motions/AnimationPace.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// How fast the rows find the middle again at the usual speed of animations, as an exponent; and how near is
// there.
constexpr float Pull = 12, Near = 0.003f;
// After that they lie where they belong, and cards may be dragged away.
constexpr double PullSeconds = 0.8;
// They set off gently.
constexpr double SettingOffSeconds = 0.2;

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

std::pair<Vector3, Vector3> BoardRow::Ends() {
    const auto slots = StackScrollerV2::GetScrollerInfoImpl(maxLocs, 0);
    return {slots.front().Loc.position, slots.back().Loc.position};
}

Vector3 BoardRow::Step() {
    const auto [first, last] = Ends();
    return (last - first) / static_cast<float>(std::max(1, maxLocs - 1));
}

BoardRow::Rank BoardRow::InFight(int cards) {
    const auto [first, last] = Ends();
    const auto [theirFirst, theirLast] = opponents->Ends();
    // A side without fighters has room for one, so that nobody moves when he comes.
    const auto mine = static_cast<float>(std::max(1, cards));
    const auto theirs = static_cast<float>(std::max(1, opponents->Count()));
    const float step = std::min(std::abs(Step().x), std::abs(opponents->Step().x));
    const float between = std::abs(first.x - theirFirst.x);
    // From edge to edge: fighters are upright, 1 wide.
    const float length = 1 + (mine - 1) * step + between + (theirs - 1) * step;
    const float room = 1 + std::abs(last.x - theirLast.x);
    const float size = std::min(1.f, room / length);
    const float side = first.x < theirFirst.x ? -size : size;
    // All of them keep to the middle, not the place where the sides meet.
    const float middle = (first.x + theirFirst.x) / 2;
    return {middle + side * (between + (theirs - mine) * step) / 2, side * step, size};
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
    if (opponents) {
        const Rank rank = InFight(numItems);
        for (int i = 0; i < numItems; ++i) {
            items[i].Loc.position.x = rank.First + rank.Step * static_cast<float>(i);
            items[i].Loc.localScale = items[i].Loc.localScale * rank.Size;
        }
    } else if (numItems < maxLocs) {
        const Vector3 step = Step(),
                      first = Ends().first + step * (static_cast<float>(maxLocs - numItems) / 2);
        for (int i = 0; i < numItems; ++i) items[i].Loc.position = first + step * static_cast<float>(i);
    } else if (isOpen && numItems > maxLocs) {
        ShareOut(items, cards);
    }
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
        const Rank rank = InFight(Count());
        return rank != std::exchange(rank_, rank);
    }
    std::vector<float> widths;
    if (isOpen && Count() > maxLocs) std::ranges::transform(elements(), std::back_inserter(widths), widthOf);
    if (std::ranges::count(widths, 1) == std::ssize(widths)) widths.clear();
    return widths != std::exchange(widths_, widths);
}

void BoardRow::OnFrame() {
    if (clash) {
        clash->SetActive(Count() > 0 && opponents->Count() > 0);
        const Rank mine = InFight(Count()), theirs = opponents->InFight(opponents->Count());
        const Vector3 place = clash->Place().Position();
        clash->Place().SetPosition({(mine.First + theirs.First) / 2, place.y, place.z});
        clash->Place().SetLocalScale(Vector3{1, 1, 1} * mine.Size);
    }
    const double now = zub::Clock::Current().Time();
    if (HasChanged()) {
        changedAt_ = now;
        // Else cards that join quickly would cover those that make room for them.
        pace_ = std::max(0.05f, AnimationPace::Pace());
    }
    const double pulling = (now - changedAt_) / pace_;
    if (pulling > PullSeconds) return;
    const double pull = Pull / pace_ * std::min(1., pulling / SettingOffSeconds);
    const auto share = static_cast<float>(1 - std::exp(-pull * zub::Clock::Current().SmoothFrameTime()));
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
