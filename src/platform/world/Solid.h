#pragma once

#include "platform/drawing/Mesh.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// A thing made of flat sides, about 1 unit wide: what a MeshRenderer shows. Its sides are drawn in their
// order, so those that others hide come first.
struct Solid {
    struct Side {
        Mesh Shape;
        // Away from the surface; only who stands there sees this side.
        Vector3 Normal{0, 0, -1};
        int Material = 0;
        bool IsTwoSided = false;
    };
    std::vector<Side> Sides;

    // The built-in ones:
    //     "Quad"   upright, 1 x 1, seen from both sides
    //     "Plane"  the same lying down, of many small parts, so that lamps paint pools of light on it
    //     "Wall"   the same upright
    //     "Card"   1 wide and 1.4 high, with round corners and some thickness; materials: face, back, edge
    //     "Coin"   round, 1 wide, with the same three materials
    //     "Column" round, 1 wide, standing on a table across the z axis and 1 high
    //     "Box"    1 x 1 x 1
    // Throws a KeyNotFoundError for other names.
    static std::shared_ptr<const Solid> Find(std::string_view name);

    // The lowest and the highest corner of the box around it.
    std::array<Vector3, 2> Bounds() const;
    // In the order in which they were made: the first three span the first side.
    const Vertex& VertexAt(int index) const;
    // Where a ray first meets it, as a multiple of the ray's direction; sides count from behind, too.
    std::optional<float> HitBy(const Ray& ray) const;
};

} // namespace platform
