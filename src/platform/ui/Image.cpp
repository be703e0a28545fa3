/*
 * Draws a sprite, or a plain rectangle without one, in the box of its object. Draw first moves the
 * box by the sink and dims the tint, then picks a whole, sliced or partly filled mesh and hands it
 * to DrawMesh. ShowState only sets the goals of the glides that Draw reads.
 */
#include "platform/ui/Image.h"

#include "platform/core/scene/Object.h"

#include <algorithm>

namespace platform {

namespace {

// The numbers follow the declared order of ImageType and have to change with it.
constexpr zub::EnumName typeNames[] = {{"Simple", 0}, {"Sliced", 1}, {"Filled", 2}};
constexpr zub::EnumName wayNames[] = {
    {"FromLeft", 0}, {"FromRight", 1}, {"FromBottom", 2}, {"FromTop", 3}, {"Clockwise", 4}};

constexpr float DisabledAlpha = 0.45f;

Rect fitted(Rect place, Vector2 size) {
    // Avoids a division by zero for a sprite without extent.
    if (size.x <= 0 || size.y <= 0) return place;
    // The smaller scale makes both sides fit. A 20 by 20 sprite in a 100 by 50 place gets 2.5,
    // becomes 50 by 50 and moves in by 25 on the left.
    float scale = std::min(place.width / size.x, place.height / size.y);
    Vector2 inner = size * scale;
    return {place.x + (place.width - inner.x) / 2, place.y + (place.height - inner.y) / 2, inner.x, inner.y};
}

} // namespace

std::span<const zub::EnumName> NamesOf(ImageType) {
    return typeNames;
}
std::span<const zub::EnumName> NamesOf(FillWay) {
    return wayNames;
}

// A static member of the class, since it names private methods of Image.
const zub::Member Image::members_[] = {
    Property<&Image::Sprite, &Image::SetSprite>("image"),
    Property<&Graphic::Color, &Graphic::SetColor>("image.color"),
    Property<&Image::HasPreserveAspect, &Image::GivePreserveAspect>("image.preserveaspect"),
    zub::Field<&Image::Type>("image.type"),
    zub::Field<&Image::Fill>("image.fill"),
    Property<&Image::FillAmount, &Image::SetFillAmount>("image.fillamount")};
const zub::MemberTable Image::Members{"Image", &Graphic::Members, members_};

void Image::GivePreserveAspect(bool isPreserved) {
    // Happens for false as well. Code that writes PreserveAspect directly leaves Type as it is.
    Type = ImageType::Simple;
    PreserveAspect = isPreserved;
}

LayoutSize Image::Measure(LayoutAxis axis) const {
    Vector2 size = sprite_ ? sprite_->Size() : Vector2{};
    return {.Preferred = axis == LayoutAxis::Width ? size.x : size.y};
}

void Image::ShowState(ControlState state, float seconds) {
    Graphic::ShowState(state, seconds);
    dimming_.GoTo(state == ControlState::Disabled ? DisabledAlpha : 1, seconds);
}

void Image::Draw(const DrawContext& context) {
    Rect place = Box().LocalRect();
    place.y += Sink().y;
    DrawContext own = context;
    // Dimming multiplies the alpha in a copy of the context: 0.8 becomes 0.36 when fully disabled.
    own.Tint.Color.a *= dimming_.Now();
    if (!sprite_)
        return DrawMesh(own, nullptr,
                        Type == ImageType::Filled ? Mesh::Filled(place, Fill, fillAmount_)
                                                  : Mesh::Quad(place));

    // Comes before the choice of mesh, so a filled image measures its part on the fitted place.
    if (PreserveAspect) place = fitted(place, sprite_->Size());
    Vector4 border = sprite_->Border;
    bool hasBorder = border != Vector4{};
    if (Type == ImageType::Filled) {
        DrawMesh(own, sprite_->Texture, Mesh::Filled(place, Fill, fillAmount_, sprite_->Uv));
    } else if (Type == ImageType::Sliced && hasBorder) {
        Vector2 size = sprite_->Size();
        // Borders as parts of the sprite's size: 10 of a width of 40 is 0.25. Mesh::Sliced gets
        // both these and the plain border.
        Vector4 shares{border.x / size.x, border.y / size.y, border.z / size.x, border.w / size.y};
        DrawMesh(own, sprite_->Texture, Mesh::Sliced(place, border, shares, sprite_->Uv));
    } else {
        // Also reached by a sliced image whose sprite has no border.
        DrawMesh(own, sprite_->Texture, Mesh::Quad(place, sprite_->Uv));
    }
}

} // namespace platform
