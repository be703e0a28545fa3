#include "shell/scenery/Sky.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/RectTransform.h"

#include <algorithm>
#include <cmath>

namespace quelt {

using namespace platform;

namespace {

constexpr float Height = 720;
constexpr int Columns = 24, Rows = 18;

const zub::Member members[] = {zub::Field<&Sky::Colors>("colors"), zub::Field<&Sky::Glow>("glow"),
                               zub::Field<&Sky::GlowAt>("glowat"),
                               zub::Field<&Sky::GlowRadius>("glowradius")};

} // namespace

const zub::MemberTable Sky::Members{"Sky", &Graphic::Members, members};

platform::Color Sky::ColorAt(Vector2 point) const {
    const platform::Color sky = Colors.At(std::clamp(0.5f - point.y / Height, 0.f, 1.f));
    const float far = std::hypot(point.x - GlowAt.x, point.y - GlowAt.y) / GlowRadius;
    const float light = std::clamp(1 - far, 0.f, 1.f);
    return Lerp(sky, Glow.WithAlpha(1), Glow.a * light * light);
}

void Sky::Draw(const DrawContext& context) {
    const Rect place = Box().LocalRect();
    if (!(place == place_)) {
        place_ = place;
        mesh_ = {};
        const Vector2 middle = place.Center();
        for (int row = 0; row <= Rows; ++row)
            for (int column = 0; column <= Columns; ++column) {
                const Vector2 corner{place.x + place.width * column / Columns,
                                     place.y + place.height * row / Rows};
                mesh_.Add({{corner.x, corner.y}, {}, ColorAt(corner - middle)});
            }
        constexpr int inRow = Columns + 1;
        for (int row = 0; row < Rows; ++row)
            for (int column = 0; column < Columns; ++column) {
                const int corner = row * inRow + column;
                mesh_.AddTriangle(corner, corner + inRow, corner + 1);
                mesh_.AddTriangle(corner + 1, corner + inRow, corner + inRow + 1);
            }
    }
    context.List.Draw(nullptr, mesh_, context.Tint);
}

} // namespace quelt
