/*
 * Measures and places the children of one object, one axis at a time. Along the main axis their
 * sizes add up and they stand in a row; across it the largest one counts and each child is placed
 * by itself. Measure and the two arranging methods start from the same list made by Items, so
 * ignored children and forced growth count alike in both. The list is made anew on each call, so
 * it follows children that have come, gone or changed.
 */
#include "platform/ui/LayoutGroup.h"

#include "platform/core/scene/Object.h"

#include <algorithm>

namespace platform {

namespace {

const zub::Member members[] = {zub::Field<&LayoutGroup::Spacing>("spacing"),
                               zub::Field<&LayoutGroup::Padding>("padding"),
                               zub::Field<&LayoutGroup::Alignment>("alignment"),
                               zub::Field<&LayoutGroup::ControlWidth>("controlwidth"),
                               zub::Field<&LayoutGroup::ControlHeight>("controlheight"),
                               zub::Field<&LayoutGroup::ForceWidth>("forcewidth"),
                               zub::Field<&LayoutGroup::ForceHeight>("forceheight")};

} // namespace

const zub::MemberTable LayoutGroup::Members{"LayoutGroup", &Component::Members, members};
const zub::MemberTable VerticalLayout::Members{"VerticalLayout", &LayoutGroup::Members, {}};
const zub::MemberTable HorizontalLayout::Members{"HorizontalLayout", &LayoutGroup::Members, {}};

// The anchor's number is read as a place in a grid of three columns, and each axis gets 0, 0.5 or
// 1 from it. 5 gives 5 % 3 = 2, so 1 across, and 5 / 3 = 1, so 0.5 down. The division by 3 must
// stay one of integers, or the rows would blur.
LayoutGroup::Along LayoutGroup::SettingsFor(LayoutAxis axis) const {
    int anchor = int(Alignment);
    if (axis == LayoutAxis::Width)
        return {Padding.x, Padding.z, float(anchor % 3) / 2, ControlWidth, ForceWidth};
    return {Padding.y, Padding.w, float(anchor / 3) / 2, ControlHeight, ForceHeight};
}

std::vector<LayoutGroup::Item> LayoutGroup::Items(LayoutAxis axis) const {
    Along along = SettingsFor(axis);
    std::vector<Item> items;
    for (int i = 0; i < Owner().ChildCount(); ++i) {
        Object& child = *Owner().Child(i);
        if (Layout::IsIgnored(child)) continue;
        LayoutSize size;
        if (along.IsControlled) {
            size = Layout::Measure(child, axis);
        } else {
            Vector2 own = child.Box().Size();
            // With equal minimum and preferred size, a child that keeps its own size is not
            // squeezed when room is short.
            size.Min = size.Preferred = axis == LayoutAxis::Width ? own.x : own.y;
        }
        // A child with a greater share keeps it; the others are raised to 1.
        if (along.IsForced) size.Flexible = std::max(size.Flexible, 1.f);
        items.push_back({&child, size});
    }
    return items;
}

LayoutSize LayoutGroup::Measure(LayoutAxis axis) const {
    Along along = SettingsFor(axis);
    std::vector<Item> items = Items(axis);
    LayoutSize all;
    for (const Item& item : items) {
        if (axis == main_) {
            all.Min += item.Size.Min;
            all.Preferred += item.Size.Preferred;
            all.Flexible += item.Size.Flexible;
        } else {
            all.Min = std::max(all.Min, item.Size.Min);
            all.Preferred = std::max(all.Preferred, item.Size.Preferred);
            all.Flexible = std::max(all.Flexible, item.Size.Flexible);
        }
    }
    float around = along.PaddingBefore + along.PaddingAfter;
    // Three children have two gaps. Without the check for an empty list, the unsigned size would
    // wrap round below zero.
    if (axis == main_ && !items.empty()) around += Spacing * float(items.size() - 1);
    all.Min += around;
    all.Preferred += around;
    return all;
}

void LayoutGroup::Arrange(LayoutAxis axis) {
    if (axis == main_)
        ArrangeInRow(axis);
    else
        ArrangeAcross(axis);
}

// Each child gets a slot. With room for 100 and two children of minimum 20 and preferred 80, the
// share is (100 - 40) / (160 - 40) = 0.5, so each slot is 50. If even the minimums do not fit, the
// row runs over the edge.
void LayoutGroup::ArrangeInRow(LayoutAxis axis) {
    Along along = SettingsFor(axis);
    std::vector<Item> items = Items(axis);
    if (items.empty()) return;
    Vector2 own = Box().Size();
    float room = (axis == LayoutAxis::Width ? own.x : own.y) - along.PaddingBefore - along.PaddingAfter -
                 Spacing * float(items.size() - 1);
    LayoutSize all;
    for (const Item& item : items) {
        all.Min += item.Size.Min;
        all.Preferred += item.Size.Preferred;
        all.Flexible += item.Size.Flexible;
    }
    // Too little room takes from all in the same proportion, down to their minimum.
    float share =
        all.Preferred > all.Min ? std::clamp((room - all.Min) / (all.Preferred - all.Min), 0.f, 1.f) : 1.f;
    float surplus = std::max(0.f, room - all.Preferred);
    // A surplus of 100 for children with flexible sizes 1 and 3 gives a growth of 25, so they get
    // 25 and 75 more.
    float growth = all.Flexible > 0 ? surplus / all.Flexible : 0;
    // Flexible children use up the surplus, so the row is moved as a whole only when there are
    // none: a surplus of 60 at alignment 0.5 starts it 30 further in.
    float at = along.PaddingBefore + (all.Flexible > 0 ? 0 : surplus * along.Alignment);
    for (const Item& item : items) {
        float slot = Lerp(item.Size.Min, item.Size.Preferred, share) + growth * item.Size.Flexible;
        // A child that is not controlled keeps its size even if its slot has grown; it is then
        // aligned within the slot.
        float size = along.IsControlled ? slot : item.Size.Preferred;
        if (along.IsControlled) Layout::SetSize(*item.Thing, axis, size);
        Layout::SetPlace(*item.Thing, axis, at + (slot - size) * along.Alignment);
        at += slot + Spacing;
    }
}

void LayoutGroup::ArrangeAcross(LayoutAxis axis) {
    Along along = SettingsFor(axis);
    Vector2 own = Box().Size();
    float room = (axis == LayoutAxis::Width ? own.x : own.y) - along.PaddingBefore - along.PaddingAfter;
    for (const Item& item : Items(axis)) {
        float size = item.Size.Preferred;
        if (along.IsControlled) {
            float largest = item.Size.Flexible > 0 ? room : item.Size.Preferred;
            // The minimum wins over the room. With room for 50, a minimum of 60 and a preferred
            // size of 80, the child gets 60, and at alignment 0.5 it begins 5 before the padding's
            // edge.
            size = std::max(item.Size.Min, std::min(room, largest));
            Layout::SetSize(*item.Thing, axis, size);
        }
        Layout::SetPlace(*item.Thing, axis, along.PaddingBefore + (room - size) * along.Alignment);
    }
}

} // namespace platform
