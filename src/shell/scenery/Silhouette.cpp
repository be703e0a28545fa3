#include "shell/scenery/Silhouette.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/drawing/Textures.h"

namespace quelt {

using namespace platform;

namespace {

// In shares of the figure's height.
constexpr float RimAside = 0.013f, RimUp = 0.015f;

const zub::Member members[] = {Required(zub::Field<&Silhouette::Picture>("picture")),
                               zub::Field<&Silhouette::Rim>("rim"),
                               zub::Field<&Silhouette::LightFrom>("lightfrom"),
                               zub::Field<&Silhouette::IsMirrored>("mirrored"),
                               zub::Field<&Silhouette::Reflection>("reflection"),
                               Property<&Graphic::Color, &Graphic::SetColor>("color")};

} // namespace

const zub::MemberTable Silhouette::Members{"Silhouette", &Graphic::Members, members};

void Silhouette::Draw(const DrawContext& context) {
    const Rect place = Box().LocalRect();
    const Rect picture = IsMirrored ? Rect{1, 0, -1, 1} : Mesh::WholePicture;
    const Vector2 rim{RimAside * LightFrom * place.height, RimUp * place.height};
    const auto tinted = [&](platform::Color color) {
        Tint tint = context.Tint;
        tint.Color = color.WithAlpha(color.a * tint.Color.a);
        return tint;
    };
    if (Reflection > 0) {
        const Rect below{place.x, place.y - place.height, place.width, place.height};
        Mesh mesh = Mesh::Quad(below, {picture.x, 1, picture.width, -1});
        for (Vertex& corner : mesh.Vertices) corner.Color.a = corner.Position.y > below.y ? Reflection : 0;
        context.List.Draw(Picture, mesh, context.Tint);
    }
    if (Rim.a > 0)
        context.List.DrawPicture(Picture, {place.x + rim.x, place.y + rim.y, place.width, place.height},
                                 tinted(Rim), picture);
    context.List.DrawPicture(Picture, place, context.Tint, picture);
}

} // namespace quelt
