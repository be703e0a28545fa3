/*
 * Adapts the table to the window's aspect ratio at the start and again on every frame. Fit picks a
 * layout type, applies it with its slot counts when it differs from shown_, and lets MoveApart
 * spread the halves of the table over the height that narrow windows have to spare. distance_
 * holds how far they stand apart already, so repeated calls move nothing while the ratio stays the
 * same.
 */
#include "board/flow/BoardShape.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Camera.h"
#include "uikit/cards/StackScrollerV2.h"
#include "uikit/cards/ZubCardSystem.h"

#include <cmath>
#include <utility>

namespace quelt {

using zub::Field;

namespace {

const zub::Member members[] = {
    platform::Required(Field<&BoardShape::cardSystem>("cardSystem")),
    Field<&BoardShape::layoutManager>("layoutManager"),
    Field<&BoardShape::upper>("upper"),
    Field<&BoardShape::lower>("lower"),
    Field<&BoardShape::lane>("lane"),
};

// Cards side by side, by the shape of the screen from narrow to wide.
struct Row {
    const char* Name;
    // Indexed with the LayoutType value, so the order of the numbers must match that enum.
    int Slots[3];
};
constexpr Row rows[] = {{"Player.Combat", {4, 5, 6}},
                        {"Player.InPlay", {4, 5, 7}},
                        {"Opp.Combat", {3, 3, 5}},
                        {"Opp.InPlay", {4, 5, 7}}};

// Of the table that every screen shows, and of the lane on it.
constexpr float TableWidth = 12.8f, TableHeight = 7.2f, LaneHeight = 1.63f;
constexpr float PixelsPerUnit = 100;

// Screens that are meant to have the shape miss it by a few pixels.
bool isAtLeast(double ratio, double shape) {
    // For example, 1360 by 768 gives 1.771, which is within 0.01 of 16/9 (1.778) and still counts
    // as widescreen.
    return ratio > shape || std::abs(ratio - shape) <= 0.01;
}

} // namespace

const zub::MemberTable BoardShape::Members{"BoardShape", &Component::Members, members};

BoardShape::LayoutType BoardShape::TypeFor(double ratio) {
    if (isAtLeast(ratio, 7 / 3.)) return LayoutType::Widestscreen;
    return isAtLeast(ratio, 16 / 9.) ? LayoutType::Widescreen : LayoutType::Default;
}

void BoardShape::Fit() {
    const float ratio = platform::Camera::Aspect();
    const LayoutType type = TypeFor(ratio);
    // At a ratio of 1.6 the table's width needs a height of 12.8 / 1.6 = 8, which leaves (8 - 7.2)
    // / 2 = 0.4 units above and below.
    const float spare = type == LayoutType::Default ? (TableWidth / ratio - TableHeight) / 2 : 0;
    if (shown_ == type) return MoveApart(spare);
    MoveApart(0); // the places of layouts are those of the usual table
    const bool isFirst = !std::exchange(shown_, type);
    if (layoutManager) layoutManager->Apply(type);
    for (const Row& row : rows) {
        const auto scroller = cardSystem->GetScroller(row.Name);
        if (auto* stack = dynamic_cast<StackScrollerV2*>(scroller.Get()))
            stack->SetMaxLocs(row.Slots[int(type)]);
        if (!isFirst) scroller->Refresh();
    }
    MoveApart(spare);
}

void BoardShape::MoveApart(float distance) {
    // Only the difference from the last distance is applied: going from 0.4 to 1.2 moves things by
    // 0.8, or 80 pixels on a canvas.
    const float way = distance - std::exchange(distance_, distance);
    if (way == 0) return;
    const auto move = [](const std::vector<Object>& things, float y) {
        for (const Object& thing : things) {
            if (thing->HasBox() && thing->Parent()->HasBox()) { // on a canvas, which measures in pixels
                const platform::Vector2 place = thing->Box().AnchoredPosition();
                thing->Box().SetAnchoredPosition({place.x, place.y + y * PixelsPerUnit});
                continue;
            }
            thing->Place().SetPosition(thing->Place().Position() + platform::Vector3{0, y, 0});
            if (const auto zone = thing->Get<ZubBaseScroller>()) {
                zone->InitializeScroller();
                zone->Refresh(0);
            }
        }
    };
    move(upper, way);
    move(lower, -way);
    const auto growth = [](float spare) { return 1 + 2 * spare / LaneHeight; };
    for (const Object& thing : lane) {
        platform::Vector3 scale = thing->Place().LocalScale();
        // Dividing by the old growth undoes the earlier stretch, so the lane's own scale survives
        // repeated changes.
        scale.y *= growth(distance) / growth(distance - way);
        thing->Place().SetLocalScale(scale);
    }
}

} // namespace quelt
