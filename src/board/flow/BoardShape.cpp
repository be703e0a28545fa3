#include "board/flow/BoardShape.h"

#include "platform/world/Camera.h"
#include "uikit/cards/StackScrollerV2.h"
#include "uikit/cards/ZubCardSystem.h"

#include <cmath>

namespace quelt {

using zub::Field;

namespace {

const zub::Member members[] = {
    platform::Required(Field<&BoardShape::cardSystem>("cardSystem")),
    Field<&BoardShape::layoutManager>("layoutManager"),
};

// Cards side by side, by the shape of the screen from narrow to wide.
struct Row {
    const char* Name;
    int Slots[3];
};
constexpr Row rows[] = {{"Player.Combat", {4, 5, 6}},
                        {"Player.InPlay", {4, 5, 7}},
                        {"Opp.Combat", {3, 3, 5}},
                        {"Opp.InPlay", {4, 5, 7}}};

// Screens that are meant to have the shape miss it by a few pixels.
bool isAtLeast(double ratio, double shape) {
    return ratio > shape || std::abs(ratio - shape) <= 0.01;
}

} // namespace

const zub::MemberTable BoardShape::Members{"BoardShape", &Component::Members, members};

BoardShape::LayoutType BoardShape::TypeFor(double ratio) {
    if (isAtLeast(ratio, 7 / 3.)) return LayoutType::Widestscreen;
    return isAtLeast(ratio, 16 / 9.) ? LayoutType::Widescreen : LayoutType::Default;
}

void BoardShape::Fit() {
    const LayoutType type = TypeFor(platform::Camera::Aspect());
    if (shown_ == type) return;
    const bool isFirst = !std::exchange(shown_, type);
    if (layoutManager) layoutManager->Apply(type);
    for (const Row& row : rows) {
        const auto scroller = cardSystem->GetScroller(row.Name);
        if (auto* stack = dynamic_cast<StackScrollerV2*>(scroller.Get()))
            stack->SetMaxLocs(row.Slots[int(type)]);
        if (!isFirst) scroller->Refresh();
    }
}

} // namespace quelt
