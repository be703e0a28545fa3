#include "shell/scenery/Rays.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/RectTransform.h"

#include <cmath>
#include <numbers>

namespace quelt {

using namespace platform;

namespace {

constexpr float FullUntil = 0.7f;

const zub::Member members[] = {zub::Field<&Rays::Count>("count"), zub::Field<&Rays::Width>("beam"),
                               zub::Field<&Rays::Start>("start"),
                               Property<&Graphic::Color, &Graphic::SetColor>("color")};

} // namespace

const zub::MemberTable Rays::Members{"Rays", &Graphic::Members, members};

void Rays::Build(float radius) {
    radius_ = radius;
    mesh_ = {};
    const struct { float Radius, Light; } rings[] = {{Start, 1}, {radius * FullUntil, 1}, {radius, 0}};
    constexpr float degree = std::numbers::pi_v<float> / 180;
    for (int beam = 0; beam < Count; ++beam) {
        const auto first = static_cast<int>(mesh_.Vertices.size());
        for (const auto& ring : rings) {
            for (float side : {0.f, 1.f}) {
                const float angle = (360.f * beam / Count + side * Width) * degree;
                mesh_.Add({{std::cos(angle) * ring.Radius, std::sin(angle) * ring.Radius},
                           {},
                           White.WithAlpha(ring.Light),
                           {side, 0.5f}});
            }
        }
        for (int corner = first; corner < first + 4; ++corner)
            mesh_.AddTriangle(corner, corner + 1, corner + 2);
    }
}

void Rays::Draw(const DrawContext& context) {
    const float radius = Box().LocalRect().width / 2;
    if (radius != radius_) Build(radius);
    context.List.Draw(nullptr, mesh_, context.Tint);
}

} // namespace quelt
