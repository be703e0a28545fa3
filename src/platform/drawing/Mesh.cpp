#include "platform/drawing/Mesh.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace platform {

namespace {

// Corners of a quad are built from shares (0 to 1) of its width and height.
Vertex cornerAt(Rect place, Rect uv, Vector2 share) {
    return {{place.x + place.width * share.x, place.y + place.height * share.y},
            {uv.x + uv.width * share.x, uv.y + uv.height * share.y},
            White,
            share};
}

Rect part(Rect whole, Rect share) {
    return {whole.x + whole.width * share.x, whole.y + whole.height * share.y, whole.width * share.width,
            whole.height * share.height};
}

// The point of the unit square's rim in the direction `turn` (0 to 1, clockwise from the top).
Vector2 rimPoint(float turn) {
    float angle = turn * 2 * std::numbers::pi_v<float>;
    float x = std::sin(angle), y = std::cos(angle);
    float reach = 0.5f / std::max(std::abs(x), std::abs(y));
    return {0.5f + x * reach, 0.5f + y * reach};
}

Mesh clockwise(Rect place, float amount, Rect uv) {
    static constexpr std::array<float, 5> corners{0.125f, 0.375f, 0.625f, 0.875f, 2};
    Mesh mesh;
    mesh.Add(cornerAt(place, uv, {0.5f, 0.5f}));
    int last = mesh.Add(cornerAt(place, uv, rimPoint(0)));
    for (float corner : corners) {
        int next = mesh.Add(cornerAt(place, uv, rimPoint(std::min(corner, amount))));
        mesh.AddTriangle(0, last, next);
        if (corner >= amount) break;
        last = next;
    }
    return mesh;
}

struct Cuts {
    std::array<float, 4> Place;
    std::array<float, 4> Uv;
};

Cuts cuts(float start, float length, float low, float high, float uvStart, float uvLength, float uvLow,
          float uvHigh) {
    float shrink = low + high > length ? length / (low + high) : 1;
    return {{start, start + low * shrink, start + length - high * shrink, start + length},
            {uvStart, uvStart + uvLow * uvLength, uvStart + (1 - uvHigh) * uvLength, uvStart + uvLength}};
}

} // namespace

Mesh Mesh::Quad(Rect place, Rect uv) {
    Mesh mesh;
    mesh.Vertices = {cornerAt(place, uv, {0, 0}), cornerAt(place, uv, {1, 0}), cornerAt(place, uv, {1, 1}),
                     cornerAt(place, uv, {0, 1})};
    mesh.Indices = {0, 1, 2, 0, 2, 3};
    return mesh;
}

Mesh Mesh::Sliced(Rect place, Vector4 border, Vector4 pictureBorder, Rect uv) {
    Cuts across =
        cuts(place.x, place.width, border.x, border.z, uv.x, uv.width, pictureBorder.x, pictureBorder.z);
    Cuts up =
        cuts(place.y, place.height, border.y, border.w, uv.y, uv.height, pictureBorder.y, pictureBorder.w);
    Mesh mesh;
    for (int row = 0; row < 4; row++) {
        for (int column = 0; column < 4; column++) {
            Vector2 position{across.Place[column], up.Place[row]};
            Vector2 share{place.width > 0 ? (position.x - place.x) / place.width : 0.5f,
                          place.height > 0 ? (position.y - place.y) / place.height : 0.5f};
            mesh.Add({position, {across.Uv[column], up.Uv[row]}, White, share});
        }
    }
    for (int row = 0; row < 3; row++) {
        for (int column = 0; column < 3; column++) {
            if (across.Place[column] >= across.Place[column + 1] || up.Place[row] >= up.Place[row + 1])
                continue;
            int corner = row * 4 + column;
            mesh.AddTriangle(corner, corner + 1, corner + 5);
            mesh.AddTriangle(corner, corner + 5, corner + 4);
        }
    }
    return mesh;
}

Mesh Mesh::Filled(Rect place, FillWay way, float amount, Rect uv) {
    if (!(amount > 0)) return {};
    if (amount >= 1) return Quad(place, uv);
    if (way == FillWay::Clockwise) return clockwise(place, amount, uv);
    Rect share = way == FillWay::FromLeft     ? Rect{0, 0, amount, 1}
                 : way == FillWay::FromRight  ? Rect{1 - amount, 0, amount, 1}
                 : way == FillWay::FromBottom ? Rect{0, 0, 1, amount}
                                              : Rect{0, 1 - amount, 1, amount};
    return Quad(part(place, share), part(uv, share));
}

std::uint16_t Mesh::Add(const Vertex& vertex) {
    Vertices.push_back(vertex);
    return std::uint16_t(Vertices.size() - 1);
}

void Mesh::AddTriangle(int a, int b, int c) {
    Indices.insert(Indices.end(), {std::uint16_t(a), std::uint16_t(b), std::uint16_t(c)});
}

} // namespace platform
