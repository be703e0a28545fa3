/*
 * Draws one named shape and fades to another when the look or the control's state changes. Both
 * ways of changing work out the shape's name with shapeFor and hand it to FadeTo, which Draw then
 * follows through change_.
 */
#include "platform/ui/Panel.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/Shapes.h"
#include "platform/ui/UserInterface.h"

namespace platform {

namespace {

const zub::Member members[] = {Property<&Panel::Look, &Panel::SetLook>("look"),
                               Property<&Graphic::Color, &Graphic::SetColor>("color")};

// Indexed by the number of the ControlState, so the order must match that enum.
constexpr std::string_view stateSuffixes[] = {"", ".hover", ".pressed", ".disabled"};

std::string shapeFor(const std::string& look, ControlState state) {
    std::string shape = look + std::string(stateSuffixes[int(state)]);
    return UserInterface::Look().FindShape(shape) ? shape : look;
}

} // namespace

const zub::MemberTable Panel::Members{"Panel", &Graphic::Members, members};

void Panel::ChangeLook(std::string look, float seconds) {
    look_ = std::move(look);
    FadeTo(shapeFor(look_, state_), seconds);
}

void Panel::ShowState(ControlState state, float seconds) {
    // The shapes themselves sink, so the graphic does not.
    state_ = state;
    FadeTo(shapeFor(look_, state_), seconds);
}

void Panel::FadeTo(std::string shape, float seconds) {
    // A state without a shape of its own falls back to the plain look; a fade that already leads
    // there is not begun again.
    if (shape == shape_) return;
    before_ = std::exchange(shape_, std::move(shape));
    change_ = Fading<float>(0);
    change_.GoTo(1, seconds);
}

void Panel::Draw(const DrawContext& context) {
    if (shape_.empty()) return;
    Rect place = Box().LocalRect();
    float share = change_.Now();
    Tint tint = context.Tint;
    // The old shape stays at full strength beneath the new one, so the ground does not turn
    // transparent half way.
    if (share < 1 && !before_.empty()) context.Shapes.Draw(context.List, before_, place, tint);
    tint.Color.a *= share;
    context.Shapes.Draw(context.List, shape_, place, tint);
}

} // namespace platform
