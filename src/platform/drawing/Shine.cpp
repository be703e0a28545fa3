#include "platform/drawing/Shine.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

namespace {

// Enough for the bands to look smooth.
constexpr int Columns = 10, Rows = 14;
constexpr float BandsAcross = 1.4f, BandsByTurn = 2.2f, Strength = 0.4f;

// A wave from 0 to 1 that begins at its top and repeats itself at every whole number.
float wave(float at) {
    return 0.5f + 0.5f * std::cos(at * 2 * std::numbers::pi_v<float>);
}

Color lightAt(float phase) {
    float strength = wave(phase) * wave(phase) * Strength;
    // White in the middle of a band, with a rim of red on one side and of blue on the other.
    return {wave(phase - 0.07f) * strength, wave(phase) * strength, wave(phase + 0.07f) * strength, 1};
}

// How far the surface is turned from the viewer, across both its sides. On the screen it counts, too, where
// it lies: who looks at the middle sees the rest at an angle.
float turnOf(const Affine& place, const CameraView& view) {
    Vector2 screen = view.Screen();
    Vector3 viewer = view.IsFlat() ? Vector3(screen.x / 2, screen.y / 2, -screen.x) : view.Position();
    Vector3 direction = place.Inverse().Point(viewer).Normalized();
    return direction.x + direction.y;
}

} // namespace

Mesh ShineOver(const Mesh& surface, const Affine& place, const CameraView& view) {
    const std::vector<Vertex>& corners = surface.Vertices;
    Mesh mesh;
    if (corners.empty()) return mesh;
    auto [left, right] =
        std::minmax_element(corners.begin(), corners.end(),
                            [](const auto& a, const auto& b) { return a.Position.x < b.Position.x; });
    auto [lowest, highest] =
        std::minmax_element(corners.begin(), corners.end(),
                            [](const auto& a, const auto& b) { return a.Position.y < b.Position.y; });
    const Vertex& any = corners.front();
    float turn = turnOf(place, view) * BandsByTurn;
    for (int row = 0; row <= Rows; ++row) {
        for (int column = 0; column <= Columns; ++column) {
            float x = float(column) / Columns, y = float(row) / Rows;
            Vector3 position{Blend(left->Position.x, right->Position.x, x),
                             Blend(lowest->Position.y, highest->Position.y, y), any.Position.z};
            Vector2 uv{Blend(left->Uv.x, right->Uv.x, x), Blend(lowest->Uv.y, highest->Uv.y, y)};
            int last = mesh.Add({position, uv, any.Color * lightAt((x + y) / 2 * BandsAcross + turn)});
            if (row == 0 || column == 0) continue;
            int below = last - Columns - 1;
            mesh.AddTriangle(below - 1, below, last);
            mesh.AddTriangle(below - 1, last, last - 1);
        }
    }
    return mesh;
}

} // namespace platform
