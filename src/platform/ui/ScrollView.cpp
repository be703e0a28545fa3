/*
 * Moves Content within Viewport and keeps the bars in step. Wheel, keys, drags and Show end in
 * ScrollTo, which sets a goal in units; the bars and the position setters only leave a wish from 0
 * to 1. Arrange turns wishes into distances, places the content, updates the bars and raises
 * OnValueChanged. Distances count right and down from the upper left corner, while a vertical
 * position is 1 at the top and 0 at the bottom, so every change between the two turns y round.
 */
#include "platform/ui/ScrollView.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// Also the time for keys and for Show.
constexpr float WheelSeconds = 0.14f;
constexpr float RollSeconds = 0.5f;
// Slower drags just stop.
constexpr float SlowestRoll = 100;
constexpr float ShortestKnob = 0.08f;

const zub::Member barMembers[] = {zub::Field<&ScrollBar::IsVertical>("isvertical"),
                                  zub::Field<&ScrollBar::Knob>("knob")};

// The limit must not be negative, which std::clamp does not allow; Room keeps to that with its
// std::max.
Vector2 clamped(Vector2 value, Vector2 limit) {
    return {std::clamp(value.x, 0.f, limit.x), std::clamp(value.y, 0.f, limit.y)};
}

} // namespace

const zub::Member ScrollView::members_[] = {
    zub::Field<&ScrollView::Content>("content"),
    zub::Field<&ScrollView::Viewport>("viewport"),
    zub::Field<&ScrollView::Horizontal>("horizontal"),
    zub::Field<&ScrollView::Vertical>("vertical"),
    zub::Field<&ScrollView::Sensitivity>("sensitivity"),
    zub::Field<&ScrollView::HorizontalBar>("horizontalbar"),
    zub::Field<&ScrollView::VerticalBar>("verticalbar"),
    Uncopied(Property<&ScrollView::HorizontalPosition, &ScrollView::SetHorizontalPosition>("hscrollto")),
    Uncopied(Property<&ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition>("vscrollto")),
    zub::Field<&ScrollView::OnValueChanged>("onvaluechanged")};
const zub::MemberTable ScrollView::Members{"ScrollView", &Component::Members, members_};
const zub::MemberTable ScrollBar::Members{"ScrollBar", &Component::Members, barMembers};

// Zero in a direction that is switched off or where the content fits, and in both when a handle is
// missing. Content 900 high in a viewport 300 high has room for 600.
Vector2 ScrollView::Room() const {
    if (!Content || !Viewport) return {};
    Vector2 rest = Content->Box().Size() - Viewport->Box().Size();
    return {Horizontal ? std::max(0.f, rest.x) : 0, Vertical ? std::max(0.f, rest.y) : 0};
}

// Read from where the content really lies, not from scroll_, which may be gliding or out of date.
// With the content's top at 500 in a viewport 300 high it has moved down by 200. Needs both
// handles.
Vector2 ScrollView::Scrolled() const {
    Rect content = Content->Box().RectInParent();
    return {-content.x, content.Top() - Viewport->Box().Size().y};
}

// A wish that still waits is given back as it was set, before any layout has applied it. Otherwise
// 200 of 600 units down gives 1 - 200 / 600, about 0.67; without room the answer is the left and
// upper end.
Vector2 ScrollView::Position() const {
    if (!Content || !Viewport) return {0, 1};
    Vector2 room = Room(), scrolled = clamped(Scrolled(), room);
    return {wantedX_.value_or(room.x > 0 ? scrolled.x / room.x : 0),
            wantedY_.value_or(room.y > 0 ? 1 - scrolled.y / room.y : 1)};
}

// Only notes the wish, since the sizes may not be known yet; Arrange clamps the result. Forgetting
// wantedFrame_ gives a new wish a whole frame of its own to settle.
void ScrollView::SetHorizontalPosition(float position) {
    wantedX_ = position;
    wantedFrame_.reset();
}

void ScrollView::SetVerticalPosition(float position) {
    wantedY_ = position;
    wantedFrame_.reset();
}

// Shifts the content by the difference from where it lies now, so its anchors do not matter here.
// Scrolling down pushes the content up, hence the plus for y and the minus for x.
void ScrollView::MoveContent(Vector2 distance) {
    Vector2 offset = distance - Scrolled();
    if (offset.Length() < 1e-3f) return;
    RectTransform& box = Content->Box();
    box.SetAnchoredPosition(box.AnchoredPosition() + Vector2{-offset.x, offset.y});
}

// Drops waiting wishes first, or the next Arrange would put them in place of this goal. The glide
// starts from where the content is seen. With no time to glide the content moves at once, and
// OnDrag relies on that to measure its speed.
void ScrollView::ScrollTo(Vector2 distance, float seconds) {
    wantedX_.reset();
    wantedY_.reset();
    scroll_ = Fading<Vector2>(clamped(Scrolled(), Room()));
    scroll_.GoTo(clamped(distance, Room()), seconds);
    if (seconds <= 0) MoveContent(scroll_.Now());
}

