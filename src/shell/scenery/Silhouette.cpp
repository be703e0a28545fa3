#include "shell/scenery/Silhouette.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Transform.h"
#include "platform/drawing/Textures.h"

#include <algorithm>

namespace quelt {

using namespace platform;

namespace {

// In shares of the figure's height.
constexpr float RimAside = 0.013f, RimUp = 0.015f;

const zub::Member members[] = {
    Required(zub::Field<&Silhouette::Picture>("picture")), zub::Field<&Silhouette::Rim>("rim"),
    zub::Field<&Silhouette::LightFrom>("lightfrom"),       zub::Field<&Silhouette::IsMirrored>("mirrored"),
    zub::Field<&Silhouette::Reflection>("reflection"),     zub::Field<&Silhouette::Waterline>("waterline"),
    Property<&Graphic::Color, &Graphic::SetColor>("color")};

} // namespace

const zub::MemberTable Silhouette::Members{"Silhouette", &Graphic::Members, members};

void Silhouette::OnWake() {
    water_ = Box().AnchoredPosition().y + Waterline;
}

void Silhouette::Draw(const DrawContext& context) {
    const Rect place = Box().LocalRect();
    const Rect picture = IsMirrored ? Rect{1, 0, -1, 1} : Mesh::WholePicture;
    const Vector2 rim{RimAside * LightFrom * place.height, RimUp * place.height};
    const auto tinted = [&](platform::Color color) {
        Tint tint = context.Tint;
        tint.Color = color.WithAlpha(color.a * tint.Color.a);
        return tint;
    };
    if (Reflection > 0) context.List.Draw(Picture, Reflected(Mesh::Quad(place, picture)), context.Tint);
    if (Rim.a > 0)
        context.List.DrawPicture(Picture, {place.x + rim.x, place.y + rim.y, place.width, place.height},
                                 tinted(Rim), picture);
    context.List.DrawPicture(Picture, place, context.Tint, picture);
}

// The water is level, however the figure is turned.
Mesh Silhouette::Reflected(Mesh mesh) const {
    const Quaternion turn = Place().LocalRotation();
    const float water = water_ - Box().AnchoredPosition().y;
    for (Vertex& corner : mesh.Vertices) {
        Vector3 upright = turn * corner.Position;
        const float height = upright.y - water;
        upright.y = water - height;
        corner.Position = turn.Inverse() * upright;
        corner.Color.a = Reflection * std::clamp(1 - height / Box().Size().y, 0.f, 1.f);
    }
    return mesh;
}

} // namespace quelt
