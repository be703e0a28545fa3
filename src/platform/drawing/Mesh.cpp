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

// Where a shape is cut in one direction, and which place of the picture lies there.
struct Cut {
    float Place;
    float Uv;
};

std::vector<Cut> cuts(float start, float length, float low, float high, float uvStart, float uvLength,
                      float uvLow, float uvHigh) {
    float shrink = low + high > length ? length / (low + high) : 1;
    return {{start, uvStart},
            {start + low * shrink, uvStart + uvLow * uvLength},
            {start + length - high * shrink, uvStart + (1 - uvHigh) * uvLength},
            {start + length, uvStart + uvLength}};
}

void addCut(std::vector<Cut>& cuts, float place) {
    for (std::size_t i = 1; i < cuts.size(); i++) {
        Cut low = cuts[i - 1], high = cuts[i];
        if (place <= low.Place || place >= high.Place) continue;
        float share = (place - low.Place) / (high.Place - low.Place);
        cuts.insert(cuts.begin() + std::ptrdiff_t(i), {place, low.Uv + share * (high.Uv - low.Uv)});
        return;
    }
}

} // namespace

Mesh Mesh::Quad(Rect place, Rect uv) {
    Mesh mesh;
    mesh.Vertices = {cornerAt(place, uv, {0, 0}), cornerAt(place, uv, {1, 0}), cornerAt(place, uv, {1, 1}),
                     cornerAt(place, uv, {0, 1})};
    mesh.Indices = {0, 1, 2, 0, 2, 3};
    return mesh;
}

Mesh Mesh::Sliced(Rect place, Vector4 border, Vector4 pictureBorder, Rect uv, Rect hole) {
    auto across =
        cuts(place.x, place.width, border.x, border.z, uv.x, uv.width, pictureBorder.x, pictureBorder.z);
    auto up =
        cuts(place.y, place.height, border.y, border.w, uv.y, uv.height, pictureBorder.y, pictureBorder.w);
    if (hole.width > 0 && hole.height > 0) {
        for (float x : {hole.x, hole.Right()}) addCut(across, x);
        for (float y : {hole.y, hole.Top()}) addCut(up, y);
    }
    Mesh mesh;
    for (Cut row : up) {
        for (Cut column : across) {
            Vector2 share{place.width > 0 ? (column.Place - place.x) / place.width : 0.5f,
                          place.height > 0 ? (row.Place - place.y) / place.height : 0.5f};
            mesh.Add({Vector2{column.Place, row.Place}, {column.Uv, row.Uv}, White, share});
        }
    }
    int columns = int(across.size());
    for (std::size_t row = 1; row < up.size(); row++) {
        for (std::size_t column = 1; column < across.size(); column++) {
            Cut left = across[column - 1], right = across[column], bottom = up[row - 1], top = up[row];
            bool isEmpty = left.Place >= right.Place || bottom.Place >= top.Place;
            if (isEmpty || hole.Contains({(left.Place + right.Place) / 2, (bottom.Place + top.Place) / 2}))
                continue;
            int corner = int(row - 1) * columns + int(column - 1);
            mesh.AddTriangle(corner, corner + 1, corner + columns + 1);
            mesh.AddTriangle(corner, corner + columns + 1, corner + columns);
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

Mesh Mesh::Line(Vector3 from, Vector3 to, float width, Color fromColor, Color toColor, Vector3 view) {
    Vector3 side = Cross(view, to - from).Normalized() * (width / 2);
    Mesh mesh;
    mesh.Vertices = {{from - side, {0, 0}, fromColor, {0.5f, 0}},
                     {to - side, {1, 0}, toColor, {0.5f, 0}},
                     {to + side, {1, 1}, toColor, {0.5f, 1}},
                     {from + side, {0, 1}, fromColor, {0.5f, 1}}};
    mesh.Indices = {0, 1, 2, 0, 2, 3};
    return mesh;
}

std::uint16_t Mesh::Add(const Vertex& vertex) {
    Vertices.push_back(vertex);
    return std::uint16_t(Vertices.size() - 1);
}

void Mesh::AddTriangle(int a, int b, int c) {
    Indices.insert(Indices.end(), {std::uint16_t(a), std::uint16_t(b), std::uint16_t(c)});
}

} // namespace platform
