/*
 * Settles the sizes and places in a tree of objects by running its layout controllers until
 * nothing moves any more. SetSize and SetPlace note each real change in hasChanged, and Update
 * goes another round as long as there was one, up to MostRounds. Measure and IsIgnored answer what
 * a controller needs to know about an object before it gives out room.
 */
#include "platform/ui/Layout.h"

#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/LayoutElement.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// What is settled late, such as a width that follows a height, can change what was settled before.
constexpr int MostRounds = 4;

// Shared by all layouts: an Update begun inside another would clear what the outer one has noted.
bool hasChanged = false;

// Without this tolerance, rounding alone could count as a change and cost further rounds.
bool isSame(float a, float b) {
    return std::abs(a - b) < 1e-3f;
}

// Parents come before their children, so a child's controller works with the size its parent has
// just given it. An inactive object is left out with all below it.
void arrange(Object& object, LayoutAxis axis) {
    if (!object.IsActive()) return;
    for (const Handle<Component>& component : object.Components()) {
        LayoutController* controller = detail::CastTo<LayoutController>(*component);
        if (controller && component->IsEnabled()) Guarded([&] { controller->Arrange(axis); });
    }
    for (int i = 0; i < object.ChildCount(); ++i) arrange(*object.Child(i), axis);
}

float& part(Vector2& value, LayoutAxis axis) {
    return axis == LayoutAxis::Width ? value.x : value.y;
}

} // namespace

void Layout::Update(Object& root) {
    for (int round = 0; round < MostRounds; ++round) {
        hasChanged = false;
        // The widths of the whole tree come first, since heights can depend on them, as with
        // wrapped text.
        arrange(root, LayoutAxis::Width);
        arrange(root, LayoutAxis::Height);
        if (!hasChanged) return;
    }
}

// Takes the largest of each value by itself: sources with Min 10, Preferred 50 and Min 30,
// Preferred 20 give 30 and 50. An enabled LayoutElement has the last word.
LayoutSize Layout::Measure(const Object& object, LayoutAxis axis) {
    LayoutSize size;
    for (const Handle<Component>& component : object.Components()) {
        const LayoutSource* source = detail::CastTo<LayoutSource>(*component);
        if (!source || !component->IsEnabled()) continue;
        LayoutSize own = source->Measure(axis);
        size.Min = std::max(size.Min, own.Min);
        size.Preferred = std::max(size.Preferred, own.Preferred);
        size.Flexible = std::max(size.Flexible, own.Flexible);
    }
    if (Handle<LayoutElement> element = object.Get<LayoutElement>())
        if (element->IsEnabled()) size = element->Override(size, axis);
    // The override may have raised Min above Preferred.
    size.Preferred = std::max(size.Min, size.Preferred);
    return size;
}

bool Layout::IsIgnored(const Object& object) {
    Handle<LayoutElement> element = object.Get<LayoutElement>();
    // Only the object's own switch counts here, not whether a parent is inactive.
    return !object.HasBox() || !object.IsActiveSelf() || (element && element->IsIgnored);
}

void Layout::SetSize(Object& object, LayoutAxis axis, float size) {
    Vector2 all = object.Box().Size();
    if (isSame(part(all, axis), size)) return;
    part(all, axis) = size;
    object.Box().SetSize(all);
    hasChanged = true;
}

// The offset runs from the parent's left or top edge to the same edge of the box. With offset 10,
// size 40 and a pivot in the middle, the target is 30 across, and -30 in height, because y grows
// upward.
void Layout::SetPlace(Object& object, LayoutAxis axis, float offset) {
    RectTransform& box = object.Box();
    Vector2 low = box.AnchorMin(), high = box.AnchorMax(), place = box.AnchoredPosition(), size = box.Size();
    float anchor = axis == LayoutAxis::Width ? 0 : 1;
    float pivot = axis == LayoutAxis::Width ? box.Pivot().x : box.Pivot().y;
    float target = axis == LayoutAxis::Width ? offset + size.x * pivot : -offset - size.y * (1 - pivot);
    if (part(low, axis) != anchor || part(high, axis) != anchor) {
        part(low, axis) = part(high, axis) = anchor;
        box.SetAnchorMin(low);
        box.SetAnchorMax(high);
        // The size of a stretched box hangs on its anchors, so the size read before they moved is
        // put back.
        box.SetSize(size);
        hasChanged = true;
    }
    if (isSame(part(place, axis), target)) return;
    part(place, axis) = target;
    box.SetAnchoredPosition(place);
    hasChanged = true;
}

} // namespace platform