LayoutSize ScrollView::Measure(LayoutAxis axis) const {
    return {0, Content ? Layout::Measure(*Content, axis).Preferred : 0};
}

void ScrollView::Arrange(LayoutAxis axis) {
    // Both directions are handled together, outside the width pass, because Room and the bars need
    // widths and heights at once.
    if (axis == LayoutAxis::Width || !Content || !Viewport) return;
    Vector2 room = Room();
    if (wantedX_ || wantedY_) {
        Vector2 target = clamped(Scrolled(), room);
        if (wantedX_) target.x = *wantedX_ * room.x;
        if (wantedY_) target.y = (1 - *wantedY_) * room.y;
        // A vertical wish of 0.25 with room for 600 becomes 0.75 * 600 = 450 units down. Wishes
        // beyond 0 to 1 end at the nearest edge.
        scroll_ = Fading<Vector2>(clamped(target, room));
        // Sizes may still settle within the first frame that is laid out after it was asked for.
        std::int64_t frame = zub::Clock::Current().Frame();
        // Further passes in the same frame work the wish out again from the newer sizes.
        if (!wantedFrame_) wantedFrame_ = frame;
        // The wish was applied once more just above, so scroll_ already holds its place when it is
        // dropped.
        if (frame > *wantedFrame_) {
            wantedX_.reset();
            wantedY_.reset();
        }
    }
    // Clamped again because the room may have shrunk since the goal was set.
    MoveContent(clamped(scroll_.Now(), room));
    UpdateBars();
    Vector2 position = Position();
    // The position is relative, so it also changes when the content grows: 200 of 600 is about
    // 0.67, 200 of 800 is 0.75. It is noted before the event is raised, so that a layout set off
    // by a listener does not tell the same position twice.
    if (position == toldPosition_) return;
    toldPosition_ = position;
    OnValueChanged.Raise(position);
}

void ScrollView::UpdateBars() {
    Vector2 room = Room(), seen = Viewport->Box().Size(), position = Position();
    // The knob's share is what is seen out of the whole: 300 seen with 600 left over gives a
    // third. Less than half a unit of room counts as none, and the bar is hidden.
    auto show = [](const Handle<ScrollBar>& bar, float rest, float part, float at) {
        if (!bar) return;
        bar->Owner().SetActive(rest > 0.5f);
        bar->ShowPart(at, part / (part + rest));
    };
    show(HorizontalBar, room.x, seen.x, position.x);
    show(VerticalBar, room.y, seen.y, position.y);
}

// Compares the object's corners with the viewport in the viewport's own coordinates. An object
// that sticks out at both ends is lined up at its top or left, since those are asked first. One
// without a box counts as a point.
void ScrollView::Show(const Object& object) {
    Rect box = object.HasBox() ? const_cast<Object&>(object).Box().LocalRect() : Rect{};
    Vector3 low = object.Place().ToWorld({box.x, box.y}),
            high = object.Place().ToWorld({box.Right(), box.Top()});
    Vector2 from = Viewport->Place().ToLocal(low).Flat(), to = Viewport->Place().ToLocal(high).Flat();
    Rect seen = Viewport->Box().LocalRect();
    // The corners were measured with the content where it is now, so the correction is added to
    // that and not to the goal of a glide.
    Vector2 scrolled = Scrolled();
    if (to.y > seen.Top())
        scrolled.y -= to.y - seen.Top();
    else if (from.y < seen.y)
        scrolled.y += seen.y - from.y;
    if (from.x < seen.x)
        scrolled.x -= seen.x - from.x;
    else if (to.x > seen.Right())
        scrolled.x += to.x - seen.Right();
    ScrollTo(scrolled, WheelSeconds);
}

bool ScrollView::ScrollByKey(Key key) {
    const float room = Room().y;
    if (room <= 0) return false;
    // A page leaves one step of the old view in sight: 300 high with steps of 50 moves 250. In a
    // very low viewport it is still one whole step.
    const float page = std::max(Sensitivity, Viewport->Box().Size().y - Sensitivity);
    const std::pair<Key, float> ways[] = {{Key::Up, -Sensitivity}, {Key::Down, Sensitivity},
                                          {Key::PageUp, -page},    {Key::PageDown, page},
                                          {Key::Home, -room},      {Key::End, room}};
    const auto way = std::ranges::find(ways, key, &std::pair<Key, float>::first);
    if (way == std::end(ways)) return false;
    // Added to the goal, so quick presses add up during a glide. Home and End go by the whole room
    // and rely on ScrollTo to stop them at the edge.
    ScrollTo(scroll_.Goal() + Vector2{0, way->second}, WheelSeconds);
    return true;
}

