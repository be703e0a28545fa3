/*
 * Fits a screen canvas to the screen's size: the scale follows from that size, and the box is then
 * sized so that box times scale covers the screen. Canvases in the world keep their place and are
 * only tested for the viewer's side.
 */
#include "platform/ui/Canvas.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>

namespace platform {

namespace {

constexpr zub::EnumName modeNames[] = {{"Screen", 0}, {"World", 1}};

const zub::Member members[] = {zub::Field<&Canvas::Mode>("mode"), zub::Field<&Canvas::Order>("order"),
                               zub::Field<&Canvas::TakesPointer>("takespointer"),
                               zub::Field<&Canvas::ReferenceSize>("referencesize")};

} // namespace

std::span<const zub::EnumName> NamesOf(CanvasMode) {
    return modeNames;
}

const zub::MemberTable Canvas::Members{"Canvas", &Component::Members, members};

Handle<Canvas> Canvas::Of(const Object& object) {
    return static_cast<Canvas*>(CanvasGround::Of(object).Get());
}

bool Canvas::IsSeenFrom(Vector3 viewer) const {
    // For a canvas at the origin with forward (0, 0, 1), a viewer at z = -5 gives 5 and sees it;
    // one at z = 5 does not.
    return IsOnScreen() || Dot(Place().Position() - viewer, Place().Forward()) > 0;
}

void Canvas::OnWake() {
    // Others may ask for sizes while they wake.
    if (UserInterface::Exists()) FitScreen(UserInterface::Current().Screen());
}

void Canvas::FitScreen(Vector2 screen) {
    if (Mode != CanvasMode::Screen || Of(Owner()) != this) return;
    // The smaller ratio wins, so the reference area fits whole: 1920 x 1200 gives min(1.5, 1.67) =
    // 1.5 and a box of 1280 x 800 units.
    scale_ = std::min(screen.x / ReferenceSize.x, screen.y / ReferenceSize.y);
    if (scale_ <= 0) return;
    RectTransform& box = Box();
    Vector2 size = screen / scale_;
    if (box.SizeDelta() != size || box.AnchoredPosition() != screen * box.Pivot()) {
        box.SetAnchorMin({});
        box.SetAnchorMax({});
        box.SetSizeDelta(size);
        box.SetAnchoredPosition(screen * box.Pivot());
    }
    if (Place().LocalScale().x != scale_) Place().SetLocalScale(scale_);
}

} // namespace platform
