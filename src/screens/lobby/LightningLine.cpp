#include "screens/lobby/LightningLine.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/Transform.h"
#include "platform/drawing/DrawList.h"

using namespace platform;

namespace quelt {

namespace {

constexpr int Bends = 14;
constexpr float FarthestBend = 0.045f;

const zub::Member members[] = {
    Required(zub::Field<&LightningLine::From>("from")), Required(zub::Field<&LightningLine::To>("to")),
    zub::Field<&LightningLine::Width>("width"), zub::Field<&LightningLine::StartColor>("startcolor"),
    zub::Field<&LightningLine::EndColor>("endcolor")};

Vector2 flat(Vector3 point) {
    return {point.x, point.y};
}

// A strip along the points that fades out to both sides.
Mesh strip(const std::vector<Vector2>& points, Vector2 across, Color from, Color to) {
    Mesh mesh;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(points.size() - 1);
        const Color color = Blend(from, to, share);
        const auto first = static_cast<int>(mesh.Vertices.size());
        mesh.Add({points[i] - across, {}, color.WithAlpha(0), {}});
        mesh.Add({points[i], {}, color, {}});
        mesh.Add({points[i] + across, {}, color.WithAlpha(0), {}});
        if (i == 0) continue;
        for (int side : {0, 1}) {
            mesh.AddTriangle(first + side - 3, first + side - 2, first + side);
            mesh.AddTriangle(first + side - 2, first + side + 1, first + side);
        }
    }
    return mesh;
}

} // namespace

const zub::MemberTable LightningLine::Members{"LightningLine", &Graphic::Members, members};

void LightningLine::Strike() {
    bends_.assign(Bends + 2, 0.f);
    for (int i = 1; i <= Bends; ++i)
        bends_[static_cast<std::size_t>(i)] = Random::Range(-FarthestBend, FarthestBend);
}

void LightningLine::Draw(const DrawContext& context) {
    if (bends_.empty() || (StartColor.a <= 0 && EndColor.a <= 0) || !From || !To) return;
    const Vector2 from = flat(Place().ToLocal(From->Place().Position()));
    const Vector2 way = flat(Place().ToLocal(To->Place().Position())) - from;
    const float length = way.Length();
    if (length <= 0) return;
    const Vector2 side = Vector2{-way.y, way.x};
    std::vector<Vector2> points;
    for (std::size_t i = 0; i < bends_.size(); ++i)
        points.push_back(from + way * (static_cast<float>(i) / static_cast<float>(bends_.size() - 1)) +
                         side * bends_[i]);
    const Vector2 across = side * (Width / length);
    for (const float width : {4.f, 1.f}) // a soft light, and the core in it
        context.List.Draw(nullptr,
                          strip(points, across * width, StartColor.WithAlpha(StartColor.a / width),
                                EndColor.WithAlpha(EndColor.a / width)),
                          context.Tint);
}

} // namespace quelt
