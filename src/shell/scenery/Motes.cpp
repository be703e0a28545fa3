#include "shell/scenery/Motes.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Curve.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/drawing/Textures.h"
#include "shell/scenery/QuietTime.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace quelt {

using namespace platform;

namespace {

const zub::Member members[] = {
    zub::Field<&Motes::Texture>("texture"), zub::Field<&Motes::Count>("count"),
    zub::Field<&Motes::Seed>("seed"),       zub::Field<&Motes::Size>("motesize"),
    zub::Field<&Motes::Drift>("drift"),     zub::Field<&Motes::Stretch>("stretch"),
    zub::Field<&Motes::Twinkle>("twinkle"), Property<&Graphic::Color, &Graphic::SetColor>("color")};

// Nobody sees a drifting mote jump from one side to the other.
float fadeAtEdge(float share) {
    return std::clamp(std::min(share, 1 - share) * 8, 0.f, 1.f);
}

} // namespace

const zub::MemberTable Motes::Members{"Motes", &Graphic::Members, members};

void Motes::OnWake() {
    std::minstd_rand chance(static_cast<unsigned>(Seed));
    const auto share = [&chance] { return static_cast<float>(chance() % 10000) / 10000; };
    for (int i = 0; i < Count; ++i) {
        Mote mote;
        mote.Home = {share(), share()};
        // Most are small.
        mote.Size = std::lerp(Size.x, Size.y, std::pow(share(), 3.f));
        mote.Light = 0.3f + 0.7f * share();
        mote.Pace = 0.5f + 1.5f * share();
        mote.Phase = 6.28f * share();
        motes_.push_back(mote);
    }
}

void Motes::Draw(const DrawContext& context) {
    const Rect place = Box().LocalRect();
    // What only twinkles are stars.
    const bool isMoving = Drift != Vector2{};
    const auto time = static_cast<float>(isMoving ? QuietTime::Now() : QuietTime::OfSky());
    Mesh mesh;
    for (const Mote& mote : motes_) {
        const Vector2 way = Drift * (time * mote.Pace);
        const Vector2 at{Repeat(mote.Home.x + way.x / place.width, 1),
                         Repeat(mote.Home.y + way.y / place.height, 1)};
        float light = mote.Light * (1 - Twinkle * (0.5f + 0.5f * std::sin(time * mote.Pace + mote.Phase)));
        if (Drift.x != 0) light *= fadeAtEdge(at.x);
        if (Drift.y != 0) light *= fadeAtEdge(at.y);
        const Vector2 middle{place.x + at.x * place.width, place.y + at.y * place.height};
        const Mesh quad = Mesh::Quad(
            {middle.x - mote.Size / 2, middle.y - mote.Size * Stretch / 2, mote.Size, mote.Size * Stretch});
        const auto first = static_cast<int>(mesh.Vertices.size());
        for (Vertex vertex : quad.Vertices) {
            vertex.Color.a = light;
            mesh.Add(vertex);
        }
        for (std::size_t i = 0; i < quad.Indices.size(); i += 3)
            mesh.AddTriangle(first + quad.Indices[i], first + quad.Indices[i + 1],
                             first + quad.Indices[i + 2]);
    }
    context.List.Draw(Texture, mesh, context.Tint);
}

} // namespace quelt