void ScrollView::OnWheel(PointerRecord& record) {
    if (!Content || !Viewport) return;
    // A wheel that only turns up and down also serves lists that only go left and right.
    Vector2 notches = record.Wheel;
    // Turning down gives a negative y and so moves to the right. The y part does no harm, as Room
    // is 0 in a direction that is switched off.
    if (!Vertical && notches.x == 0) notches.x = -notches.y;
    Vector2 from = scroll_.Goal();
    ScrollTo({from.x + notches.x * Sensitivity, from.y - notches.y * Sensitivity}, WheelSeconds);
}

void ScrollView::OnBeginDrag(PointerRecord& record) {
    if (!Content || !Viewport) return;
    // Start and press point stay fixed for the whole drag; OnDrag measures against them.
    dragStart_ = Scrolled();
    dragPoint_ = UserInterface::Current().ToLocal(*Viewport, record.PressPosition).value_or(Vector2{});
    dragTime_ = zub::Clock::Current().RealTime();
    speed_ = {};
}

void ScrollView::OnDrag(PointerRecord& record) {
    std::optional<Vector2> point =
        Viewport ? UserInterface::Current().ToLocal(*Viewport, record.Position) : std::nullopt;
    if (!point || !Content) return;
    // Measured from the start of the drag and not from the last event, so after pulling past an
    // end and back the content is under the pointer again.
    Vector2 before = Scrolled(), moved = *point - dragPoint_;
    ScrollTo({dragStart_.x - moved.x, dragStart_.y + moved.y}, 0);
    double now = zub::Clock::Current().RealTime();
    // At least 4 ms, so that two events at the same moment do not divide by zero.
    float seconds = std::max(0.004f, float(now - dragTime_));
    // Taken from how far the content really moved, so pushing against an end lets the speed die
    // away.
    speed_ = Blend(speed_, (Scrolled() - before) / seconds, 0.5f);
    dragTime_ = now;
}

void ScrollView::OnEndDrag(PointerRecord&) {
    if (!Content || !Viewport) return;
    // A pointer that rested for over a tenth of a second before release does not make it roll.
    // Otherwise 400 units a second carry it 400 * 0.25 = 100 units further.
    bool hasStopped = zub::Clock::Current().RealTime() - dragTime_ > 0.1;
    if (hasStopped || speed_.Length() < SlowestRoll) return;
    // It rolls on as far as its speed would carry it when it slows down evenly.
    ScrollTo(Scrolled() + speed_ * (RollSeconds / 2), RollSeconds);
}

void ScrollBar::ShowPart(float position, float share) {
    position_ = position;
    // The enlarged share is kept, because the pointer code must reckon with the knob as it is
    // drawn.
    share_ = std::max(share, ShortestKnob);
    if (!Knob) return;
    // The knob travels only through what it leaves free, so position 1 ends flush with the bar.
    // Position 0.5 with share 0.25 covers 0.375 to 0.625.
    float from = position * (1 - share_);
    RectTransform& box = Knob->Box();
    Vector2 low = IsVertical ? Vector2{0, from} : Vector2{from, 0};
    Vector2 high = IsVertical ? Vector2{1, from + share_} : Vector2{from + share_, 1};
    if (box.AnchorMin() != low) box.SetAnchorMin(low);
    if (box.AnchorMax() != high) box.SetAnchorMax(high);
}

// Can lie outside 0 to 1 when the pointer leaves the bar; MoveTo clamps the position that comes of
// it.
float ScrollBar::PlaceOf(const PointerRecord& record) const {
    Rect place = Box().LocalRect();
    Vector2 point = UserInterface::Current().ToLocal(Owner(), record.Position).value_or(Vector2{});
    return IsVertical ? (point.y - place.y) / place.height : (point.x - place.x) / place.width;
}

void ScrollBar::OnPointerDown(PointerRecord& record) {
    float middle = position_ * (1 - share_) + share_ / 2;
    // On the knob the distance is kept, so that it does not jump under the pointer; beside it, it
    // becomes 0 and the knob's middle goes to the pointer.
    grip_ = PlaceOf(record) - middle;
    // Beside the knob: it jumps there.
    if (std::abs(grip_) <= share_ / 2) return;
    grip_ = 0;
    OnDrag(record);
}

void ScrollBar::OnDrag(PointerRecord& record) {
    // The reverse of ShowPart: pointer at 0.6, grip 0.1 and share 0.25 give 0.375 / 0.75 = 0.5. A
    // knob that fills the bar has no way to go, and the division would be by zero.
    if (share_ < 1) MoveTo((PlaceOf(record) - grip_ - share_ / 2) / (1 - share_));
}

// Leaves only a wish with the view; the knob itself moves when the view's next Arrange calls
// ShowPart.
void ScrollBar::MoveTo(float position) {
    Handle<ScrollView> view = Owner().InParents<ScrollView>();
    if (!view) return;
    position = std::clamp(position, 0.f, 1.f);
    IsVertical ? view->SetVerticalPosition(position) : view->SetHorizontalPosition(position);
}

} // namespace platform
