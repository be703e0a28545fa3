/*
 * Finds the upright rectangle that a thing covers on the screen, and does sums with such
 * rectangles. Of takes four corners in the world, turns them into pixels where needed, and
 * encloses them.
 */
#include "campaign/tutorial/board/ScreenPlace.h"

#include "board/cards/CardMotion.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Canvas.h"
#include "platform/world/Camera.h"
#include "platform/world/Collider.h"

#include <algorithm>
#include <array>

namespace quelt {

using namespace platform;

namespace {

using Corners = std::array<Vector3, 4>;

// A card is measured at its body, with the size of its collider, so the corners follow the body as
// it moves or turns. Anything else must have a box.
Corners cornersOf(Object& thing) {
    const Handle<CardMotion> card = thing.Get<CardMotion>();
    if (!card) return thing.Box().WorldCorners();
    const Vector3 half = thing.Need<BoxCollider>().Size / 2;
    const Transform& body = card->body->Place();
    return {body.ToWorld({-half.x, -half.y}), body.ToWorld({-half.x, half.y}), body.ToWorld({half.x, half.y}),
            body.ToWorld({half.x, -half.y})};
}

} // namespace

Rect ScreenPlace::Of(Object& thing) {
    Corners corners = cornersOf(thing);
    const Handle<Canvas> canvas = Canvas::Of(thing);
    // Corners on a screen canvas are pixels already; projecting them through the camera would
    // spoil them.
    if (!canvas || !canvas->IsOnScreen())
        for (Vector3& corner : corners) corner = Camera::Main()->ToScreen(corner);
    // A turned thing gets the bounds of all its corners, so the rectangle can be larger than the
    // thing.
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vector3::x);
    const auto [bottom, top] = std::ranges::minmax(corners, {}, &Vector3::y);
    return {left.x, bottom.y, right.x - left.x, top.y - bottom.y};
}

Rect ScreenPlace::Wider(Rect place, float margin) {
    return {place.x - margin, place.y - margin, place.width + 2 * margin, place.height + 2 * margin};
}

float ScreenPlace::Overlap(const Rect& one, const Rect& other) {
    const float width = std::min(one.Right(), other.Right()) - std::max(one.x, other.x);
    const float height = std::min(one.Top(), other.Top()) - std::max(one.y, other.y);
    // Both sides must be positive, since two negative ones would multiply to a false area. Squares
    // of 10 at (0, 0) and (6, 4) share 4 * 6 = 24.
    return width > 0 && height > 0 ? width * height : 0;
}

} // namespace quelt
