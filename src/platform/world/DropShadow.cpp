#include "platform/world/DropShadow.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/Picture.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// What a lift of 1 does: it moves the shadow so many times farther, and weakens it.
constexpr float FartherByHeight = 3, FainterByHeight = 1.2f;
// The softness grows with the square of the lift, up to this much: the shadows of a row of lifted cards melt
// into one, and those of cards that lie on each other stay small.
constexpr float SofterByHeight = 1.2f, MostSofter = 0.3f;
constexpr float Beneath = 0.001f;
// What is smaller has no shadow to speak of.
constexpr float Smallest = 1e-4f;

const zub::Member members[] = {
    zub::Field<&DropShadow::Size>("size"),         zub::Field<&DropShadow::Table>("table"),
    zub::Field<&DropShadow::Strength>("strength"), zub::Field<&DropShadow::Offset>("offset"),
    zub::Field<&DropShadow::Softness>("softness"),
};

// A blurred square: its edges take up all of it, so that stretching its middle gives any size.
TexturePtr softSquare() {
    static const TexturePtr texture = [] {
        constexpr int side = 64;
        auto picture = std::make_shared<Picture>(side, side);
        auto edge = [](int at) {
            float share = std::min(at + 0.5f, side - at - 0.5f) / (side / 2.f);
            return 0.5f + 0.5f * std::erf((share - 0.5f) * 3.6f);
        };
        for (int y = 0; y < side; y++)
            for (int x = 0; x < side; x++)
                picture->Pixels()[std::size_t(y * side + x)] = std::uint32_t(edge(x) * edge(y) * 255) << 24;
        return Texture::Of(picture);
    }();
    return texture;
}

// As it lies on a plane when it is pushed down along the normal.
Vector3 flat(Vector3 direction, Vector3 normal) {
    return direction - normal * Dot(direction, normal);
}

} // namespace

const zub::MemberTable DropShadow::Members{"DropShadow", &WorldRenderer::Members, members};

DropShadow::Lift DropShadow::LiftOfThing() const {
    Vector3 thing = Place().Position(), table;
    Quaternion turn;
    if (Table) {
        table = Table->Place().Position();
        turn = Table->Place().Rotation();
    }
    Vector3 normal = turn * Vector3(0, 0, -1);
    float height = std::max(0.f, Dot(thing - table, normal));
    return {turn, normal, thing - normal * height, height};
}

DrawGroup::Rank DropShadow::RankIn(const CameraView& view) const {
    DrawGroup::Rank rank = WorldRenderer::RankIn(view);
    Lift lift = LiftOfThing();
    rank.Depth = view.Depth(lift.Foot + lift.Normal * (lift.Height / 2)) + Beneath;
    return rank;
}

void DropShadow::Draw(DrawList& list, const WorldLight&) {
    Lift lift = LiftOfThing();
    const Affine& thing = Place().LocalToWorld();
    float unit = std::max(thing.X.Length(), Smallest);
    float height = lift.Height / unit;
    float strength = Strength / (1 + height * FainterByHeight);
    float soft = Softness + std::min(height * height * SofterByHeight, MostSofter);
    Vector2 offset = Offset * (1 + height * FartherByHeight) * unit;

    list.SetPlace({flat(thing.X, lift.Normal), flat(thing.Y, lift.Normal), lift.Normal,
                   lift.Foot + lift.Table * Vector3(offset)});

    Rect body{-Size.x / 2, -Size.y / 2, Size.x, Size.y};
    Rect place{body.x - soft, body.y - soft, body.width + 2 * soft, body.height + 2 * soft};
    // What the thing itself hides is not drawn; the higher it is, the more of its shadow looks out.
    float covered = soft + height + 0.02f;
    Rect hole{body.x + covered, body.y + covered, body.width - 2 * covered, body.height - 2 * covered};
    list.Draw(softSquare(),
              Mesh::Sliced(place, {2 * soft, 2 * soft, 2 * soft, 2 * soft}, {0.5f, 0.5f, 0.5f, 0.5f},
                           Mesh::WholePicture, hole),
              {Black.WithAlpha(strength * LookOf(0).Color.a)});
}

} // namespace platform
