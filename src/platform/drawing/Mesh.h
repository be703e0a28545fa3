#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Geometry.h"

#include <cstdint>
#include <vector>

namespace platform {

// One corner of a triangle.
struct Vertex {
    Vector3 Position;
    // The place in the picture: from 0,0 in its lower left corner to 1,1.
    Vector2 Uv;
    platform::Color Color = White;
    // How far the corner is across the whole shape (0 to 1 in both directions): the renderer smooths the
    // shape's rim by it when the shape is turned. 0.5 means that there is no rim here.
    Vector2 Across{0.5f, 0.5f};
};

// How much of an image is shown, and from where it grows.
enum class FillWay { FromLeft, FromRight, FromBottom, FromTop, Clockwise };

// A shape of triangles. Build it once, change its vertices as you like, and draw it in every frame.
struct Mesh {
    std::vector<Vertex> Vertices;
    // Three for each triangle.
    std::vector<std::uint16_t> Indices;

    static constexpr Rect WholePicture{0, 0, 1, 1};

    static Mesh Quad(Rect place, Rect uv = WholePicture);
    // Nine parts, of which only the middle ones stretch. `border` is left, bottom, right, top: in the units
    // of `place`, and as a share of the picture. Borders that would overlap shrink.
    // `hole` is left out, for shapes that something covers there.
    static Mesh Sliced(Rect place, Vector4 border, Vector4 pictureBorder, Rect uv = WholePicture,
                       Rect hole = {});
    // The part of a quad that a fill of 0 to 1 leaves visible.
    static Mesh Filled(Rect place, FillWay way, float amount, Rect uv = WholePicture);

    // A strip from point to point whose broad side faces the viewer; `view` is the way the viewer looks.
    static Mesh Line(Vector3 from, Vector3 to, float width, Color fromColor = White, Color toColor = White,
                     Vector3 view = {0, 0, 1});

    // Puts a corner into the list; returns its number.
    std::uint16_t Add(const Vertex& vertex);
    void AddTriangle(int a, int b, int c);
};

} // namespace platform
