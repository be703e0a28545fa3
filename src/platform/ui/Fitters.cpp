/*
 * Sets the size of an object by its content or by a fixed ratio, one axis for each call of
 * Arrange. What a call reads of the other axis is its size at that moment, so the order of the
 * axes matters.
 */
#include "platform/ui/Fitters.h"

#include "platform/core/scene/Object.h"

namespace platform {

namespace {

const zub::Member contentMembers[] = {zub::Field<&ContentFitter::HorizontalFit>("horizontalfit"),
                                      zub::Field<&ContentFitter::VerticalFit>("verticalfit")};
const zub::Member aspectMembers[] = {zub::Field<&AspectFitter::Mode>("aspectmode"),
                                     zub::Field<&AspectFitter::Ratio>("aspectratio")};

constexpr zub::EnumName modeNames[] = {{"None", 0},
                                       {"WidthControlsHeight", 1},
                                       {"HeightControlsWidth", 2},
                                       {"FitInParent", 3},
                                       {"EnvelopeParent", 4}};

} // namespace

std::span<const zub::EnumName> NamesOf(AspectMode) {
    return modeNames;
}

const zub::MemberTable ContentFitter::Members{"ContentFitter", &Component::Members, contentMembers};
const zub::MemberTable AspectFitter::Members{"AspectFitter", &Component::Members, aspectMembers};

void ContentFitter::Arrange(LayoutAxis axis) {
    FitMode mode = axis == LayoutAxis::Width ? HorizontalFit : VerticalFit;
    if (mode == FitMode::Unconstrained) return;
    // Measured only for a constrained axis; the other keeps the size it has.
    LayoutSize size = Layout::Measure(Owner(), axis);
    Layout::SetSize(Owner(), axis, mode == FitMode::MinSize ? size.Min : size.Preferred);
}

void AspectFitter::Arrange(LayoutAxis axis) {
    if (Mode == AspectMode::None || Ratio <= 0) return;
    Vector2 size = Box().Size();
    bool isWidth = axis == LayoutAxis::Width;
    if (Mode == AspectMode::WidthControlsHeight) {
        // Acts on the height alone: a width of 320 at a ratio of 1.6 gives 200.
        if (!isWidth) Layout::SetSize(Owner(), axis, size.x / Ratio);
        return;
    }
    if (Mode == AspectMode::HeightControlsWidth) {
        if (isWidth) Layout::SetSize(Owner(), axis, size.y * Ratio);
        return;
    }
    Handle<Object> parent = Owner().Parent();
    if (!parent || !parent->HasBox()) return;
    Vector2 room = parent->Box().Size();
    bool isRoomWider = room.x > room.y * Ratio;
    // In a room of 400 x 200 with ratio 1, FitInParent takes the height and gives 200 x 200, while
    // EnvelopeParent takes the width and gives 400 x 400.
    bool takesHeight = isRoomWider == (Mode == AspectMode::FitInParent);
    Vector2 target = takesHeight ? Vector2{room.y * Ratio, room.y} : Vector2{room.x, room.x / Ratio};
    float own = isWidth ? target.x : target.y, all = isWidth ? room.x : room.y;
    Layout::SetSize(Owner(), axis, own);
    // Centres it in the parent. When it is larger the offset is negative, here (200 - 400) / 2 =
    // -100 for the height, so it reaches out equally at both ends.
    Layout::SetPlace(Owner(), axis, (all - own) / 2);
}

} // namespace platform
