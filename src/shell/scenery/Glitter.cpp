#include "shell/scenery/Glitter.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Curve.h"
#include "platform/core/scene/RectTransform.h"
#include "shell/scenery/QuietTime.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace quelt {

using namespace platform;

namespace {

const zub::Member members[] = {zub::Field<&Glitter::Count>("count"), zub::Field<&Glitter::Seed>("seed"),
                               zub::Field<&Glitter::Drift>("drift"),
                               Property<&Graphic::Color, &Graphic::SetColor>("color")};

} // namespace

const zub::MemberTable Glitter::Members{"Glitter", &Graphic::Members, members};

void Glitter::OnWake() {
    std::minstd_rand chance(static_cast<unsigned>(Seed));
    const auto share = [&chance] { return static_cast<float>(chance() % 10000) / 10000; };
    for (int i = 0; i < Count; ++i) {
        const float near = share();
        // The nearer, the longer: what lies below is nearer.
        lines_.push_back({{share(), 1 - near},
                          14 + 50 * near * share(),
                          0.25f + 0.75f * share(),
                          0.4f + share(),
                          6.28f * share()});
    }
}

void Glitter::Draw(const DrawContext& context) {
    const Rect place = Box().LocalRect();
    const auto time = static_cast<float>(QuietTime::Now());
    Mesh mesh;
    for (const Line& line : lines_) {
        const float x =
            place.x + Repeat(line.Home.x + time * Drift * line.Pace / place.width, 1) * place.width;
        const float y = place.y + line.Home.y * place.height;
        const float light = line.Light * (0.5f + 0.5f * std::sin(time * line.Pace + line.Phase));
        const auto first = static_cast<int>(mesh.Vertices.size());
        for (const float side : {0.f, 0.5f, 1.f})
            for (const float thick : {-0.9f, 0.9f})
                mesh.Add({{x + (side - 0.5f) * line.Length, y + thick},
                          {},
                          White.WithAlpha(side == 0.5f ? light : 0)});
        for (int corner = first; corner < first + 4; ++corner)
            mesh.AddTriangle(corner, corner + 1, corner + 2);
    }
    context.List.Draw(nullptr, mesh, context.Tint);
}

} // namespace quelt
